#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace tools {

/// The number that a word is, from its first letter to its last.
std::optional<double> numberWord(const std::string& word);

/// What a command was given, by the names in its usage. What can't be so is an error.
class Given {
public:
    bool has(const std::string& name) const { return words_.contains(name); }
    const std::string& text(const std::string& name) const { return words_.at(name); }
    double number(const std::string& name) const;
    double amount(const std::string& name) const;  // not below 0
    int count(const std::string& name) const;      // and whole

private:
    friend struct Command;
    std::map<std::string, std::string> words_;
};

/// A command of the player. In its usage, "press X Y [F]", capitals stand for what it is given; what is in
/// brackets may be left out.
struct Command {
    std::string usage;
    std::string does;  // for people
    std::function<void(const Given&)> run;

    std::string name() const;  // "press", or two words: "wait scene"
    /// None when the words after its name are too many or too few.
    std::optional<Given> read(const std::vector<std::string>& words) const;
};

}  // namespace tools
