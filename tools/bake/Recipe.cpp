/*
 * Turns a recipe file into the lines that the bakers read, in two stages. readTree() sorts the raw
 * lines into a tree by their indentation. The Expander then walks it from top to bottom: it keeps
 * assignments, repeats the bodies of loops, runs other files where `use` names them, and sends the
 * rest through fill() into Line values. Order counts, as a line sees the variables set before it;
 * their own text is filled in at the time of use. A Where goes along, so that faults can name file
 * and line.
 */
#include "Recipe.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <fstream>
#include <functional>

#include "ImageFile.h"
#include "Xml.h"

namespace bake {
namespace {

struct Source {
    std::string text;
    Where where;
    std::vector<Source> below;
};

bool isNameStart(char c) { return std::isalpha(static_cast<unsigned char>(c)) || c == '_'; }
bool isNamePart(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

/// A comment is a '#' that stands alone: colours (#e33) and numbered names (car_#) are none.
void cutComment(std::string& text) {
    for (size_t i = 0; i < text.size(); ++i) {
        bool before = i == 0 || text[i - 1] == ' ' || text[i - 1] == '\t';
        bool after = i + 1 == text.size() || text[i + 1] == ' ' || text[i + 1] == '#';
        // Cutting here also ends the loop. Quotes don't protect a '#' that stands alone.
        if (text[i] == '#' && before && after) text.resize(i);
    }
    while (!text.empty() && std::isspace(static_cast<unsigned char>(text.back()))) text.pop_back();
}

std::vector<Source> readTree(const std::filesystem::path& file, const Where& asker) {
    std::ifstream in(file);
    if (!in) throw Fault(asker, "can't read " + file.string());
    std::vector<std::pair<size_t, Source>> flat;
    std::string text;
    for (int number = 1; std::getline(in, text); ++number) {
        cutComment(text);
        size_t start = text.find_first_not_of(" \t");
        if (start == std::string::npos) continue;
        flat.push_back({start, {text.substr(start), {file.string(), number}, {}}});
    }
    size_t next = 0;
    // Takes lines from `next` on while they are indented by at least `indent`; deeper ones go
    // below the line before them. Indents 0, 4, 2, 0 give a line with two below it, since 4 and 2
    // are both deeper than 0, and then another line.
    std::function<std::vector<Source>(size_t)> level = [&](size_t indent) {
        std::vector<Source> result;
        while (next < flat.size() && flat[next].first >= indent) {
            size_t own = flat[next].first;
            result.push_back(std::move(flat[next++].second));
            if (next < flat.size() && flat[next].first > own) result.back().below = level(own + 1);
        }
        return result;
    };
    return level(0);
}

/// What the `$(...)` of a recipe can work out: + - * / and brackets, and > as 1 or 0.
class Sum {
public:
    // Keeps references: both arguments must live until result() is done.
    Sum(const std::string& text, const Where& where) : text_(text), where_(where) {}
    std::string result() {
        double value = comparison();
        // Left-over text is a fault, and so is a division by zero that arrives here as infinity or
        // NaN.
        if (at_ != text_.size() || !std::isfinite(value))
            throw Fault(where_, "can't work out $(" + text_ + ")");
        std::string out(32, 0);
        // 0.1 + 0.2 - 0.3 leaves about 5.6e-17, which is written as 0. The shortest digits that
        // read back the same fit into 32 characters.
        auto end = std::to_chars(out.data(), out.data() + out.size(), std::abs(value) < 1e-9 ? 0 : value).ptr;
        out.resize(static_cast<size_t>(end - out.data()));
        return out;
    }

private:
    char peek() {
        while (at_ < text_.size() && text_[at_] == ' ') ++at_;
        return at_ < text_.size() ? text_[at_] : '\0';
    }
    // Binds weakest and takes one > at most: "1 + 2 > 2" is 1. factor() comes back here for
    // brackets, so these may hold a comparison too.
    double comparison() {
        double value = sum();
        if (peek() != '>') return value;
        ++at_;
        return value > sum();
    }
    double sum() {
        // Products first, then from left to right: 10 - 2 * 3 - 1 is 3.
        double value = product();
        for (char c = peek(); c == '+' || c == '-'; c = peek()) {
            ++at_;
            value += c == '+' ? product() : -product();
        }
        return value;
    }
    double product() {
        double value = factor();
        for (char c = peek(); c == '*' || c == '/'; c = peek()) {
            ++at_;
            value = c == '*' ? value * factor() : value / factor();
        }
        return value;
    }
    double factor() {
        if (peek() == '-') return ++at_, -factor();
        if (peek() == '(') {
            ++at_;
            double value = comparison();
            if (peek() == ')') ++at_;
            return value;
        }
        double value = 0;
        auto [end, error] = std::from_chars(text_.data() + at_, text_.data() + text_.size(), value);
        if (error != std::errc()) throw Fault(where_, "can't work out $(" + text_ + ")");
        at_ = static_cast<size_t>(end - text_.data());
        return value;
    }
    const std::string& text_;
    const Where& where_;
    size_t at_ = 0;
};

/// What one line gives of a variable's value.
struct Given {
    std::string text;
    Where where;
};
using Values = std::map<std::string, std::vector<Given>>;

/// Notes in `where` what comes from variables.
std::string fill(const std::string& text, const Values& variables, Where& where, int depth = 0) {
    // "a = $a" would run without end. Nested $(...) count towards the depth as well.
    if (depth > 20) throw Fault(where, "a variable holds itself");
    std::string out;
    for (size_t i = 0; i < text.size();) {
        if (text[i] != '$' || i + 1 == text.size()) {
            out += text[i++];
            continue;
        }
        size_t start = i + 1;
        if (text[start] == '(') {
            size_t end = start + 1;
            // Counts brackets, so that $((1 + 2) * 3) ends at the last one.
            for (int open = 1; end < text.size(); ++end) {
                open += text[end] == '(' ? 1 : text[end] == ')' ? -1 : 0;
                if (open == 0) break;
            }
            if (end == text.size()) throw Fault(where, "$( without )");
            auto inner = text.substr(start + 1, end - start - 1);
            std::string named;  // names need no $ in here
            for (size_t k = 0; k < inner.size(); ++k) {
                // "width/2" becomes "$width/2". A name that has its $ already is left alone, and
                // so is the e of 1e5.
                bool begins =
                    isNameStart(inner[k]) && (k == 0 || (!isNamePart(inner[k - 1]) && inner[k - 1] != '$'));
                named += begins ? "$" : "";
                named += inner[k];
            }
            out += Sum(fill(named, variables, where, depth + 1), where).result();
            i = end + 1;
            continue;
        }
        bool braced = text[start] == '{';
        start += braced;
        size_t end = start;
        while (end < text.size() && isNamePart(text[end])) ++end;
        auto name = text.substr(start, end - start);
        auto found = variables.find(name);
        if (found == variables.end()) throw Fault(where, "unknown variable $" + name);
        std::string value;
        for (auto& given : found->second) {
            auto part = fill(given.text, variables, where, depth + 1);
            // Noted at depth 0, so it is the finished text of a variable that the line itself
            // names, not of those nested in it. Values handed in from outside have no line to
            // note.
            if (depth == 0 && given.where.line) where.values[part] = given.where.text();
            value += (value.empty() ? "" : " ") + part;
        }
        out += value;
        i = end + braced;
    }
    return out;
}

/// "1..12" and "01..12" count, the latter with padding; everything else stands for itself.
void addListed(std::vector<std::string>& list, const std::string& word) {
    size_t dots = word.find("..");
    int first = 0, last = 0;
    // Accepts a number if nothing follows it, so "1..x" and "0.5..2" stay words.
    auto whole = [](std::string_view text, int& value) {
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        return error == std::errc() && end == text.data() + text.size();
    };
    if (dots == std::string::npos || !whole(std::string_view(word).substr(0, dots), first) ||
        !whole(std::string_view(word).substr(dots + 2), last)) {
        list.push_back(word);
        return;
    }
    // "01..12" pads to two digits, "0..12" doesn't: a single 0 is no padding.
    size_t width = word[0] == '0' && dots > 1 ? dots : 0;
    // Both ends are included, and "3..1" counts down.
    for (int i = first; first <= last ? i <= last : i >= last; i += first <= last ? 1 : -1) {
        auto text = std::to_string(i);
        list.push_back(text.size() < width ? std::string(width - text.size(), '0') + text : text);
    }
}

/// "FILE XPATH": what that XML file answers.
std::string askXml(const std::string& question, const Where& where) {
    size_t blank = question.find(' ');
    if (blank == std::string::npos) throw Fault(where, "a question reads: name = xml:FILE XPATH");
    auto file = beside(where, question.substr(0, blank));
    if (!std::filesystem::is_regular_file(file)) throw Fault(where, "can't read " + file.string());
    const auto document = parseXml(readFile(file), file);
    try {
        // The XPath starts with the blank, which XPath ignores. If nothing matches, the answer is
        // an empty text.
        return pugi::xpath_query(question.c_str() + blank).evaluate_string(document);
    } catch (const pugi::xpath_exception& error) {
        throw Fault(where, std::string("can't ask that: ") + error.what());
    }
}

class Expander {
public:
    explicit Expander(const Variables& given) {
        for (auto& [name, value] : given) variables_[name] = {{value, {}}};
    }

    void run(const std::vector<Source>& sources, std::vector<Line>& out) {
        for (auto& source : sources) {
            // Comes first, so a variable may even be called `for` or `use`.
            if (assign(source)) continue;
            // A copy, because fill() writes notes into it and a loop may run the same source
            // again.
            auto where = source.where;
            if (source.text.starts_with("for ")) {
                loop(source, out);
            } else if (source.text.starts_with("use ")) {
                auto file = beside(where, fill(source.text.substr(4), variables_, where));
                if (++depth_ > 20) throw Fault(source.where, "files use each other in a circle");
                // Runs in this same Expander: what the file assigns stays known after the `use`.
                run(readTree(file, source.where), out);
                --depth_;
            } else {
                // Braces evaluate from left to right: fill() has made its notes by the time
                // `where` is copied.
                Line line{fill(source.text, variables_, where), where, {}};
                run(source.below, line.below);
                out.push_back(std::move(line));
            }
        }
    }

private:
    bool assign(const Source& source) {
        size_t end = 0;
        if (!isNameStart(source.text[0])) return false;
        while (end < source.text.size() && isNamePart(source.text[end])) ++end;
        size_t equals = source.text.find_first_not_of(" ", end);
        // Asks for a blank on both sides of the =, so "rim=#f00" is no assignment. The added blank
        // lets "name =" at the end of a line count, with an empty value.
        if (equals == end || equals == std::string::npos || (source.text + " ").compare(equals, 2, "= ") != 0)
            return false;
        size_t value = source.text.find_first_not_of(" ", equals + 1);
        auto text = value == std::string::npos ? "" : source.text.substr(value);
        // Lines below are further values with places of their own; loop() deals them one by one,
        // and fill() joins them with blanks.
        std::vector<Given> lines{{text, source.where}};
        for (auto& more : source.below) {
            lines.push_back({more.text, more.where});
            text += " " + more.text;
        }
        // Asked right away, so the XML file is read once for this assignment, however often the
        // variable is used.
        if (text.starts_with("xml:")) lines = {{askXml(text.substr(4), source.where), source.where}};
        variables_[source.text.substr(0, end)] = lines;
        return true;
    }

    void loop(const Source& source, std::vector<Line>& out) {
        size_t in = source.text.find(" in ");
        if (in == std::string::npos) throw Fault(source.where, "a loop reads: for NAME... in VALUE...");
        auto names = words(source.text.substr(4, in - 4));
        std::vector<Given> list;
        for (auto& [text, where] : linesOf(source.text.substr(in + 4), source.where)) {
            std::vector<std::string> dealt;
            auto filled = where;
            for (auto& word : words(fill(text, variables_, filled))) addListed(dealt, word);
            // Checked line by line: with two names, the lines "coin 64" and "star 32" pass, but
            // "coin" and "64 star 32" don't, though they also hold four values.
            if (names.empty() || dealt.size() % names.size() != 0)
                throw Fault(where, std::to_string(dealt.size()) + " values can't be dealt to " +
                                       std::to_string(names.size()) + " names");
            // The place goes with the word, so fill() can note it when the body uses the name.
            for (auto& word : dealt) list.push_back({word, where});
        }
        // Put back after the loop, so names and assignments made inside end with it. Between
        // rounds nothing is reset: what one round assigns is still there in the next.
        auto outer = variables_;
        for (size_t i = 0; i < list.size(); i += names.size()) {
            for (size_t k = 0; k < names.size(); ++k) variables_[names[k]] = {list[i + k]};
            run(source.below, out);
        }
        variables_ = std::move(outer);
    }

    /// What a loop deals. A variable's lines are dealt one by one: so a mistake is told at its own.
    std::vector<Given> linesOf(const std::string& values, const Where& where) const {
        // Meant for a bare "$list"; "${list}" or "$list more" is filled as one line instead.
        if (values.starts_with('$')) {
            auto found = variables_.find(values.substr(1));
            if (found != variables_.end()) return found->second;
        }
        return {{values, where}};
    }

    Values variables_;
    int depth_ = 0;
};

}  // namespace

std::vector<Line> readRecipe(const std::filesystem::path& file, const Variables& given) {
    std::vector<Line> lines;
    Expander(given).run(readTree(file, {file.string(), 0}), lines);
    return lines;
}

std::vector<FolderLines> readForFolders(const std::filesystem::path& file) {
    auto namesLanguages = [](const Line& line) { return line.text.starts_with("languages "); };
    // A first reading, with a stand-by language, looks for the `languages` line. If there is one,
    // the file is read again for each language named, since $lang may change other lines.
    auto lines = readRecipe(file, {{"lang", "en"}});
    auto languages = std::find_if(lines.begin(), lines.end(), namesLanguages);
    if (languages == lines.end()) return {{"global", lines}};
    std::vector<FolderLines> all;
    for (auto& language : words(languages->text.substr(10))) {
        all.push_back({language, readRecipe(file, {{"lang", language}})});
        // This line steers the reading here and isn't passed on.
        std::erase_if(all.back().lines, namesLanguages);
    }
    return all;
}

// "../art/sun.svg" asked for in sheets/map/a.txt gives sheets/art/sun.svg. An absolute path
// replaces the folder.
std::filesystem::path beside(const Where& recipe, const std::string& path) {
    return (std::filesystem::path(recipe.file).parent_path() / path).lexically_normal();
}

// Quotes may begin inside a word and are dropped: text:"Well done" is one word with a blank in it,
// and "" is an empty word.
std::vector<std::string> words(const std::string& text) {
    std::vector<std::string> result;
    bool quoted = false, open = false;
    for (char c : text) {
        if (c == '"') {
            quoted = !quoted;
            if (!open) result.emplace_back();
            open = true;
        } else if (!quoted && (c == ' ' || c == '\t')) {
            open = false;
        } else {
            if (!open) result.emplace_back();
            open = true;
            result.back() += c;
        }
    }
    return result;
}

// Gives at least one part, even for an empty text, so callers may use the first unasked; "a,,b"
// gives three.
std::vector<std::string> split(const std::string& text, char separator) {
    std::vector<std::string> result(1);
    for (char c : text) {
        if (c == separator)
            result.emplace_back();
        else
            result.back() += c;
    }
    return result;
}

double number(const std::string& text, const Where& where) {
    double value = 0;
    // from_chars takes no leading plus, so it is skipped. Below, the rest must be a number to its
    // end: "12px" and "inf" are refused.
    const char* start = text.data() + (text.starts_with("+") ? 1 : 0);
    auto [end, error] = std::from_chars(start, text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(value))
        throw Fault(where, "\"" + text + "\" is no number");
    return value;
}

}  // namespace bake
