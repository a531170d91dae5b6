#include "Drawings.h"

#include <cstdlib>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <regex>
#include <sstream>

#include "Color.h"
#include "ImageFile.h"
#include "Recipe.h"
#include "Xml.h"

namespace bake {
namespace {

constexpr const char* heldDrawings = "//image[starts-with(@href, 'art:') or starts-with(@href, 'noto:')]";

/// {name}, {name+20}, {name-20}, {name=default}; other braces (style sheets) stay.
std::string filled(const std::string& text, const std::map<std::string, std::string>& values,
                   const std::string& source, const Where& where) {
    if (text.find('{') == std::string::npos) return text;
    static const std::regex pattern(R"(\{([A-Za-z_]\w*)([+-]\d+)?(?:=([^{}]*))?\})");
    std::string out;
    auto from = text.cbegin();
    for (std::sregex_iterator it(text.begin(), text.end(), pattern), end; it != end; ++it) {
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
    out.append(from, text.cend());
    return out;
}

/// Makes the names in a drawing its own, where other drawings may have the same.
struct Owner {
    std::string prefix, source;
    Where where;

    std::string operator()(const std::string& attribute, std::string value) const {
        if (attribute == "id") return prefix + value;
        if (attribute == "class") return std::regex_replace(value, std::regex(R"(\S+)"), prefix + "$&");
        if (attribute == "<style>") return styles(value);
        if (attribute.ends_with("href") && value.starts_with("#")) return value.insert(1, prefix);
        for (size_t at = 0; (at = value.find("url(", at)) != std::string::npos;) {
            at = value.find_first_not_of(" '\"", at + 4);
            if (at != std::string::npos && value[at] == '#') value.insert(at + 1, prefix);
        }
        return value;
    }

private:
    /// What stands before a brace chooses by classes and ids; the rest may refer to ids.
    std::string styles(const std::string& sheet) const {
        static const std::regex name(R"([.#](?=\D))");
        static const std::regex element(R"((?:^|,)\s*([*A-Za-z][^.#,{]*?)\s*[,{])");
        std::string out;
        for (size_t from = 0; from < sheet.size();) {
            size_t end = std::min(sheet.find_first_of("{};", from), sheet.size() - 1) + 1;
            auto part = sheet.substr(from, end - from);
            if (std::smatch every; part.back() == '{' && std::regex_search(part, every, element))
                throw Fault(where, source + " can't be held: it has a style for every " + every[1].str());
            out += part.back() == '{' ? std::regex_replace(part, name, "$&" + prefix) : (*this)("", part);
            from = end;
        }
        return out;
    }
};

/// Puts what `change` makes of it in the place of each attribute and each text.
template <class Change>
void changeValues(pugi::xml_node node, const Change& change) {
    for (auto attribute : node.attributes())
        attribute.set_value(change(attribute.name(), attribute.value()).c_str());
    if (node.type() == pugi::node_pcdata || node.type() == pugi::node_cdata) {
        bool style = node.parent().name() == std::string("style");
        node.set_value(change(style ? "<style>" : "", node.value()).c_str());
    }
    for (auto child : node.children()) changeValues(child, change);
}

/// Pixels of a length; 0 if it hangs on what is around the drawing.
double pixels(const char* length) {
    static const std::map<std::string, double> units = {{"", 1},           {"px", 1},  {"mm", 96 / 25.4},
                                                        {"cm", 96 / 2.54}, {"in", 96}, {"pt", 96 / 72.0}};
    char* unit = nullptr;
    double value = std::strtod(length, &unit);
    auto known = units.find(unit);
    return known == units.end() ? 0 : value * known->second;
}

/// The image becomes a group that holds the drawing in its place.
void putInto(pugi::xml_node image, const pugi::xml_node& drawing) {
    image.set_name("g");
    image.remove_attribute("href");
    auto held = image.append_copy(drawing);
    for (auto name : {"x", "y", "width", "height", "preserveAspectRatio"}) {
        auto given = image.attribute(name);
        if (given || name != std::string("preserveAspectRatio")) held.remove_attribute(name);
        if (given) held.append_copy(given);
        image.remove_attribute(given);
    }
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
        std::cout << "Fetching the drawing collection" << std::endl;
        int result = std::system(
            "npm ci --ignore-scripts --no-audit --no-fund --no-update-notifier --loglevel=error >/dev/null");
        std::filesystem::current_path(here);
        if (result != 0) throw Fault({home_ / "package.json", 0}, "npm ci failed");
    }
}

/// The version that package.json names lies there.
bool Drawings::isInstalled() const {
    auto wanted = nlohmann::json::parse(readFile(home_ / "package.json"), nullptr, false);
    auto there = nlohmann::json::parse(readFile(collection_ / "package.json"), nullptr, false);
    return there.is_object() && wanted.is_object() &&
           wanted["dependencies"]["@iconify-json/noto"] == there["version"];
}

void Drawings::openCollection(const Where& where) {
    if (opened_) return;
    auto file = collection_ / "icons.json";
    std::ifstream in(file);
    if (!in)
        throw Fault(where,
                    "the drawing collection is missing: put this content folder into the project, or "
                    "package.json and package-lock.json of the project's content/ into it");
    auto all = nlohmann::json::parse(in);
    for (auto& [name, icon] : all["icons"].items()) bodies_[name] = icon["body"].get<std::string>();
    for (auto& [name, icon] : all["aliases"].items()) aliases_[name] = icon["parent"].get<std::string>();
    opened_ = true;
}

std::string Drawings::fromCollection(const std::string& name, const Where& where) {
    openCollection(where);
    auto alias = aliases_.find(name);
    auto body = bodies_.find(alias != aliases_.end() ? alias->second : name);
    if (body == bodies_.end())
        throw Fault(where, "no drawing noto:" + name + " (look with: build/release/bin/bake --find WORD)");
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
    auto file = fileOf(source);
    if (!std::filesystem::exists(file.parent_path()))
        throw Fault(where, "no folder " + file.parent_path().string());
    if (!std::filesystem::exists(file)) throw Fault(where, "no drawing " + file.string());
    return readFile(file);
}

const pugi::xml_document& Drawings::original(const std::string& source, const Where& where) {
    std::lock_guard lock(mutex_);
    if (auto known = originals_.find(source); known != originals_.end()) return known->second;
    auto svg = text(source, where);
    const auto file = fileOf(source);
    auto drawing = parseXml(svg, file);
    for (auto& found : drawing.select_nodes(heldDrawings)) {
        std::string held = found.node().attribute("href").value();
        if (held.find('{') == std::string::npos)  // else a recipe gives its name
            text(held, {file.string(), lineAt(svg, found.node().offset_debug())});
    }
    return originals_[source] = std::move(drawing);
}

pugi::xml_document Drawings::composed(const std::string& source,
                                      const std::map<std::string, std::string>& values, const Where& where,
                                      int depth) {
    if (depth > 10) throw Fault(where, source + " holds itself");
    pugi::xml_document drawing;
    drawing.reset(original(source, where));
    if (source.starts_with("noto:")) return drawing;
    changeValues(drawing, [&](const std::string&, const std::string& value) {
        return filled(value, values, source, where);
    });
    auto root = drawing.document_element();
    if (!root.attribute("viewBox")) {
        double width = pixels(root.attribute("width").value()),
               height = pixels(root.attribute("height").value());
        if (width <= 0 || height <= 0) throw Fault(where, source + " has no viewBox");
        root.append_attribute("viewBox") =
            ("0 0 " + std::to_string(width) + " " + std::to_string(height)).c_str();
    }
    for (auto& found : drawing.select_nodes("//image[not(@href)]/@*[name()='xlink:href']"))
        found.attribute().set_name("href");
    int count = 0;
    for (auto& found : drawing.select_nodes(heldDrawings)) {
        auto image = found.node();
        auto inner = values;
        for (auto attribute : image.attributes())
            if (std::string name = attribute.name(); name.starts_with("data-"))
                inner[name.substr(5)] = attribute.value();
        std::string name = image.attribute("href").value();
        auto held = composed(name, inner, where, depth + 1);
        changeValues(held, Owner{"d" + std::to_string(++count) + "_", name, where});
        putInto(image, held.document_element());
    }
    for (auto& found : drawing.select_nodes("//image/@href"))
        if (std::string file = found.attribute().value();
            !file.starts_with("data:") && !file.starts_with("#"))
            throw Fault(where, source + " shows " + file + ", which must be embedded in it");
    return drawing;
}

std::string Drawings::svg(const std::string& source, const std::map<std::string, std::string>& values,
                          const Where& where) {
    std::ostringstream text;
    composed(source, values, where, 0).save(text, "", pugi::format_raw | pugi::format_no_declaration);
    return text.str();
}

std::string Drawings::state(const std::string& source) {
    if (source.starts_with("noto:")) {
        auto& version = states_["noto:"];
        if (version.empty()) version = readFile(collection_ / "package.json");
        return version;
    }
    if (auto known = states_.find(source); known != states_.end()) return known->second;
    states_[source] = "";  // a drawing that holds itself ends here
    auto text = readFile(fileOf(source));
    static const std::regex held(R"re((?:noto|art):(?:[^"'{}\s]|\{[^{}]*\})+)re");  // also {motif=noto:star}
    std::string all = text;
    for (std::sregex_iterator it(text.begin(), text.end(), held), end; it != end; ++it)
        for (auto& name : meantBy(it->str())) all += state(name);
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
