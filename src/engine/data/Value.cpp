/*
 * Holds one value of any kind, converts it between kinds, compares it and takes it to and from
 * JSON. Small kinds lie in the variant itself; bytes, lists and maps lie behind shared pointers,
 * so a copied Value reaches the same content and const methods can still change it. JSON goes
 * through a tree of the JSON library: fromTree() and toTree() walk it, each with a depth limit.
 * The as... methods throw on the wrong kind, while the to... conversions fall back to a default.
 */
#include "engine/data/Value.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/data/Text.h"
#include "engine/life/Errors.h"

namespace engine {

namespace {

using nlohmann::json;

Value fromTree(const json& tree, int depth = 0) {
    if (depth > Value::deepest) throw Error("JSON is nested too deeply");
    switch (tree.type()) {
        case json::value_t::boolean:
            return tree.get<bool>();
        case json::value_t::number_integer:
            return tree.get<std::int64_t>();
        case json::value_t::number_unsigned:
            // The parser marks whole numbers without a minus as unsigned. Those beyond int64
            // become reals, near but perhaps not exact, instead of wrapping to negatives.
            if (tree.get<std::uint64_t>() > INT64_MAX) return tree.get<double>();
            return tree.get<std::int64_t>();
        case json::value_t::number_float:
            return tree.get<double>();
        case json::value_t::string:
            return tree.get<std::string>();
        case json::value_t::array: {
            Value::List list;
            for (const json& item : tree) list.push_back(fromTree(item, depth + 1));
            return list;
        }
        case json::value_t::object: {
            Value::Map map;
            for (const auto& [key, item] : tree.items()) map[key] = fromTree(item, depth + 1);
            return map;
        }
        default:
            // JSON's null becomes a missing value.
            return {};
    }
}

// JSON names are always texts, so the whole key 1 is written as "1" and comes back from fromJson()
// as a text key.
std::string textOf(const Value::Key& key) {
    if (const std::string* text = std::get_if<std::string>(&key)) return *text;
    return std::to_string(std::get<std::int64_t>(key));
}

json toTree(const Value& value, int depth = 0) {
    if (depth > Value::deepest) throw Error("a value is nested too deeply for JSON");
    if (value.isBool()) return value.toBool();
    if (value.isWhole()) return value.toWhole();
    if (value.isReal()) return value.toNumber();
    if (value.isText()) return value.toText();
    // The library makes an array of numbers from this vector, so bytes come back from JSON as a
    // list.
    if (value.isBytes()) return value.asBytes();
    if (value.isList()) {
        json list = json::array();
        for (const Value& item : value.asList()) list.push_back(toTree(item, depth + 1));
        return list;
    }
    if (value.isMap()) {
        json map = json::object();
        for (const auto& [key, item] : value.asMap()) map[textOf(key)] = toTree(item, depth + 1);
        return map;
    }
    // Missing values and objects both become null.
    return nullptr;
}

}  // namespace

// Here, as nearly every file makes values.
Value::Value() = default;
Value::Value(std::nullptr_t) {}
Value::Value(bool value) : held_(value) {}
Value::Value(std::int64_t value) : held_(value) {}
Value::Value(double value) : held_(value) {}
Value::Value(const char* value) : held_(std::string(value)) {}
Value::Value(std::string value) : held_(std::move(value)) {}
Value::Value(std::string_view value) : held_(std::string(value)) {}
Value::Value(Bytes value) : held_(std::make_shared<Bytes>(std::move(value))) {}
Value::Value(List value) : held_(std::make_shared<List>(std::move(value))) {}
Value::Value(Map value) : held_(std::make_shared<Map>(std::move(value))) {}
Value::Value(Object object) {
    // An empty pointer leaves held_ at its first alternative, so missing() is true and isObject()
    // false.
    if (object.pointer) held_ = std::move(object);
}

Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

Value Value::fromJson(std::string_view text) {
    try {
        return fromTree(json::parse(text));
    } catch (const json::exception& error) {
        // Callers need to catch only the engine's Error, not the library's exceptions.
        throw Error(std::string("bad JSON: ") + error.what());
    }
}

std::string Value::toJson() const {
    // -1 puts all on one line; replace swaps letters that aren't valid UTF-8 for a substitute,
    // where the default would throw.
    return toTree(*this).dump(-1, ' ', false, json::error_handler_t::replace);
}

bool Value::toBool() const {
    if (isBool()) return std::get<bool>(held_);
    if (isNumber()) return toNumber() != 0 && !std::isnan(toNumber());
    // Looks only at the length, so the texts "0" and "false" are true.
    if (isText()) return !std::get<std::string>(held_).empty();
    // Lists, maps, bytes and objects are true even when they are empty.
    return !missing();
}

double Value::toNumber() const {
    if (isReal()) return std::get<double>(held_);
    if (isWhole()) return static_cast<double>(std::get<std::int64_t>(held_));
    if (isBool()) return std::get<bool>(held_);
    if (isText()) return numberFrom(std::get<std::string>(held_));
    return 0;
}

std::int64_t Value::toWhole() const {
    // Taken directly, as a double would lose the low digits of wholes beyond 2^53.
    if (isWhole()) return std::get<std::int64_t>(held_);
    double number = toNumber();
    if (std::isnan(number)) return 0;
    // The limit lies just under 2^63, about 9.22e18; casting a double beyond the range of int64 is
    // undefined.
    if (std::abs(number) >= 9.2e18) return number < 0 ? INT64_MIN : INT64_MAX;
    return static_cast<std::int64_t>(number);
}

// Bytes and objects have no text and give an empty one, as missing does.
std::string Value::toText() const {
    if (isText()) return std::get<std::string>(held_);
    if (isBool()) return std::get<bool>(held_) ? "true" : "false";
    if (isWhole()) return std::to_string(std::get<std::int64_t>(held_));
    if (isReal()) return textFrom(std::get<double>(held_));
    if (isList() || isMap()) return toJson();
    return "";
}

Value::List& Value::asList() const {
    if (!isList()) throw Error("the value is no list");
    return *std::get<std::shared_ptr<List>>(held_);
}

Value::Map& Value::asMap() const {
    if (!isMap()) throw Error("the value is no map");
    return *std::get<std::shared_ptr<Map>>(held_);
}

const Value::Bytes& Value::asBytes() const {
    if (!isBytes()) throw Error("the value is no bytes");
    return *std::get<std::shared_ptr<Bytes>>(held_);
}

Value Value::operator[](const Key& key) const {
    if (isMap()) {
        auto found = asMap().find(key);
        return found == asMap().end() ? Value() : found->second;
    }
    const std::int64_t* place = std::get_if<std::int64_t>(&key);
    // A text key, a negative place or one past the end gives a missing value, not an error.
    return isList() && place && *place >= 0 && *place < size() ? asList()[*place] : Value();
}

// Every holder of the map sees the change. On a value that is no map, asMap() throws before
// anything is changed.
void Value::set(const Key& key, Value value) const {
    Map& map = asMap();
    if (value.missing())
        map.erase(key);
    else
        map.insert_or_assign(key, std::move(value));
}

int Value::size() const {
    if (isList()) return static_cast<int>(asList().size());
    if (isMap()) return static_cast<int>(asMap().size());
    return isBytes() ? static_cast<int>(asBytes().size()) : 0;
}

bool Value::operator==(const Value& other) const {
    // Two wholes are compared as wholes, since as doubles 2^53 and 2^53 + 1 would be equal. Mixed
    // kinds meet as doubles, so 1 equals 1.0.
    if (isNumber() && other.isNumber())
        return isWhole() && other.isWhole() ? toWhole() == other.toWhole() : toNumber() == other.toNumber();
    // After numbers, different kinds are never equal: true isn't 1, and "1" isn't 1.
    if (held_.index() != other.held_.index()) return false;
    // The addresses come first: it is quick, and a list that holds itself can be compared with
    // itself without endless recursion.
    if (isList()) return &asList() == &other.asList() || asList() == other.asList();
    if (isMap()) return &asMap() == &other.asMap() || asMap() == other.asMap();
    if (isBytes()) return asBytes() == other.asBytes();
    if (isObject()) return std::get<Object>(held_).pointer == std::get<Object>(other.held_).pointer;
    // Only missing, booleans and texts get here, both sides of the same kind.
    return missing() || (isBool() ? toBool() == other.toBool() : toText() == other.toText());
}

}  // namespace engine
