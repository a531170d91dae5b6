#include "activities/witch/ResultScreen.h"

#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"

namespace game::witch {

namespace {

constexpr double FIREWORKS_FPS = 6, FIREWORKS_SCALE = 0.8;
constexpr double FIREWORKS_MARGIN = 0.05;                  // of their width
constexpr double FIREWORKS_TOP = 50, TROPHY_BOTTOM = 100;  // design units
constexpr double FIREWORKS_LAG = 0.2, LEG_SECONDS = 1;

}  // namespace

ResultScreen::ResultScreen(bool isSuccess, const NeededSheet& game, const NeededSheet& results) {
    if (isSuccess) {
        AddLandscape(game.MakeImage("sky"), game.MakeImage("you_win_palace"));
        AddFireworks(results);
        const ImagePtr trophy = Scaled(game.MakeImage("you_win"));
        trophy->setPlace((StageWidth() - trophy->width()) / 2,
                         StageHeight() - TROPHY_BOTTOM * DesignScale() - trophy->height());
        addChild(trophy);
    } else {
        AddLandscape(results.MakeImage("you_loose_sky"), game.MakeImage("you_loose_palace"));
        witch_ = Scaled(results.MakeImage("you_loose"));
        CentreOn(*witch_, {StageWidth() / 2, StageHeight() / 2});
        addChild(witch_);
    }
}

void ResultScreen::Animate(Clock& clock) {
    if (witch_) return FlyAbout(clock);
    clock.add(life(), *leftFireworks_);
    clock.add(life(), *rightFireworks_);
    leftFireworks_->play();
    clock.call(life(), Utils::RandomRange(0, 3) * FIREWORKS_LAG, [this] { rightFireworks_->play(); });
}

void ResultScreen::AddLandscape(const ImagePtr& sky, const ImagePtr& palace) {
    addChild(OverStage(sky));
    palace->setScale(StageWidth() / palace->width());
    palace->setY(StageHeight() - palace->height());
    addChild(palace);
}

void ResultScreen::AddFireworks(const NeededSheet& results) {
    for (ClipPtr* clip : {&leftFireworks_, &rightFireworks_}) {
        *clip = Scaled(results.MakeClip("fdk_", FIREWORKS_FPS), FIREWORKS_SCALE);
        (*clip)->stop();
        addChild(*clip);
    }
    const double width = leftFireworks_->width();
    const double margin = FIREWORKS_MARGIN * width, top = FIREWORKS_TOP * DesignScale();
    leftFireworks_->setPlace(margin, top);
    rightFireworks_->setX(StageWidth() - width - Utils::RandomRange(0, 3) * margin);
    rightFireworks_->setY(Utils::RandomRange(1, 3) * top);
}

void ResultScreen::FlyAbout(Clock& clock) {
    const double middle = witch_->y();
    const double right = StageWidth() - witch_->width(), low = 0.75 * (StageHeight() - witch_->height());
    double delay = 0;
    for (const Point& stop : {Point{0, middle / 2}, {right, middle}, {0, low}, {right, middle}}) {
        clock.tween(life(), *witch_, LEG_SECONDS).x(stop.x).y(stop.y).delay(delay);
        delay += LEG_SECONDS;
    }
}

}  // namespace game::witch
