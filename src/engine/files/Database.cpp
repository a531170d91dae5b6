#include "engine/files/Database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <utility>

namespace engine {

namespace {

namespace fs = std::filesystem;

/// What the file and its log each have on the disk from the start on: once that is full, they can't grow.
constexpr int room = 1 << 19;  // many times what a child earns in years

constexpr const char* readOn = "PRAGMA writable_schema = ON";  // although the file is too short

/// After a start as root, or when a backup was put back, we may only be allowed to read it: a copy is ours.
void makeOurs(const fs::path& file) {
    if (faccessat(AT_FDCWD, file.c_str(), W_OK, AT_EACCESS) == 0 || errno != EACCES) return;
    const fs::path copy = file.string() + ".copy";
    std::error_code problem;
    fs::copy_file(file, copy, fs::copy_options::overwrite_existing, problem);
    if (!problem) fs::permissions(copy, fs::perms::owner_write, fs::perm_options::add, problem);
    sync();
    if (!problem) fs::rename(copy, file, problem);
    if (problem) fs::remove(copy, problem);
}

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

/// What doesn't work now may work later.
void unlessDamaged(const std::function<void()>& action) {
    try {
        action();
    } catch (const Damage&) {
        throw;
    } catch (const Error&) {
    }
}

}  // namespace

Database::Database(const fs::path& file, int patience) : Database() {
    std::error_code problem;
    fs::create_directories(file.parent_path(), problem);
    for (const char* part : {"", "-wal"}) makeOurs(file.string() + part);
    open(file);
    sqlite3_busy_timeout(file_, patience);
    dropLogOfAnotherDay(file);
    // A kill leaves every change whole; only a power cut may take the last ones, until `settle`.
    run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0");
    run(("PRAGMA journal_size_limit = " + std::to_string(room)).c_str());
    run("CREATE TABLE IF NOT EXISTS kept (place INTEGER PRIMARY KEY, store TEXT, key TEXT, value BLOB, "
        "UNIQUE (store, key))");
    check();
    put_ = prepared(
        "INSERT INTO kept (store, key, value) VALUES (?, ?, ?) "
        "ON CONFLICT DO UPDATE SET value = excluded.value");
    drop_ = prepared("DELETE FROM kept WHERE store = ? AND key = ?");
    unlessDamaged([this] {
        settle();           // what a kill has left in the log
        changeOnce([] {});  // a new mark at each start: no backup has it yet
    });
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
    // Else the log, and its room with it, would go as the file is closed.
    sqlite3_db_config(file_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    // Else a list of what the log holds lies in a file that others could share. A full disk has no room for
    // it, or the system even ends whoever writes there.
    run("PRAGMA locking_mode = EXCLUSIVE");
}

/// A log notes the mark that the file bears, and the one that it will bear once it has taken the log in.
/// Beside a backup that was put back, the log has others: the two together would be neither day's.
void Database::dropLogOfAnotherDay(const fs::path& file) {
    // First these: from now on the file is ours alone, and keeps its mark.
    const std::string before = text("PRAGMA application_id"), after = text("PRAGMA user_version");
    Database alone;
    alone.open(file, "?immutable=1");
    alone.run(readOn);
    const std::string mark = alone.text("PRAGMA user_version");
    if (mark == before || mark == after) return;
    emptyLog();
    sqlite3_close(std::exchange(file_, nullptr));
    open(file);
}

/// On a disk that is nearly full, as much as there is.
void Database::giveRoom(int which) {
    sqlite3_file* part = nullptr;
    sqlite3_file_control(file_, "main", which, &part);
    if (!part || !part->pMethods) return;
    const sqlite3_io_methods& does = *part->pMethods;
    sqlite3_int64 size = 0;
    does.xFileSize(part, &size);
    for (int step = room; step >= room / 8; step /= 2) {
        sqlite3_int64 least = std::max<sqlite3_int64>(size, 1);
        does.xFileControl(part, SQLITE_FCNTL_CHUNK_SIZE, &step);
        if (does.xFileControl(part, SQLITE_FCNTL_SIZE_HINT, &least) == SQLITE_OK) return;
        int none = 0;
        does.xFileControl(part, SQLITE_FCNTL_CHUNK_SIZE, &none);
        does.xTruncate(part, size);
    }
}

/// A log that begins with zeros is an empty one, and still has its room.
void Database::emptyLog() {
    sqlite3_file* log = nullptr;
    sqlite3_file_control(file_, "main", SQLITE_FCNTL_JOURNAL_POINTER, &log);
    if (!log || !log->pMethods) return;
    const char zeros[32] = {};
    if (log->pMethods->xWrite(log, zeros, sizeof zeros, 0) != SQLITE_OK)
        throw Error("the database's log can't be written");
}

/// A check that can't be asked is no damage.
void Database::check() {
    unlessDamaged([this] {
        rows("PRAGMA integrity_check", [](std::string_view found, auto, auto) {
            if (found != "ok") throw Damage("the database is damaged: " + std::string(found));
        });
    });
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
    // Hardly ever: it may be in the middle of a race.
    if (++logged_ > 1000) unlessDamaged([this] { settle(); });
}

void Database::changeOnce(const std::function<void()>& puts) {
    try {
        run(begin_.c_str());
        puts();
        run("COMMIT");
        begin_ = "BEGIN IMMEDIATE";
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

void Database::settle() {
    for (const int part : {SQLITE_FCNTL_FILE_POINTER, SQLITE_FCNTL_JOURNAL_POINTER}) giveRoom(part);
    if (sqlite3_wal_checkpoint_v2(file_, "main", SQLITE_CHECKPOINT_RESTART, nullptr, nullptr) != SQLITE_OK)
        fail();
    emptyLog();
    logged_ = 0;
    int next;
    sqlite3_randomness(sizeof next, &next);
    begin_ = "BEGIN IMMEDIATE; PRAGMA application_id = " + text("PRAGMA user_version") +
             "; PRAGMA user_version = " + std::to_string(next);
}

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
            damaged.run(readOn);
        } catch (...) {
            continue;
        }
        // From both ends up to the damage. Of a value that is there twice, the later one counts.
        for (const char* order : {"SELECT store, key, value FROM kept ORDER BY place DESC",
                                  "SELECT store, key, value FROM kept ORDER BY place"})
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

std::string Database::text(const char* sql) {
    std::string text;
    rows(sql, [&text](std::string_view found, auto, auto) { text = found; });
    return text;
}

void Database::fail() const {
    const std::string message = std::string("the database fails: ") + sqlite3_errmsg(file_);
    const int code = sqlite3_extended_errcode(file_), kind = code & 0xff;
    const bool isWornOut = code == SQLITE_IOERR_CORRUPTFS;  // the disk itself, at that place
    if (kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB || isWornOut) throw Damage(message);
    throw Error(message);
}

}  // namespace engine
