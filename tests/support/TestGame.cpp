/*
 * Records what the game asks of its scenes, in order, and lets a test make a scene fail at a
 * chosen stage. Where a hook writes a note, it does so before it throws or hands on to AdScene, so
 * a failed step is in the notes too. GameApp drives this: start() first, then visit() for each
 * move.
 */
#include "tests/support/TestGame.h"

namespace support {

void TestScene::Note(const std::string& what) {
    // The cast holds because TestGame itself creates these scenes.
    static_cast<TestGame&>(game()).notes.push_back(analyticsReportName() + " " + what);
}

void TestScene::LoadStartupAssets(engine::Scope& scope, std::function<void()> done) {
    if (isBroken) throw engine::Error(name() + " is broken");
    // The clock is fetched now, while startupSeconds is read only when the base has finished: 2
    // then delays `done` by two more seconds, 0 by none.
    AdScene::LoadStartupAssets(scope, [this, done, &clock = engine::Loop::current().time(), &scope] {
        if (startupSeconds <= 0) return done();
        clock.call(scope, startupSeconds, done);
    });
}

void TestScene::LoadContent(std::function<void()> done) {
    Note("loads");
    if (isLost) throw engine::Error(name() + " is lost");
    // Throws from within the callback, after the base's loading; isLost throws before that begins.
    AdScene::LoadContent([this, done] { stumbles ? throw engine::Error(name() + " stumbles") : done(); });
}

void TestScene::LoadAtlasesAsync(engine::Scope& scope, std::function<void()> done) {
    Note("uploads");
    AdScene::LoadAtlasesAsync(scope, std::move(done));
}

void TestScene::AddSceneObjects() {
    Note("shows");
    if (isBroken) throw engine::Error(name() + " is broken");
    AdScene::AddSceneObjects();
}

void TestScene::RemoveSceneObjects() {
    Note("goes");
    AdScene::RemoveSceneObjects();
}

void TestScene::AddEventsListners() {
    Note("listens");
    listens = true;
    AdScene::AddEventsListners();
}

void TestScene::RemoveEventsListners() {
    Note("is deaf");
    listens = false;
    AdScene::RemoveEventsListners();
}

void TestScene::UnloadUnneccessaryAssets() {
    Note("gives up extras");
    AdScene::UnloadUnneccessaryAssets();
}

void TestScene::Unload(bool safely) {
    Note(safely ? "unloads safely" : "unloads");
    if (isStuck) throw engine::Error(name() + " is stuck");
    AdScene::Unload(safely);
}

void TestScene::Suspend() {
    Note("sleeps");
    AdScene::Suspend();
}

void TestScene::Resume() {
    Note("wakes");
    AdScene::Resume();
}

// The base is asked first, so its own handling happens even when takesBackKey turns the answer
// into false.
bool TestScene::BackButtonClicked() { return AdScene::BackButtonClicked() && !takesBackKey; }

std::unique_ptr<game::Scene> TestGame::Instantiate_Scene(const engine::Xml& dataXml, unsigned slot) {
    notes.push_back("slot " + std::to_string(slot));
    const std::vector<engine::Xml> elements = dataXml.child("scenes").children();
    // A slot beyond the elements gets no scene: with three of them, slot 3 gives null, though its
    // note is written.
    if (slot >= elements.size()) return nullptr;
    return game::CreateScene<TestScene>(slot, elements[slot], *this, gameInfo());
}

GameApp::GameApp(engine::Device device, const Change& change, const game::AppInput& with)
    : TestApp(std::move(device), change, with), game(std::make_unique<TestGame>(*info, data)) {}

void GameApp::start() {
    if (!waitFor([this] { return game->IsGameReady(); })) throw engine::Error("The game does not start");
    game->ActivateStartScene();
    run(0.5);
    // Drops the notes of the start, so a test reads only what it causes itself.
    game->notes.clear();
}

void GameApp::visit(unsigned slot) {
    // Must be set before the move, as NextSceneIndex() answers with it.
    game->next = slot;
    game->LoadNextScene();
    if (!arrive(slot)) throw engine::Error("No way to the scene " + std::to_string(slot));
}

bool GameApp::arrive(unsigned slot) {
    // The slot alone isn't enough: the move must have ended as well.
    return waitFor([this, slot] { return !game->IsMovePending() && game->current() == slot; });
}

}  // namespace support
