#include "framework/screens/scenes/Gifts.h"

#include "framework/screens/scenes/GameBase.h"

namespace game {

namespace {

Value FlagText(bool flag) { return flag ? "true" : "false"; }

}  // namespace

bool Gifts::AreDue() const { return game_.IsSceneAvailable(game_.giftsSceneId()) && counter_ == 0; }

bool Gifts::Give(bool backToCurrentScene, bool isClick, bool stickersOnly) {
    if (!game_.IsSceneAvailable(game_.giftsSceneId())) return false;
    const bool isDue = AreDue();
    if (isDue && game_.IsMovePending()) return true;  // nothing can open now: the next request is due again
    counter_ = counter_ < threshold ? counter_ + 1 : 0;
    if (!isDue) return false;

    Dictionary& globals = GameInfo::Instance().Globals();
    Value& wasGranted = globals[GlobalVariables::ROOMS_GIFT_GRANTED];
    const auto found = globals.find("AdditionalGiftHandler");
    const auto taker = found == globals.end() ? nullptr : found->second.as<AdditionalGiftHandler>();
    if (taker && taker->ready() && !wasGranted.toBool()) {
        wasGranted = true;
        taker->handler();
    } else {
        wasGranted = false;
        OpenScene(backToCurrentScene, isClick, stickersOnly);
    }
    return true;
}

void Gifts::SceneFailed() {
    using namespace GlobalVariables;
    Dictionary& globals = GameInfo::Instance().Globals();
    if (globals[GIFT_GALLERY_MODE_ENABLED].toText() == "true") return;  // it was only to be looked at
    counter_ = 0;
    const Value leadsOn = std::exchange(globals[GIFT_SCENE_POP_2_SCENES_ON_BACK], FlagText(false));
    leadsOn.toText() == "true" ? game_.LoadPreviousScene() : game_.LoadCurrScene();
}

void Gifts::OpenScene(bool backToCurrentScene, bool isClick, bool stickersOnly) {
    using namespace GlobalVariables;
    Dictionary& globals = GameInfo::Instance().Globals();
    globals[IS_ADS_DISABLED_IN_GIFT_SCENE] = FlagText(!isClick);
    globals[GIFT_GALLERY_MODE_ENABLED] = FlagText(false);
    globals[STICKERS_GIFT_MODE_ENABLED] = FlagText(stickersOnly || Loop::current().random() < 0.5);
    globals[GIFT_SCENE_POP_2_SCENES_ON_BACK] = FlagText(!backToCurrentScene);
    game_.LoadScene(game_.giftsSceneId(), true);
}

}  // namespace game
