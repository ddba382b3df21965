// Players in SQLite: the only place that knows the tables.
#pragma once

#include "server/rules/Call.h"
#include "server/storage/Database.h"

namespace server {

class Store final : public Directory {
public:
    /// Opens the file, or makes it and lets `populate` fill it. A damaged file is kept under another name and a new one
    /// begun. Throws DatabaseError when the file is out of reach or was written by a later version.
    static std::unique_ptr<Store> Open(const std::string& path, const std::function<void(Store&)>& populate);

    /// Says whether another connection has written since the last transaction.
    bool Begin();
    void Commit();
    void Rollback();

    /// Writes what has changed. The reason goes into the ledger.
    void Save(Player& player, DateTime now, std::string_view reason);

    /// Ends the player's older session.
    void StartSession(const Player& player, std::string_view ticket);
    bool IsSession(std::string_view playerId, std::string_view ticket);
    /// Tells a linked identity from others without giving it away; empty if there is none.
    std::string AccountIdOf(IdentityKind kind, const Player& player);

    std::string NewInstanceId() override;
    std::optional<std::string> NameOfPlayer(std::string_view playerId) override;
    std::unique_ptr<Player> Load(std::string_view playerId) override;
    List<wire::LeaderboardRow> Leaderboard(int start, int count) override;
    int LeaderboardSize() override;
    int LeaderboardPosition(const Player& player) override;
    std::optional<std::string> OwnerOf(IdentityKind kind, std::string_view credential) override;
    void Link(IdentityKind kind, std::string_view credential, const Player& player) override;
    std::optional<std::string> RedeemerOf(std::string_view receiptId) override;
    void NoteRedeemed(std::string_view receiptId, const Player& player) override;

private:
    Store(const std::string& path, const std::function<void(Store&)>& populate);

    void LoadCounts(Player& player);
    void LoadItems(Player& player);
    void LoadRecords(Player& player);
    void SaveCounts(Player& player, DateTime now, std::string_view reason);
    void SaveItems(Player& player);
    void SaveRecords(Player& player);
    void Delete(Player& player);

    Database database;
    std::string salt;  // credentials and tickets are kept only as hashes
    int64_t seenVersion = 0;
};

}  // namespace server
