#include "tools/player/Command.h"

#include <charconv>
#include <cmath>

#include "engine/data/Text.h"
#include "engine/life/Errors.h"

namespace tools {

using namespace engine;

std::optional<double> numberWord(const std::string& word) {
    const char* start = word.data() + word.starts_with('+');
    const char* end = word.data() + word.size();
    double number = 0;
    const auto read = std::from_chars(start, end, number);
    if (read.ec != std::errc() || read.ptr != end || !std::isfinite(number)) return {};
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
