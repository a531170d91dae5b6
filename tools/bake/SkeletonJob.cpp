#include "SkeletonJob.h"

#include <nlohmann/json.hpp>

#include "ImageFile.h"

namespace bake {
namespace {

using Json = nlohmann::json;
using Names = std::set<std::string>;

/// A figure may only name what it has.
class Figure {
public:
    Figure(std::string file, const std::string& text, const Names& drawn)
        : file_(std::move(file)), text_(text), drawn_(drawn) {}

    void check() {
        auto figure = read();
        needWords(figure, {"bones", "slots", "movements", "usual"});
        for (auto& bone : figure["bones"]) {
            needWords(bone, place_, {"name", "parent", "ownSize"});
            if (bone.contains("parent")) need("bone", bones_, bone["parent"]);
            bones_.insert(bone.at("name"));
        }
        for (auto& slot : figure["slots"]) {
            needWords(slot, place_, {"name", "bone", "picture", "pivot", "alpha"});
            std::string name = slot.at("name");
            need("bone", bones_, slot.value("bone", name));
            needPicture(slot.value("picture", name));
            slots_.insert(name);
        }
        Names movements;
        for (auto& [name, movement] : figure["movements"].items()) {
            checkMovement(movement);
            movements.insert(name);
        }
        if (figure.contains("usual")) need("movement", movements, figure["usual"]);
    }

private:
    Json read() const {
        try {
            auto figure = Json::parse(text_);
            if (figure.is_object()) return figure;
        } catch (const Json::parse_error& error) {
            throw Fault({file_, lineAt(text_, error.byte)}, "no valid JSON");
        }
        throw Fault({file_, 1}, "a figure is an object: {...}");
    }

    void checkMovement(Json& movement) const {
        needWords(movement, {"seconds", "with", "bones", "slots"});
        for (auto& [name, ways] : movement["bones"].items()) {
            need("bone", bones_, name);
            needWords(ways, place_);
        }
        for (auto& [name, ways] : movement["slots"].items()) {
            need("slot", slots_, name);
            needWords(ways, {"picture", "alpha"});
            for (auto& key : ways["picture"]) needPicture(key.is_array() ? key.at(1) : key);
        }
    }

    void needWords(const Json& object, Names known, Names more = {}) const {
        known.merge(more);
        for (auto& [word, value] : object.items()) need("word", known, word);
    }

    void need(const std::string& kind, const Names& names, const std::string& name) const {
        if (!names.contains(name))
            throw Fault({file_, lineAt(text_, text_.find('"' + name + '"'))},
                        "there is no " + kind + " " + name);
    }

    void needPicture(const std::string& name) const {
        if (!name.empty() && !drawn_.empty()) need("picture", drawn_, name);
    }

    const Names place_{"x", "y", "turn", "scale", "scaleX", "scaleY"};
    std::string file_;
    const std::string& text_;
    const Names& drawn_;
    Names bones_, slots_;
};

}  // namespace

Job skeletonJob(const std::filesystem::path& file, const std::string& base, const std::filesystem::path& out,
                const std::set<std::string>& drawn) {
    auto text = readFile(file);
    Figure(file.string(), text, drawn).check();
    Job job{.name = base + "_ske.json", .where = {file.string(), 0}, .hash = (Hash() << text).value};
    job.outputs = {job.name};
    job.finish = [text, target = out / job.name] { writeFile(text, target); };
    return job;
}

}  // namespace bake
