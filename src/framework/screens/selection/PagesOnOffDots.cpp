#include "framework/screens/selection/PagesOnOffDots.h"

#include <cmath>

#include "framework/screens/scenes/Scene.h"
#include "framework/stage/display/Display.h"

namespace game {

PagesOnOffDots::PagesOnOffDots(const std::string& atlasId, const std::string& onDotName,
                               const std::string& offDotName, const AssetDimensions& dim, unsigned numPages,
                               Scene& scene)
    : scene_(scene),
      atlasId_(atlasId),
      onDotName_(onDotName),
      offDotName_(offDotName),
      dim_(dim),
      numPages_(numPages) {
    const double rowWidth = numPages > 0 ? std::trunc((2.0 * numPages - 1) * dim.height) : 0;
    if (rowWidth > dim.width)
        throw Error("Unexpected flow!!! The dots of " + std::to_string(numPages) +
                    " pages are wider than their place");
    dim_.x += (dim_.width - rowWidth) / 2;
    dim_.width = rowWidth;
}

void PagesOnOffDots::AddImage(unsigned pageIndex) {
    if (numPages_ < 2) return;
    if (row_->childCount() == 0) {
        for (unsigned page = 0; page < numPages_; ++page)
            row_->addChild(MakeDot(offDotName_, page * 2 * dim_.height));
        onDot_ = MakeDot(onDotName_, 0);
        row_->addChild(onDot_);
        row_->setPlace(dim_.x, dim_.y);
    }
    onDot_->setX(pageIndex * 2 * dim_.height);
    scene_.gameInfo().gameStage().addChild(row_);
}

ImagePtr PagesOnOffDots::MakeDot(const std::string& textureName, double x) {
    const TexturePtr texture = scene_.AtlasTextureFromName(atlasId_, textureName);
    if (!texture) throw Error("The page dots lack the picture " + textureName);
    return Utils::CreateImage(texture, x, 0, dim_.height, dim_.height);
}

void PagesOnOffDots::Dispose() {
    while (row_->childCount() > 0) Utils::Destroy(row_->childAt(0));
    onDot_ = nullptr;
}

}  // namespace game
