#include "activities/nail_studio/Filing.h"

#include "activities/common/Placing.h"
#include "activities/common/corners/KeepInReach.h"
#include "activities/nail_studio/Strips.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::nail_studio {

namespace {

constexpr unsigned SMOOTH_STAGE = 4;
constexpr double FILE_SCALE = 1.25;
constexpr Rect HEAD{0, 0.15, 0.45, 0.15};  // in shares of the file
constexpr Point HANDLE{0.55, 0.65};
constexpr double DUST_SECONDS = 1;
constexpr double HINT_SECONDS = 0.75, HINT_PAUSE = 1.5;

int FirstOpaqueRow(Image& picture) {
    const BitmapPtr pixels = pictureOf(picture);
    for (int row = 0; row < pixels->height(); ++row)
        if (pixels->pixel(pixels->width() / 2, row) >> 24 != 0) return row;
    return 0;
}

}  // namespace

Filing::Filing(Workbench& bench, HintManager& hint, bool& wasFileUsed, std::function<void()> onFiled)
    : bench_(bench),
      hint_(hint),
      wasFileUsed_(wasFileUsed),
      onFiled_(std::move(onFiled)),
      file_(Scaled(bench.kit.assets.MakeImage("nail_file"), FILE_SCALE)),
      ground_(bench.MakeNailPicture(bench.finger().BrokenPicture(1))),
      next_(bench.MakeNailPicture(bench.finger().BrokenPicture(1))),
      tracker_([this] { hint_.Stop(); }, [this] { KeepInReach(*file_), ShowHint(); },
               bench.kit.orGiveUp([this] { Moved(); })) {
    if (bench.kit.assets.has("filing_cloth")) LayCloth();

    ground_->name = "ground";
    stages_->touchable = false;
    stages_->addChild(ground_);
    stages_->addChild(next_);
    bench.screen->addChild(stages_);
    AddNextStage();

    file_->setPlace(StageWidth() - 1.2 * file_->width(), (StageHeight() - file_->height()) / 2);
    bench.screen->addChild(file_);
    tracker_.StartTracking(file_);
    ShowHint();
}

void Filing::LayCloth() {
    cloth_ = bench_.kit.assets.MakeImage("filing_cloth");
    FitWidth(*cloth_, StageWidth());
    CentreOn(*cloth_, {StageWidth() / 2, bench_.bandTop() + STRIP_HEIGHT * StageHeight() / 2});
    bench_.screen->addChild(cloth_);
}

Filing::~Filing() {
    bench_.kit.sharpeningParticle.Unload(false);
    if (cloth_) cloth_->dispose();
    stages_->dispose();
    file_->dispose();
}

void Filing::AddNextStage() {
    if (current_) current_->dispose();
    current_ = next_;
    ground_->setTexture(current_->texture());
    hits_ = 0;
    ++nextStage_;
    next_ = bench_.MakeNailPicture(nextStage_ == SMOOTH_STAGE ? "nail_sharp"
                                                              : bench_.finger().BrokenPicture(nextStage_));
    stages_->addChildAt(next_, 1);
    edge_ = next_->y() + FirstOpaqueRow(*next_);
    next_->setAlpha(0);
}

void Filing::ShowHint() {
    if (wasFileUsed_) return;
    const Rect file = file_->bounds(), nail = bench_.nail();
    HintManager::ShowMoveHint(hint_, Point{file.x + HANDLE.x * file.width, file.y + HANDLE.y * file.height},
                              {nail.centre().x, nail.y + Workbench::NAIL_PLACEMENT * nail.height},
                              HINT_SECONDS, HINT_PAUSE);
}

void Filing::Moved() {
    const Rect file = file_->bounds(), nail = bench_.nail();
    const Rect head{file.x + HEAD.x * file.width, file.y + HEAD.y * file.height, HEAD.width * file.width,
                    HEAD.height * file.height};
    if (!head.overlaps({nail.x, nail.y, nail.width, Workbench::NAIL_PLACEMENT * nail.height})) return;

    wasFileUsed_ = true;
    Rasp();
    next_->setAlpha(static_cast<double>(++hits_) / SHARPING_TIME);
    current_->setAlpha(1 - next_->alpha());
    if (hits_ < SHARPING_TIME) return;
    if (nextStage_ < SMOOTH_STAGE) return AddNextStage();
    const auto onFiled = onFiled_;  // it ends the filing
    onFiled();
}

void Filing::Rasp() {
    if (!std::exchange(canPlayToolSound_, false)) return;
    ParticleAnimator& dust = bench_.kit.sharpeningParticle;
    dust.Animate(bench_.clock, next_, DUST_SECONDS);
    Scaled(dust.ParticleSystem())->setY(edge_);
    bench_.kit.sharpSound.Play(life_, [this] { canPlayToolSound_ = true; });
}

}  // namespace game::nail_studio
