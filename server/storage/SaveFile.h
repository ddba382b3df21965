// The players' file on the disk: one program at a time, a copy of its last sound state, and the way back to that.
#pragma once

#include <filesystem>

#include "records/calls/SaveTrouble.h"
#include "server/storage/Store.h"

namespace server {

/// Beside players.db lie players.db.lock, players.db.copy, and each damaged file as players.db.damaged-N.
class SaveFile {
public:
    using Populate = std::function<void(Store&)>;

    /// An empty path keeps the players in memory. `populate` fills a file that is begun.
    SaveFile(std::filesystem::path path, Populate populate) : path(std::move(path)), populate(std::move(populate)) {}
    SaveFile(const SaveFile&) = delete;
    /// A copy that was kept once is brought up to date.
    ~SaveFile();

    /// A damaged file gives way to its copy, or else to a new one. Throws when the file is out of reach.
    void Open();
    bool IsOpen() const { return store != nullptr; }
    Store* operator->() const { return store.get(); }
    Store& operator*() const { return *store; }

    /// For damage that shows while it is in use: the next Open goes back to the copy.
    void GiveUp();
    /// Once a run, when a player has been read from it. A failure costs only the copy.
    void KeepCopy();
    /// When a player has been deleted: no older copy may bring them back.
    void ReplaceCopy();
    /// A record or statistic that can't be read gives way to the one in the copy, where that can.
    void MendFromCopy(Player& player);

    /// What the player has to be told about the last Open or mend, once.
    SaveTrouble TakeNews() { return std::exchange(news, SaveTrouble::None); }
    /// What an error of Open or of a call means to the player.
    SaveTrouble TroubleBehind(const std::exception& error) const;

private:
    void Lock();
    bool OpenUnlessDamaged();
    void SetAside() const;
    bool PutCopyBack() const;
    void WriteCopy();
    std::filesystem::path Beside(std::string_view ending) const { return path.string().append(ending); }

    std::filesystem::path path;
    Populate populate;
    std::unique_ptr<Store> store;
    int lock = -1;
    bool isDamaged = false;
    bool hasKeptCopy = false;
    SaveTrouble news = SaveTrouble::None;
};

}  // namespace server
