/*
 * Gathers the assets that one XML entry names for the fishing screens and hands out pictures,
 * numbers and figures at a common size. The constructor fills the const members once; the Make
 * methods then multiply a caller's factor by the shared picture scale, so callers pass only
 * relative sizes. OwnLayout is static and uses none of this state.
 */
#include "activities/fishing/Kit.h"

#include "activities/common/Placing.h"
#include "activities/common/SheetsAndSounds.h"
#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game::fishing {

// Members are initialised in the order of the header, so folder must stay declared before the
// sheet and pictures whose paths begin with it. A missing "have_coins_counter" counts as "true"; a
// given value other than exactly "true" leaves the counter out.
Kit::Kit(Needs& needs, const Xml& entry)
    : folder(entry.attribute("folder")),
      sheet(needs.Sheet(folder + "/fisher_activity")),
      pageBackground(needs.Picture(folder + "/backgrounds/bg.png")),
      mapBackground(needs.Picture(folder + "/backgrounds/lvl_bg.png")),
      pageScenery(needs, entry.child("scenery")),
      mapScenery(needs, entry.child("map_scenery")),
      fishesPoints(FisherSettings::ReadFishesPoints(Required(entry, "dragon_animations"))),
      pointsSuccess(Required(entry, "success_type1")),
      goalsSuccess(Required(entry, "success_type2")),
      tryAgain(Required(entry, "tryagain")),
      hasCoinsCounter(entry.given("have_coins_counter").value_or("true") == "true"),
      timeOut(FolderSound(needs, folder, "time_out")),
      electricity(FolderSound(needs, folder, "animal_pain_5")),
      happy(FolderSound(needs, folder, "happy_1")),
      sea(FolderSound(needs, folder, "aquarium")),
      leap(FolderSound(needs, folder, "fishfly")),
      throws{FolderSound(needs, folder, "throw_1"), FolderSound(needs, folder, "throw_2")},
      excited{FolderSound(needs, folder, "excited_1"), FolderSound(needs, folder, "excited_2")},
      failSounds(needs.SharedSounds(entry.attribute("fail_sounds_group_id"))),
      figures_(needs.Figures(entry.child("dragon_animations"))),
      pictureScale_(PictureScale(entry)) {}

ImagePtr Kit::MakeImage(std::string_view name, double factor) const {
    const ImagePtr image = sheet.MakeImage(name);
    image->setScale(factor * pictureScale_);
    return image;
}

std::shared_ptr<NumberSprite> Kit::MakeNumber(const std::string& digits, double factor) const {
    const auto number = std::make_shared<NumberSprite>(sheet.textures("s_", 10), digits, INK);
    number->setScale(factor * pictureScale_);
    return number;
}

// Works on a copy and gives its objects with an image one id, drawn afresh for each call. Objects
// without an image keep their attributes.
Xml Kit::OwnLayout(const Xml& dialog) {
    const Xml own = dialog.copy();
    const std::string id =
        "fishing dialog " + std::to_string(GameInfo::gloablGameInfo().soundMngr().NewVirtalSceneId());
    for (const Xml& object : own.children("object"))
        if (object.has("image")) object.set("image_asset_id", id);
    return own;
}

// The scale is part of the figure's size, so a caller that mirrors it must negate the present
// scaleX instead of setting -1.
SkeletonSpritePtr Kit::MakeFigure(int id) const {
    const SkeletonSpritePtr figure = figures_.GetAnimation(std::to_string(id), true);
    figure->setScale(pictureScale_);
    return figure;
}

}  // namespace game::fishing
