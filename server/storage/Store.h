// Players in SQLite: the only place that knows the tables.
#pragma once

#include "server/rules/Call.h"
#include "server/storage/Database.h"

namespace server {

struct LaterVersion : std::runtime_error {
    LaterVersion() : runtime_error("the players' database is from a later version") {}
};

/// A row that cannot be read costs only itself: it is logged, passed over, and left in the file.
class Store final : public Directory {
public:
    /// Opens and checks the file, or makes it and lets `populate` fill it. Throws DatabaseError or LaterVersion.
    Store(const std::string& path, const std::function<void(Store&)>& populate);

    /// Between transactions.
    void CopyIfSound(const std::string& path);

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
    /// Gives those that are no number.
    template <class Name>
    std::vector<Name> LoadCounts(std::string_view sql, const Player& player, std::map<Name, int>& counts);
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
