#pragma once

#include <sstream>

#include "framework/base/ads/AdvertWrapper.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/hub/GameUtils.h"
#include "tests/support/TestGame.h"
#include "tools/player/Player.h"

namespace support {

/// Shows a square for a second.
class Bonus : public game::AnimationInterface {
public:
    explicit Bonus(const engine::Xml& entry) : AnimationInterface(entry.attribute("unique_id")) {
        if (entry.has("path")) needs().Sheet(entry.attribute("path"));
    }

protected:
    void Run() override {
        layer().addChild(std::make_shared<engine::Quad>(100, 100, 0x66ccff));
        juggler().call(run(), 1, [this] { onAnimComplete(); });
    }
};

/// The tests' app with tests/app/hub.xml as its `game_utils`, which `change` edits. Not started yet.
struct HubApp : GameApp {
    explicit HubApp(const Change& change = {}, engine::Device device = {})
        : GameApp(std::move(device), WithHub(change), Input()) {}

    game::GameUtils& hub() const { return *game::GameUtils::instance(); }
    auto count() {
        return [this] { ++calls; };
    }
    /// What sounds now, but for the music, by the names of the files.
    std::string playing() {
        std::string names;
        for (const auto& [path, channel] : loop.sounds().playing()) {
            const std::string name = std::filesystem::path(path).stem();
            if (name != "music") names += (names.empty() ? "" : " ") + name;
        }
        return names;
    }

    int calls = 0;
    std::ostringstream out;
    tools::Player player{loop, out};

private:
    static Change WithHub(const Change& change) {
        return [change](const engine::Xml& data) {
            const engine::Xml hub = data.add("game_utils");
            for (const engine::Xml& piece : data.child("hub").children()) hub.add(piece);
            if (change) change(hub);
        };
    }
    static game::AppInput Input() {
        game::AppInput input;
        input.adWrapperClass = [](const auto& operatingSystems, const auto& setting, auto&) {
            return std::make_unique<game::AdvertWrapper>(operatingSystems, setting);
        };
        input.activityTypes["bonus"] = game::MakeActivity<Bonus>;
        return input;
    }
};

}  // namespace support
