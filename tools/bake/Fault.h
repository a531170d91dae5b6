#pragma once
#include <compare>
#include <cstddef>
#include <exception>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <vector>

namespace bake {

/// A place in a recipe, for messages.
struct Where {
    std::string file;
    int line = 0;
    std::map<std::string, std::string> values = {};  // that the line has from variables, and their places

    auto operator<=>(const Where&) const = default;
    std::string text() const { return line ? file + ":" + std::to_string(line) : file; }
};

/// The line of a file in which a byte of its text stands.
int lineAt(const std::string& text, std::size_t offset);

/// What is wrong with a recipe. The place is that of the line, or where a variable got its value if the
/// reason names that.
struct Fault : std::exception {
    Fault(const Where& where, const std::string& reason);
    const char* what() const noexcept override { return text.c_str(); }

    std::string place, reason;
    std::string text;  // "file:line: reason"
};

/// Collects the messages of all threads, so that one run shows every fault.
class Faults {
public:
    void add(const Fault& fault);
    void add(const Where& where, const std::string& reason) { add(Fault(where, reason)); }
    bool none() const;
    /// A message for each place, in text order.
    std::vector<std::string> sorted() const;

private:
    mutable std::mutex mutex_;
    std::map<std::string, std::set<std::string>> reasons_;  // by place
};

}  // namespace bake
