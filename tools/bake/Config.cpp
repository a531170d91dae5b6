#include "Config.h"

#include <pugixml.hpp>
#include <sstream>

#include "ImageFile.h"
#include "Recipe.h"
#include "Xml.h"

namespace bake {
namespace {

bool anyBegins(const std::set<std::string>& names, const std::string& start) {
    auto next = names.lower_bound(start);
    return next != names.end() && next->starts_with(start);
}

class Config {
public:
    Config(std::filesystem::path content, const Stock& baked, Faults& faults)
        : content_(std::move(content)), baked_(baked), faults_(faults) {
        for (auto& [output, where] : baked.files) files_.insert(output.substr(output.find('/', 7) + 1));
    }

    std::string read() {
        put("data.xml", {(content_ / "data.xml").string(), 0}, document_, 0);
        check(document_);
        for (auto& [file, languages] : silent_)
            miss(baked_.files.at(file), file.substr(10) + " for" + languages);
        std::ostringstream out;
        document_.save(out, "  ");
        return out.str();
    }

private:
    /// Copies a file's elements to their place, and those of the files that it includes to theirs.
    void put(const std::string& name, const Where& asker, pugi::xml_node to, int depth) {
        auto file = content_ / name;
        if (!std::filesystem::is_regular_file(file)) return faults_.add(asker, "can't read " + file.string());
        if (depth > 10) return faults_.add(asker, "files include each other in a circle");
        const auto text = readFile(file);
        try {
            const auto source = parseXml(text, file, pugi::parse_default | pugi::parse_fragment);
            copy(source, to, depth, [&](pugi::xml_node node) {
                return Where{file.string(), lineAt(text, node.offset_debug())};
            });
        } catch (const Fault& fault) {
            faults_.add(fault);
        }
    }

    void copy(pugi::xml_node from, pugi::xml_node to, int depth,
              const std::function<Where(pugi::xml_node)>& whereIs) {
        for (auto child : from.children()) {
            if (child.type() != pugi::node_element) {
                to.append_copy(child);
            } else if (child.name() == std::string("include")) {
                put(child.attribute("file").value(), whereIs(child), to, depth + 1);
            } else {
                auto made = to.append_child(child.name());
                for (auto attribute : child.attributes()) made.append_copy(attribute);
                places_[made.internal_object()] = whereIs(child);
                copy(child, made, depth, whereIs);
            }
        }
    }

    bool isBaked(const std::string& path) const { return files_.contains(path); }

    void need(const Where& where, const std::string& path) {
        if (!isBaked(path)) miss(where, path);
    }

    /// Not after a fault in a recipe: all that it would have baked is missing, and only hides the cause.
    void miss(const Where& where, const std::string& path) {
        if (areRecipesRead_) faults_.add(where, "nobody bakes " + path);
    }

    /// Cards to choose from have a copy for themselves, and so has all of a game but its dialogs, which are
    /// those with objects.
    static bool hasOwnCopy(pugi::xml_node node) {
        if (node.name() == std::string("challenges_spritesheet")) return true;
        return !node.child("object") && node.select_node("ancestor-or-self::animation_activity");
    }

    /// Else a sheet belongs to one owner under one asset id. Those of scenes go by the scene.
    void own(pugi::xml_node node, const std::string& path, const Where& where) {
        if (hasOwnCopy(node)) return;
        std::string id = "global";
        if (auto given = node.attribute("image_asset_id")) id = given.value();
        if (auto area = node.attribute("area")) id = area.value();
        auto scene = node.parent().parent();
        if (node.name() == std::string("spritesheet") && scene.parent().name() == std::string("scenes"))
            id = scene.name();
        auto [owner, first] = owners_.insert({id + " " + path, where});
        if (!first)
            faults_.add(where, "the sheet " + path + " has an owner already: " + owner->second.text());
    }

    void check(pugi::xml_node parent) {
        for (auto node : parent.children()) {
            if (node.type() != pugi::node_element) continue;
            auto where = places_[node.internal_object()];
            for (auto name : {"file", "light_on_file", "light_off_file", "on_file", "off_file", "ios_file",
                              "android_file"})
                if (auto file = node.attribute(name)) need(where, file.value());
            for (auto name : {"spritesheet_path", "spriteshet_path", "main_spritesheet_path", "scenery_path"})
                if (auto path = node.attribute(name)) checkSheet(node, path.value(), where);
            if (auto image = node.attribute("image")) checkImage(image.value(), where);
            if (node.name() == std::string("object"))
                if (auto sound = node.attribute("sound")) need(where, sound.value());
            if (auto path = node.attribute("path"); node.name() == std::string("flash_sound"))
                need(where, std::string(parent.attribute("folder").value()) + "/" + path.value());
            else if (path && parent.name() == std::string("languages"))
                checkLanguage(path.value(), where);
            else if (path)
                checkPath(node, path.value(), where);
            if (std::string(node.attribute("file").value()).ends_with(".mp3") && !node.attribute("volume"))
                faults_.add(where, "a sound without a volume is silent");
            if (auto volume = node.attribute("volume")) checkVolume(volume.value(), where);
            if (node.name() == std::string("sounds_folder")) checkFolder(node, where);
            check(node);
        }
    }

    /// For a picture that a language lacks the app takes the English one, but a sound is silent.
    void checkLanguage(const std::string& folder, const Where& where) {
        std::vector<std::string> spoken, silent;
        for (auto& [file, recipe] : baked_.files)
            if (file.starts_with("assets/en/") && file.ends_with(".mp3"))
                (baked_.files.contains("assets/" + folder + file.substr(9)) ? spoken : silent)
                    .push_back(file);
        if (spoken.empty() && !silent.empty()) return miss(where, "assets/" + folder + silent[0].substr(9));
        for (auto& file : silent) silent_[file] += " " + folder;
    }

    void checkSheet(pugi::xml_node node, const std::string& path, const Where& where) {
        need(where, path + ".png");
        need(where, path + ".xml");
        own(node, path, where);
    }

    /// A file, or without an ending a picture of a sheet, or the beginning of a clip's.
    void checkImage(const std::string& image, const Where& where) {
        if (!anyBegins(baked_.pictures, image) && !anyBegins(files_, image + ".")) need(where, image);
    }

    /// A sheet or several, or else a file with or without its ending, a figure or a folder.
    void checkPath(pugi::xml_node node, const std::string& path, const Where& where) {
        if (int sheets = node.attribute("num_spritesheets").as_int(); sheets > 1) {
            for (int i = 0; i < sheets; ++i) checkSheet(node, path + std::to_string(i), where);
            return;
        }
        if (isBaked(path + ".xml")) return checkSheet(node, path, where);
        if (!anyBegins(files_, path + ".") && !isBaked(path + "_ske.json") &&
            !anyBegins(files_, path.ends_with('/') ? path : path + "/"))
            need(where, path);
    }

    /// "0,5" would be silent.
    void checkVolume(const std::string& volume, const Where& where) {
        try {
            const double value = number(volume, where);
            if (value < 0 || value > 1) throw Fault(where, "the volume " + volume + " isn't from 0 to 1");
        } catch (const Fault& fault) {
            faults_.add(fault);
        }
    }

    void checkFolder(pugi::xml_node node, const Where& where) {
        int first = node.attribute("start_index").as_int();
        for (int i = first; i < first + node.attribute("num_sounds").as_int(); ++i)
            need(where, std::string(node.attribute("folder").value()) + "/" +
                            node.attribute("prefix").value() + std::to_string(i) + ".mp3");
        if (!node.attribute("volume")) faults_.add(where, "sounds without a volume are silent");
    }

    std::filesystem::path content_;
    std::set<std::string> files_;  // below any asset folder
    const Stock& baked_;
    Faults& faults_;
    const bool areRecipesRead_ = faults_.none();
    pugi::xml_document document_;
    std::map<void*, Where> places_;
    std::map<std::string, Where> owners_;
    std::map<std::string, std::string> silent_;  // English sounds, and the languages that lack them
};

}  // namespace

Job configJob(const std::filesystem::path& content, const std::filesystem::path& out, const Stock& baked,
              Faults& faults) {
    auto text = Config(content, baked, faults).read();
    Job job{
        .name = "data.xml", .where = {(content / "data.xml").string(), 0}, .hash = (Hash() << text).value};
    job.outputs = {job.name};
    job.finish = [text, out] { writeFile(text, out / "data.xml"); };
    return job;
}

}  // namespace bake
