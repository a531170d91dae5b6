#pragma once

#include "activities/common/Scenery.h"
#include "activities/fishing/FisherSettings.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/stage/skeletons/SkeletonSprite.h"
#include "framework/stage/widgets/NumberSprite.h"

namespace game::fishing {

/// The pictures, figures, sounds and layouts of the game's element, for all its screens.
/// What it makes has its size for this stage.
class Kit {
public:
    static constexpr unsigned INK = 0x7D4238;  // of the digits

    Kit(Needs& needs, const Xml& entry);

    ImagePtr MakeImage(std::string_view name, double factor = 1) const;
    std::shared_ptr<NumberSprite> MakeNumber(const std::string& digits, double factor = 1) const;
    SkeletonSpritePtr MakeFigure(int id) const;
    /// A dialog's layout with pictures of its own: they go with it, though each level builds it anew.
    static Xml OwnLayout(const Xml& dialog);

    const std::string folder;
    const NeededSheet sheet;
    const NeededPicture pageBackground, mapBackground;
    const Scenery pageScenery, mapScenery;
    const FisherSettings::Rewards fishesPoints;
    const Xml pointsSuccess, goalsSuccess, tryAgain;
    const bool hasCoinsCounter;

    const NeededSound timeOut, electricity, happy, sea, leap;
    const std::array<NeededSound, 2> throws, excited;
    SoundsGroupInterface& failSounds;

private:
    SkeletonGroupLoader& figures_;
    const double pictureScale_;
};

}  // namespace game::fishing
