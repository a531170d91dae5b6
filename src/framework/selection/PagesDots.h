#pragma once

#include "framework/assets/AtlasItemInfo.h"
#include "framework/selection/PageDotsInterface.h"

namespace game {

class Scene;

/// One whole picture a page, from a sheet of the scene.
class PagesDots : public PageDotsInterface {
public:
    PagesDots(const Xml& xml, Scene& scene);

    void AddImage(unsigned pageIndex) override;
    void Dispose() override { picture_.Dispose(); }

private:
    Scene& scene_;
    AtlasItemInfo picture_;
    const unsigned startPageIndex_;
};

}  // namespace game
