#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/screens/scenes/AdScene.h"
#include "framework/screens/scenes/GameBase.h"
#include "tests/support/TestApp.h"

namespace support {

class TestGame;

/// Writes down what the game asks of it.
class TestScene : public game::AdScene {
public:
    using AdScene::AdScene;

    void LoadStartupAssets(engine::Scope& scope, std::function<void()> done) override;
    void LoadAtlasesAsync(engine::Scope& scope, std::function<void()> done) override;
    void AddSceneObjects() override;
    void RemoveSceneObjects() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;
    void UnloadUnneccessaryAssets() override;
    void Unload(bool safely) override;
    void Suspend() override;
    void Resume() override;
    bool BackButtonClicked() override;
    unsigned HardwareBackButtonStepDistance() const override { return backSteps; }

    bool listens = false;
    bool takesBackKey = false;
    unsigned backSteps = 1;
    double startupSeconds = 0;  // that its start-up assets take
    bool isLost = false;        // throws when it is to load
    bool stumbles = false;      // throws when its files have come
    bool isStuck = false;       // throws when it is to unload
    bool isBroken = false;      // throws when it is to load ahead, and when it is to show

protected:
    void LoadContent(std::function<void()> done) override;

private:
    void Note(const std::string& what);
};

/// The scenes of tests/app in a game without rules of its own.
class TestGame : public game::GameBase {
public:
    enum Slot : unsigned { start, garden, word, gifts, empty };

    TestGame(game::GameInfo& info, const engine::Xml& dataXml)
        : GameBase(dataXml, info, {.size = 5, .gifts = gifts}) {}

    TestScene& scene(unsigned slot) const { return static_cast<TestScene&>(*Scenes().at(slot)); }
    unsigned current() const { return CurrentScene() ? CurrentScene()->sceneId() : game::NONE; }
    std::vector<std::string> takeNotes() { return std::exchange(notes, {}); }

    unsigned next = garden, play = start;
    std::vector<std::string> notes;

    using GameBase::giftsThreshold;

protected:
    void Pre_Scenes_Instantiation(const engine::Xml&) override { notes.push_back("hook"); }
    std::unique_ptr<game::Scene> Instantiate_Scene(const engine::Xml& dataXml, unsigned slot) override;
    unsigned NextSceneIndex(unsigned) override { return next; }
    unsigned PlaySceneIndex() override { return play; }
};

/// The tests' app with its game, not started yet.
struct GameApp : TestApp {
    explicit GameApp(engine::Device device = {}, const Change& change = {},
                     const game::AppInput& with = input());
    ~GameApp() { game.reset(); }

    void start();
    void visit(unsigned slot);
    bool arrive(unsigned slot);  // waits for the move to end

    std::unique_ptr<TestGame> game;
};

}  // namespace support
