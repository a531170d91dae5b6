#include "racing/road/Background.h"

#include "framework/state/GameInfo.h"

namespace game {

namespace {

constexpr double PAGES_WITHOUT_NEW_ELEMENTS = 3;  // before the finish line

double StageHeight() { return GameInfo::gloablGameInfo().stage().stageHeight(); }

Xml PageLayout(const Xml& road, std::size_t index) {
    const auto layouts = road.children("page_positioner");
    if (index >= layouts.size()) throw Error("<" + road.name() + "> lacks two <page_positioner>");
    return layouts[index];
}

std::vector<double> Lanes(const std::string& centres) {
    std::vector<double> lanes;
    for (const std::string& centre : split(centres, ','))
        lanes.push_back(wholeFrom(centre) * GameInfo::gloablGameInfo().scaleX());
    return lanes;
}

}  // namespace

Background::Background(const Xml& xml, std::function<void()> backgroundCompleteHandler)
    : finishLineStartX_(xml.number("finishline_start_x")),
      page1_{needs_.Layout(PageLayout(xml, 0))},
      page2_{needs_.Layout(PageLayout(xml, 1))},
      lanesCenter_(Lanes(xml.attribute("routes_x_cord"))),
      obstaclePrefix_(xml.given("obs_prefix").value_or("obs_")),
      backgroundCompleteHandler_(std::move(backgroundCompleteHandler)) {
    if (xml.has("dy_change_per_frame")) SetDyChangePerFrame(xml.number("dy_change_per_frame"));
    if (xml.has("spritesheet_path")) sheet_ = needs_.Sheet(xml.attribute("spritesheet_path"));
    if (xml.has("bg_sound_effect"))
        backgroundSoundIndex_ = GameInfo::gloablGameInfo().soundMngr().AddXmlSound(
            xml.child("bg_sound_effect"), SoundMngr::GLOBAL_SCENE_ID);
}

// Before and after a visit

AtlasPtr Background::Atlas() { return atlas_ || !sheet_ ? atlas_ : sheet_->atlas(); }

void Background::AddPagesObjects(Container& sprite) {
    for (Page* page : {&page1_, &page2_}) {
        Fill(*page);
        page->sprite->touchable = false;
        sprite.addChild(page->sprite);
    }
    page1_.sprite->setPlace(0, 0);
    page2_.sprite->setPlace(0, -StageHeight());
    MakeFinishLine();
}

void Background::Fill(Page& page) {
    page.positions.AddAssetsToSprite(*page.sprite);
    if (!sheet_) return;
    for (const std::string& name : page.positions.OrderedPositionNames()) {
        if (page.positions.GetObjectAtPosition(name)) continue;
        if (const TexturePtr texture = sheet_->atlas()->texture(name))
            page.positions.AssignObjectToSprite(name, std::make_shared<Image>(texture), *page.sprite);
    }
}

void Background::MakeFinishLine() {
    if (finishLineImage_) finishLineImage_->removeFromParent();  // of a race that was broken off
    const AtlasPtr atlas = Atlas();
    const TexturePtr texture = atlas ? atlas->texture("finish_line") : nullptr;
    if (!texture) throw Error("The road's sheet lacks finish_line");
    const double scaleX = GameInfo::gloablGameInfo().scaleX();
    finishLineImage_ = std::make_shared<Image>(texture);
    finishLineImage_->setPlace(finishLineStartX_ * scaleX, 2 * finishLineImage_->height());
    finishLineImage_->setScale(scaleX);
}

void Background::RemovePagesObjects() {
    StopSoundEffect();
    for (Page* page : {&page1_, &page2_}) {
        page->positions.RemoveObjectsFromParent(true);
        page->sprite->removeChildren();
        page->sprite->removeFromParent();
    }
    finishLineImage_ = nullptr;
    atlas_ = nullptr;
}

// The drive

void Background::StartMoving(double fullStageCount, std::function<void()> onComplete) {
    remainingFullStageCount_ = fullStageCount;
    onComplete_ = std::move(onComplete);
    stopped_ = false;
}

void Background::Resume() { stopped_ = remainingFullStageCount_ < 0; }

void Background::AdvanceTime(double delta) {
    if (stopped_) return;
    Container &first = *page1_.sprite, &second = *page2_.sprite;
    first.setY(first.y() + speed_ * delta);
    second.setY(second.y() + speed_ * delta);
    if (first.y() >= StageHeight()) PageCompleted(first, second);
    if (second.y() >= StageHeight()) PageCompleted(second, first);
}

void Background::PageCompleted(Container& page, Container& other) {
    if (--remainingFullStageCount_ < 0) other.setY(0);  // the finish line's page fills the screen
    page.setY(other.y() - StageHeight());
    if (remainingFullStageCount_ == 0) page.addChildAt(finishLineImage_, 1);  // on the ground
    if (remainingFullStageCount_ < 0) {
        stopped_ = true;
        if (const auto onComplete = std::exchange(onComplete_, nullptr)) onComplete();
    }
    if (backgroundCompleteHandler_) backgroundCompleteHandler_();
}

bool Background::NewElementsAllowed() const {
    return !stopped_ && remainingFullStageCount_ > PAGES_WITHOUT_NEW_ELEMENTS;
}

double Background::DyChangePerFrame() const { return StageHeight() / speed_; }

void Background::SetDyChangePerFrame(double seconds) { speed_ = StageHeight() / seconds; }

// Its sound

void Background::PlaySoundEffect() {
    if (backgroundSoundIndex_ != NONE)
        bgSoundChannel_ = GameInfo::gloablGameInfo().soundMngr().PlaySound(backgroundSoundIndex_);
}

void Background::StopSoundEffect() {
    if (const ChannelPtr channel = std::exchange(bgSoundChannel_, nullptr)) channel->stop();
}

}  // namespace game
