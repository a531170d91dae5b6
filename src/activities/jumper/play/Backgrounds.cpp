/*
 * Draws the sky and moves the scenery while the stands scroll. The base class turns two stage
 * events into virtual calls: between them the level mode's background runs its walls and sinks its
 * ground, while the endless mode's snow is always running and just changes its speed.
 */
#include "activities/jumper/play/Backgrounds.h"

#include "activities/common/Placing.h"
#include "activities/jumper/Events.h"

namespace game::jumper {

namespace {

constexpr double WALL_SPEED = 4, SNOW_SPEED = 1;

}  // namespace

ParallelBgBase::ParallelBgBase(const NeededPicture& sky) {
    addChild(OverStage(sky.MakeImage()));
    Stage& stage = Loop::current().stage();
    stage.listenTo(TilesEvents::TILES_STARTED_MOVING, life(), [this] { TilesStartedMoving(); });
    stage.listenTo(TilesEvents::TILES_STOPPED_MOVING, life(), [this] { TilesStoppedMoving(); });
}

SleepyParallelBG::SleepyParallelBG(const JumperGameInfo& info)
    : ParallelBgBase(info.themes.at(info.ThemeNum).sky), constants_(info.constants) {
    const JumperGameInfo::Theme& theme = info.themes.at(info.ThemeNum);
    groundImage_ = theme.ground.MakeImage();
    FitWidth(*groundImage_, constants_.W);
    groundImage_->setY(constants_.H - groundImage_->height());
    addChild(groundImage_);
    // AddWall() reads the ground's height, so the ground has to be made and fitted before either
    // wall.
    leftSide_ = AddWall(theme.leftWall, Side::left);
    rightSide_ = AddWall(theme.rightWall, Side::right);
}

/// Its foot stands in the middle of the ground.
std::shared_ptr<InfiniteBackground> SleepyParallelBG::AddWall(const NeededPicture& picture, Side side) {
    const ImagePtr sample = picture.MakeImage();
    FitHeight(*sample, constants_.H);
    const double x = side == Side::left ? 0 : constants_.W - sample->width();
    // With a stage 800 high and a ground of 200, the wall starts at -100 and ends at 700, midway
    // between the ground's top at 600 and the stage's bottom.
    const auto wall = std::make_shared<InfiniteBackground>(
        picture.texture(), Rect{x, -groundImage_->height() / 2, sample->width(), constants_.H}, WALL_SPEED);
    frontSprite_->addChild(wall);
    return wall;
}

void SleepyParallelBG::TilesStartedMoving() {
    leftSide_->Run();
    rightSide_->Run();
    // Ground that has sunk below the stage stays there, and later scrolls move the walls alone.
    if (groundImage_->y() >= constants_.H) return;
    frame.listen(sinking_.anew(), [this] { groundImage_->setY(groundImage_->y() + WALL_SPEED); });
}

void SleepyParallelBG::TilesStoppedMoving() {
    leftSide_->Stop();
    rightSide_->Stop();
    sinking_.end();
}

JumpyParallelBg::JumpyParallelBg(const JumperGameInfo& info)
    : ParallelBgBase(info.nightSky),
      snow_(std::make_shared<InfiniteBackground>(
          info.snow.texture(), Rect{0, 0, info.constants.W, info.constants.H}, SNOW_SPEED)) {
    addChild(snow_);
    snow_->Run();
}

}  // namespace game::jumper
