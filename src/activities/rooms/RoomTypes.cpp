#include "activities/rooms/RoomTypes.h"

#include "activities/rooms/RoomActivity.h"
#include "activities/rooms/RoomsActivity.h"
#include "activities/rooms/layouts/Animals.h"
#include "activities/rooms/layouts/Cars.h"
#include "activities/rooms/layouts/Dinosaurs.h"
#include "activities/rooms/layouts/Heroes.h"
#include "activities/rooms/layouts/Kids.h"
#include "activities/rooms/layouts/Princess.h"

namespace game::rooms {

ActivityTypes RoomTypes() {
    return {
        {"kids_1_orginization", MakeActivity<Kids1ObjectsOrginizationActivity>},
        {"kids_2_orginization", MakeActivity<Kids2ObjectsOrginizationActivity>},
        {"kids_3_orginization", MakeActivity<Kids3ObjectsOrginizationActivity>},
        {"dino_1_orginization", MakeActivity<Dino1ObjectsOrginizationActivity>},
        {"dino_2_orginization", MakeActivity<Dino2ObjectsOrginizationActivity>},
        {"dino_3_orginization", MakeActivity<Dino3ObjectsOrginizationActivity>},
        {"dino_4_orginization", MakeActivity<Dino4ObjectsOrginizationActivity>},
        {"dino_5_orginization", MakeActivity<Dino5ObjectsOrginizationActivity>},
        {"dino_6_orginization", MakeActivity<Dino6ObjectsOrginizationActivity>},
        {"dino_7_orginization", MakeActivity<Dino7ObjectsOrginizationActivity>},
        {"dino_8_orginization", MakeActivity<Dino8ObjectsOrginizationActivity>},
        {"dino_9_orginization", MakeActivity<Dino9ObjectsOrginizationActivity>},
        {"animals_1_orginization", MakeActivity<Animals1ObjectsOrginizationActivity>},
        {"animals_2_orginization", MakeActivity<Animals2ObjectsOrginizationActivity>},
        {"animals_3_orginization", MakeActivity<Animals3ObjectsOrginizationActivity>},
        {"animals_4_orginization", MakeActivity<Animals4ObjectsOrginizationActivity>},
        {"animals_5_orginization", MakeActivity<Animals5ObjectsOrginizationActivity>},
        {"animals_6_orginization", MakeActivity<Animals6ObjectsOrginizationActivity>},
        {"superhero_1_orginization", MakeActivity<Superhero1ObjectsOrginizationActivity>},
        {"superhero_2_orginization", MakeActivity<Superhero2ObjectsOrginizationActivity>},
        {"superhero_3_orginization", MakeActivity<Superhero3ObjectsOrginizationActivity>},
        {"princess_room_1_orginization", MakeActivity<Princess1ObjectsOrginizationActivity>},
        {"princess_room_2_orginization", MakeActivity<Princess2ObjectsOrginizationActivity>},
        {"princess_room_4_orginization", MakeActivity<Princess4ObjectsOrginizationActivity>},
        {"princess_room_5_orginization", MakeActivity<Princess5ObjectsOrginizationActivity>},
        {"princess_room_6_orginization", MakeActivity<Princess6ObjectsOrginizationActivity>},
        {"princess_room_7_orginization", MakeActivity<Princess7ObjectsOrginizationActivity>},
        {"princess_room_8_orginization", MakeActivity<Princess8ObjectsOrginizationActivity>},
        {"cars_1_orginization", MakeActivity<Car1ObjectsOrginizationActivity>},
        {"cars_2_orginization", MakeActivity<Car2ObjectsOrginizationActivity>},
        {"cars_5_orginization", MakeActivity<Car5ObjectsOrginizationActivity>},
        {"room_activity", MakeActivity<RoomActivity>},
        {"rooms", MakeActivity<RoomsActivity>},
    };
}

}  // namespace game::rooms
