#include "Drawings.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <nlohmann/json.hpp>
#include <regex>
#include <sstream>

#include "Color.h"
#include "Recipe.h"

namespace bake {
namespace {

std::string read(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::ostringstream text;
    text << in.rdbuf();
    return text.str();
}

/// {name}, {name+20}, {name-20}, {name=default}; other braces (style sheets) stay.
std::string fillPlaceholders(const std::string& svg, const std::map<std::string, std::string>& values,
                             const std::string& source, const Where& where) {
    static const std::regex pattern(R"(\{([A-Za-z_]\w*)([+-]\d+)?(?:=([^{}]*))?\})");
    std::string out;
    auto from = svg.cbegin();
    for (std::sregex_iterator it(svg.begin(), svg.end(), pattern), end; it != end; ++it) {
        auto& match = *it;
        out.append(from, match[0].first);
        from = match[0].second;
        auto found = values.find(match[1]);
        if (found == values.end() && !match[3].matched)
            throw Fault(where, source + " needs " + match[1].str() + "=...");
        auto value = found != values.end() ? found->second : match[3].str();
        if (match[2].matched) value = color(value, where).shaded(std::stoi(match[2]) / 100.0).text();
        out += value;
    }
    out.append(from, svg.cend());
    return out;
}

std::string attribute(const std::string& tag, const std::string& name) {
    size_t at = tag.find(" " + name + "=");
    if (at == std::string::npos) return "";
    at += name.size() + 2;
    return tag.substr(at + 1, tag.find(tag[at], at + 1) - at - 1);
}

/// Ids of a drawing that is put into another one must not meet those of its neighbours.
std::string ownIds(const std::string& svg, int count) {
    static const std::regex id(R"re((\sid=["']|url\(["']?#|href=["']#))re");
    return std::regex_replace(svg, id, "$1d" + std::to_string(count) + "_");
}

}  // namespace

Drawings::Drawings(std::filesystem::path content) : content_(std::move(content)) {
    auto package = std::filesystem::path("node_modules/@iconify-json/noto");
    for (auto folder = std::filesystem::absolute(content_).lexically_normal();;
         folder = folder.parent_path()) {
        for (auto& place : {folder, folder / "content"})
            if (std::filesystem::exists(place / "package.json") && collection_.empty())
                collection_ = place / package;
        if (!folder.has_relative_path() || !collection_.empty()) break;
    }
    if (collection_.empty()) return;
    home_ = collection_.parent_path().parent_path().parent_path();
    if (!isInstalled()) {
        auto here = std::filesystem::current_path();
        std::filesystem::current_path(home_);
        int result = std::system("npm ci --ignore-scripts --no-audit --no-fund --silent");
        std::filesystem::current_path(here);
        if (result != 0) throw Fault({home_ / "package.json", 0}, "npm ci failed");
    }
}

/// The version that package.json names lies there.
bool Drawings::isInstalled() const {
    auto wanted = nlohmann::json::parse(read(home_ / "package.json"), nullptr, false);
    auto there = nlohmann::json::parse(read(collection_ / "package.json"), nullptr, false);
    return there.is_object() && wanted.is_object() &&
           wanted["dependencies"]["@iconify-json/noto"] == there["version"];
}

void Drawings::openCollection(const Where& where) {
    if (opened_) return;
    auto file = collection_ / "icons.json";
    std::ifstream in(file);
    if (!in) throw Fault(where, "the drawing collection is missing: run npm ci in content/");
    auto all = nlohmann::json::parse(in);
    for (auto& [name, icon] : all["icons"].items()) bodies_[name] = icon["body"].get<std::string>();
    for (auto& [name, icon] : all["aliases"].items()) aliases_[name] = icon["parent"].get<std::string>();
    opened_ = true;
}

std::string Drawings::fromCollection(const std::string& name, const Where& where) {
    std::lock_guard lock(mutex_);
    openCollection(where);
    auto alias = aliases_.find(name);
    auto body = bodies_.find(alias != aliases_.end() ? alias->second : name);
    if (body == bodies_.end())
        throw Fault(where, "no drawing noto:" + name + " (look with: bake --find WORD)");
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" "
           "viewBox=\"0 0 128 128\">" +
           body->second + "</svg>";
}

std::filesystem::path Drawings::fileOf(const std::string& source) const {
    auto name = "art/" + source.substr(4) + ".svg";
    auto shared = home_ / name;
    return std::filesystem::exists(content_ / name) || !std::filesystem::exists(shared) ? content_ / name
                                                                                        : shared;
}

std::string Drawings::text(const std::string& source, const Where& where) {
    if (source.starts_with("noto:")) return fromCollection(source.substr(5), where);
    std::lock_guard lock(mutex_);
    auto& text = files_[source];
    if (text.empty()) {
        auto file = fileOf(source);
        if (!std::filesystem::exists(file)) throw Fault(where, "no drawing " + file.string());
        text = read(file);
    }
    return text;
}

std::string Drawings::svg(const std::string& source, const std::map<std::string, std::string>& values,
                          const Where& where, int depth) {
    if (depth > 10) throw Fault(where, source + " holds itself");
    auto svg = text(source, where);
    if (source.starts_with("noto:")) return svg;
    svg = fillPlaceholders(svg, values, source, where);

    static const std::regex image(
        R"re(<image\b[^>]*\shref=["']((?:noto|art):[^"']+)["'][^>]*?(/>|>\s*</image>))re");
    std::string out;
    auto from = svg.cbegin();
    int count = 0;
    for (std::sregex_iterator it(svg.begin(), svg.end(), image), end; it != end; ++it) {
        auto& match = *it;
        out.append(from, match[0].first);
        from = match[0].second;
        auto tag = match[0].str();
        std::replace(tag.begin(), tag.end(), '\n', ' ');
        auto inner = values;
        static const std::regex given(R"re(\sdata-(\w+)=["']([^"']*)["'])re");
        for (std::sregex_iterator value(tag.begin(), tag.end(), given); value != end; ++value)
            inner[(*value)[1]] = (*value)[2];
        auto drawing = ownIds(this->svg(match[1], inner, where, depth + 1), ++count);
        drawing.erase(0, drawing.find("<svg"));
        std::string place = "<svg";
        for (auto name : {"x", "y", "width", "height"})
            if (auto value = attribute(tag, name); !value.empty())
                place += " " + std::string(name) + "=\"" + value + "\"";
        auto head = drawing.substr(0, drawing.find('>'));
        auto fit = attribute(tag, "preserveAspectRatio");
        if (fit.empty()) fit = attribute(head, "preserveAspectRatio");
        if (!fit.empty()) place += " preserveAspectRatio=\"" + fit + "\"";
        static const std::regex placing(R"re(\s(x|y|width|height|preserveAspectRatio)=["'][^"']*["'])re");
        head = std::regex_replace(head, placing, "");
        out += "<g";
        for (auto name : {"id", "transform", "opacity", "style", "class", "filter", "clip-path"})
            if (auto value = attribute(tag, name); !value.empty())
                out += " " + std::string(name) + "=\"" + value + "\"";
        out += ">" + place + head.substr(4) + drawing.substr(drawing.find('>')) + "</g>";
    }
    out.append(from, svg.cend());
    return out;
}

std::string Drawings::state(const std::string& source) {
    if (source.starts_with("noto:")) {
        auto& version = states_["noto:"];
        if (version.empty()) version = read(collection_ / "package.json");
        return version;
    }
    if (auto known = states_.find(source); known != states_.end()) return known->second;
    states_[source] = "";  // a drawing that holds itself ends here
    auto text = read(fileOf(source));
    static const std::regex held(R"re(["']((?:noto|art):[^"']+)["'])re");
    std::string all = text;
    for (std::sregex_iterator it(text.begin(), text.end(), held), end; it != end; ++it)
        for (auto& name : meantBy((*it)[1])) all += state(name);
    return states_[source] = all;
}

/// A placeholder in a name may stand for any drawing that begins alike.
std::set<std::string> Drawings::meantBy(const std::string& source) const {
    auto brace = source.find('{');
    if (brace == std::string::npos || source.starts_with("noto:")) return {source};
    auto folder = source.substr(0, source.find_last_of(":/", brace) + 1);
    std::set<std::string> names;
    std::error_code missing;
    for (auto& file : std::filesystem::directory_iterator(fileOf(folder).parent_path(), missing))
        if (auto name = folder + file.path().stem().string(); name.starts_with(source.substr(0, brace)))
            names.insert(name);
    return names;
}

std::vector<std::string> Drawings::find(const std::string& part) {
    openCollection({});
    std::vector<std::string> names;
    for (auto& [name, body] : bodies_)
        if (name.find(part) != std::string::npos) names.push_back(name);
    for (auto& [name, parent] : aliases_)
        if (name.find(part) != std::string::npos) names.push_back(name);
    return names;
}

}  // namespace bake
