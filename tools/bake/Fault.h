#pragma once
#include <compare>
#include <cstddef>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>
#include <string>
#include <tuple>
#include <vector>

namespace bake {

/// A place in a recipe, for messages.
struct Where {
    std::string file;
    int line = 0;
    std::map<std::string, std::string> taken =
        {};  // what variables brought into the line, and where it stands

    auto operator<=>(const Where& other) const {
        return std::tie(file, line) <=> std::tie(other.file, other.line);
    }
    bool operator==(const Where& other) const { return *this <=> other == 0; }
    std::string text() const { return line ? file + ":" + std::to_string(line) : file; }
};

/// The line of a file in which a byte of its text stands.
int lineAt(const std::string& text, std::size_t offset);

/// What is wrong with a recipe; its text reads "file:line: reason". The place is that of a variable's value,
/// when the reason names it.
struct Fault : std::runtime_error {
    Fault(const Where& where, const std::string& reason);
    std::string place, reason;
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
