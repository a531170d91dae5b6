#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/data/Value.h"

namespace engine {

class Stores;

/// Named values that outlive the run. One live object a name; lists and maps in it are live.
class Store {
public:
    const std::string& name() const { return name_; }

    Value get(std::string_view key) const;  // missing when it isn't there
    bool has(std::string_view key) const;
    void set(std::string_view key, Value value);
    void remove(std::string_view key);
    void clear();
    const Dictionary& values() const { return values_; }

    /// Writes what changed in all stores in one transaction: after a kill or a power cut it is there
    /// whole or not at all. False: it didn't work (a full disk); the values live on.
    bool flush();

private:
    friend class Stores;
    Store(Stores& all, std::string name) : all_(all), name_(std::move(name)) {}
    Stores& all_;
    std::string name_;
    Dictionary values_;
};

/// All stores of the app, in one database file. A damaged one is set aside with a message.
class Stores {
public:
    explicit Stores(std::filesystem::path file);  // an empty path: in memory only
    ~Stores();

    Store& named(std::string_view name);
    bool flush();

    std::function<void(const std::string&)> complain;  // told of damage and of a full disk

private:
    struct Database;
    std::unique_ptr<Database> database_;
    std::map<std::string, std::unique_ptr<Store>, std::less<>> stores_;
};

}  // namespace engine
