#pragma once

#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/strips/PageDotsInterface.h"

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
