#include <cmath>
#include <fstream>
#include <ostream>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "engine/play/Aim.h"
#include "engine/play/Player.h"

namespace engine {

namespace {

std::string rounded(double number) { return textFrom(std::round(number * 100) / 100); }

void printTree(std::ostream& out, const DisplayObject& object, int depth) {
    const Rect bounds = object.bounds();
    out << std::string(depth * 2, ' ') << called(object) << "  " << rounded(object.x()) << ","
        << rounded(object.y()) << "  " << rounded(bounds.width) << "x" << rounded(bounds.height);
    if (object.alpha() < 1) out << "  alpha " << rounded(object.alpha());
    if (!object.visible()) out << "  hidden";
    if (!object.touchable) out << "  untouchable";
    out << '\n';
    if (const auto* container = dynamic_cast<const Container*>(&object))
        for (const DisplayPtr& child : container->children()) printTree(out, *child, depth + 1);
}

}  // namespace

void Player::teachPrints() {
    teach("tree", [this](const Words& words) {
        if (words.size() > 1) {
            const DisplayPtr object = find(words[1]);
            if (!object) throw Error("nothing on the stage is called " + words[1]);
            return printTree(out_, *object, 0);
        }
        printTree(out_, loop_.stage(), 0);
        for (const DisplayPtr& child : loop_.stage().over().children()) {
            out_ << "over the stage:\n";
            printTree(out_, *child, 1);
        }
    });
    teach("store", [this](const Words& words) {
        if (words.size() < 2) throw Error("store: its name is missing");
        const Store& store = loop_.stores().named(words[1]);
        if (words.size() > 2) {
            out_ << store.get(words[2]).toJson() << '\n';
            return;
        }
        for (const auto& [key, value] : store.values()) out_ << key << " = " << value.toJson() << '\n';
    });
    teach("stats", [this](const Words&) {
        const Loop::Statistics now = loop_.statistics();
        out_ << now.rounds << " rounds, " << now.drawCalls << " draw calls, " << now.displayObjects
             << " display objects, " << now.kept << " kept things, " << now.textures << " textures of "
             << rounded(now.textureBytes / 1e6) << " MB, " << rounded(now.memoryBytes / 1e6)
             << " MB in all\n";
    });
    teach("picture", [this](const Words& words) {
        if (words.size() < 2) throw Error("picture: the file's name is missing");
        const BitmapPtr picture = loop_.picture();
        if (!picture) throw Error("there is no picture: nothing is drawn here");
        const Bytes png = picture->png();
        std::ofstream file(words[1], std::ios::binary);
        file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
        if (!file.flush()) throw Error("can't write " + words[1]);
    });
}

}  // namespace engine
