#pragma once
#include <compare>
#include <cstddef>
#include <mutex>
#include <stdexcept>
#include <string>
#include <vector>

namespace bake {

/// A place in a recipe, for messages.
struct Where {
    std::string file;
    int line = 0;
    auto operator<=>(const Where&) const = default;
    std::string text() const { return line ? file + ":" + std::to_string(line) : file; }
};

/// The line of a file in which a byte of its text stands.
int lineAt(const std::string& text, std::size_t offset);

/// What is wrong with a recipe; its text reads "file:line: reason".
class Fault : public std::runtime_error {
public:
    Fault(const Where& where, const std::string& reason) : std::runtime_error(where.text() + ": " + reason) {}
};

/// Collects the messages of all threads, so that one run shows every fault.
class Faults {
public:
    void add(const std::string& message);
    void add(const Where& where, const std::string& reason) { add(Fault(where, reason).what()); }
    bool none() const;
    /// Each message once, in text order.
    std::vector<std::string> sorted() const;

private:
    mutable std::mutex mutex_;
    std::vector<std::string> messages_;
};

}  // namespace bake
