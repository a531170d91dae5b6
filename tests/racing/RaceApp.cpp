#include "tests/racing/RaceApp.h"

namespace support {

namespace {

RaceAds* theAds = nullptr;

game::AppInput inputWithAds() {
    game::AppInput input;
    input.adWrapperClass = [](const auto&, auto&, auto&) {
        auto ads = std::make_unique<RaceAds>();
        theAds = ads.get();
        return ads;
    };
    return input;
}

}  // namespace

std::unique_ptr<game::Scene> RaceGame::Instantiate_Scene(const engine::Xml& dataXml, unsigned slot) {
    if (slot == levels)
        return game::CreateScene<game::AdScene>(slot, engine::Xml::make("levels"), *this, gameInfo());
    return game::CreateScene<game::PlayScene>(slot, dataXml.child("play_scene"), *this, gameInfo());
}

RaceApp::RaceApp(const Change& change, engine::Device device)
    : TestApp(std::move(device), change, inputWithAds()),
      ads(theAds),
      game(std::make_unique<RaceGame>(data, *info)) {
    if (!waitFor([this] { return game->IsGameReady(); })) throw engine::Error("The game does not start");
    game->ActivateStartScene();
}

void RaceApp::enter(int level) {
    info->Globals()["selected_level_index"] = std::to_string(level);
    info->Globals()["selected_level_global_index"] = level;
    game->LoadNextScene();
    if (!waitFor([this] { return isAt(RaceGame::race); })) throw engine::Error("The race does not come");
    loop.round();
    events();
}

void RaceApp::drive() {
    tap("play_bt");
    if (!waitFor([this] { return car().y() == 1024; })) throw engine::Error("The car does not come");
}

void RaceApp::crash() {
    const engine::Quad wreck(100, 100);
    race().pickUps().GameOver(wreck);
}

void RaceApp::giveCoins(int count) {
    const engine::Quad coin(10, 10);
    while (count-- > 0) race().pickUps().AddCoin(coin, false);
}

std::vector<std::string> RaceApp::events() {
    const std::string mark = "event dashway_activity ";
    std::vector<std::string> found;
    for (const std::string& line : loop.journal().take())
        if (line.starts_with(mark)) found.push_back(line.substr(mark.size()));
    return found;
}

std::string RaceApp::shown(const std::string& name) const {
    const auto number = std::dynamic_pointer_cast<game::NumberSprite>(player.find(name));
    return number ? number->text() : "not there";
}

}  // namespace support
