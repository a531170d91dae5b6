#include "framework/stage/widgets/DotsProgressBar.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double TEXT_SHARE = 0.1;  // of the bar's width

AssetDimensions DimOf(const Xml& xml) {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    AssetDimensions dim;
    dim.InitFromXml(xml, info.scaleX(), info.scaleY(), info.stage());
    return dim;
}

AtlasItemInfo Part(const std::string& texture, double width, double height) {
    const AssetDimensions dim(0, 0, width, height);
    return AtlasItemInfo({}, texture, -1, &dim);
}

/// 40 at the proportions that the app is designed for.
double FontSize(const Stage& stage) {
    const double proportions = stage.stageWidth() / stage.stageHeight();
    return 40 * proportions * (proportions > 1 ? 0.6 : 1 / 0.6);
}

}  // namespace

DotsProgressBar::DotsProgressBar(const Xml& xml, bool enableProgressText)
    : total_(xml.natural("points")),
      dim_(DimOf(xml)),
      background_(Part(xml.attribute("bg"), dim_.width, dim_.height)),
      border_(Part(xml.attribute("border"), dim_.width, dim_.height)),
      dot_(dim_.width > dim_.height ? Part(xml.attribute("dot"), dim_.width / total_, dim_.height)
                                    : Part(xml.attribute("dot"), dim_.width, dim_.height / total_)),
      hasText_(enableProgressText) {}

void DotsProgressBar::AddSceneObjects(Container& container, const AtlasPtr& atlas, unsigned currPoints) {
    RemoveSceneObjects();
    const auto picture = [&](const AtlasItemInfo& part) {
        return WantedPicture(*atlas, part.name, "The sheet of a bar of dots");
    };
    background_.AssignTexture(picture(background_));
    border_.AssignTexture(picture(border_));
    dotTexture_ = picture(dot_);
    points_ = 0;
    bar_ = std::make_shared<Container>();
    bar_->setPlace(dim_.x, dim_.y);
    if (hasText_) AddText();
    bar_->addChild(background_.image());
    bar_->addChild(border_.image());
    container.addChild(bar_);
    while (points_ < std::min(currPoints, total_)) Increment();
}

void DotsProgressBar::AddText() {
    const double size = TEXT_SHARE * dim_.width;
    TextFormat format;
    format.size = FontSize(GlobalGameInfo::Instance().stage());
    text_ = std::make_shared<TextField>(size, size, std::to_string(total_), format);
    text_->setShrinkToFit(true);
    text_->setPlace((dim_.width - size) / 2, -size);
    bar_->addChild(text_);
}

void DotsProgressBar::Increment() {
    if (!bar_ || points_ == total_) return;
    const auto dot = std::make_shared<Image>(dotTexture_);
    dot_.dim.InitDisplayObjectDims(*dot);
    if (dim_.width > dim_.height) {
        dot->setX(points_ * dot_.dim.width);
    } else {
        dot->setY(points_ * dot_.dim.height);
    }
    bar_->addChild(dot);
    bar_->addChild(border_.image());  // stays on top
    ++points_;
    if (text_) text_->setText(std::to_string(remainingPoints()));
    if (points_ == total_) completed.tell();
}

void DotsProgressBar::RemoveSceneObjects() {
    if (!bar_) return;
    Utils::Destroy(bar_);
    bar_ = nullptr;
    text_ = nullptr;
    background_.Dispose();
    border_.Dispose();
}

}  // namespace game
