#include "engine/files/Database.h"

#include <sqlite3.h>

#include <cstdio>

namespace engine {

namespace {

namespace fs = std::filesystem;

/// The file's name, each byte by its number, as SQLite takes it together with wishes.
std::string address(const fs::path& file, const char* wishes) {
    std::string address = "file:";
    char number[4];
    for (const unsigned char byte : file.string()) {
        std::snprintf(number, sizeof number, "%%%02x", byte);
        address += number;
    }
    return address + wishes;
}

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

Database::Database(const fs::path& file) : Database() {
    std::error_code problem;
    fs::create_directories(file.parent_path(), problem);
    open(file);
    // A kill leaves every change whole; only a power cut may take the last ones, until `settle`.
    // The log is folded in at rest, not in the middle of a race. Some of its room stays: on a full disk there
    // is no other.
    run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 4000; "
        "PRAGMA journal_size_limit = 400000");
    run("CREATE TABLE IF NOT EXISTS kept (place INTEGER PRIMARY KEY, store TEXT, key TEXT, value BLOB, "
        "UNIQUE (store, key))");
    check();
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

void Database::open(const fs::path& file, const char* wishes) {
    if (sqlite3_open_v2(address(file, wishes).c_str(), &file_,
                        SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX | SQLITE_OPEN_URI,
                        nullptr) != SQLITE_OK)
        fail();
    // Else a list of what the log holds lies in a file that others could share. A full disk has no room for
    // it, or the system even ends whoever writes there.
    run("PRAGMA locking_mode = EXCLUSIVE");
}

/// A check that can't be asked is no damage.
void Database::check() {
    try {
        rows("PRAGMA quick_check", [](std::string_view found, auto, auto) {
            if (found != "ok") throw Damage("the database is damaged: " + std::string(found));
        });
    } catch (const Damage&) {
        throw;
    } catch (const Error&) {
    }
}

void Database::read(const Reader& row) { rows("SELECT store, key, value FROM kept", row); }

void Database::change(const std::function<void()>& puts) {
    try {
        changeOnce(puts);
    } catch (const Damage&) {
        throw;
    } catch (const Error&) {  // maybe a full disk: then there still is the log's own room
        settle();
        changeOnce(puts);
    }
}

void Database::changeOnce(const std::function<void()>& puts) {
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

void Database::settle() { run("PRAGMA wal_checkpoint(RESTART)"); }

void Database::salvage(const fs::path& file, const Reader& row) noexcept {
    bool found = false;
    const Reader noted = [&](auto... columns) {
        found = true;
        row(columns...);
    };
    // The second way needs no log, and so no lock and no right to write, but misses what only that holds.
    for (const char* wishes : {"", "?immutable=1"}) {
        if (found) return;
        Database damaged;
        try {
            damaged.open(file, wishes);
            damaged.run("PRAGMA writable_schema = ON");  // reads on although the file is too short
        } catch (...) {
            continue;
        }
        // From both ends up to the damage.
        for (const char* order : {"SELECT store, key, value FROM kept ORDER BY place",
                                  "SELECT store, key, value FROM kept ORDER BY place DESC"})
            try {
                damaged.rows(order, noted);
            } catch (...) {
            }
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
    const int code = sqlite3_extended_errcode(file_), kind = code & 0xff;
    const bool isWornOut = code == SQLITE_IOERR_CORRUPTFS;  // the disk itself, at that place
    if (kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB || isWornOut) throw Damage(message);
    throw Error(message);
}

}  // namespace engine
