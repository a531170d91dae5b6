#pragma once

#include <sstream>

#include "engine/host/Words.h"
#include "framework/features/promotion/MoreAppsPopup.h"
#include "tests/support/TestGame.h"
#include "tools/player/Player.h"

namespace support {

/// A copy of the tests' app with the real one's popup of other apps. A test may break its files.
struct PromotingFolder : TemporaryFolder {
    PromotingFolder() {
        namespace fs = std::filesystem;
        fs::copy(TestApp::folder(), path, fs::copy_options::recursive);
        const fs::path real = engine::builtContent() / "assets/global";
        for (const char* part : {"velnor_ads_popup", "spritesheets/google_play_badges.png",
                                 "spritesheets/google_play_badges.xml"})
            fs::copy(real / part, file(part), fs::copy_options::recursive);
    }
    std::filesystem::path file(const std::string& name) const { return path / "assets/global" / name; }
};

/// The game of such a folder, started. Its gate guards the promotion on iOS only.
struct PromotingApp : GameApp {
    struct Setup {
        engine::Device device = {.manufacturer = "android"};
        std::string icons = {};  // of the start screen
        bool isFamilyMode = false;
        bool hasBanner = false;  // on the start screen and in the garden
        std::string badges = {};
    };

    PromotingApp(const PromotingFolder& folder, const Setup& setup)
        : GameApp(
              deviceIn(folder, setup.device), [setup](const engine::Xml& xml) { addTo(xml, setup); },
              inputFor(setup)) {
        start();
    }

    game::MoreAppsPopup& popup() const { return *info->moreAppsPopup(); }
    engine::DisplayPtr shown(std::string_view name) const { return player.find(name); }
    void hold(engine::Point place, double seconds) {
        player.press(place);
        run(seconds);
        player.lift();
    }
    /// The journal's lines since the last call that begin so, without that beginning.
    std::string told(std::string_view beginning) {
        std::string all;
        for (const std::string& line : loop.journal().take())
            if (line.starts_with(beginning)) all += line.substr(beginning.size());
        return all;
    }

    std::ostringstream out;
    tools::Player player{loop, out};

private:
    static engine::Device deviceIn(const PromotingFolder& folder, engine::Device device) {
        device.application = folder.path;
        return device;
    }
    static game::AppInput inputFor(const Setup& setup) {
        game::AppInput with = input();
        with.isFamilyModeEnabled = setup.isFamilyMode;
        with.storeBadgesPath = setup.badges;
        return with;
    }
    static void addTo(const engine::Xml& xml, const Setup& setup) {
        using engine::Xml;
        xml.add(
            Xml::parse("<parents_control spritesheet_path='choice'>"
                       "<popup spritesheet_path='choice' image_asset_id='question'>"
                       "<answers_area cols_count='1' rows_count='1'/></popup></parents_control>"));
        const Xml scenes = xml.child("scenes");
        scenes.child("start_scene").add(Xml::parse("<icons_control>" + setup.icons + "</icons_control>"));
        if (!setup.hasBanner) return;
        xml.add("velnor_banner").set("height", "200");
        for (const char* scene : {"start_scene", "garden_scene"}) scenes.child(scene).add("velnor_banner");
    }
};

}  // namespace support
