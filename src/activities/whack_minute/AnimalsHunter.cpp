#include "activities/whack_minute/AnimalsHunter.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/whack_minute/ScoreBanner.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game::whack_minute {

namespace {

constexpr double RUN_SECONDS = 60;
constexpr double CUT_LINE = 0.75;           // of a hole's height
constexpr double HAMMER_MOVE_DELAY = 0.25;  // half a swing
constexpr double HAMMER_DEGREES = -45;
constexpr double HAMMER_DROP = 50.0 / 136;  // of its height: its handle ends so far below an animal's top
constexpr double BURST_FADE_SECONDS = 0.1;
constexpr double HIT_SCORE_SECONDS = 1.5, HIT_SCORE_FONT_SIZE = 50;
constexpr double FAIL_DELAY = 1, SILENT_END_SECONDS = 3;
constexpr const char* BEST_SCORE = "best_score";

NeededSound NeedSound(Needs& needs, const Xml& entry, const std::string& name) {
    return needs.Sound(entry.attribute("folder") + "/audio/" + name + ".mp3");
}

std::string Numbered(const std::string& prefix, double number) {
    return prefix + std::to_string(static_cast<int>(number));
}

}  // namespace

AnimalsHunter::AnimalsHunter(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      animals_(xml.child("animals")),
      prefixes_(xml.child("prefixes")),
      pictureScale_(PictureScale(xml)),
      sheet_(needs().Sheet(Required(xml, "spritesheet"))),
      scenery_(needs(), xml.child("scenery")),
      holesMatrix_(needs().Layout(xml.child("holes_matrix"))),
      hitSound_(NeedSound(needs(), xml, animals_.attribute("hit_sound"))),
      bombSound_(NeedSound(needs(), xml, "bomb")),
      failSound_(NeedSound(needs(), xml, "fail")),
      recordSound_(NeedSound(needs(), xml, "magical_game_win_03_01")),
      ground_(needs(), xml) {}

void AnimalsHunter::Run() {
    layer().addChild(OverStage(ground_.MakeImage()));
    scenery_.Show(juggler(), run(), layer());
    AddHoles();
    now_.banner = std::make_shared<ScoreBanner>(sheet_, BestScore());
    layer().addChild(now_.banner);
    juggler()
        .tween(run(), RUN_SECONDS)
        .number(0, 1, [this](double share) { now_.banner->ShowTime(share); })
        .then([this] { onLevelFinished(); });
    // All of the stage but the host's button and its question.
    OnFieldTap(run(), layer(), [this](Point tap) { onAnimalClicked(tap); });
    AddAnimal();
}

void AnimalsHunter::Stopped() { now_ = {}; }

void AnimalsHunter::AddHoles() {
    if (holesMatrix_.Length() == 0) throw Error(name() + " has no place in its holes_matrix");
    const int count = std::min(difficulty_.currentHoles, holesMatrix_.Length());
    for (const double position : Utils::PickFromRandomRange(count, 0, holesMatrix_.Length() - 1)) {
        const double kind = Utils::RandomRange(1, prefixes_.whole("num_holes"));
        now_.holes.emplace_back(sheet_, holesMatrix_, Numbered(prefixes_.attribute("hole"), kind),
                                Numbered("hole_", position));
        now_.holes.back().Attach(layer());
    }
}

// Up and down

void AnimalsHunter::AddAnimal() {
    if (now_.isCleared) return;
    const Hole& hole = OneOf(now_.holes);
    now_.appearance = difficulty_.DrawAppearance();
    now_.animal = MakeImage(now_.appearance.isBomb ? "bomb" : animals_.attribute("regular_image"));
    now_.sprite = hole.Lower(now_.animal, CUT_LINE);
    now_.isHit = false;
    juggler().tween(run(), *now_.animal, now_.appearance.seconds).y(0).repeat(2).reverse().then([this] {
        ReplaceAnimal();
    });
}

void AnimalsHunter::ReplaceAnimal() {
    now_.sprite->dispose();
    AddAnimal();
}

// A hit

void AnimalsHunter::onAnimalClicked(Point tap) {
    if (now_.isHit || now_.isCleared) return;
    const Rect raised{now_.sprite->x(), now_.sprite->y(), now_.animal->width(), now_.animal->height()};
    if (!HitRectangle(raised, now_.animal->y()).contains(tap)) return;
    now_.isHit = true;
    juggler().removeTweens(*now_.animal);

    const Rect animal = now_.animal->boundsIn(layer());
    SwingHammer(animal);
    now_.blow = juggler().call(run(), HAMMER_MOVE_DELAY, [this, animal] {
        now_.appearance.isBomb ? BombIsHit() : AnimalIsHit(animal);
    });
}

void AnimalsHunter::SwingHammer(const Rect& animal) {
    const ImagePtr hammer = MakeImage(prefixes_.attribute("hammer"));
    Utils::AlignPivots(*hammer, "right", "bottom");
    hammer->setPlace(animal.centre().x + hammer->width(),
                     animal.y + (now_.appearance.isBomb ? 0 : HAMMER_DROP * hammer->height()));
    layer().addChild(hammer);
    const Tween swing = juggler().tween(run(), *hammer, HAMMER_MOVE_DELAY);
    swing.rotation(Utils::deg2rad(HAMMER_DEGREES)).repeat(2).reverse().then([this, hammer] {
        hammer->dispose();
        const Tween sinking = juggler().tween(run(), *now_.animal, difficulty_.animalMoveMaxDelay);
        sinking.y(now_.animal->height()).then([this] { ReplaceAnimal(); });
    });
}

void AnimalsHunter::AnimalIsHit(const Rect& animal) {
    hitSound_.Play();
    const ImagePtr burst = MakeImage("oooops");
    burst->setPlace(animal.centre().x - burst->width() / 2, animal.y + burst->height() / 4);
    layer().addChild(burst);
    juggler().tween(run(), *burst, BURST_FADE_SECONDS).delay(HAMMER_MOVE_DELAY).alpha(0).then([burst] {
        burst->dispose();
    });
    now_.animal->setTexture(sheet_.texture(animals_.attribute("hit_image")));
    now_.score += now_.appearance.score;
    now_.banner->ShowScore(now_.score);
    ShowHitScore(animal);
}

void AnimalsHunter::ShowHitScore(const Rect& animal) {
    const auto text = std::make_shared<TextField>(1, 1, std::to_string(now_.appearance.score),
                                                  TextFormat{.size = HIT_SCORE_FONT_SIZE * DesignScale()});
    text->setSizeToText(true);
    text->touchable = false;
    text->setPlace(animal.centre().x - text->width() / 2, animal.y - text->height());
    layer().addChild(text);
    juggler().tween(run(), *text, HIT_SCORE_SECONDS).y(text->y() - animal.height / 2).alpha(0).then([text] {
        text->dispose();
    });
}

void AnimalsHunter::BombIsHit() {
    bombSound_.Play();
    juggler().call(run(), FAIL_DELAY,
                   [this] { failSound_.Play(run(), [this] { ClearLevel(), CompleteAfter(0); }); });
}

// The end

void AnimalsHunter::ClearLevel() { now_.isCleared = true; }

void AnimalsHunter::onLevelFinished() {
    now_.blow.finish();  // it was in time
    ClearLevel();
    difficulty_.Grow(holesMatrix_.Length());
    if (now_.score < BestScore()) return PlayFeedback();

    Store& store = gameInfo().setting().appSettingObject();
    store.set(BEST_SCORE, now_.score);
    store.flush();
    now_.banner->BlinkBestScore(juggler(), now_.score);
    recordSound_.Play(run(), [this] { PlayFeedback(); });
}

int AnimalsHunter::BestScore() const {
    return static_cast<int>(gameInfo().setting().appSettingObject().get(BEST_SCORE).toWhole());
}

void AnimalsHunter::PlayFeedback() {
    const ChannelPtr cheer = gameInfo().soundMngr().PlayFeedbackSound();
    if (!cheer) return CompleteAfter(SILENT_END_SECONDS);
    cheer->ended.listen(run(), [this] { CompleteAfter(0); });
}

/// By the game's clock: a sound may end while the host asks whether to leave.
void AnimalsHunter::CompleteAfter(double seconds) {
    juggler().call(run(), seconds, [this] { onAnimComplete(); });
}

ImagePtr AnimalsHunter::MakeImage(std::string_view picture) const {
    const ImagePtr image = sheet_.MakeImage(picture);
    image->setScale(pictureScale_);
    image->touchable = false;  // a finger that comes down on it still taps when it is gone
    return image;
}

}  // namespace game::whack_minute
