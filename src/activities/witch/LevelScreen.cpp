#include "activities/witch/LevelScreen.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/stage/animation/AnimationColllection.h"

namespace game::witch {

namespace {

constexpr double PALACE_TOP = 340. / 1280, WITCH_TOP = 120. / 1280,
                 LEVELS_TOP = 1090. / 1280;  // of the height
constexpr double LEVEL_WIDTH = 100;          // design units
constexpr double BAT_BELOW_WITCH = 0.3;      // of her height
constexpr double PULSE_SCALE = 0.9, PULSE_SECONDS = 1;

}  // namespace

LevelScreen::LevelScreen(NeededSheet sheet, unsigned level, double bannerHeight, Point backPlace,
                         Clock& clock)
    : sheet_(std::move(sheet)) {
    AddLandscape();
    AddLevels(level, bannerHeight);

    const ImagePtr play = Add("play_act_btn");
    CentreOn(*play, {StageWidth() / 2, StageHeight() / 2});
    AnimationColllection::PumpForever(clock, life(), *play, PULSE_SCALE, PULSE_SECONDS);
    OnTap(life(), play, [this] { played.tell(); });

    const ImagePtr back = Add("back");
    back->setPlace(backPlace.x, backPlace.y);
    OnTap(life(), back, [this] { left.tell(); });
}

ImagePtr LevelScreen::Add(std::string_view picture) {
    const ImagePtr image = Scaled(sheet_.MakeImage(picture));
    addChild(image);
    return image;
}

void LevelScreen::AddLandscape() {
    OverStage(Add("first_bg_activity"));
    const ImagePtr palace = Add("first_bg_palace");
    palace->setPlace((StageWidth() - palace->width()) / 2, PALACE_TOP * StageHeight());
    const ImagePtr witch = Add("first_bg_witch");
    witch->setPlace(StageWidth() - witch->width(), WITCH_TOP * StageHeight());
    Add("first_bg_bat")->setY(witch->y() + BAT_BELOW_WITCH * witch->height());
}

void LevelScreen::AddLevels(unsigned level, double bannerHeight) {
    const ImagePtr banner = Add("levels_banner");
    banner->setPlace(
        (StageWidth() - banner->width()) / 2,
        bannerHeight > 0 ? StageHeight() - bannerHeight - banner->height() : LEVELS_TOP * StageHeight());

    const ImagePtr circle = Add("choose_circle");
    circle->touchable = false;
    const std::vector<std::string> names = sheet_.atlas()->names("lev_");
    const double width = LEVEL_WIDTH * DesignScale();
    const double gap = banner->width() / static_cast<double>(names.size() + 1) - width;
    double x = banner->x() + width / 2;
    for (unsigned index = 0; index < names.size(); ++index) {
        const ImagePtr number = Add(names[index]);
        number->setPlace(x, banner->bounds().centre().y - number->height() / 2);
        x += number->width() + gap;
        if (index == level) circle->setPlace(number->x(), number->y());
        OnTap(life(), number, [this, circle, index](const DisplayPtr& tapped) {
            circle->setPlace(tapped->x(), tapped->y());
            levelChosen.tell(index);
        });
    }
    addChild(circle);
}

}  // namespace game::witch
