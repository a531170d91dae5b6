#include "tools/player/Command.h"

#include <cmath>
#include <cstdlib>

#include "engine/data/Text.h"
#include "engine/life/Errors.h"

namespace tools {

using namespace engine;

std::optional<double> numberWord(const std::string& word) {
    char* end = nullptr;
    const double number = std::strtod(word.c_str(), &end);
    if (word.empty() || *end || !std::isfinite(number)) return {};
    return number;
}

double Given::number(const std::string& name) const {
    if (const std::optional<double> number = numberWord(text(name))) return *number;
    throw Error(name + " is no number");
}

double Given::amount(const std::string& name) const {
    const double given = number(name);
    if (given < 0) throw Error(name + " is below 0");
    return given;
}

int Given::count(const std::string& name) const {
    const double given = amount(name);
    if (given != std::trunc(given) || given > 1e9) throw Error(name + " is no whole number");
    return static_cast<int>(given);
}

std::string Command::name() const {
    const std::size_t values = usage.find_first_of("[ABCDEFGHIJKLMNOPQRSTUVWXYZ");
    return trimmed(std::string_view(usage).substr(0, values));
}

std::optional<Given> Command::read(const std::vector<std::string>& words) const {
    Given given;
    const std::vector<std::string> names = split(usage, ' ');
    if (words.size() > names.size()) return {};
    for (std::size_t place = split(name(), ' ').size(); place < names.size(); ++place) {
        const bool needed = names[place].front() != '[';
        if (place < words.size())
            given.words_[needed ? names[place] : names[place].substr(1, names[place].size() - 2)] =
                words[place];
        else if (needed)
            return {};
    }
    return given;
}

}  // namespace tools
