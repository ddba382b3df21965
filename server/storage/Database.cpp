#include "server/storage/Database.h"

#include <sqlite3.h>

namespace server {
namespace {

constexpr int BusyMilliseconds = 2000;
/// One program at a time has the file, so that the log's index lies in memory: browsers have no file to share it in.
constexpr const char* FileSystem = "unix-excl";

void Check(sqlite3* connection, int code) {
    if (code != SQLITE_OK && code != SQLITE_ROW && code != SQLITE_DONE)
        throw DatabaseError(code, sqlite3_errmsg(connection));
}

}  // namespace

DatabaseError DatabaseError::Damage(const std::string& message) { return {SQLITE_CORRUPT, message}; }

bool DatabaseError::IsDamage() const { return code == SQLITE_NOTADB || code == SQLITE_CORRUPT; }
bool DatabaseError::IsFull() const { return code == SQLITE_FULL; }
bool DatabaseError::IsBusy() const { return code == SQLITE_BUSY || code == SQLITE_LOCKED; }

Cursor::~Cursor() { sqlite3_reset(statement); }

void Cursor::Bind(int place, int64_t number) {
    Check(sqlite3_db_handle(statement), sqlite3_bind_int64(statement, place, number));
}

void Cursor::Bind(int place, std::string_view text) {
    Check(sqlite3_db_handle(statement),
          sqlite3_bind_text(statement, place, text.empty() ? "" : text.data(), int(text.size()), SQLITE_TRANSIENT));
}

bool Cursor::Next() {
    const int code = sqlite3_step(statement);
    Check(sqlite3_db_handle(statement), code);
    return code == SQLITE_ROW;
}

int64_t Cursor::Number(int column) const { return sqlite3_column_int64(statement, column); }

std::optional<int64_t> Cursor::Whole(int column) const {
    return sqlite3_column_type(statement, column) == SQLITE_INTEGER ? std::optional(Number(column)) : std::nullopt;
}

std::string_view Cursor::Text(int column) const {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string_view(text, sqlite3_column_bytes(statement, column)) : std::string_view();
}

Database::Database(const std::string& path) {
    constexpr int Flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    const int code = sqlite3_open_v2(path.empty() ? ":memory:" : path.c_str(), &connection, Flags, FileSystem);
    if (code != SQLITE_OK) {
        sqlite3_close(connection);
        throw DatabaseError(code, sqlite3_errstr(code));
    }
    sqlite3_busy_timeout(connection, BusyMilliseconds);
}

Database::~Database() {
    for (const auto& [sql, statement] : statements) sqlite3_finalize(statement);
    sqlite3_close(connection);
}

void Database::RunScript(const char* sql) {
    Check(connection, sqlite3_exec(connection, sql, nullptr, nullptr, nullptr));
}

bool Database::InTransaction() const { return !sqlite3_get_autocommit(connection); }

void Database::LeaveAsItIs() {
    Check(connection, sqlite3_db_config(connection, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr));
}

void Database::CheckPages() {
    const std::string finding = Text("PRAGMA quick_check(1)").value_or("");
    if (finding != "ok") throw DatabaseError::Damage(finding);
}

void Database::CopyTo(const std::string& path) {
    Database copy(path);
    sqlite3_backup* backup = sqlite3_backup_init(copy.connection, "main", connection, "main");
    if (!backup) return Check(copy.connection, sqlite3_errcode(copy.connection));
    const int code = sqlite3_backup_step(backup, -1);
    sqlite3_backup_finish(backup);
    if (code != SQLITE_DONE) throw DatabaseError(code, sqlite3_errstr(code));
}

sqlite3_stmt* Database::Prepared(std::string_view sql) {
    if (const auto known = statements.find(sql); known != statements.end()) return known->second;
    sqlite3_stmt* statement = nullptr;
    Check(connection,
          sqlite3_prepare_v3(connection, sql.data(), int(sql.size()), SQLITE_PREPARE_PERSISTENT, &statement, nullptr));
    statements.emplace(sql, statement);
    return statement;
}

}  // namespace server
