#pragma once

#include "activities/laundry/Garments.h"
#include "framework/features/coins/CoinsCounter.h"
#include "tests/support/RealApp.h"

namespace game::laundry {

/// The laundry, and a child who knows each step of it.
class LaundryApp : public support::RealApp {
public:
    using Things = std::vector<ImagePtr>;

    explicit LaundryApp(const Setup& setup = {.device = {.manufacturer = "linux"}})
        : RealApp("new_washer", setup) {
        player.seconds(1.4);  // the heap has grown
    }

    /// The pictures in view whose names have that in them, the topmost first.
    Things all(std::string_view part) {
        Things found;
        collect(loop.stage(), part, found);
        std::ranges::reverse(found);
        return found;
    }
    Point middle(const DisplayPtr& thing) { return thing->boundsIn(loop.stage()).centre(); }
    Point middle(std::string_view name) { return middle(player.waitFor(name, 0)); }
    void carry(const DisplayPtr& thing, Point to) { player.drag(middle(thing), to, 0.05); }
    static Kind kindOf(const DisplayPtr& garment) {
        return garment->name.starts_with("cl_") ? Kind::white : Kind::color;
    }

    void sort() {
        for (const ImagePtr& garment : all("_dirty_"))
            if (garment->touchable) carry(garment, middle(KindName(kindOf(garment)) + "_basket_down"));
    }
    void choose(Kind kind) { player.tap(middle(KindName(kind) + "_basket_up")); }
    void loadMachine() {
        player.seconds(0.9);
        carry(all("_dirty_").at(0), middle("machine_down"));
    }
    Point drawer() {
        const Rect machine = shown("machine_up")->bounds();
        return {machine.x + 0.2 * machine.width, machine.y + 0.15 * machine.height};
    }
    void pour(Kind kind) { carry(shown(KindName(kind) + "_detergent_open"), drawer()); }
    void toGarden(Kind kind) {
        sort();
        choose(kind);
        loadMachine();
        pour(kind);
        play({"seconds 1.4", "tap btn_on", "seconds 5", "wait hanger_1", "seconds 1.2"});
    }
    void hang(const Things& garments, std::size_t from, std::size_t to) {
        for (std::size_t i = from; i < to; ++i) carry(garments[i], middle("hanger_" + std::to_string(i + 1)));
    }
    void collectAll(Kind kind) {
        for (const ImagePtr& garment : all("_clean_"))
            carry(garment, middle(KindName(kind) + "_basket_down"));
    }
    void toBoard(Kind kind) {
        toGarden(kind);
        const Things garments = all("_clean_");
        hang(garments, 0, garments.size());
        player.seconds(6.1);
        collectAll(kind);
        player.waitFor("ironing board");
        player.seconds(0.1);
    }
    void layOnBoard() {
        const Rect board = shown("ironing board")->bounds();
        carry(all("_ironed_").at(0), {board.centre().x, board.y + 0.15 * board.height});
        player.waitFor("iron");
    }
    /// The finger stays down.
    void iron(int moves) {
        const Point centre = {loop.stage().stageWidth() / 2.0, loop.stage().stageHeight() / 2.0};
        player.press(middle("iron"));
        player.rounds(1);
        for (int move = 0; move < moves; ++move) {
            player.move({centre.x + (move % 2 ? 20 : -20), centre.y});
            player.rounds(1);
        }
    }
    /// Their names, in the order in which they came.
    std::vector<std::string> ironAll() {
        std::vector<std::string> names;
        while (shown("iron") && names.size() < 9) {
            player.seconds(1.05);
            names.push_back(all("_ironed_").at(0)->name);
            iron(200);
            player.lift();
            player.seconds(1.3);
        }
        return names;
    }
    void putAwayOne() {
        const Point from = middle(all("_ironed_").back());
        player.press(from);
        player.rounds(1);
        player.move(middle(all("clothes_hanger").back()));
        player.rounds(1);
        player.lift();
        player.rounds(2);
    }
    void putAway() {
        for (std::size_t left = all("_ironed_").size(); left > 0; --left) putAwayOne();
    }
    static unsigned balance() { return CoinsCounter::create()->Value(); }

private:
    static void collect(const Container& parent, std::string_view part, Things& found) {
        for (const DisplayPtr& child : parent.children()) {
            if (!child->visible()) continue;
            if (const auto* inner = dynamic_cast<const Container*>(child.get())) collect(*inner, part, found);
            const auto image = std::dynamic_pointer_cast<Image>(child);
            if (image && image->name.find(part) != std::string::npos) found.push_back(image);
        }
    }
};

}  // namespace game::laundry
