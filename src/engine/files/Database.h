#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/life/Errors.h"

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

/// The file can't be what was written: it was cut, overwritten, or never was a database.
class Damage : public Error {
    using Error::Error;
};

/// The file in which all stores are kept: a row a value. While it is open nobody else can read it; a copy can
/// be read. Closing it does no more than a kill. Everything here throws when it fails.
class Database {
public:
    using Reader = std::function<void(std::string_view store, std::string_view key, std::string_view value)>;

    /// An app that was ended just now may hold the file a little longer: so many milliseconds it waits.
    explicit Database(const std::filesystem::path& file, int patience = 0);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    void read(const Reader& row);

    void change(const std::function<void()>& puts);  // all of it, or nothing
    void put(std::string_view store, std::string_view key, std::string_view value);
    void drop(std::string_view store, std::string_view key);

    void settle();  // out of the log into the file itself, onto the disk

    /// What can be read of a file that is damaged or can't be opened now, maybe twice.
    static void salvage(const std::filesystem::path& file, const Reader& row) noexcept;

private:
    Database() = default;
    void open(const std::filesystem::path& file, const char* wishes = "");
    void dropLogOfAnotherDay(const std::filesystem::path& file);
    void emptyLog();
    void giveRoom(int which);
    void check();
    void changeOnce(const std::function<void()>& puts);
    void run(const char* sql);
    sqlite3_stmt* prepared(const char* sql);
    void finish(sqlite3_stmt* statement);
    void rows(const char* sql, const Reader& row);
    std::string text(const char* sql);
    [[noreturn]] void fail() const;

    sqlite3* file_ = nullptr;
    std::string begin_ = "BEGIN IMMEDIATE";  // and the marks, for the first change in an empty log
    int logged_ = 0;                         // changes in the log
    sqlite3_stmt* put_ = nullptr;
    sqlite3_stmt* drop_ = nullptr;
};

}  // namespace engine
