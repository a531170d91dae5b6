#include <gtest/gtest.h>

#include <sstream>

#include "engine/host/Words.h"
#include "framework/screens/scenes/GameBase.h"
#include "racing/VMain.h"
#include "racing/race/PlayScene.h"
#include "tests/support/HarmedContent.h"
#include "tests/support/TestApp.h"
#include "tools/play/AppCommands.h"
#include "tools/player/Player.h"

namespace game {
namespace {

using support::HarmedContent;

/// A child on its way to the race and back, on a phone without a back key. One file is harmed.
class HarmedWalk {
public:
    HarmedWalk(const HarmedContent& content, std::string file) : content_(content), file_(std::move(file)) {
        loop_.crashed.listen(life_, [this](const std::string& error) { errors.push_back(error); });
        tools::teachApp(player_);
    }

    /// Gives the tap that led nowhere, or "". The file is healed then, and the second try has to work.
    std::string Go() {
        player_.command("wait scene start_scene");
        player_.seconds(1);
        Tap("play_control", [] { return IsAt("car_selection_scene"); });
        Tap("0", [] { return IsAt("car_bg_selection_scene"); });
        Tap("0", [] { return IsAt("level_selection_scene"); });
        Tap("0", [] { return IsAt("play_scene"); });
        Tap("pause_btn", [this] { return player_.find("continue_btn") != nullptr; });
        player_.tap("continue_btn");
        player_.seconds(1);
        Crash();
        Tap("back_button", [] { return IsAt("car_bg_selection_scene"); });
        return refused_;
    }

    std::vector<std::string> errors;

private:
    static Scene& Shown() { return *GameBase::CurrentGame().CurrentScene(); }
    static bool IsAt(const std::string& scene) { return Shown().name() == scene; }

    void Tap(const std::string& name, const std::function<bool()>& hasWorked) {
        const std::string scene = Shown().name();
        player_.tap(name);
        player_.seconds(2);
        if (hasWorked()) return;
        if (!refused_.empty() || !IsAt(scene)) throw Error("lost after " + name + " of " + scene);
        refused_ = scene + " " + name;
        content_.heal(file_);
        Tap(name, hasWorked);
    }

    void Crash() {
        player_.tap("play_bt");
        player_.seconds(1.5);
        DashwayPlayScene& race = static_cast<PlayScene&>(Shown()).race();
        race.pickUps().crashed.tell(*race.car().holder());
        player_.seconds(3.5);
        if (IsAt("play_scene"))
            player_.tap("backward_btn");
        else
            refused_ = "play_scene crash";
        player_.command("wait scene level_selection_scene");
        player_.seconds(1);
    }

    const HarmedContent& content_;
    const std::string file_;
    std::string refused_;
    Scope life_{nullptr};
    Loop loop_{{.device = {.manufacturer = "ios", .application = content_.folder()}}};
    std::ostringstream out_;
    tools::Player player_{loop_, out_};
    const VMain app_;
};

TEST(HarmedFiles, GiveOneMessageAndLeaveTheChildOnAScreenThatListens) {
    using enum HarmedContent::Harm;
    const struct {
        const char* file;
        HarmedContent::Harm harm;
        std::string refused;  // "": the app does without the file
    } cases[] = {
        {"buttons/back.png", missing, "start_scene play_control"},
        {"race/vehicles.xml", cut, "start_scene play_control"},
        {"race/town.png", missing, "level_selection_scene 0"},
        {"race/things/duck.png", missing, "level_selection_scene 0"},
        {"particles/smoke.pex", noisy, "level_selection_scene 0"},
        {"dialogs/pause.png", noisy, "play_scene pause_btn"},
        {"dialogs/game_over.xml", missing, "play_scene crash"},
        {"buttons/start.png", cut, ""},
        {"audio/race/start.mp3", noisy, ""},
    };
    const HarmedContent content(engine::builtContent());
    for (const auto& [file, harm, refused] : cases) {
        SCOPED_TRACE(file);
        content.harm(file, harm);
        HarmedWalk walk(content, file);
        EXPECT_EQ(walk.Go(), refused);
        const std::vector<std::string> message{std::string("Missing or damaged: ") + file};
        EXPECT_EQ(walk.errors, refused.empty() ? std::vector<std::string>() : message);
        content.heal(file);
    }
}

TEST(HarmedFiles, ASheetThatLacksAPictureIsNamedToo) {
    const HarmedContent content(engine::builtContent());
    content.rename("race/town.xml", "car_", "cart_");
    HarmedWalk walk(content, "race/town.xml");
    EXPECT_EQ(walk.Go(), "level_selection_scene 0");
    EXPECT_EQ(walk.errors, std::vector<std::string>{"The sheet race/town has no pictures car_*"});
}

}  // namespace
}  // namespace game
