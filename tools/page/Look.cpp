// What the page sees of the running app.
#include <emscripten/emscripten.h>

#include "engine/display/TextInput.h"
#include "engine/host/Loop.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/standard/ActivityScene.h"
#include "racing/race/PlayScene.h"
#include "tools/play/Driver.h"
#include "tools/player/Aim.h"

using namespace game;

namespace {

void addPlaces(const Container& parent, const Value& places) {
    Stage& stage = Loop::current().stage();
    for (const DisplayPtr& child : parent.children()) {
        if (const auto place = child->name.empty() ? std::nullopt : tools::placeToTap(stage, *child))
            places.set(child->name,
                       Value::List{place->x / stage.stageWidth(), place->y / stage.stageHeight()});
        if (const auto* container = dynamic_cast<const Container*>(child.get()))
            addPlaces(*container, places);
    }
}

/// None on the way to another one.
Scene* shownScreen() {
    const bool isAtRest = GameBase::Exists() && !GameBase::CurrentGame().IsMovePending();
    return isAtRest ? GameBase::CurrentGame().CurrentScene() : nullptr;
}

}  // namespace

/// Else the page could begin anew, and the child would lose nothing.
extern "C" EMSCRIPTEN_KEEPALIVE bool showsScreen() { return shownScreen(); }

/// One of the tent's, whose later pictures are still to come: see content.js.
extern "C" EMSCRIPTEN_KEEPALIVE bool showsGame() { return dynamic_cast<ActivityScene*>(shownScreen()); }

/// For `./phone test`, as JSON: the scene, "" on the way to one; the coins of the race, and whether to change
/// lanes there; what the feedback says; and of all that has a name where a finger touches it, in shares of the
/// stage.
extern "C" EMSCRIPTEN_KEEPALIVE const char* look() {
    static std::string seen;
    if (!Loop::running()) return "{}";
    const Value look = Value::map(), places = Value::map();
    Scene* scene = shownScreen();
    look.set("scene", scene ? scene->name() : "");
    const engine::Store* score = Loop::current().stores().find("GameScore");
    look.set("coins", score ? score->get("totalNumOfCoins").toWhole() : 0);
    if (auto* play = dynamic_cast<PlayScene*>(scene); play && play->race().isDriving())
        look.set("wantsToSwitch", tools::Driver(play->race(), 20).wantsToSwitch());
    addPlaces(Loop::current().stage(), places);
    look.set("places", places);
    for (const DisplayPtr& input : tools::objectsNamed(Loop::current().stage(), "feedback_text_input"))
        look.set("feedback", dynamic_cast<TextInput&>(*input).text());
    seen = look.toJson();
    return seen.c_str();
}
