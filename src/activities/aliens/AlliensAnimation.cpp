/*
 * Runs a game in which aliens fall towards the earth and are tapped away before they land. Run
 * sets the scene and starts a schedule, which calls ShowAllien for each arrival. An alien ends
 * either in AllienClicked, with a boom, or in FallingTweenCompleted, which adds it to the landed
 * ones; both lead to AllienIsDone. Once the schedule is done, an empty list of the landed means
 * Win and anything else means Lose, and after their show the activity reports that it is complete.
 * The state of the run is in now_, which Stopped clears.
 */
#include "activities/aliens/AlliensAnimation.h"

#include "activities/aliens/Landing.h"
#include "activities/common/Chance.h"
#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/animation/FireworkBursts.h"

namespace game::aliens {

struct AlliensAnimation::Astronaut {
    const char* picture;
    double width, height;  // design units
    // A larger share puts him lower: 80 / 227 is about a third of the way down the earth, 160 /
    // 227 about two thirds.
    double depth;          // of his feet, as a share of the earth's height
};

namespace {

constexpr int TOTAL_ALLIENS_NUM = 17;                     // pictures
constexpr int MIN_ALLIENS_NUM = 7, MAX_ALLIENS_NUM = 10;  // in a run; the latter is never reached
constexpr double ALIEN_SIZE = 150;                        // design units, square
constexpr double EARTH_FPS = 2, BOOM_FPS = 12, FIREWORK_FPS = 8;
constexpr const char* FIREWORKS[] = {"firework_blue_", "firework_purple_", "firework_yllow_"};
constexpr double MUSIC_VOLUME = 0.25;

// Shares of the path, in rising order, since AllienFallingUpdate works through them one by one.
constexpr double CUES[] = {0.05, 0.35, 0.7};  // of the way down
constexpr double BELOW_SAUCER = 0.4;          // of its picture is empty

// Seconds.
constexpr double END_DELAY = 3.5, FADING_IN = 2;
constexpr double FIRST_FIREWORK = 1.5, TOTAL_FIREWORKS_DELAY = 2.5;
constexpr double BETWEEN_BOOMS = 0.2, AFTER_BOOMS = 0.3;

constexpr FallingRules Falls(int count) {
    return {.count = count, .sameTimeChance = 0.1, .sameTimeCap = 3, .gapBase = 1.5, .fallBase = 4.5};
}

// Numbers as in the picture names, counted from 1. These aliens are sent lower, because the bottom
// of their picture is empty.
bool SitsInSaucer(std::size_t number) { return number == 2 || number == 8 || number == 17; }

}  // namespace

AlliensAnimation::AlliensAnimation(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      sheet_(needs().Sheet(xml.attribute("folder") + "/alliens")),
      fireworksSheet_(needs().Sheet(xml.attribute("folder") + "/fireworks")),
      scenery_(needs(), xml.child("scenery")),
      aliensSounds_(needs().Sounds(Required(xml, "aliens_sounds"))),
      failSounds_(needs().Sounds(Required(xml, "fail_sounds"))),
      bombSound_(needs().Sound(Required(xml, "bomb_sound"))),
      successSound_(needs().Sound(Required(xml, "success_sound"))),
      fireworksSound_(needs().Sound(Required(xml, "fireworks_sound"))) {
    newBackgroundVolume = MUSIC_VOLUME;
}

void AlliensAnimation::Run() {
    sheet_.Require({"alliens_"}, TOTAL_ALLIENS_NUM);
    sheet_.Require({"boom_", "astronaut_win", "astronaut_lose"});
    for (const char* firework : FIREWORKS) fireworksSheet_.Require({firework});
    // The order of adding is the order of drawing: background, scenery, earth, and later the
    // aliens on top.
    layer().addChild(OverStage(sheet_.MakeImage("feedback_bg")));
    scenery_.Show(juggler(), run(), layer());
    ShowEarth();
    // Needs the earth's final bounds, so it has to follow ShowEarth.
    now_.landingPoints = LandingPoints(now_.earth->bounds(), ALIEN_SIZE * DesignScale());
    // The index is 0, 1 or 2, which makes 7, 8 or 9 aliens.
    const int count =
        MIN_ALLIENS_NUM + static_cast<int>(Utils::RandomIndex(MAX_ALLIENS_NUM - MIN_ALLIENS_NUM));
    schedule_.Start(juggler(), run(), Falls(count),
                    [this](double seconds, int slot) { ShowAllien(seconds, slot); });
}

void AlliensAnimation::Stopped() { now_ = {}; }

void AlliensAnimation::ShowEarth() {
    const Rect bounds = EarthBounds(StageWidth(), StageHeight(), gameInfo().scaleX());
    // Frame 0 is the plain earth and frame 1 the red one. The clip isn't on the clock yet, so it
    // stands still until the first alien lands.
    now_.earth =
        std::make_shared<Clip>(std::vector{sheet_.texture("world"), sheet_.texture("world_red")}, EARTH_FPS);
    now_.earth->name = "world";
    Stretched(now_.earth, bounds);
    layer().addChild(now_.earth);
}

void AlliensAnimation::ShowAllien(double seconds, int slot) {
    const std::size_t number = 1 + Utils::RandomIndex(TOTAL_ALLIENS_NUM);
    const ImagePtr picture =
        Sized(sheet_.MakeImage("alliens_" + std::to_string(number)), ALIEN_SIZE, ALIEN_SIZE);
    picture->name = "alien";
    // Starts just above the stage, with its whole width inside it.
    picture->setPlace(Between(0, StageWidth() - picture->width()), -picture->height());
    layer().addChild(picture);

    // The slot picks the landing point; one outside the list makes at() throw.
    Point target = now_.landingPoints.at(static_cast<std::size_t>(slot));
    // With a picture 150 high, the target moves down by 60.
    if (SitsInSaucer(number)) target.y += BELOW_SAUCER * picture->height();

    // The callbacks below keep this address for as long as the alien falls, so its element in
    // now_.aliens must stay where it is when others are added.
    Alien* alien = &now_.aliens.emplace_back(run());
    alien->picture = picture;
    alien->path.emplace(
        juggler(), picture, target, ControlPoint(target, StageWidth(), StageHeight()), seconds,
        [this, alien] { FallingTweenCompleted(*alien); },
        [this, alien](const DisplayPtr&, double progress) { AllienFallingUpdate(*alien, progress); });
    alien->path->StartMotion();
    OnTap(alien->falling, picture, [this, alien] { AllienClicked(*alien); });
}

// The first giggle comes on time; the others wait for a lucky throw.
void AlliensAnimation::AllienFallingUpdate(Alien& alien, double progress) {
    // The count is tested first, so that CUES isn't read past its end after the third giggle.
    if (alien.cues == std::size(CUES) || progress <= CUES[alien.cues]) return;
    // The throw is repeated at each update past the mark, so a later giggle is put off by a few
    // updates rather than lost.
    if (alien.cues > 0 && Loop::current().random() < 0.5) return;
    ++alien.cues;
    aliensSounds_.PlayRandomSound();
}

void AlliensAnimation::AllienClicked(Alien& alien) {
    // Stops the fall first, so that the same alien can't also land. It counts as done only when
    // its boom has played.
    alien.path->StopMotion();
    AllienKilled(*alien.picture, [this] { AllienIsDone(); });
}

void AlliensAnimation::AllienKilled(DisplayObject& picture, std::function<void()> onBoomDone) {
    const ClipPtr boom = Sized(sheet_.MakeClip("boom_", BOOM_FPS), ALIEN_SIZE, ALIEN_SIZE);
    // The centre is read before the picture is disposed of. Lose passes no callback, since its
    // aliens were already counted when they landed.
    CentreOn(*boom, picture.bounds().centre());
    picture.dispose();
    bombSound_.Play();
    layer().addChild(boom);
    PlayOnce(juggler(), run(), *boom, std::move(onBoomDone));
}

void AlliensAnimation::FallingTweenCompleted(Alien& alien) {
    // From here on a tap no longer reaches this alien.
    alien.falling.end();
    alien.picture->touchable = false;  // a slower one may pass behind it
    // Tested before the alien is added, so the earth starts flashing at the first landing and is
    // put on the clock only once.
    if (now_.landed.empty()) juggler().add(run(), *now_.earth);
    now_.landed.push_back(alien.picture);
    AllienIsDone();
}

void AlliensAnimation::AllienIsDone() {
    // Comes by for each alien that is shot or has landed, and does nothing until the schedule is
    // done.
    if (!schedule_.Done()) return;
    // Win and Lose start their show and answer how many seconds it needs. A win is complete after
    // 3.5 + 2.5 = 6 seconds, a loss with three landed after 3.5 + 0.9 = 4.4.
    const double show = now_.landed.empty() ? Win() : Lose();
    juggler().call(run(), END_DELAY + show, [this] { onAnimComplete(); });
}

double AlliensAnimation::Win() {
    ShowAstronaut({"astronaut_win", 194, 307, 80.0 / 227});
    StartFireworks(FIRST_FIREWORK);
    return TOTAL_FIREWORKS_DELAY;
}

double AlliensAnimation::Lose() {
    // Taken off the clock so that the earth stays red and doesn't flash on.
    now_.earth->leaveClock();
    now_.earth->setCurrentFrame(1);
    now_.endSounds.push_back(failSounds_.PlayRandomSound());

    double delay = 0;
    // The last to land goes first. Three of them boom at 0, 0.2 and 0.4 seconds; the delay is then
    // 0.6, and with the pause after it the astronaut comes at 0.9.
    for (auto guest = now_.landed.rbegin(); guest != now_.landed.rend(); ++guest, delay += BETWEEN_BOOMS) {
        juggler().call(run(), delay, [this, picture = *guest] { AllienKilled(*picture, nullptr); });
    }
    delay += AFTER_BOOMS;
    juggler().call(run(), delay, [this] { ShowAstronaut({"astronaut_lose", 236, 241, 160.0 / 227}); });
    return delay;
}

void AlliensAnimation::ShowAstronaut(const Astronaut& astronaut) {
    const ImagePtr picture = Sized(sheet_.MakeImage(astronaut.picture), astronaut.width, astronaut.height);
    // He is placed by his feet: with the earth at 800 and 227 high, the winner stands at 880 and
    // the loser at 960, whatever the height of the picture.
    const double feet = now_.earth->y() + astronaut.depth * now_.earth->height();
    picture->setPlace((StageWidth() - picture->width()) / 2, feet - picture->height());
    picture->setAlpha(0);
    layer().addChild(picture);
    juggler().tween(run(), *picture, FADING_IN).alpha(1);
}

void AlliensAnimation::StartFireworks(double delay) {
    std::vector prefixes(std::begin(FIREWORKS), std::end(FIREWORKS));
    // Shuffled, so the colours come in a different order from run to run.
    Utils::RandomizeArray(prefixes);
    // The fireworks are heard at once, the success sound only when the bursts begin. Both are kept
    // in now_ with the other sounds of the ending.
    now_.endSounds.push_back(fireworksSound_.Play());
    juggler().call(run(), delay, [this] { now_.endSounds.push_back(successSound_.Play()); });

    std::vector<ClipPtr> bursts;
    for (const char* prefix : prefixes) bursts.push_back(fireworksSheet_.MakeClip(prefix, FIREWORK_FPS));
    StartFireworkBursts(juggler(), run(), layerPtr(), bursts, delay);
}

}  // namespace game::aliens
