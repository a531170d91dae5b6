#pragma once

#include <string>

#include "framework/base/assets/AssetDimensions.h"
#include "framework/stage/strips/PageDotsInterface.h"

namespace game {

class Scene;

/// A row of dots, one a page, with another dot over the present page's.
class PagesOnOffDots : public PageDotsInterface {
public:
    /// The dots are as wide as the rectangle (stage pixels) is high; the row stands in its middle.
    PagesOnOffDots(const std::string& atlasId, const std::string& onDotName, const std::string& offDotName,
                   const AssetDimensions& dim, unsigned numPages, Scene& scene);

    void AddImage(unsigned pageIndex) override;  // nothing for a single page
    void Dispose() override;
    unsigned numPage() const { return numPages_; }

private:
    ImagePtr MakeDot(const std::string& textureName, double x);

    Scene& scene_;
    const std::string atlasId_, onDotName_, offDotName_;
    AssetDimensions dim_;
    const unsigned numPages_;
    ContainerPtr row_ = std::make_shared<Container>();
    ImagePtr onDot_;
};

}  // namespace game
