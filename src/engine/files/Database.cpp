#include "engine/files/Database.h"

#include <sqlite3.h>

namespace engine {

namespace {

void bind(sqlite3_stmt* statement, int place, std::string_view text) {
    sqlite3_bind_text64(statement, place, text.data() ? text.data() : "", text.size(), SQLITE_STATIC,
                        SQLITE_UTF8);
}

std::string_view column(sqlite3_stmt* statement, int place) {
    const void* bytes = sqlite3_column_blob(statement, place);
    return {static_cast<const char*>(bytes),
            static_cast<std::size_t>(sqlite3_column_bytes(statement, place))};
}

}  // namespace

Database::Database(const std::filesystem::path& file) : Database() {
    open(file);
    // A kill leaves every change whole; only a power cut may take the last ones, until `settle`.
    // The log is folded in at rest, not in the middle of a race.
    run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 4000");
    run("CREATE TABLE IF NOT EXISTS kept (place INTEGER PRIMARY KEY, store TEXT, key TEXT, value BLOB, "
        "UNIQUE (store, key))");
    rows("SELECT '', '', quick_check FROM pragma_quick_check", [](auto, auto, std::string_view found) {
        if (found != "ok") throw Damage("the database is damaged: " + std::string(found));
    });
    put_ = prepared(
        "INSERT INTO kept (store, key, value) VALUES (?, ?, ?) "
        "ON CONFLICT DO UPDATE SET value = excluded.value");
    drop_ = prepared("DELETE FROM kept WHERE store = ? AND key = ?");
}

Database::~Database() {
    sqlite3_finalize(put_);
    sqlite3_finalize(drop_);
    sqlite3_close(file_);
}

void Database::open(const std::filesystem::path& file) {
    if (sqlite3_open_v2(file.c_str(), &file_,
                        SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX,
                        nullptr) != SQLITE_OK)
        fail();
    sqlite3_busy_timeout(file_, 2000);  // a developer may look into it
}

void Database::read(const Reader& row) { rows("SELECT store, key, value FROM kept", row); }

void Database::change(const std::function<void()>& puts) {
    run("BEGIN IMMEDIATE");
    try {
        puts();
        run("COMMIT");
    } catch (...) {
        if (!sqlite3_get_autocommit(file_)) sqlite3_exec(file_, "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

void Database::put(std::string_view store, std::string_view key, std::string_view value) {
    bind(put_, 1, store);
    bind(put_, 2, key);
    sqlite3_bind_blob64(put_, 3, value.data(), value.size(), SQLITE_STATIC);
    finish(put_);
}

void Database::drop(std::string_view store, std::string_view key) {
    bind(drop_, 1, store);
    bind(drop_, 2, key);
    finish(drop_);
}

void Database::settle() { run("PRAGMA wal_checkpoint(TRUNCATE)"); }

void Database::salvage(const std::filesystem::path& file, const Reader& row) noexcept {
    Database damaged;
    try {
        damaged.open(file);
        damaged.run("PRAGMA writable_schema = ON");  // reads on although the file is too short
    } catch (...) {
        return;
    }
    // From both ends up to the damage.
    for (const char* order : {"SELECT store, key, value FROM kept ORDER BY place",
                              "SELECT store, key, value FROM kept ORDER BY place DESC"})
        try {
            damaged.rows(order, row);
        } catch (...) {
        }
}

void Database::run(const char* sql) {
    if (sqlite3_exec(file_, sql, nullptr, nullptr, nullptr) != SQLITE_OK) fail();
}

sqlite3_stmt* Database::prepared(const char* sql) {
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(file_, sql, -1, &statement, nullptr) != SQLITE_OK) fail();
    return statement;
}

void Database::finish(sqlite3_stmt* statement) {
    const int result = sqlite3_step(statement);
    sqlite3_reset(statement);
    if (result != SQLITE_DONE) fail();
}

void Database::rows(const char* sql, const Reader& row) {
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared(sql), sqlite3_finalize);
    int result;
    while ((result = sqlite3_step(statement.get())) == SQLITE_ROW)
        row(column(statement.get(), 0), column(statement.get(), 1), column(statement.get(), 2));
    if (result != SQLITE_DONE) fail();
}

void Database::fail() const {
    const std::string message = std::string("the database fails: ") + sqlite3_errmsg(file_);
    const int code = sqlite3_errcode(file_) & 0xff;
    if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB) throw Damage(message);
    throw Error(message);
}

}  // namespace engine
