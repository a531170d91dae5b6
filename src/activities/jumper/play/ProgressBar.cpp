/*
 * Shows a share from 0 to 1 as a tube filled from below. The cover is an inverted mask on the
 * fill: what it lies over is hidden, and sliding it up bares the fill. Progress adds one stand's
 * share and passes the sum to Show.
 */
#include "activities/jumper/play/ProgressBar.h"

#include "activities/common/Placing.h"
#include "activities/jumper/stands/SleepyTileOptionsGen.h"

namespace game::jumper {

ProgressBar::ProgressBar(const JumperGameInfo& info) {
    name = "level_progress";
    const ImagePtr tube = info.MakeImage("progress_bar_bg"), fill = info.MakeImage("progress_bar");
    FitWidth(*tube, info.constants.INITIAL_X / 4);
    Resize(*fill, tube->width() - 2, tube->height() - 2);
    fill->setPlace(1, 1);
    cover_ = std::make_shared<Quad>(tube->width(), tube->height());
    penguine_ = info.Character.MakeImage("jump_up");
    FitWidth(*penguine_, 2 * tube->width());
    penguine_->setX(-tube->width() / 2);
    for (const DisplayPtr& part : std::initializer_list<DisplayPtr>{tube, fill, cover_, penguine_})
        addChild(part);
    fill->setMask(cover_, true);
    Reset();
}

void ProgressBar::Progress(int level) {
    // With 20 stands to a level each adds 0.05; the cap holds when more are counted than that.
    Show(std::min(1.0, share_ + 1.0 / SleepyTileOptionsGen::LevelHeight(level)));
}

void ProgressBar::Show(double share) {
    share_ = share;
    // At share 0.25 a cover 200 high goes to -50 and bares the lowest 50.
    cover_->setY(-share * cover_->height());
    penguine_->setY(cover_->bounds().bottom() - penguine_->height() / 3);
}

}  // namespace game::jumper
