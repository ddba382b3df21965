#include "server/script/FullDisk.h"

#include <sqlite3.h>
#include <sys/types.h>

#include <cerrno>

namespace server {
namespace {

ssize_t FindNoRoom(int, const void*, size_t, off_t) {
    errno = ENOSPC;
    return -1;
}

/// Null brings back the system's own.
void WriteBy(sqlite3_syscall_ptr write) {
    sqlite3_vfs* files = sqlite3_vfs_find(nullptr);
    for (const char* name : {"pwrite64", "pwrite", "write"}) files->xSetSystemCall(files, name, write);
}

}  // namespace

FullDisk::FullDisk() { WriteBy(reinterpret_cast<sqlite3_syscall_ptr>(FindNoRoom)); }
FullDisk::~FullDisk() { WriteBy(nullptr); }

}  // namespace server
