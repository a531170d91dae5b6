/*
 * Answers which pictures one layout of an XML file shows and where they stand on the stage.
 * pictureFiles() gathers the sheet recipes' pictures that are files of their own, a single time,
 * and readLayout() looks up the image names of the layout's objects there. The results point into
 * that map, so it must outlive them.
 */
#include "Layout.h"

#include "ImageFile.h"
#include "Xml.h"

namespace bake {
namespace {

bool isLayout(const pugi::xml_node& node) { return node.child("object").attribute("image"); }

}  // namespace

const PictureFiles& Drawings::pictureFiles() {
    // Other threads wait here until the map is complete. An exception that leaves the block counts
    // as not done, and the next caller starts again.
    std::call_once(filesRead_, [this] {
        auto files = std::make_shared<PictureFiles>();
        auto folder = content_ / "sheets";
        for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            auto& file = entry.path();
            if (file.extension() != ".txt" || file.filename().string().starts_with("_")) continue;
            try {
                for (auto& plan :
                     readSheet(file, std::filesystem::relative(file, folder).replace_extension().string()))
                    for (auto& picture : plan.pictures)
                        if (picture.isFile()) (*files)[bake::besideRecipe(plan.name, picture.name)] = picture;
            } catch (const Fault&) {
                // Told when that recipe's own turn comes.
            }
        }
        pictureFiles_ = files;
    });
    return *pictureFiles_;
}

std::vector<Placed> readLayout(const std::string& source, Drawings& drawings, const Where& where) {
    auto& pictures = drawings.pictureFiles();
    auto parts = split(source.substr(source.find(':') + 1), ',');
    auto file = drawings.content() / parts[0];
    if (!std::filesystem::is_regular_file(file)) throw Fault(where, "can't read " + file.string());
    const auto text = readFile(file);
    const auto document = parseXml(text, file);

    double left = parts.size() > 1 ? number(parts[1], where) : 1;
    // Counts down in document order: for ",3" `left` goes 2, 1, 0 and the third layout ends the
    // search. Without a number it starts at 1, which takes the first.
    auto layout = document.find_node([&](auto& node) { return isLayout(node) && --left < 1; });
    if (!layout) throw Fault(where, parts[0] + " has fewer layouts");
    std::vector<Placed> result;
    for (auto object : layout.children("object")) {
        auto found = pictures.find(object.attribute("image").value());
        if (found == pictures.end())
            throw Fault({file.string(), lineAt(text, object.offset_debug())},
                        "nobody bakes " + std::string(object.attribute("image").value()));
        auto at = [&](const char* name) { return object.attribute(name).as_double(); };
        // "fill" covers the whole stage, whatever x, y, width and height say.
        if (object.attribute("align").value() == std::string("fill"))
            result.push_back({&found->second, 0, 0, 768, 1280});
        else
            result.push_back({&found->second, at("x"), at("y"), at("width"), at("height")});
    }
    return result;
}

}  // namespace bake
