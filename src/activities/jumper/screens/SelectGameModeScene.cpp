/*
 * Lays out the choice between two modes as two windows, one under the other, each with stands, a
 * penguin, a play button and a stored number. The constructor works from back to front: AddWindow
 * and AddStands return the bounds by which the next parts are placed, and later children cover
 * earlier ones. Parts added through AddChoice report their mode to onChosen_ when released, so
 * window, penguin and button lead to the same choice. The movements are bound to the scene's life.
 */
#include "activities/jumper/screens/SelectGameModeScene.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/jumper/JumperStorage.h"
#include "activities/jumper/character/CharacterAnimation.h"
#include "activities/jumper/screens/InfiniteBackground.h"
#include "engine/display/Filter.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/widgets/NumberSprite.h"

namespace game::jumper {

namespace {

// Design units.
constexpr double TOP = 200, WINDOW_GAP = 20, FRAME = 16, PENGUIN_HEIGHT = 120;
constexpr double STATS_LEFT = 30, STATS_BOTTOM = 60, DIGIT_SIZE = 30, DIGITS_GAP = 10;

constexpr double NIGHT_SPEED = 2;
constexpr double PULSE_SCALE = 1.2, PULSE_SECONDS = 1, BOUNCE_SECONDS = 0.5;

/// A window without its shadow.
Rect PanelOf(const Rect& window) {
    // A window of 300 by 210 has a panel of 280 by 180, as the shadow lies to the right and below.
    return {window.x, window.y, window.width * 14 / 15, window.height * 6 / 7};
}

}  // namespace

SelectGameModeScene::SelectGameModeScene(const JumperGameInfo& info, std::function<void(Mode)> onChosen)
    : info_(info), onChosen_(std::move(onChosen)) {
    const Constants& c = info.constants;
    addChild(OverStage(info.nightSky.MakeImage()));

    const double spare = c.H - GameInfo::Instance().designHeight() * c.scale;  // of a tall phone
    // On a height of 1200 with a design height of 960 and scale 1, 240 are spare, and the window
    // starts at 200 + 120 = 320.
    const Rect upper = AddWindow(Mode::sleepy, TOP * c.scale + spare / 2);
    AddWaitingPenguin(AddStands(upper));
    AddPlayButton(Mode::sleepy, PanelOf(upper).centre());
    AddStats(PanelOf(upper), JumperStorage::GetLevel(), "box_level");

    const Rect lower = AddWindow(Mode::jumpy, upper.bottom() + WINDOW_GAP * c.scale);
    AddNight(PanelOf(lower));
    AddBouncingPenguin(AddStands(lower));
    AddPlayButton(Mode::jumpy, {PanelOf(upper).centre().x, lower.centre().y});
    AddStats(PanelOf(lower), JumperStorage::GetBestScore(), "box_score");
}

Rect SelectGameModeScene::AddWindow(Mode mode, double y) {
    const ImagePtr window = info_.MakeImage("selection");
    // The panel is centred, not the picture, or the shadow would push it to the left.
    window->setPlace((info_.constants.W - PanelOf(window->bounds()).width) / 2, y);
    AddChoice(mode, window);
    return window->bounds();
}

/// It fills the panel; a second frame hides its corners.
void SelectGameModeScene::AddNight(const Rect& panel) {
    const Rect inside = panel.grown(-FRAME * info_.constants.scale);
    // The copies run from 0 to the height inside a container of their own, which has the place;
    // the mask hides what sticks out above and below.
    const auto night = std::make_shared<InfiniteBackground>(
        info_.MainAtlas.texture("jumpy_mode_bg"), Rect{0, 0, inside.width, inside.height}, NIGHT_SPEED);
    night->setPlace(inside.x, inside.y);
    night->setMask(std::make_shared<Quad>(inside.width, inside.height));
    night->Run();
    AddChoice(Mode::jumpy, night);
    if (!info_.MainAtlas.has("night_frame")) return;
    const ImagePtr rim = info_.MakeImage("night_frame");
    rim->setPlace(panel.x, panel.y);
    AddChoice(Mode::jumpy, rim);
}

Rect SelectGameModeScene::AddStands(const Rect& window) {
    Rect lowest;
    for (int step = 2; step >= 0; --step) {
        const ImagePtr stand = info_.MakeImage("nature_stand_4");  // the short one
        // The middle stand steps one width to the left. In a window at 320, 210 high, stands of
        // height 20 come at 387, 427 and 467; the last is the lowest, on which the penguin is put.
        stand->setPlace(window.x + window.width * 0.45 - step % 2 * stand->width(),
                        window.y + window.height * 0.7 - 2 * step * stand->height());
        addChild(stand);
        lowest = stand->bounds();
    }
    return lowest;
}

void SelectGameModeScene::AddWaitingPenguin(const Rect& stand) {
    const ClipPtr penguin = info_.Character.MakeClip("idle_", CharacterAnimation::FPS);
    AddPenguin(Mode::sleepy, penguin, stand);
    penguin->setFilter(Filter::shadow());
    info_.AnimationJuggler.add(life(), *penguin);
}

void SelectGameModeScene::AddBouncingPenguin(const Rect& stand) {
    const ImagePtr penguin = info_.Character.MakeImage("jump_up");
    AddPenguin(Mode::jumpy, penguin, stand);
    // The bounce goes from 0.85 to 1.6 of its height above the stand. The pictures change places
    // at each turn, so it rises with the first and falls with the second.
    info_.AnimationJuggler.tween(life(), *penguin, BOUNCE_SECONDS, easeOut)
        .y(stand.y - 1.6 * penguin->height())
        .repeat(0)
        .reverse()
        .repeated([penguin, next = info_.Character.texture("jump_fall")]() mutable {
            const TexturePtr shown = penguin->texture();
            penguin->setTexture(std::exchange(next, shown));
        });
}

void SelectGameModeScene::AddPenguin(Mode mode, const ImagePtr& penguin, const Rect& stand) {
    FitHeight(*penguin, PENGUIN_HEIGHT * info_.constants.scale);
    // Less than its full height, so the feet overlap the stand: of 120, 18 lie below its top.
    penguin->setPlace(stand.centre().x - penguin->width() / 2, stand.y - 0.85 * penguin->height());
    AddChoice(mode, penguin);
}

void SelectGameModeScene::AddPlayButton(Mode mode, Point centre) {
    const ImagePtr play = info_.MakeImage("play");
    play->name = mode == Mode::sleepy ? "play_sleepy" : "play_jumpy";
    // With the pivot in the middle, the place means the centre and the pulse grows evenly to all
    // sides.
    Utils::AlignPivots(*play);
    play->setPlace(centre.x, centre.y);
    AddChoice(mode, play);
    info_.AnimationJuggler.tween(life(), *play, PULSE_SECONDS)
        .scale(play->scale() * PULSE_SCALE)
        .repeat(0)
        .reverse();
}

/// A picture over a number.
void SelectGameModeScene::AddStats(const Rect& panel, int number, const char* title) {
    const double scale = info_.constants.scale;
    const std::string text = std::to_string(number);
    const auto digits = std::make_shared<NumberSprite>(info_.MainAtlas.textures("lvl_", 10), text);
    // Each digit gets a square, so a longer number grows wider, not thinner: 120 takes 90 by 30 at
    // scale 1.
    Resize(*digits, static_cast<double>(text.size()) * DIGIT_SIZE * scale, DIGIT_SIZE * scale);
    digits->setPlace(panel.x + STATS_LEFT * scale, panel.bottom() - (STATS_BOTTOM + DIGIT_SIZE) * scale);
    const ImagePtr picture = info_.MakeImage(title);
    picture->setPlace(digits->x(), digits->y() - DIGITS_GAP * scale - picture->height());
    addChild(picture);
    addChild(digits);
}

void SelectGameModeScene::AddChoice(Mode mode, const DisplayPtr& part) {
    addChild(part);
    OnRelease(life(), *part, [this, mode] { onChosen_(mode); });
}

}  // namespace game::jumper
