#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Fault.h"

namespace bake {

/// A line of a recipe after loops and variables are worked out, with the lines indented under it.
struct Line {
    std::string text;
    Where where;
    std::vector<Line> below;
    bool operator==(const Line&) const = default;
};

using Variables = std::map<std::string, std::string>;

/// Reads a recipe file. Known to every recipe: `name = value`, `name = xml:FILE XPATH`, `$name`, `for`,
/// `use`.
std::vector<Line> readRecipe(const std::filesystem::path& file, const Variables& given = {});

struct FolderLines {
    std::string folder;  // "global", "en", ...
    std::vector<Line> lines;
};

/// A recipe whose files lie in `global`, or with a line `languages en fr ...` once for each of these folders,
/// where `$lang` is its name.
std::vector<FolderLines> readForFolders(const std::filesystem::path& file);

/// A path in a recipe counts from the recipe's own folder.
std::filesystem::path beside(const Where& recipe, const std::string& path);

/// The words of a line. Quoted parts keep their blanks and lose their quotes.
std::vector<std::string> words(const std::string& text);
std::vector<std::string> split(const std::string& text, char separator);

double number(const std::string& text, const Where& where);

}  // namespace bake
