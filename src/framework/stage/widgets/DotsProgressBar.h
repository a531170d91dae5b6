#pragma once

#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

/// A bar that gets a dot for each point, with the number of points that are still missing.
class DotsProgressBar {
public:
    explicit DotsProgressBar(const Xml& xml, bool enableProgressText = true);

    void AddSceneObjects(Container& container, const AtlasPtr& atlas, unsigned currPoints = 0);
    void Increment();
    void RemoveSceneObjects();

    unsigned totalPoints() const { return total_; }
    unsigned currectPoints() const { return points_; }
    unsigned remainingPoints() const { return total_ - points_; }

    Notice<> completed;  // the last dot is there

private:
    void AddText();

    const unsigned total_;
    AssetDimensions dim_;
    AtlasItemInfo background_, border_, dot_;
    const bool hasText_;
    unsigned points_ = 0;
    TexturePtr dotTexture_;
    ContainerPtr bar_;  // none while it is not shown
    std::shared_ptr<TextField> text_;
};

}  // namespace game
