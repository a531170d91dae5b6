#include "tools/play/WayFinder.h"

#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/standard/ActivityScene.h"
#include "tools/player/Aim.h"
#include "tools/player/Player.h"

namespace tools {

using namespace game;

namespace {

constexpr double PATIENCE = 150;  // seconds; some games can be left only at their end
constexpr double LOOK = 0.5;      // seconds after a touch: longer than a double tap and a page's slide
constexpr int MOST_SWIPES = 20;

/// Words in the names of what leads on towards the games screen, the most promising first.
constexpr std::string_view WAYS_OUT[] = {"games", "ok",   "back", "backward", "home", "exit",
                                         "close", "done", "x",    "skip",     "pause"};

/// Where no name helps, in shares of the stage: some dialogs close by a tap beside them, some by one on what
/// they give, or on one of two choices.
constexpr Point GUESSES[] = {{0.005, 0.5}, {0.5, 0.5}, {0.3, 0.42}, {0.7, 0.58}, {0.5, 0.66}, {0.3, 0.5}};
constexpr int LOOKS_TO_GUESS = 4;

Scene* SceneAtRest() {
    if (!GameBase::Exists() || GameBase::CurrentGame().IsMovePending()) return nullptr;
    return GameBase::CurrentGame().CurrentScene();
}

std::string Whereabouts() { return SceneAtRest() ? SceneAtRest()->name() : "a change of screens"; }

/// Its place in WAYS_OUT, or NONE.
unsigned RankOf(const std::string& name) {
    const std::vector<std::string> words =
        split(name == "activity_selection" ? "games" : lowerCase(name), '_');
    for (unsigned rank = 0; rank < std::size(WAYS_OUT); ++rank) {
        if (std::ranges::count(words, WAYS_OUT[rank])) return rank;
    }
    return NONE;
}

void CollectWaysOut(const Container& parent, std::vector<DisplayPtr>& found) {
    for (const DisplayPtr& child : parent.children()) {
        if (RankOf(child->name) != NONE) found.push_back(child);
        if (const auto* container = dynamic_cast<const Container*>(child.get())) {
            CollectWaysOut(*container, found);
        }
    }
}

/// Whether nothing lies over the middle of the grid.
bool AreCardsFree(Stage& stage) {
    const DisplayPtr touched = stage.under({stage.stageWidth() / 2, stage.stageHeight() * 0.4});
    for (const DisplayObject* object = touched.get(); object; object = object->parent()) {
        if (object->className() == "CardsGrid") return true;
    }
    return false;
}

}  // namespace

bool WayFinder::IsAtGames() {
    const Scene* scene = SceneAtRest();
    if (!scene) return false;
    const Value games = scene->gameInfo().Globals()[GlobalVariables::ACTIVITY_SELECTION_SCENE_ID];
    return !games.missing() && scene->sceneId() == games.toWhole();
}

AnimationInterface* WayFinder::RunningActivity() {
    const auto* host = dynamic_cast<const ActivityScene*>(SceneAtRest());
    AnimationInterface* activity = host ? host->CurrentActivity() : nullptr;
    return activity && activity->isAnimationActive() ? activity : nullptr;
}

void WayFinder::Open(const std::string& card) {
    GoToGames();
    TapCard(card);
    player_.waitUntil("in the game of the card " + card, 10, [this] {
        CloseAds();
        return RunningActivity() != nullptr;
    });
    Pass(LOOK);
}

void WayFinder::GoToGames() {
    Stage& stage = player_.loop().stage();
    tried_.clear();
    std::size_t guesses = 0;
    for (int look = 1; look * LOOK < PATIENCE; ++look) {
        Pass(LOOK);
        if (!SceneAtRest()) continue;
        if (IsAtGames() && AreCardsFree(stage)) return;
        if (TapWayOut() || look % LOOKS_TO_GUESS != 0) continue;
        const Point guess = GUESSES[guesses++ % std::size(GUESSES)];
        player_.tap(Point{guess.x * stage.stageWidth(), guess.y * stage.stageHeight()});
    }
    throw Error("no taps lead from " + Whereabouts() + " to the games");
}

/// What was tried and didn't help comes last.
bool WayFinder::TapWayOut() {
    Stage& stage = player_.loop().stage();
    std::vector<DisplayPtr> ways;
    CollectWaysOut(stage, ways);
    std::erase_if(ways, [&stage](const DisplayPtr& way) { return !placeToTap(stage, *way); });
    if (ways.empty()) return false;
    const DisplayPtr best = std::ranges::min(
        ways, {}, [this](const DisplayPtr& way) { return std::pair(tried_[way->name], RankOf(way->name)); });
    ++tried_[best->name];
    player_.tap(*placeToTap(stage, *best));
    return true;
}

void WayFinder::TapCard(const std::string& card) {
    Stage& stage = player_.loop().stage();
    const DisplayPtr sprite = player_.find(card);
    if (!sprite) throw Error("there is no card " + card);
    for (int swipes = 0; swipes < MOST_SWIPES; ++swipes) {
        const Point centre = sprite->boundsIn(stage).centre();
        if (centre.x > 0 && centre.x < stage.stageWidth()) return player_.tap(card);
        Swipe(*sprite);
    }
    throw Error("no swipe brings the card " + card);
}

void WayFinder::Swipe(const DisplayObject& card) {
    const Stage& stage = player_.loop().stage();
    const Point centre = card.boundsIn(stage).centre();
    const double from = centre.x > 0 ? 0.85 : 0.15;
    player_.drag(Point{from * stage.stageWidth(), centre.y}, Point{(1 - from) * stage.stageWidth(), centre.y},
                 0.1);
    Pass(LOOK);
}

void WayFinder::Pass(double seconds) {
    for (int round = 0; round < seconds * 60; ++round) {
        player_.rounds(1);
        CloseAds();
    }
}

void WayFinder::CloseAds() {
    Loop& loop = player_.loop();
    if (!loop.away()) return;
    if (AdStandIn* ads = loop.adStandIn(); ads && ads->onScreen()) {
        ads->orderClose();
    } else {
        loop.comeBack();
    }
    player_.rounds(1);
}

}  // namespace tools
