#include "Layout.h"

#include <pugixml.hpp>

namespace bake {
namespace {

/// Every picture that stands alone, by the path under which the app knows it.
std::map<std::string, Picture> picturesOf(const std::filesystem::path& content) {
    std::map<std::string, Picture> all;
    for (auto& entry : std::filesystem::recursive_directory_iterator(content / "sheets")) {
        if (entry.path().extension() != ".txt" || entry.path().filename().string().starts_with("_")) continue;
        auto name = std::filesystem::relative(entry.path(), content / "sheets").replace_extension().string();
        for (auto& plan : readSheet(entry.path(), name))
            for (auto& picture : plan.pictures)
                if (picture.isFile()) all[fileOf(plan, picture.name)] = picture;
    }
    return all;
}

bool isLayout(const pugi::xml_node& node) { return node.child("object").attribute("image"); }

}  // namespace

std::vector<Placed> readLayout(const std::string& source, const Drawings& drawings, const Where& where) {
    static const auto pictures = picturesOf(drawings.content());
    auto parts = split(source.substr(source.find(':') + 1), ',');
    pugi::xml_document document;
    if (!document.load_file((drawings.content() / parts[0]).c_str()))
        throw Fault(where, "can't read " + parts[0]);

    double left = parts.size() > 1 ? number(parts[1], where) : 1;
    auto layout = document.find_node([&](auto& node) { return isLayout(node) && --left < 1; });
    if (!layout) throw Fault(where, parts[0] + " has fewer layouts");
    std::vector<Placed> result;
    for (auto object : layout.children("object")) {
        auto found = pictures.find(object.attribute("image").value());
        if (found == pictures.end())
            throw Fault(where, "nobody bakes \"" + std::string(object.attribute("image").value()) + "\"");
        auto at = [&](const char* name) { return object.attribute(name).as_double(); };
        if (object.attribute("align").value() == std::string("fill"))
            result.push_back({&found->second, 0, 0, 768, 1280});
        else
            result.push_back({&found->second, at("x"), at("y"), at("width"), at("height")});
    }
    return result;
}

}  // namespace bake
