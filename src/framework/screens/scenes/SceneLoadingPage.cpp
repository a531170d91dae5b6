/*
 * Puts one shared cover over the stage while a scene loads and moves its bar. The page, its bar
 * and the on-screen flag live in the global dictionary, not in an object, so the static methods
 * reach the current page whichever scene put it up. LoadBegins decides from the mode whether a
 * page is wanted and who builds it, Advance moves the bar, and LoadEnded fills it before it takes
 * the page down.
 */
#include "framework/screens/scenes/SceneLoadingPage.h"

#include "framework/features/hub/GameUtils.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/pictures/AtlasLoader.h"
#include "framework/stage/touch/Veil.h"
#include "framework/stage/widgets/ProgressBar.h"

namespace game {

namespace {

constexpr const char* ON_SCREEN = "LoadingPageOnScreen";
constexpr const char* PAGE = "loadingSprite";
constexpr const char* BAR = "pbar";

constexpr Rect BAR_PLACE{478, 14, 325, 134};  // on the page's picture
constexpr unsigned BAR_STEPS = 100;

Dictionary& Globals() { return GameInfo::gloablGameInfo().globals(); }

// Looks a key up without adding it: one that is absent gives an empty Value.
Value Global(const char* key) {
    const auto found = Globals().find(key);
    return found == Globals().end() ? Value() : found->second;
}

}  // namespace

void SceneLoadingPage::LoadBegins() {
    // The flag flips even if the mode then asks for no page. With "on_not_first_load" the first
    // call returns here, and the second is the first to show something.
    const bool isFirst = !std::exchange(firstLoadDone_, true);
    GameUtils* hub = GameUtils::instance();
    if (!hub || (mode_ != "always" && mode_ != (isFirst ? "on_first_load" : "on_not_first_load"))) return;
    const std::string name = hub->loadingFunction();
    if (name.empty()) return hub->AddLoadingAnimation();
    const auto builder = builders.find(name);
    if (builder != builders.end()) return builder->second();
    FirebaseWrapper::LogError("LoadingPage", "loading_animation names an unknown loading_function: " + name);
}

void SceneLoadingPage::ProgressBarLoader() {
    AtlasLoader* sheet = GameUtils::instance()->LoadingAtlas();
    const AtlasPtr atlas = sheet ? sheet->Atlas() : nullptr;
    // A second page would overwrite the entries of the first, and Remove could no longer find that
    // one.
    if (!atlas || Global(ON_SCREEN).toBool()) return;
    Stage& stage = Loop::current().stage();
    const ImagePtr picture = Utils::CreateImage(atlas->texture("loading_1"), 0, 0, stage.stageWidth());
    const double scale = picture->scale();
    picture->setY((stage.stageHeight() - picture->height()) / 2);

    const auto bar = std::make_shared<ProgressBar>(BAR_PLACE.width, BAR_PLACE.height, BAR_STEPS,
                                                   atlas->texture("loading_2"), atlas->texture("loading_4"),
                                                   nullptr, ProgressBarStyle{.maskable = true});
    bar->useTweens = false;
    bar->setScale(scale);
    // The place is measured on the unscaled picture, so it shrinks with it: at a scale of 0.5 the
    // bar starts at 478 * 0.5 = 239. Only y needs the picture's own offset, as the picture is
    // centred vertically.
    bar->setPlace(BAR_PLACE.x * scale, picture->y() + BAR_PLACE.y * scale);

    const auto caption = std::make_shared<Image>(atlas->texture("loading_3"));
    Utils::AlignPivots(*caption);
    caption->setScale(scale);
    caption->setPlace(stage.stageWidth() / 2, stage.stageHeight() / 2);

    const auto page = std::make_shared<Container>();
    page->name = "loading_page";
    page->addChild(Veil(0xffffff, 1));
    page->addChild(picture);
    page->addChild(bar);
    page->addChild(caption);
    stage.over().addChildAt(page, 0);  // the old screen may still open something
    Globals()[ON_SCREEN] = true;
    Globals()[BAR] = bar;
    Globals()[PAGE] = page;
}

void SceneLoadingPage::Advance(unsigned steps) {
    const auto bar = Global(BAR).as<ProgressBar>();
    if (!bar || bar->value() >= bar->maxValue()) return;
    // NONE adds just what is left: a bar at 35 of 100 gets 65.
    bar->Increment(steps == NONE ? bar->maxValue() - bar->value() : steps);
}

void SceneLoadingPage::LoadEnded() const {
    // Without a mode the bar is left alone, but the page still goes: the hub may have shown it for
    // the move.
    if (!mode_.empty()) Advance(NONE);
    Remove();
}

void SceneLoadingPage::Remove() {
    if (GameUtils* hub = GameUtils::instance()) hub->RemoveLoadingAnimation();
    Utils::Destroy(Global(PAGE).as<Container>());
    if (Global(ON_SCREEN).toBool()) Globals()[ON_SCREEN] = false;
}

}  // namespace game
