#include "activities/fishing/Kit.h"

#include "activities/common/Placing.h"
#include "framework/skeletons/SkeletonGroupLoader.h"
#include "framework/utils/Required.h"

namespace game::fishing {

namespace {

NeededSound SoundOf(Needs& needs, const std::string& folder, const std::string& name) {
    return needs.Sound(folder + "/sounds/" + name + ".mp3");
}

}  // namespace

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
      timeOut(SoundOf(needs, folder, "time_out")),
      electricity(SoundOf(needs, folder, "animal_pain_5")),
      happy(SoundOf(needs, folder, "happy_1")),
      sea(SoundOf(needs, folder, "aquarium")),
      leap(SoundOf(needs, folder, "fishfly")),
      throws{SoundOf(needs, folder, "throw_1"), SoundOf(needs, folder, "throw_2")},
      excited{SoundOf(needs, folder, "excited_1"), SoundOf(needs, folder, "excited_2")},
      failSounds(needs.SharedSounds(entry.attribute("fail_sounds_group_id"))),
      figures_(needs.Figures(entry.child("dragon_animations"))),
      pictureScale_(PictureScale(entry)) {}

ImagePtr Kit::MakeImage(std::string_view name, double factor) const {
    const ImagePtr image = sheet.MakeImage(name);
    image->setScale(factor * pictureScale_);
    return image;
}

std::shared_ptr<NumberSprite> Kit::MakeNumber(const std::string& digits, double factor) const {
    const auto number = std::make_shared<NumberSprite>(sheet.textures("s_"), digits, INK);
    number->setScale(factor * pictureScale_);
    return number;
}

SkeletonSpritePtr Kit::MakeFigure(int id) const {
    const SkeletonSpritePtr figure = figures_.GetAnimation(std::to_string(id), true);
    figure->setScale(pictureScale_);
    return figure;
}

std::string AddLeadingZeros(int value, std::size_t digits) {
    const std::string text = std::to_string(value);
    return std::string(digits - std::min(digits, text.size()), '0') + text;
}

void PlaceBy(DisplayObject& object, Point shares, Point place) {
    const Rect now = object.bounds();
    object.setPlace(object.x() + place.x - now.x - shares.x * now.width,
                    object.y() + place.y - now.y - shares.y * now.height);
}

}  // namespace game::fishing
