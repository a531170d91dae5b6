/*
 * Stages a birthday party on a clock that starts in the constructor: decorations first, the song
 * after two seconds, balloons after five and a half. The decorations are independent of each
 * other, while each balloon schedules the next one until enough have been popped. Pop counts them
 * and reports the last one needed through onComplete. Calls and tweens are tied to life_, so they
 * end with the party.
 */
#include "activities/cake/Party.h"

#include <cmath>

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/SheetsAndSounds.h"
#include "activities/common/Taps.h"
#include "activities/common/falling/Air.h"
#include "framework/base/utils/Random.h"
#include "framework/features/info/GameInfo.h"

namespace game::cake {

namespace {

// Seconds from the start.
constexpr double SONG_AT = 2, SECOND_STREAMERS_AT = 4, BALLOONS_AT = 5.5;

constexpr std::size_t GARLANDS = 2;  // to choose from, if there are as many
constexpr double FALL_SECONDS = 4, POP_SECONDS = 0.1;

}  // namespace

Party::Party(Clock& clock, ContainerPtr layer, Setup setup)
    : clock_(clock),
      layer_(std::move(layer)),
      setup_(std::move(setup)),
      balloons_(setup_.sheet.textures("bal_")) {
    runGuarded([this] { HangGarland(); });  // it is a party without them, too
    runGuarded([this] { UnrollBunting(); });
    runGuarded([this] { DropStreamers(); });
    clock_.call(life_, SONG_AT, setup_.onSong);
    clock_.call(life_, BALLOONS_AT, [this] { ShowBallons(); });
}

void Party::HangGarland() {
    auto choices = setup_.sheet.textures("happy_birthday_banner");
    // The smaller number is taken because resize would otherwise fill a list of one with a null
    // texture, which might then be chosen.
    choices.resize(std::min(choices.size(), GARLANDS));
    const auto garland = Scaled(std::make_shared<Image>(OneOf(choices)));
    garland->name = "happy_birthday_banner";
    garland->touchable = false;
    garland->setX((StageWidth() - garland->width()) / 2);
    garland->setAlpha(0);
    // Taking the cake's own index moves the cake one up, so the garland is drawn behind it. The
    // cake must already be in the layer.
    layer_->addChildAt(garland, layer_->indexOf(*setup_.cake));
    clock_.tween(life_, *garland, 1).delay(SONG_AT).alpha(1);
}

void Party::UnrollBunting() {
    const ImagePtr colours = setup_.sheet.MakeImage("happy_birthday_colors");
    FitWidth(*colours, StageWidth());
    // The mask widens from nothing to the stage's width within a second, which uncovers the
    // colours bit by bit without stretching them.
    const auto window = std::make_shared<Quad>(StageWidth(), colours->height(), 0);
    window->setWidth(0);
    clock_.tween(life_, *window, 1).width(StageWidth());

    const auto bunting = std::make_shared<Container>();
    bunting->touchable = false;
    bunting->addChild(colours);
    bunting->setMask(window);
    layer_->addChild(bunting);
}

void Party::DropStreamers() {
    // Each fall takes four seconds and repeats without end. The second clip starts two seconds
    // after the first, half a fall, so one is midway whenever the other is back at the top.
    for (const double start : {SONG_AT, SECOND_STREAMERS_AT}) {
        const ClipPtr streamers = TimedClip(setup_.sheet, "sw_", 1);
        Resize(*streamers, StageWidth(), StageWidth());
        streamers->touchable = false;
        clock_.call(life_, start, [this, streamers] {
            layer_->addChild(streamers);
            clock_.add(life_, *streamers);
            clock_.tween(life_, *streamers, FALL_SECONDS).y(StageHeight()).repeat(0);
        });
    }
}

// Balloons

void Party::ShowBallons() {
    GameInfo::gloablGameInfo().HideAdBanner();  // they rise where it stands
    AddBalloon();
}

void Party::AddBalloon() {
    const auto balloon = std::make_shared<Image>(OneOf(balloons_));
    Scaled(balloon, 1 + 0.05 * Utils::RandomRange(0, 3));
    balloon->name = "balloon";
    balloon->setPlace(Utils::RandomRange(0, std::floor(StageWidth() - balloon->width())), StageHeight());
    Air(*layer_).addChild(balloon);
    // Rises from just below the stage to just above it. A balloon that gets there is disposed
    // without being counted.
    clock_.tween(life_, *balloon, Utils::RandomRange(4, 6)).y(-balloon->height()).then([balloon] {
        balloon->dispose();
    });
    OnTap(life_, balloon, [this](const DisplayPtr& tapped) { Pop(tapped); });
    // The next one comes after a quarter of a second to a second. The chain depends on pops, not
    // on balloons made, so missed ones are replaced for as long as it takes.
    if (ballonsExploded_ < BALLOONS_TO_POP)
        clock_.call(life_, 0.25 * Utils::RandomRange(1, 4), [this] { AddBalloon(); });
}

void Party::Pop(const DisplayPtr& balloon) {
    // A second tap during the fade would count the same balloon twice.
    balloon->touchable = false;
    // Stops the rise, so that the balloon fades where it was hit.
    clock_.removeTweens(*balloon);
    clock_.tween(life_, *balloon, POP_SECONDS).alpha(0).then([balloon] { balloon->dispose(); });
    setup_.pop.Play();
    if (setup_.onPop) setup_.onPop({balloon->bounds().centre().x, balloon->y()});
    // Balloons still in the air after the tenth can be popped too and still call onPop. They make
    // the count eleven or more, so onComplete isn't called again.
    if (++ballonsExploded_ != BALLOONS_TO_POP) return;
    const auto onComplete = setup_.onComplete;  // it may end the party
    onComplete();
}

}  // namespace game::cake
