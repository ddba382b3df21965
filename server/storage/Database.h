// A SQLite connection: statements prepared once, values always bound, failures thrown.
#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

struct DatabaseError : std::runtime_error {
    DatabaseError(int code, const std::string& message) : runtime_error(message), code(code) {}

    static DatabaseError Damage(const std::string& message);

    /// The file is no sound database, as opposed to being out of reach for now.
    bool IsDamage() const;
    bool IsFull() const;
    bool IsBusy() const;

    int code;
};

/// The rows of one run of a statement.
class Cursor {
public:
    explicit Cursor(sqlite3_stmt* statement) : statement(statement) {}
    Cursor(Cursor&& other) : statement(std::exchange(other.statement, nullptr)) {}
    ~Cursor();

    void Bind(int place, int64_t number);
    void Bind(int place, std::string_view text);

    bool Next();
    int64_t Number(int column) const;
    /// None for a text or null, which Number takes for 0.
    std::optional<int64_t> Whole(int column) const;
    /// Lasts until the next row.
    std::string_view Text(int column) const;

private:
    sqlite3_stmt* statement;
};

class Database {
public:
    /// An empty path opens one in memory.
    explicit Database(const std::string& path);
    Database(const Database&) = delete;
    ~Database();

    template <class... Values>
    Cursor Query(std::string_view sql, const Values&... values) {
        Cursor cursor(Prepared(sql));
        [[maybe_unused]] int place = 0;
        (cursor.Bind(++place, values), ...);
        return cursor;
    }

    void Run(std::string_view sql, const auto&... values) { Query(sql, values...).Next(); }

    /// The first column of the first row.
    std::optional<std::string> Text(std::string_view sql, const auto&... values) {
        Cursor cursor = Query(sql, values...);
        return cursor.Next() ? std::optional(std::string(cursor.Text(0))) : std::nullopt;
    }
    int64_t Number(std::string_view sql, const auto&... values) {
        Cursor cursor = Query(sql, values...);
        return cursor.Next() ? cursor.Number(0) : 0;
    }

    /// Several statements without values.
    void RunScript(const char* sql);
    bool InTransaction() const;
    /// Closing it no longer tidies up what a killed program has left in the log beside the file.
    void LeaveAsItIs();
    /// Throws damage unless every page is in order.
    void CheckPages();
    /// All that is committed, into a new file.
    void CopyTo(const std::string& path);

private:
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    sqlite3_stmt* Prepared(std::string_view sql);

    sqlite3* connection = nullptr;
    std::unordered_map<std::string, sqlite3_stmt*, TextHash, std::equal_to<>> statements;
};

}  // namespace server
