// Each game has its header and its type here, a line for each, in the order of the alphabet.
#include "activities/MiniGames.h"

#include "activities/airplane/AirplaneWarAnimation.h"
#include "activities/aliens/AlliensAnimation.h"
#include "activities/balloons_boom/BalloonsGift.h"
#include "activities/cake/CakePrepareActivity.h"
#include "activities/cake/NewCakePrepareActivity.h"
#include "activities/car_obstacles/CarObstaclesActivity.h"
#include "activities/chicks/KatkootAnimation.h"
#include "activities/clothesline/WasherActivity.h"
#include "activities/dino_eggs/DinoEggs.h"
#include "activities/dino_stones/DinoStoneActivity.h"
#include "activities/dishes/WashingDishes.h"
#include "activities/doctor/DoctorActivity.h"
#include "activities/dress_up_studio/StyleDressingActivity.h"
#include "activities/dressing/DressingActivity.h"
#include "activities/falling_balloons/BalloonsAnimationGift.h"
#include "activities/farm/FarmerActivity.h"
#include "activities/fishing/FisherGamePlay.h"
#include "activities/floating_balloons/FloatingBalloonsActivity.h"
#include "activities/frog/Frog.h"
#include "activities/fruit/FruitsNinja.h"
#include "activities/helicopter/HelicopterBombAnimation.h"
#include "activities/honey_levels/NewNahol.h"
#include "activities/honey_run/NelboNahol.h"
#include "activities/ice_cream/IceCreamActivity.h"
#include "activities/images_animation/ImagesAnimationActivity.h"
#include "activities/jumper/PenguineJump.h"
#include "activities/laundry/NewWasherActivity.h"
#include "activities/manicure/ManicureActivity.h"
#include "activities/math_bonus/NumblazeBounsActivity.h"
#include "activities/meteors/MeteorsAnimation.h"
#include "activities/nail_studio/StyleManicureActivity.h"
#include "activities/pet_care/AnimalWasher.h"
#include "activities/pizza/PizzaActivity.h"
#include "activities/rockets/RocketsActivity.h"
#include "activities/rooms/RoomTypes.h"
#include "activities/shapes/ShapesAndColorsMatch.h"
#include "activities/spinner/SpinnerActivity.h"
#include "activities/tree/TreeActivity.h"
#include "activities/turtle_eggs/TurtleEggsActivity.h"
#include "activities/whack_levels/AnimalsHunterNew.h"
#include "activities/whack_minute/AnimalsHunter.h"
#include "activities/witch/WitchActivity.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game {

// Builds a table from the name of an activity to the function that makes it. The table is filled
// anew on each call and belongs to the caller, who may add to it or change it without touching
// another copy.
ActivityTypes MiniGames() {
    ActivityTypes types;
    // MakeActivity is named here but not called, so filling the table constructs no game. A new
    // game needs its include above as well, since the template has to know the type.
    types["airplane_war"] = MakeActivity<airplane::AirplaneWarAnimation>;
    // The key is matched letter for letter, so its spelling is part of the contract with whoever
    // looks it up. Correcting it here alone would make it a different key.
    types["alliens"] = MakeActivity<aliens::AlliensAnimation>;
    // The order follows the keys, not the namespaces: pet_care stands among the a's because its
    // key is "animal_wash".
    types["animal_wash"] = MakeActivity<pet_care::AnimalWasher>;
    types["balloons_boom"] = MakeActivity<balloons_boom::BalloonsGift>;
    // This key and "new_cake" are separate games, although both types live in the namespace cake.
    types["cake"] = MakeActivity<cake::CakePrepareActivity>;
    types["car_obstacles"] = MakeActivity<car_obstacles::CarObstaclesActivity>;
    // Some keys end in "_activity" and others don't. The ending is part of the key and can't be
    // left off.
    types["colors_and_shapes_activity"] = MakeActivity<shapes::ShapesAndColorsMatch>;
    types["dino_eggs"] = MakeActivity<dino_eggs::DinoEggs>;
    types["dino_stone"] = MakeActivity<dino_stones::DinoStoneActivity>;
    types["doctor"] = MakeActivity<doctor::DoctorActivity>;
    types["dressing"] = MakeActivity<dressing::DressingActivity>;
    // Not to be confused with "floating_balloons" or "balloons_boom"; the three keys lead to three
    // unrelated types.
    types["falling_balloons"] = MakeActivity<falling_balloons::BalloonsAnimationGift>;
    types["farmer"] = MakeActivity<farm::FarmerActivity>;
    types["floating_balloons"] = MakeActivity<floating_balloons::FloatingBalloonsActivity>;
    types["frog"] = MakeActivity<frog::Frog>;
    types["fruits_ninja"] = MakeActivity<fruit::FruitsNinja>;
    types["helicopter_bomb"] = MakeActivity<helicopter::HelicopterBombAnimation>;
    // The key without "_new" makes the type from whack_minute, the one with it makes the type from
    // whack_levels.
    types["hunt_animals"] = MakeActivity<whack_minute::AnimalsHunter>;
    types["hunt_animals_new"] = MakeActivity<whack_levels::AnimalsHunterNew>;
    types["ice_cream"] = MakeActivity<ice_cream::IceCreamActivity>;
    types["images_animation_activity"] = MakeActivity<images_animation::ImagesAnimationActivity>;
    types["katkoot"] = MakeActivity<chicks::KatkootAnimation>;
    types["manicure"] = MakeActivity<manicure::ManicureActivity>;
    types["meteors"] = MakeActivity<meteors::MeteorsAnimation>;
    // Shares half its name with "new_nahol", but that one makes a type from honey_levels.
    types["nelbo_nahol"] = MakeActivity<honey_run::NelboNahol>;
    types["new_cake"] = MakeActivity<cake::NewCakePrepareActivity>;
    types["new_fisher"] = MakeActivity<fishing::FisherGamePlay>;
    types["new_nahol"] = MakeActivity<honey_levels::NewNahol>;
    // The counterpart "washer" comes from clothesline, this one from laundry.
    types["new_washer"] = MakeActivity<laundry::NewWasherActivity>;
    types["numblaze_activity"] = MakeActivity<math_bonus::NumblazeBounsActivity>;
    types["penguine_jump"] = MakeActivity<jumper::PenguineJump>;
    types["pizza"] = MakeActivity<pizza::PizzaActivity>;
    types["rockets_activity"] = MakeActivity<rockets::RocketsActivity>;
    types["spinner"] = MakeActivity<spinner::SpinnerActivity>;
    // The two "style_" keys have plain counterparts, "dressing" and "manicure", whose types are in
    // namespaces of their own.
    types["style_dressing"] = MakeActivity<dress_up_studio::StyleDressingActivity>;
    types["style_manicure"] = MakeActivity<nail_studio::StyleManicureActivity>;
    types["tree"] = MakeActivity<tree::TreeActivity>;
    types["turtle_eggs"] = MakeActivity<turtle_eggs::TurtleEggsActivity>;
    types["washer"] = MakeActivity<clothesline::WasherActivity>;
    types["washing_dishes"] = MakeActivity<dishes::WashingDishes>;
    types["witch"] = MakeActivity<witch::WitchActivity>;
    // Assignment and merging treat a repeated key differently. A second assignment above would
    // silently replace the first, while merge, as in the standard maps, leaves an entry that is
    // already there. So if a room had the name of a game listed here, the game would stay.
    types.merge(rooms::RoomTypes());
    return types;
}

}  // namespace game
