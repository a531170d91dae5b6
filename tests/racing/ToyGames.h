#pragma once

#include "framework/screens/scenes/GameBase.h"
#include "tests/support/RealApp.h"

namespace support {

/// Covers the screen, counts its seconds, and does what the test says.
class ToyGame : public game::AnimationInterface {
public:
    explicit ToyGame(const engine::Xml& entry)
        : AnimationInterface(entry.attribute("unique_id"), entry.natural("bits")), entry_(entry) {
        if (entry.has("sheet")) needs().Sheet(entry.attribute("sheet"));
        EnableLoadingPage = entry.isTrue("page");
    }

    using AnimationInterface::GiveUp;
    using AnimationInterface::juggler;
    using AnimationInterface::onAnimComplete;
    using AnimationInterface::Restart;
    void Suspend() override { ++suspensions; }
    int suspensions = 0;

protected:
    void LoadContent(std::function<void()> done) override {
        if (!entry_.has("loads")) return done();
        engine::Loop::current().time().call(visit(), entry_.number("loads"), std::move(done));  // seconds
    }
    void Run() override {
        if (entry_.isTrue("fails")) throw engine::Error("The toy is broken");
        const engine::Stage& stage = gameInfo().stage();
        const auto ground = std::make_shared<engine::Quad>(stage.stageWidth(), stage.stageHeight(), 0x66ccff);
        layer().addChild(ground);
        if (entry_.isTrue("leaks")) kept_.push_back(ground);
    }

private:
    const engine::Xml entry_;
    std::vector<engine::DisplayPtr> kept_;
};

/// The real app with toys in place of its games.
struct ToyGames {
    std::vector<std::string> cards = {};    // attributes of sections: "id='a' cost='30'"
    std::vector<std::string> entries = {};  // of toys in the first host: "unique_id='a'"
    std::function<void(const engine::Xml& scenes)> change = nullptr;
    engine::Device device = {.manufacturer = "android"};

    static engine::Xml Toy(const std::string& attributes) {
        return engine::Xml::parse("<animation_activity id='toy' " + attributes + "/>");
    }

    RealApp::Setup setup() const {
        return {.device = device,
                .change = [*this](const engine::Xml& data) { Fill(data.child("scenes")); },
                .moreTypes = {{"toy", game::MakeActivity<ToyGame>}}};
    }

private:
    void Fill(const engine::Xml& scenes) const {
        const engine::Xml sections = scenes.child("activity_selection_scene").child("app_sections");
        const engine::Xml list = scenes.child("animation_activities_scene_1").child("animation_activities");
        for (const engine::Xml& old : sections.children()) old.remove();
        for (const engine::Xml& old : list.children()) old.remove();
        if (const engine::Xml rooms = scenes.child("animation_activities_scene_2")) rooms.remove();
        for (const std::string& card : cards) {
            sections.add(engine::Xml::parse(
                "<section name='label_new' spritesheet_id='cards' width='288' height='288' " + card + "/>"));
        }
        for (const std::string& entry : entries) list.add(Toy(entry));
        if (change) change(scenes);
    }
};

}  // namespace support
