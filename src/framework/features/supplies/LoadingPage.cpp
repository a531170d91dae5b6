#include "framework/features/supplies/LoadingPage.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/touch/Veil.h"

namespace game {

namespace {

constexpr double HOPS_PER_SECOND = 2;
constexpr double GAP_UNDER_DOTS = 15;  // design units

// After half a second a child would think that nobody has heard its tap. A load that ends about then hardly
// flashes, as the page isn't white yet.
constexpr double MOMENT = 0.25, FADE_SECONDS = 0.45;

}  // namespace

LoadingPage::LoadingPage(const Xml& loadingAnimation)
    : sheet(AtlasLoader::IfGiven(loadingAnimation)),
      areDotsAbove_(loadingAnimation.isTrue("flip")),
      offsetX_(loadingAnimation.whole("offset_x")) {}

void LoadingPage::Show() {
    if (page_ && page_->parent()) return;
    Remove();
    const AtlasPtr atlas = sheet ? sheet->Atlas() : nullptr;
    if (!atlas) return;
    const TexturePtr texture = atlas->texture("loading");
    const std::vector<TexturePtr> frames = atlas->textures("loading_dot");
    if (!texture || frames.empty())
        return FirebaseWrapper::LogError("LoadingPage", "loading_animation lacks loading or loading_dot");

    const auto picture = std::make_shared<Image>(texture);
    const auto dots = std::make_shared<Clip>(frames, HOPS_PER_SECOND);
    Arrange(*picture, *dots);
    Stage& stage = Loop::current().stage();
    page_ = std::make_shared<Container>();
    page_->name = "loading_page";
    page_->addChild(Veil(0xffffff, 1));
    page_->addChild(picture);
    page_->addChild(dots);
    stage.over().addChildAt(page_, 0);  // the old screen may still open something
    Loop& loop = Loop::current();
    loop.time().add(showing_, *dots);  // a change of scenes purges the main clock
    page_->setAlpha(0);
    // By the clock on the wall: the others are slow while a load has long rounds, and the child waits.
    stage.frame.listen(showing_, [this, asked = loop.wallClock()] {
        const double seconds = (Loop::current().wallClock() - asked) / 1000;
        page_->setAlpha((seconds - MOMENT) / FADE_SECONDS);
    });
}

void LoadingPage::Arrange(Image& picture, Image& dots) const {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    const double width = info.stage().stageWidth(), height = info.stage().stageHeight();
    picture.setScale(info.scale());
    dots.setScale(info.scale());
    picture.setX((width - picture.width()) / 2 + offsetX_ * info.scale());
    dots.setX((width - dots.width()) / 2);
    if (areDotsAbove_) {
        dots.setY((height - dots.height()) / 2);
        picture.setY(dots.y() + dots.height() + GAP_UNDER_DOTS * info.scale());
    } else {
        picture.setY((height - picture.height()) / 2);
        dots.setY(picture.y() + picture.height());
    }
}

void LoadingPage::Remove() {
    showing_.end();
    if (const ContainerPtr page = std::exchange(page_, nullptr)) page->dispose();
}

}  // namespace game
