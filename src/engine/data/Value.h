#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

namespace engine {

/// The untyped value of dictionaries, tags and JSON. Lists and maps are live: copies mean the same one.
/// An object is kept alive.
class Value {
public:
    using List = std::vector<Value>;
    using Key = std::variant<std::int64_t, std::string>;
    using Map = std::map<Key, Value>;
    using Bytes = std::vector<std::uint8_t>;

    Value() = default;
    Value(bool value) : held_(value) {}
    Value(int value) : held_(std::int64_t{value}) {}
    Value(unsigned value) : held_(std::int64_t{value}) {}
    Value(std::int64_t value) : held_(value) {}
    Value(double value) : held_(value) {}
    Value(const char* value) : held_(std::string(value)) {}
    Value(std::string value) : held_(std::move(value)) {}
    Value(std::string_view value) : held_(std::string(value)) {}
    Value(Bytes value) : held_(std::make_shared<Bytes>(std::move(value))) {}
    Value(List value) : held_(std::make_shared<List>(std::move(value))) {}
    Value(Map value) : held_(std::make_shared<Map>(std::move(value))) {}
    template <class T>
    Value(std::shared_ptr<T> object);

    static Value list() { return Value(List{}); }
    static Value map() { return Value(Map{}); }
    static Value fromJson(std::string_view text);  // bad JSON is an error
    std::string toJson() const;

    bool missing() const { return held_.index() == 0; }
    bool isBool() const { return std::holds_alternative<bool>(held_); }
    bool isWhole() const { return std::holds_alternative<std::int64_t>(held_); }
    bool isReal() const { return std::holds_alternative<double>(held_); }
    bool isNumber() const { return isWhole() || isReal(); }
    bool isText() const { return std::holds_alternative<std::string>(held_); }
    bool isList() const { return std::holds_alternative<std::shared_ptr<List>>(held_); }
    bool isMap() const { return std::holds_alternative<std::shared_ptr<Map>>(held_); }
    bool isBytes() const { return std::holds_alternative<std::shared_ptr<Bytes>>(held_); }
    bool isObject() const { return std::holds_alternative<Object>(held_); }

    // Conversions that flags stored as texts need: missing is 0, false and "", true is "true" and 1,
    // 3.0 is "3"; a text is the number that it begins with, and true when it isn't empty.
    bool toBool() const;
    double toNumber() const;
    std::int64_t toWhole() const;
    std::string toText() const;

    List& asList() const;  // an error when it is none
    Map& asMap() const;
    const Bytes& asBytes() const;
    template <class T>
    std::shared_ptr<T> as() const;  // the object, or none when it is of another type

    Value operator[](const Key& key) const;  // of a map; missing when it isn't there
    Value operator[](const char* key) const { return (*this)[Key(std::string(key))]; }
    void set(const Key& key, Value value) const;  // a missing value deletes
    void set(const char* key, Value value) const;
    int size() const;

    bool operator==(const Value& other) const;  // lists and maps by content, objects by identity

private:
    struct Object {
        std::shared_ptr<void> pointer;
        const std::type_info* type;
        std::shared_ptr<class DisplayObject> display;  // set for display objects: found as any of their bases
    };
    std::variant<std::monostate, bool, std::int64_t, double, std::string, std::shared_ptr<Bytes>,
                 std::shared_ptr<List>, std::shared_ptr<Map>, Object>
        held_;
};

using Dictionary = std::map<std::string, Value, std::less<>>;

}  // namespace engine
