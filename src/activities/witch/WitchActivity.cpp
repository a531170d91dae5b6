#include "activities/witch/WitchActivity.h"

#include "activities/common/Chance.h"
#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/PlacedButton.h"
#include "activities/witch/LevelScreen.h"
#include "activities/witch/ResultScreen.h"
#include "framework/base/services/FirebaseWrapper.h"
#include "framework/base/sound/SoundMngr.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::witch {

namespace {

constexpr double PALACE_START_Y = 40, HEARTS_Y = 25;  // design units
constexpr double BAR_Y = 0.1;                         // of her height
constexpr double WIND_VOLUME = 0.8;
constexpr int WIN_FEEDBACK = 1;  // of the app's cheers
constexpr double POP_SECONDS = 0.3, SLIDE_SECONDS = 1.3, LAUGH_SECONDS = 1, RESULT_SECONDS = 3.5;

ContainerPtr AddContainer(Container& parent, std::string name) {
    const ContainerPtr container = NamedContainer(std::move(name));
    parent.addChild(container);
    return container;
}

}  // namespace

WitchActivity::WitchActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      folderPath_(xml.attribute("folder_path")),
      backButton_(RequiredButton(xml, "back_button")),
      gameSheet_(needs().Sheet(folderPath_ + "witch1")),
      resultsSheet_(needs().Sheet(folderPath_ + "witch2")),
      levelsSheet_(needs().Sheet(folderPath_ + "witch3")),
      palace_(needs(), folderPath_),
      voices_(needs().Sounds(Required(xml, "sounds_folder"))),
      wind_(Audio("wind_scary.mp3", WIND_VOLUME)),
      hurt_{Audio("witch_hurt_1.mp3"), Audio("witch_hurt_2.mp3")},
      missed_(Audio("missed.mp3")),
      fail_(Audio("fail_1.mp3")),
      fireworks_(Audio("fireworks-01.mp3")),
      lifes_(gameInfo(), HEARTS_Y * gameInfo().scale()) {}

NeededSound WitchActivity::Audio(const std::string& file, double volume) {
    return needs().Sound(folderPath_ + "/audio/" + file, volume);
}

void WitchActivity::Run() {
    gameInfo().flurry().LogEvent("WitchActivity");
    const AssetDimensions& back = backButton_.dim;
    const auto screen = std::make_shared<LevelScreen>(levelsSheet_, difficulty_.level, bannerHeight(),
                                                      Point{back.x, back.y}, juggler());
    screen->levelChosen.listen(run(), [this](unsigned level) { difficulty_.level = level; });
    screen->played.listen(run(), OrGiveUp([this] { PlayClicked(); }));
    screen->left.listen(run(), [this] { onAnimComplete(); });
    layer().addChild(now_.levelScreen = screen);
}

void WitchActivity::Stopped() {
    entry_.StopAnimation();
    lifes_.Dispose();
    palace_.Dispose();
    now_ = {};
}

// The palace

void WitchActivity::PlayClicked() {
    now_.levelScreen->dispose();
    IgnoreDoubleTap();
    Cackle();
    juggler().loop(run(), wind_);
    const ContainerPtr front = InitPlaySpriteObjects();
    entry_.StartAnimation(PALACE_START_Y, gameSheet_.MakeImage("start_activity_witch"), *front,
                          OrGiveUp([this] { StartGame(); }));
}

ContainerPtr WitchActivity::InitPlaySpriteObjects() {
    now_.field = AddContainer(layer(), "field");
    now_.field->addChild(OverStage(gameSheet_.MakeImage("sky")));

    const ContainerPtr palace = AddContainer(*now_.field, "palace");
    const ContainerPtr back = AddContainer(*palace, "wall");
    now_.windowsLayer = AddContainer(*palace, "windows");
    const ContainerPtr front = AddContainer(*palace, "front");
    front->touchable = false;
    palace_.PalaceSprites(*back, *front, *now_.windowsLayer, difficulty_.level);
    palace->setScale(DesignScale());
    palace->setPlace((StageWidth() - back->width() * DesignScale()) / 2, PALACE_START_Y * DesignScale());

    now_.windows = now_.windowsLayer->children();
    for (const DisplayPtr& window : now_.windows) {
        const ImagePtr frame = gameSheet_.MakeImage("window_2");
        frame->setPlace(window->x(), window->y());
        front->addChild(frame);
    }
    AddBackButton();
    lifes_.AddLifes(*now_.field, gameSheet_.atlas());
    return front;
}

void WitchActivity::AddBackButton() {
    const ImagePtr button = gameSheet_.MakeImage(backButton_.name);
    backButton_.dim.InitDisplayObjectDims(*button);
    now_.field->addChild(button);
    OnTap(run(), button, [this] {
        gameInfo().soundMngr().PlayClickSound();
        onAnimComplete();
    });
}

// The game

void WitchActivity::StartGame() {
    now_.witch = AddContainer(*now_.windowsLayer, "peeking_witch");
    const ImagePtr picture = gameSheet_.MakeImage("witch"), bar = gameSheet_.MakeImage("witch_alive");
    bar->setPlace((picture->width() - bar->width()) / 2, BAR_Y * picture->height());
    now_.fill = gameSheet_.MakeImage("witch_dead");
    now_.fill->setPlace(bar->x(), bar->y());
    now_.fill->setScaleX(0);
    for (const ImagePtr& piece : {picture, bar, now_.fill}) now_.witch->addChild(piece);
    ChangeWitchLocation();
}

void WitchActivity::ChangeWitchLocation() {
    peeking_.end();
    const DisplayPtr hers = OneOf(now_.windows);
    const Point centre = hers->bounds().centre();
    juggler().removeTweens(*now_.witch);
    now_.witch->setPlace(centre.x, centre.y);
    now_.witch->setScale(0);
    juggler().tween(run(), *now_.witch, POP_SECONDS).x(hers->x()).y(hers->y()).scale(1);
    Cackle();

    OnTap(peeking_, now_.witch, OrGiveUp([this] { WitchCatched(); }));
    for (const DisplayPtr& window : now_.windows) {
        window->touchable = window != hers;
        if (window != hers) OnTap(peeking_, window, OrGiveUp([this] { WitchClickMissed(); }));
    }
    juggler().call(peeking_, difficulty_.seconds, [this] { ChangeWitchLocation(); });
}

void WitchActivity::WitchCatched() {
    if (++now_.successHits < difficulty_.neededHits) {
        OneOf(hurt_).Play();
        now_.fill->setScaleX(static_cast<double>(now_.successHits) / difficulty_.neededHits);
        return MoveOnAfterTap();
    }
    const ImagePtr boom = gameSheet_.MakeImage("boom");
    CentreOn(*boom, now_.witch->bounds().centre());
    now_.windowsLayer->addChild(boom);
    difficulty_.Won();
    now_.voice = {};
    gameInfo().soundMngr().PlayFeedbackSound(WIN_FEEDBACK);
    ShowResult(true);
}

void WitchActivity::WitchClickMissed() {
    missed_.Play();
    if (lifes_.RemoveLife()) return MoveOnAfterTap();
    difficulty_.Lost();
    juggler().purge();
    ShowResult(false);
}

void WitchActivity::MoveOnAfterTap() {
    IgnoreSecondHalf();  // it would hit a window that is empty by then
    ChangeWitchLocation();
}

// The result

void WitchActivity::ShowResult(bool isSuccess) {
    peeking_.end();
    if (adbannerControlCallback) adbannerControlCallback(false);
    const auto result = std::make_shared<ResultScreen>(isSuccess, gameSheet_, resultsSheet_);
    result->setX(StageWidth());
    layer().addChild(result);
    juggler().tween(run(), *now_.field, SLIDE_SECONDS).x(-StageWidth());
    juggler().tween(run(), *result, SLIDE_SECONDS).x(0).then([this, result, isSuccess] {
        result->Animate(juggler());
        PlayResultSounds(isSuccess);
        juggler().call(run(), RESULT_SECONDS, [this] { onAnimComplete(); });
    });
}

void WitchActivity::PlayResultSounds(bool isSuccess) {
    if (isSuccess) {
        now_.fireworks = fireworks_.Play();
        return;
    }
    now_.voice = {};
    fail_.Play();
    juggler().call(run(), LAUGH_SECONDS, [this] { Cackle(); });
}

void WitchActivity::Cackle() { now_.voice = voices_.PlayRandomSound(); }

}  // namespace game::witch
