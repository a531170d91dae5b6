#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "engine/data/Value.h"

namespace engine {

class Database;
class Stores;

/// Named values that outlive the run. One live object a name; lists and maps in it are live.
class Store {
public:
    const std::string& name() const { return name_; }

    Value get(std::string_view key) const;  // missing when it isn't there
    bool has(std::string_view key) const;   // also when it is there and holds nothing
    void set(std::string_view key, Value value);
    void remove(std::string_view key);
    void clear();
    const Dictionary& values() const { return values_; }

    /// Writes what changed in all stores in one transaction: after a kill or a power cut it is there
    /// whole or not at all. False: it didn't work (a full disk); the values live on, and the next
    /// flush writes them.
    bool flush();

private:
    friend class Stores;
    Store(Stores& all, std::string name) : all_(all), name_(std::move(name)) {}

    Stores& all_;
    std::string name_;
    Dictionary values_;
    std::set<std::string, std::less<>> suspects_;              // may have changed: lists and maps always
    std::map<std::string, std::string, std::less<>> written_;  // what the file holds, as bytes
};

/// All stores of the app, in one database file and its log. What is kept stays, whatever the phone does:
/// - A flush writes into the log. At the start, whenever the app leaves the front, and at the end the file
///   itself takes all of that in, and the log is empty.
/// - Both have their room on the disk beforehand, and need no more once it is full. On btrfs that is of no
///   use, as each change goes to a new place: there a full disk keeps nothing new.
/// - What can't be used is replaced: a damaged file by a new one with all that can still be read, one that
///   isn't ours by a copy, another day's log, beside a backup that was put back, by an empty one.
/// - What doesn't work all the same is told, and each flush tries it again.
class Stores {
public:
    /// An empty path: in memory only. `complain` is told of damage and of what can't be written; without it
    /// such messages go to the standard error output.
    explicit Stores(std::filesystem::path file, std::function<void(const std::string&)> complain = {});
    ~Stores();

    Store& named(std::string_view name);  // made when there is none yet
    const Store* find(std::string_view name) const;
    bool flush();
    void settle();  // flushed into the file itself, and safe from a power cut too

private:
    bool keep(bool settled);
    void take(std::string_view store, std::string_view key, std::string_view bytes);
    void reopen();
    void learn(Database& database);
    void write(Database& database);
    std::optional<std::string> bytesOf(const Store& store, const std::string& key, const Value& value);
    void startAnew(const std::string& why);
    void tell(const std::string& message);

    std::filesystem::path file_;
    std::function<void(const std::string&)> complain_;
    std::unique_ptr<Database> database_;  // none: it can't be opened now
    std::map<std::string, std::unique_ptr<Store>, std::less<>> stores_;
    bool failing_ = false;  // complained of already
    bool telling_ = false;
};

}  // namespace engine
