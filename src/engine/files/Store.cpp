#include "engine/files/Store.h"

#include <cstdio>

#include "engine/data/Encoding.h"
#include "engine/files/Database.h"
#include "engine/life/Errors.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr const char* parts[] = {"", "-wal", "-journal"};  // of a database, in the order in which they move

fs::path newFor(const fs::path& file) { return file.string() + ".new"; }
fs::path asideFor(const fs::path& file) { return file.string() + ".damaged"; }

void removeNew(const fs::path& file) {
    std::error_code problem;
    for (const char* part : parts) fs::remove(newFor(file).string() + part, problem);
}

/// The new file, and the damaged one aside.
void putInPlace(const fs::path& file) {
    std::error_code problem;
    for (const char* part : parts) fs::rename(file.string() + part, asideFor(file).string() + part, problem);
    fs::rename(newFor(file).string() + "-wal", file.string() + "-wal", problem);
    fs::rename(newFor(file), file);
}

}  // namespace

Value Store::get(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? Value() : found->second;
}

bool Store::has(std::string_view key) const { return values_.contains(key); }

void Store::set(std::string_view key, Value value) {
    suspects_.emplace(key);
    values_.insert_or_assign(std::string(key), std::move(value));
}

void Store::remove(std::string_view key) {
    const auto found = values_.find(key);
    if (found == values_.end()) return;
    suspects_.emplace(key);
    values_.erase(found);
}

void Store::clear() {
    for (const auto& [key, value] : values_) suspects_.insert(key);
    values_.clear();
}

bool Store::flush() { return all_.flush(); }

Stores::Stores(fs::path file, std::function<void(const std::string&)> complain)
    : file_(std::move(file)), complain_(std::move(complain)) {
    if (file_.empty()) return;
    try {
        // The app was ended in the middle of it.
        if (!fs::exists(file_) && fs::exists(newFor(file_))) putInPlace(file_);
        database_ = std::make_unique<Database>(file_, 500);
        database_->read([this](auto... row) { take(row...); });
    } catch (const std::exception&) {
        database_ = nullptr;
        Database::salvage(file_, [this](auto... row) { take(row...); });
    }
    settle();  // tells what is wrong, begins a damaged file anew, takes in what a kill has left in the log
}

Stores::~Stores() {
    try {
        if (database_) database_->settle();
    } catch (const std::exception&) {
        // The next start will do it.
    }
}

Store& Stores::named(std::string_view name) {
    auto found = stores_.find(name);
    if (found == stores_.end())
        found = stores_.emplace(name, std::unique_ptr<Store>(new Store(*this, std::string(name)))).first;
    return *found->second;
}

const Store* Stores::find(std::string_view name) const {
    const auto found = stores_.find(name);
    return found == stores_.end() ? nullptr : found->second.get();
}

bool Stores::flush() { return keep(false); }
void Stores::settle() { keep(true); }

bool Stores::keep(bool settled) {
    if (file_.empty()) return true;
    try {
        try {
            if (!database_) reopen();
            write(*database_);
            if (settled) database_->settle();
        } catch (const Damage& damage) {
            startAnew(damage.what());
        }
        failing_ = false;
    } catch (const std::exception& error) {
        if (!failing_) tell(std::string("the stores can't be written now: ") + error.what());
        failing_ = true;
    }
    return !failing_;
}

void Stores::take(std::string_view store, std::string_view key, std::string_view bytes) {
    Store& into = named(store);
    into.written_.insert_or_assign(std::string(key), std::string(bytes));
    try {
        into.set(key, decoded(bytes));
    } catch (const Error& error) {
        tell("the value " + std::string(key) + " of the store " + into.name() + " is lost: " + error.what());
    }
}

/// What couldn't be read before would be overwritten with what a new player has, and what another app has
/// kept meanwhile with what is older. Only where both have come to the same, as in counting their start, is
/// nothing lost.
void Stores::reopen() {
    auto database = std::make_unique<Database>(file_);
    database->read([this](std::string_view store, std::string_view key, std::string_view bytes) {
        const Store& ours = named(store);
        const auto known = ours.written_.find(key);
        if (known != ours.written_.end() && known->second == bytes) return;
        if (!ours.has(key) || encoded(ours.get(key)) != bytes)
            throw Error("it holds what this app hasn't read");
    });
    learn(*database);
    database_ = std::move(database);
}

/// What the file holds: all else will be written.
void Stores::learn(Database& database) {
    for (auto& [name, store] : stores_) {
        store->written_.clear();
        for (const auto& [key, value] : store->values_) store->suspects_.insert(key);
    }
    database.read([this](std::string_view store, std::string_view key, std::string_view bytes) {
        named(store).written_.emplace(key, bytes);
    });
}

void Stores::write(Database& database) {
    struct Change {
        Store& store;
        const std::string& key;
        std::optional<std::string> bytes;  // none: it was removed
    };
    std::vector<Change> changes;
    for (auto& [name, store] : stores_) {
        for (const std::string& key : store->suspects_) {
            const auto value = store->values_.find(key);
            const auto written = store->written_.find(key);
            const bool removed = value == store->values_.end();
            if (removed && written == store->written_.end()) continue;
            std::optional<std::string> bytes;
            if (!removed) bytes = bytesOf(*store, key, value->second);
            if (!bytes && !removed) continue;
            if (removed || written == store->written_.end() || written->second != *bytes)
                changes.push_back({*store, key, std::move(bytes)});
        }
    }

    if (!changes.empty())
        database.change([&] {
            for (const Change& change : changes)
                if (change.bytes)
                    database.put(change.store.name(), change.key, *change.bytes);
                else
                    database.drop(change.store.name(), change.key);
        });

    for (Change& change : changes)
        if (change.bytes)
            change.store.written_.insert_or_assign(change.key, std::move(*change.bytes));
        else
            change.store.written_.erase(change.key);
    for (auto& [name, store] : stores_)
        std::erase_if(store->suspects_, [&live = *store](const std::string& key) {
            const Value value = live.get(key);
            return !value.isList() && !value.isMap();
        });
}

std::optional<std::string> Stores::bytesOf(const Store& store, const std::string& key, const Value& value) {
    try {
        return encoded(value);
    } catch (const Error& error) {
        tell("the value " + key + " of the store " + store.name() + " isn't kept: " + error.what());
        return std::nullopt;
    }
}

/// The damaged file stays in its place until a new one holds all.
void Stores::startAnew(const std::string& why) {
    database_ = nullptr;
    removeNew(file_);  // an earlier try was ended in the middle
    try {
        Database database(newFor(file_));
        database.change([&] {
            for (const auto& [name, store] : stores_)
                for (const auto& [key, value] : store->values_)
                    if (const auto bytes = bytesOf(*store, key, value)) database.put(name, key, *bytes);
        });
        database.settle();
        learn(database);
    } catch (...) {
        removeNew(file_);
        throw;
    }
    putInPlace(file_);
    database_ = std::make_unique<Database>(file_);
    tell(why + "; the file is set aside as " + asideFor(file_).string());
}

void Stores::tell(const std::string& message) {
    if (telling_) return;  // whoever is told may flush a store
    telling_ = true;
    if (complain_)
        runGuarded(complain_, message);
    else
        std::fprintf(stderr, "%s\n", message.c_str());
    telling_ = false;
}

}  // namespace engine
