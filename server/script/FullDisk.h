// While one of these lives, the device has no room for what SQLite would write, as when photos have filled a phone.
#pragma once

namespace server {

class FullDisk {
public:
    /// In the log, with each call that can't be stored.
    static constexpr char Complaint[] = "database or disk is full";

    FullDisk();
    ~FullDisk();
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;
};

}  // namespace server
