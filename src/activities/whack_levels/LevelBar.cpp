#include "activities/whack_levels/LevelBar.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/features/info/GameInfo.h"

namespace game::whack_levels {

namespace {

constexpr double BAND_STRETCH = 1.333;
constexpr double GAP = 25, MARGIN = 10, TASK_ROOM = 100;  // design units
constexpr double TASK_FLIGHT_SECONDS = 1;

}  // namespace

LevelBar::LevelBar(const Supplies& supplies, const Level& level, double coinsCounterX, Clock& juggler,
                   Container& layer)
    : task(std::make_shared<TaskManager>(supplies, level.moles)),
      stars(std::make_shared<StarsInfo>(supplies.main)),
      time(std::make_shared<TimeProgressBar>(supplies.main.atlas(), juggler, level.time, 0)),
      lifes(GameInfo::gloablGameInfo(), 0),
      sheet_(supplies.main),
      levelTime_(level.time) {
    layer.addChild(layer_);
    AddBands(coinsCounterX);
    AddLivesAndStars();
    const double tube = time->bounds().right() - time->x();  // without the half of the clock that stands out
    time->setPlace((StageWidth() - tube) / 2, band_.bottom() + 2 * GAP * DesignScale());
    time->touchable = task->touchable = false;
}

void LevelBar::AddBands(double coinsCounterX) {
    const ImagePtr wide = Scaled(sheet_.MakeImage("banner_down")),
                   inner = Scaled(sheet_.MakeImage("banner_up"));
    Resize(*wide, StageWidth(), BAND_STRETCH * wide->height());
    inner->setHeight(wide->height());
    inner->setX(coinsCounterX - GAP * DesignScale() - inner->width());
    band_ = inner->bounds();
    layer_->addChild(wide);
    layer_->addChild(inner);
}

void LevelBar::AddLivesAndStars() {
    const double margin = MARGIN * DesignScale();
    lifes.AddLifes(*layer_, sheet_.atlas());
    const ContainerPtr hearts = lifes.GenerateLifesSprite((band_.height - TASK_ROOM * DesignScale()) / 2);
    hearts->name = "hearts";
    hearts->setPlace(band_.right() - hearts->width() - 2 * margin, 2 * margin);
    layer_->addChild(hearts);

    stars->setScale(hearts->width() / stars->width());
    stars->setPlace(band_.x + 2 * margin, hearts->y());
    layer_->addChild(stars);
}

void LevelBar::OfferTask(Clock& clock, std::function<void()> onArrived) {
    task->setPlace(StageWidth() / 2, StageHeight() / 2);
    DisplayPtr sign = std::make_shared<Container>();  // another app's sheet has none
    if (sheet_.has("task/sign")) sign = Scaled(sheet_.MakeImage("task/sign"));
    const ImagePtr start = Scaled(sheet_.MakeImage("task/start_task"));
    start->name = "start_task";
    CentreOn(*sign, {task->x(), task->y()});
    CentreOn(*start, {task->x(), task->bounds().bottom() + GAP * DesignScale()});
    for (const DisplayPtr& part : std::initializer_list<DisplayPtr>{sign, task, start})
        layer_->addChild(part);

    OnRelease(offering_, *start, [this, clock = &clock, sign, start, onArrived] {
        const double scale = band_.width / task->width();
        const double y = band_.bottom() - scale * task->height() / 4 - 2.5 * MARGIN * DesignScale();
        const Tween flight = clock->tween(offering_.anew(), *task, TASK_FLIGHT_SECONDS, easeOut);
        flight.scale(scale).x(band_.centre().x).y(y).then(onArrived);
        sign->dispose();
        start->dispose();
    });
}

void LevelBar::StartCountdown(std::function<void()> onTimeUp) {
    if (!time->parent()) time->Start(*layer_, std::move(onTimeUp));
}

}  // namespace game::whack_levels
