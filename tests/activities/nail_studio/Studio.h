#pragma once

#include "activities/nail_studio/StyleManicureActivity.h"
#include "tests/support/Colours.h"
#include "tests/support/Folder.h"
#include "tests/support/RealApp.h"

namespace game::nail_studio {

/// The app on a phone with a storage of its own, and the ways through the nail studio.
struct Studio : support::TemporaryFolder, support::RealApp {
    explicit Studio(Screen screen = Screen::none) : Studio(Setup{.screen = screen}) {}
    explicit Studio(Setup setup) : RealApp("", (setup.device.storage = path, setup)) {}

    void enter() {
        open("style_manicure");
        reach("nail_type");
    }
    /// Ads on the way are closed.
    void reach(const std::string& name) {
        player.rounds(2);
        ASSERT_TRUE(waitFor([&] { return shown(name) && shown(name)->visible() && !loop.away(); })) << name;
        player.seconds(0.6);
    }
    bool offers(const std::string& name) const { return shown(name) && shown(name)->visible(); }
    Rect place(const std::string& name) { return shown(name)->boundsIn(loop.stage()); }
    const Finger& finger(unsigned nail) const { return game<StyleManicureActivity>().fingers()[nail - 1]; }
    static std::string photo(const std::string& name) { return "assets/global/manicure/" + name + ".png"; }
    bool hasPhoto(const std::string& name) { return loop.files().exists(Folder::storage, photo(name)); }

    /// Holds the file by its head, and moves that to and fro at a share of the nail's height.
    void rasp(int moves, double depth = 0.2) {
        const Rect file = place("nail_file"), nail = place("ground");
        player.press({file.x + 0.2 * file.width, file.y + 0.22 * file.height});
        for (int i = 0; i < moves; ++i)
            player.move({nail.centre().x + (++strokes % 2 ? 20 : -20), nail.y + depth * nail.height});
        player.lift();
    }
    void fileAll() {
        play({"tap nail_type"});
        for (int nail = 1; nail <= 5; ++nail) {
            reach("nail_file");
            rasp(105);
            reach(nail < 5 ? "next" : "done");
            if (nail < 5) play({"tap next"});
        }
    }
    void enterColouring() {
        enter();
        fileAll();
        play({"tap done", "tap coloring_btn"});
        reach("btn_color");
    }
    void choose(const std::string& tool, const std::string& item) {
        play({"tap " + tool, "seconds 1.1", "tap " + item});
    }
    /// Places are those of the stamp's middle, in shares of the nail.
    void stroke(Point from, Point to, int touch = 0) {
        const Rect nail = place("nail");
        const auto under = [&](Point p) {
            return Point{nail.x + p.x * nail.width - 22.5, nail.y + p.y * nail.height + 42.5};
        };
        player.press(under(from), touch);
        player.move(under(to), touch);
        player.lift(touch);
    }
    void paintAll() {
        for (int nail = 1; nail <= 5; ++nail) {
            stroke({0.5, 0.2}, {0.5, 0.9});
            play({nail < 5 ? "tap next" : "tap done"});
        }
    }

    int strokes = 0;
};

}  // namespace game::nail_studio
