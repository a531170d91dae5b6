/*
 * Turns a Value into a run of bytes and back. Each value is one letter for its kind and then its
 * content: nothing more for missing and booleans, eight bytes for a number, a four-byte length or
 * count before texts, bytes, lists and maps. Writer and Reader walk nested values by calling
 * themselves, and they must agree kind by kind, so a change to one needs the same change in the
 * other. The text "ab" becomes s, 2, 0, 0, 0, a, b.
 */
#include "engine/data/Encoding.h"

#include <bit>
#include <cstring>

#include "engine/life/Errors.h"

static_assert(std::endian::native == std::endian::little, "stored numbers begin with their lowest byte");

namespace engine {

namespace {

// Stored files hold these letters: they never change.
enum Kind : char {
    nothing = 'n',
    no = 'f',
    yes = 't',
    whole = 'i',
    real = 'r',
    text = 's',
    bytes = 'b',
    list = 'l',
    map = 'm'
};

class Writer {
public:
    std::string out;

    void value(const Value& value, int depth = 0) {
        // Lists and maps are shared, so one can hold itself; without this limit the walk would end
        // only when the stack runs out.
        if (depth > Value::deepest) throw Error("a value is nested too deeply to be kept");
        if (value.missing()) {
            out += nothing;
        } else if (value.isBool()) {
            out += value.toBool() ? yes : no;
        } else if (value.isWhole()) {
            out += whole;
            number(value.toWhole());
        } else if (value.isReal()) {
            out += real;
            number(value.toNumber());
        } else if (value.isText()) {
            out += text;
            letters(value.toText());
        } else if (value.isBytes()) {
            const Value::Bytes& held = value.asBytes();
            out += bytes;
            // Bytes are laid out just as texts are; only the kind letter tells them apart when
            // they are read.
            letters({reinterpret_cast<const char*>(held.data()), held.size()});
        } else if (value.isList()) {
            out += list;
            size(value.asList().size());
            for (const Value& item : value.asList()) this->value(item, depth + 1);
        } else if (value.isMap()) {
            out += map;
            size(value.asMap().size());
            for (const auto& [key, item] : value.asMap()) {
                // A key goes out as a value with its own kind letter, so the whole 1 and the text
                // "1" stay different keys.
                std::visit([this](const auto& held) { this->value(Value(held)); }, key);
                this->value(item, depth + 1);
            }
        } else {
            throw Error("an object can't be kept in a store");
        }
    }

private:
    template <class Number>
    void number(Number number) {
        out.append(reinterpret_cast<const char*>(&number), sizeof number);
    }
    // Four bytes wide, as Reader takes counts and lengths with number<std::uint32_t>().
    void size(std::size_t size) { number(static_cast<std::uint32_t>(size)); }
    void letters(std::string_view letters) {
        size(letters.size());
        out += letters;
    }
};

// Eats the bytes from the front. It holds only a view, so the caller's bytes must outlive it.
class Reader {
public:
    explicit Reader(std::string_view bytes) : left_(bytes) {}

    bool done() const { return left_.empty(); }

    Value value(int depth = 0) {
        if (depth > Value::deepest) throw Error("a kept value is nested too deeply");
        switch (take(1)[0]) {
            case nothing:
                return {};
            case no:
                return false;
            case yes:
                return true;
            case whole:
                return number<std::int64_t>();
            case real:
                return number<double>();
            case text:
                return letters();
            case bytes: {
                const std::string_view held = letters();
                return Value::Bytes(held.begin(), held.end());
            }
            case list: {
                Value::List items;
                // No room is reserved by the count: each item takes at least one byte, so too high
                // a count ends in the "cut short" error.
                for (std::uint32_t left = number<std::uint32_t>(); left > 0; --left)
                    items.push_back(value(depth + 1));
                return items;
            }
            case map: {
                Value::Map items;
                for (std::uint32_t left = number<std::uint32_t>(); left > 0; --left) {
                    // The key is read in a statement of its own, as an assignment evaluates its
                    // right side first: with both reads in one line the item would be taken for
                    // the key.
                    const Value key = value(depth + 1);
                    items[key.isText() ? Value::Key(key.toText()) : Value::Key(key.toWhole())] =
                        value(depth + 1);
                }
                return items;
            }
            default:
                throw Error("a kept value is of an unknown kind");
        }
    }

private:
    std::string_view take(std::size_t count) {
        if (count > left_.size()) throw Error("a kept value is cut short");
        const std::string_view taken = left_.substr(0, count);
        left_.remove_prefix(count);
        return taken;
    }
    template <class Number>
    Number number() {
        Number number;
        // Copied instead of cast, as a number can start at an odd address within the bytes.
        std::memcpy(&number, take(sizeof number).data(), sizeof number);
        return number;
    }
    std::string_view letters() { return take(number<std::uint32_t>()); }

    std::string_view left_;
};

}  // namespace

std::string encoded(const Value& value) {
    Writer writer;
    writer.value(value);
    return std::move(writer.out);
}

Value decoded(std::string_view bytes) {
    Reader reader(bytes);
    Value value = reader.value();
    // One call reads exactly one value, so bytes left over mean that the input isn't what
    // encoded() made.
    if (!reader.done()) throw Error("a kept value goes on after its end");
    return value;
}

}  // namespace engine
