/*
 * Runs a round in which a target is shown and then has to be tapped among flying objects until the
 * time bar is full. Run draws the target and connects two tickers, which start only when the
 * target has reached its corner: one releases objects, the other fills the bar. Tapped or flown
 * past, each object leaves through RemoveObject, which keeps the count in now_.inFlight. When time
 * is up the releases stop, and the results wait for that count to reach zero. What belongs to the
 * play hangs on show_, what may outlast it on run().
 */
#include "activities/math_bonus/NumblazeBounsActivity.h"

#include <cmath>

#include "activities/common/Chance.h"
#include "activities/common/Movements.h"
#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/math_bonus/Draws.h"
#include "activities/math_bonus/ResultsPanel.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::math_bonus {

namespace {

/// How many of a thing would fill the stage's width.
struct Across {
    double upright, wide;
    // Containers are 100 wide both on an upright stage of 700 and on a wide one of 1000.
    double width() const { return StageWidth() / (IsStageWide() ? wide : upright); }
};
constexpr Across TARGETS{3.5, 4}, CONTAINERS{7, 10};
constexpr double CONTENT_SHARE = 0.75;  // of its container's width
constexpr double CORNER_SHRINK = 0.5;

constexpr int TARGET_PULSES = 3;
constexpr double TO_CORNER_SECONDS = 1, CLEARING_SECONDS = 3, RESULTS_SECONDS = 5;
constexpr double SHOOTER_FPS = 8, RUNNER_FPS = 10;
constexpr double LARGEST_UPRIGHT_SHOOTER = 0.6;  // a tablet has no room below it for more
constexpr double COVER_ALPHA = 0.5;

double FactorOf(const Xml& xml, std::string_view attribute) {
    return xml.has(attribute) ? xml.number(attribute) : 1;
}

// The fallback lets a wrong answer sound like the burst when it has no sound of its own.
NeededSound AudioOf(Needs& needs, const Xml& xml, NeededSound otherwise = {}) {
    return xml.has("audio") ? needs.Sound(xml.attribute("audio")) : otherwise;
}

}  // namespace

NumblazeBounsActivity::Ammo::Ammo(const Xml& xml)
    : startY(xml.number("start_y")),
      fliesUp(xml.attribute("direction") == "up"),
      periodMs(xml.whole("shoot_frequency")),
      shooter(xml.given("shooter")),
      shooterScale(FactorOf(xml, "shooter_scale")),
      contentScale(FactorOf(xml, "content_scale")),
      cornerScale(FactorOf(xml, "corner_number_scale")) {
    if (periodMs <= 0) throw Error("<Ammo> needs a shoot_frequency");
}

// The wrong sound falls back on explodeSound_, which must therefore be declared, and so
// initialised, before it.
NumblazeBounsActivity::NumblazeBounsActivity(const Xml& xml)
    : AnimationInterface("numblaze_bonus", ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      sheet_(needs().Sheet(Required(xml, "spritesheet"))),
      background_(Required(xml, "background").attribute("name")),
      scenery_(needs(), xml.child("scenery")),
      back_(needs(), xml),
      ammo_(Required(xml, "Ammo")),
      explode_(Required(xml, "explode")),
      runner_(xml.child("shooter_child").given("texture_prefix")),
      resultsSound_(needs().Sound(Required(xml, "correct_sound"))),
      explodeSound_(AudioOf(needs(), explode_)),
      wrongSound_(AudioOf(needs(), xml.child("incorrect_sound"), explodeSound_)),
      startSound_(needs().Sound(xml.child("on_start_sound"))),
      runnerSounds_(xml.child("shooter_child_sounds") ? &needs().Sounds(xml.child("shooter_child_sounds"))
                                                      : nullptr),
      timeBar_(Required(xml, "Timer"), false),
      releases_(juggler(), ammo_.periodMs),
      seconds_(juggler(), 1000) {
    ReadImages(Required(xml, "images"));
    // The runner takes its scale from the shooter in RightObjectClicked, so it cannot do without
    // one.
    if (runner_ && !ammo_.shooter) throw Error("<shooter_child> needs a shooter in <Ammo>");
    if (timeBar_.totalPoints() == 0) throw Error("<Timer> needs points");
}

void NumblazeBounsActivity::ReadImages(const Xml& images) {
    for (const Xml& image : images.child("containers").children("image"))
        containers_.push_back(image.attribute("name"));
    for (const Xml& image : images.child("contents").children("image"))
        contents_.push_back({image.attribute("name"), AudioOf(needs(), image)});
    if (containers_.empty()) throw Error("<containers> needs an image");
    // DrawContent picks this many different contents for each object, which a shorter list could
    // not supply.
    if (contents_.size() < MIN_CONTENTS)
        throw Error("<contents> needs at least " + std::to_string(MIN_CONTENTS) + " images");
}

void NumblazeBounsActivity::Run() {
    ReportStartEvent();
    RequirePictures();
    // Replaces the whole state of the round, so the counts of an earlier run do not carry over.
    now_ = {.selectedContent = DrawTarget(contents_.size()),
            .hasBurst = HasFrames(explode_.given("animation_prefix")),
            .hasRunner = HasFrames(runner_),
            .air = std::make_shared<Container>()};
    layer().addChild(OverStage(sheet_.MakeImage(background_)));
    scenery_.Show(juggler(), show_, layer());
    timeBar_.AddSceneObjects(layer(), sheet_.atlas());
    ShowTarget();
    if (ammo_.shooter) AddShooter();
    back_.Show(run(), layer(), [this] { ReportExitEvent(), onAnimComplete(); });
    // Added after the target, the shooter and the back button, so the objects fly in front of
    // them.
    layer().addChild(now_.air);

    releases_.ticked.listen(run(), [this] { CreateObject(); });
    seconds_.ticked.listen(run(), [this] { timeBar_.Increment(); });
    timeBar_.completed.listen(run(), [this] { FinishedCollectingRequest(); });
}

/// Else those that fly would fail one by one.
void NumblazeBounsActivity::RequirePictures() const {
    for (const std::string& container : containers_) sheet_.texture(container);
    for (const Content& content : contents_) sheet_.texture(content.texture);
}

/// Of what only adorns the play: it goes on without, and says so once.
bool NumblazeBounsActivity::HasFrames(const std::optional<std::string>& prefix) const {
    bool has = false;
    // If the lookup throws, has stays false, so a missing animation is treated like one that was
    // not asked for.
    if (prefix) runGuarded([&] { has = !sheet_.textures(*prefix).empty(); });
    return has;
}

void NumblazeBounsActivity::Stopped() {
    ReportCompletionEvent();
    timeBar_.RemoveSceneObjects();
    shooter_.reset();
    now_ = {};
}

// The introduction

void NumblazeBounsActivity::ShowTarget() {
    const ImagePtr target = sheet_.MakeImage(contents_[now_.selectedContent].texture);
    target->name = "target";
    FitWidth(*target, TARGETS.width());
    CentreOn(*target, {StageWidth() / 2, StageHeight() / 2});
    layer().addChild(target);
    Utils::TweenIt(juggler(), show_, *target, "grow").repeat(TARGET_PULSES).then([this, target] {
        contents_[now_.selectedContent].name.Play();
        MoveToCorner(*target);
    });
}

void NumblazeBounsActivity::MoveToCorner(DisplayObject& target) {
    // At a corner scale of 1 the target ends at half its size. One 200 wide then has half.x = 0.5
    // * 200 / 2 = 50, and its right edge touches the stage's edge.
    const double shrink = CORNER_SHRINK * ammo_.cornerScale;
    const Point half{shrink * target.width() / 2, shrink * target.height() / 2};  // its pivot is its middle
    juggler()
        .tween(show_, target, TO_CORNER_SECONDS)
        .scale(shrink * target.scale())
        .x(StageWidth() - half.x)  // the way back is in the other corner
        .y(half.y)
        .then([this] {
            // Both start together and only here, so the introduction takes nothing from the
            // playing time.
            releases_.start(show_);
            seconds_.start(show_);
        });
}

void NumblazeBounsActivity::AddShooter() {
    const ClipPtr clip = sheet_.MakeClip(*ammo_.shooter, SHOOTER_FPS);
    // On an upright stage the scale follows the aspect ratio up to the limit: 768 by 1024 gives
    // 0.75, cut to 0.6, while 640 by 1136 keeps 0.56.
    clip->setScale(IsStageWide()
                       ? gameInfo().scaleX() * ammo_.shooterScale
                       : DesignScale() * std::min(StageWidth() / StageHeight(), LARGEST_UPRIGHT_SHOOTER));
    clip->setY(ammo_.startY * gameInfo().scaleY());
    layer().addChild(clip);
    shooter_.emplace(juggler(), show_, clip);
    now_.fanfare = startSound_.Play();
}

// The play

void NumblazeBounsActivity::CreateObject() {
    const std::size_t content = DrawContent(contents_.size(), now_.selectedContent);
    const ContainerPtr object = MakeObject(content);
    const Point start = StartOf(*object);
    object->setPlace(start.x, start.y);
    now_.air->addChild(object);
    // Counted as soon as it is in the air; the one matching decrement is in RemoveObject.
    ++now_.inFlight;
    // The flight ends just out of sight, above the top edge or below the bottom one, and the
    // object then removes itself without counting as an answer.
    juggler()
        .tween(show_, *object, DrawFlightSeconds(shooter_.has_value()), easeIn)
        .y(ammo_.fliesUp ? -object->height() : StageHeight())
        .then([this, object] { RemoveObject(*object); });
    // The cast holds because the object listened on is the container made above.
    OnTap(show_, object, [this, content](const DisplayPtr& tapped) {
        ObjectClicked(static_cast<Container&>(*tapped), content);
    });
}

ContainerPtr NumblazeBounsActivity::MakeObject(std::size_t content) const {
    const ImagePtr shell = sheet_.MakeImage(OneOf(containers_));
    FitWidth(*shell, CONTAINERS.width());
    const ImagePtr picture = sheet_.MakeImage(contents_[content].texture);
    // In a container 100 wide the picture is 75 wide, before the content scale.
    FitWidth(*picture, CONTENT_SHARE * shell->width() * ammo_.contentScale);
    CentreOn(*picture, shell->bounds().centre());

    const ContainerPtr object = NamedContainer(std::to_string(content));
    object->addChild(shell);
    // The picture has to be the last child: RightObjectClicked reads its scale through
    // children().back().
    object->addChild(picture);
    return object;
}

Point NumblazeBounsActivity::StartOf(const DisplayObject& object) const {
    // Without a shooter the place is random, but the whole width of the object stays on the stage.
    // With one, the object is centred on the shooter and leaves from its top edge when flying up,
    // or from its middle when falling.
    if (!shooter_)
        return {Utils::RandomRange(0, std::floor(StageWidth() - object.width())),
                ammo_.startY * gameInfo().scaleY()};
    const Rect shooter = shooter_->bounds();
    return {shooter.centre().x - object.width() / 2, ammo_.fliesUp ? shooter.y : shooter.centre().y};
}

void NumblazeBounsActivity::ObjectClicked(Container& object, std::size_t content) {
    IgnoreSecondHalf();  // another one may lie behind it
    if (now_.hasBurst) CreateExplodeAnim(object.bounds());
    if (content == now_.selectedContent) {
        ++now_.correctAnswers;
        PlayRightSounds();
        if (now_.hasRunner) RightObjectClicked(object);
    } else {
        ++now_.wrongAnswers;
        wrongSound_.Play();
    }
    // Comes last, since the burst and the runner still read the object's place and scale.
    RemoveObject(object);
}

// The name follows the burst, but is never spoken over itself.
void NumblazeBounsActivity::PlayRightSounds() {
    // The answer that finds the flag up takes it down and has the name spoken. Right answers until
    // the name has ended find it down and only burst; the end of the name raises it again.
    if (!std::exchange(now_.enableContentAudioPlay, false)) {
        explodeSound_.Play();
        return;
    }
    explodeSound_.Play(run(), [this] {
        contents_[now_.selectedContent].name.Play(run(), [this] { now_.enableContentAudioPlay = true; });
    });
}

void NumblazeBounsActivity::RightObjectClicked(const Container& object) {
    if (runnerSounds_) runnerSounds_->PlayRandomSound();
    const ClipPtr clip = sheet_.MakeClip(*runner_, RUNNER_FPS);
    // The shooter is still there even when it is leaving, as only Stopped resets it.
    clip->setScale(shooter_->scale());
    const ImagePtr prize = sheet_.MakeImage(contents_[now_.selectedContent].texture);
    prize->setScale(object.children().back()->scale());
    // Hung on run(), so a runner still on its way is not cut off when PrintResults ends show_.
    layer().addChild(StartRunner(juggler(), run(), clip, prize, {object.x(), object.y()}));
}

void NumblazeBounsActivity::CreateExplodeAnim(const Rect& place) {
    const ClipPtr burst =
        Stretched(sheet_.MakeClip(explode_.attribute("animation_prefix"), explode_.number("fps")), place);
    // The burst is not counted in inFlight, so it does not delay the end.
    now_.air->addChild(burst);
    PlayOnce(juggler(), show_, *burst);
}

void NumblazeBounsActivity::RemoveObject(DisplayObject& object) {
    // A tapped object is still in flight. If its tween stayed, its end would call this method
    // again and lower the count twice for one object.
    juggler().removeTweens(object);
    object.dispose();
    --now_.inFlight;
    EndIfClear();
}

// The end

void NumblazeBounsActivity::FinishedCollectingRequest() {
    releases_.stop();
    seconds_.stop();
    // Set before the check below, which has to end the round itself if nothing is in the air.
    now_.isTimeUp = true;
    if (shooter_) shooter_->Leave();
    EndIfClear();
}

void NumblazeBounsActivity::EndIfClear() {
    // With three objects left when time runs out, the third removal starts the pause. It starts
    // only once: nothing new is released by then, so the count reaches zero a single time.
    if (now_.isTimeUp && now_.inFlight == 0)
        juggler().call(run(), CLEARING_SECONDS, OrGiveUp([this] { PrintResults(); }));
}

void NumblazeBounsActivity::PrintResults() {
    // Ends the animations and taps of the play before the results cover it.
    show_.end();
    resultsSound_.Play();
    // A black sheet at half opacity, which dims the scene; the panel is added after it and stays
    // bright.
    const auto cover = std::make_shared<Quad>(StageWidth(), StageHeight(), 0);
    cover->setAlpha(COVER_ALPHA);
    cover->touchable = false;  // the back button lies under it
    layer().addChild(cover);
    layer().addChild(
        MakeResultsPanel(sheet_, {now_.correctAnswers, now_.wrongAnswers, timeBar_.totalPoints()}));
    juggler().call(run(), RESULTS_SECONDS, [this] { onAnimComplete(); });
}

}  // namespace game::math_bonus
