/*
 * Teaches the commands that show the state of the app: display tree, stores, statistics and
 * picture. The handlers read the loop when they run and turn no rounds themselves, so they show
 * what the commands before them left. Text goes to the player's stream, the picture to a file, and
 * a missing object or store becomes an Error.
 */
#include <cmath>
#include <fstream>
#include <ostream>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "tools/player/Aim.h"
#include "tools/player/Player.h"

namespace tools {

using namespace engine;

namespace {

// To hundredths: 12.3456 becomes 1234.56, then 1235, then 12.35.
std::string rounded(double number) { return textFrom(std::round(number * 100) / 100); }

// Goes depth first, two spaces a level. Marks appear only where an object differs from a plain
// visible one, and what lies below a hidden object is printed too.
void printTree(std::ostream& out, const DisplayObject& object, int depth) {
    const Rect bounds = object.bounds();
    out << std::string(depth * 2, ' ') << called(object) << "  " << rounded(object.x()) << ","
        << rounded(object.y()) << "  " << rounded(bounds.width) << "x" << rounded(bounds.height);
    if (object.alpha() < 1) out << "  alpha " << rounded(object.alpha());
    if (!object.visible()) out << "  hidden";
    if (!object.touchable) out << "  untouchable";
    out << '\n';
    // The cast gives null for anything that isn't a container, which ends the recursion.
    if (const auto* container = dynamic_cast<const Container*>(&object))
        for (const DisplayPtr& child : container->children()) printTree(out, *child, depth + 1);
}

}  // namespace

void Player::teachPrints() {
    teach("tree", "prints the display tree", [this](const Given&) {
        printTree(out_, loop_.stage(), 0);
        // The tree of the stage doesn't show these as part of it, so each gets a heading and
        // starts one level in.
        for (const DisplayPtr& child : loop_.stage().over().children()) {
            out_ << "over the stage:\n";
            printTree(out_, *child, 1);
        }
    });
    teach("tree NAME", "prints an object and all below it",
          [this](const Given& given) { printTree(out_, *need(given.text("NAME")), 0); });
    teach("store NAME [KEY]", "prints what is kept in a store", [this](const Given& given) {
        const Store* store = loop_.stores().find(given.text("NAME"));
        if (!store) throw Error("there is no such store");
        // With a KEY this loop prints nothing, and the line after it prints the bare value.
        for (const auto& [key, value] : store->values())
            if (!given.has("KEY")) out_ << key << " = " << value.toJson() << '\n';
        if (given.has("KEY")) out_ << store->get(given.text("KEY")).toJson() << '\n';
    });
    teach("stats", "prints how much there is of everything", [this](const Given&) {
        loop_.picture();  // else nothing would be drawn here, and no draw call counted
        const Loop::Statistics now = loop_.statistics();
        out_ << now.rounds << " rounds, " << now.drawCalls << " draw calls, " << now.displayObjects
             << " display objects, " << now.kept << " kept things, " << now.textures << " textures of "
             << rounded(now.textureBytes / 1e6) << " MB, " << rounded(now.memoryBytes / 1e6)
             << " MB in all\n";
    });
    teach("picture FILE.png", "saves what the child would see", [this](const Given& given) {
        const Bytes png = loop_.picture()->png();
        std::ofstream file(given.text("FILE.png"), std::ios::binary);
        file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
        // A file that didn't open leaves the stream failed, and flushing brings out late write
        // errors, so this one check covers both.
        if (!file.flush()) throw Error("the file can't be written");
    });
}

}  // namespace tools
