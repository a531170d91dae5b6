#include "activities/dishes/Kit.h"

#include "activities/common/Placing.h"
#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"

namespace game::dishes {

namespace {

constexpr double ROOM_WIDTH = 768, FLOOR_LINE = 1040;  // design units

}  // namespace

Kit::Kit(Needs& needs, const Xml& entry)
    : folder(entry.attribute("folder") + "/"),
      storyBackground(needs.Picture(folder + "scene_1_bg.png")),
      sinkBackground(needs.Picture(folder + "scene_2_bg.png")),
      washerBackground(needs.Picture(folder + "scene_3_bg.png")),
      atlas(needs.Sheet(folder + "washing_dishes")),
      waterDrops(needs.Sound(folder + "audio/water_drops.mp3")),
      sponge(needs.Sound(folder + "audio/sponge.mp3", 1.5)),
      fail(needs.Sound(folder + "audio/fail.mp3")),
      typewriter(needs.Sound(folder + "audio/typewriter1.mp3", 0.3)),
      cleanDish(needs.Sound(folder + "audio/stars_sparkle.mp3")),
      dishDrop(needs.Sounds(Required(entry, "dish_drop_group"))),
      dishCrash(needs.Sounds(Required(entry, "dish_crash_group"))),
      washerAtlas(needs.Sheet(folder + "washer")),
      cleanDishParticle(needs.Particles(folder + "particles/clean_dish_animation")),
      scenerySheet(entry.has("scenery_path") ? needs.Sheet(entry, "scenery_path") : NeededSheet()),
      storyWall(scenerySheet, entry.child("story_wall")),
      storyFloor(scenerySheet, entry.child("story_floor")),
      sinkWall(scenerySheet, entry.child("sink_wall")),
      washerWall(scenerySheet, entry.child("washer_wall")),
      washerFloor(scenerySheet, entry.child("washer_floor")) {}

Point RoomOrigin() {
    return {(StageWidth() - ROOM_WIDTH * DesignScale()) / 2,
            FLOOR_LINE * (GameInfo::gloablGameInfo().scaleY() - DesignScale())};
}

ImagePtr InRoom(ImagePtr image, Point place) {
    const Point origin = RoomOrigin();
    image->setPlace(origin.x + place.x * DesignScale(), origin.y + place.y * DesignScale());
    return Scaled(image);
}

void ShowInRoom(const Scenery& props, Clock& clock, Scope& scope, Container& scene) {
    const ContainerPtr room = Scaled(std::make_shared<Container>());
    room->setPlace(RoomOrigin().x, RoomOrigin().y);
    props.Show(clock, scope, *room);
    scene.addChild(room);
}

}  // namespace game::dishes
