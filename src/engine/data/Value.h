#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <variant>
#include <vector>

namespace engine {

class DisplayObject;

/// The untyped value of dictionaries, tags and JSON. Lists and maps are live: copies mean the same one.
/// An object is kept alive.
class Value {
public:
    using List = std::vector<Value>;
    using Key = std::variant<std::int64_t, std::string>;
    using Map = std::map<Key, Value>;
    using Bytes = std::vector<std::uint8_t>;
    static constexpr int deepest = 200;  // lists in lists that are written: one may hold itself

    Value();
    Value(std::nullptr_t);
    Value(bool value);
    Value(std::int64_t value);
    template <std::integral T>
    Value(T value) : Value(static_cast<std::int64_t>(value)) {}
    Value(double value);
    Value(const char* value);
    Value(std::string value);
    Value(std::string_view value);
    Value(Bytes value);
    Value(List value);
    Value(Map value);
    template <class T>
    Value(std::shared_ptr<T> object) : Value(held(std::move(object))) {}  // none is a missing value
    template <class T>
    Value(T* pointer) = delete;  // would be a boolean

    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(const Value& other);
    Value& operator=(Value&& other) noexcept;
    ~Value();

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

    // Of a map or, by place, of a list; missing when it isn't there.
    Value operator[](const Key& key) const;
    Value operator[](const char* key) const { return (*this)[Key(std::string(key))]; }
    template <std::integral T>
    Value operator[](T key) const {
        return (*this)[Key(static_cast<std::int64_t>(key))];
    }
    void set(const Key& key, Value value) const;  // of a map; a missing value deletes
    void set(const char* key, Value value) const { set(Key(std::string(key)), std::move(value)); }
    template <std::integral T>
    void set(T key, Value value) const {
        set(Key(static_cast<std::int64_t>(key)), std::move(value));
    }
    int size() const;  // of a list, a map or bytes; else 0

    // Numbers by value, lists and maps by content, objects by identity.
    bool operator==(const Value& other) const;

private:
    struct Object {
        std::shared_ptr<void> pointer;
        const std::type_info* type;
        void (*raise)(void*);                    // throws the pointer, which finds its bases
        std::shared_ptr<DisplayObject> display;  // display objects are found as anything that they are
    };
    template <class T>
    static void raise(void* pointer) {
        throw static_cast<T*>(pointer);
    }
    template <class T>
    static Object held(std::shared_ptr<T> object);
    explicit Value(Object object);

    std::variant<std::monostate, bool, std::int64_t, double, std::string, std::shared_ptr<Bytes>,
                 std::shared_ptr<List>, std::shared_ptr<Map>, Object>
        held_;
};

template <class T>
Value::Object Value::held(std::shared_ptr<T> object) {
    Object held{object, &typeid(T), &raise<T>, nullptr};
    if constexpr (std::is_base_of_v<DisplayObject, T>) held.display = std::move(object);
    return held;
}

template <class T>
std::shared_ptr<T> Value::as() const {
    const Object* held = std::get_if<Object>(&held_);
    if (!held) return nullptr;
    if constexpr (std::is_base_of_v<DisplayObject, T>) return std::dynamic_pointer_cast<T>(held->display);
    if (*held->type == typeid(T)) return std::static_pointer_cast<T>(held->pointer);
    try {
        held->raise(held->pointer.get());
    } catch (T* found) {
        return {held->pointer, found};
    } catch (...) {
    }
    return nullptr;
}

using Dictionary = std::map<std::string, Value, std::less<>>;

}  // namespace engine
