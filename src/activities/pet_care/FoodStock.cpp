#include "activities/pet_care/FoodStock.h"

#include "activities/pet_care/AnimalStatusManager.h"

namespace game::pet_care {

namespace {

constexpr const char* STOCK = "foodDictionary";

std::map<std::string, int> Stored() {
    const Value stored = PetStore().get(STOCK);
    if (!stored.isMap()) return {{"food_1", 1}, {"food_3", 1}, {"food_5", 1}, {"food_6", 1}};
    std::map<std::string, int> foods;
    for (const auto& [key, portions] : stored.asMap()) {
        const auto* food = std::get_if<std::string>(&key);
        if (food && portions.toWhole() > 0) foods[*food] = static_cast<int>(portions.toWhole());
    }
    return foods;
}

}  // namespace

FoodStock::FoodStock() : portions_(Stored()) {}

void FoodStock::Add(const std::string& food, int portions) {
    Change(food, portions);
    PetStore().flush();
}

void FoodStock::Change(const std::string& food, int portions) {
    portions_ = Stored();  // another visit's gift may have come meanwhile
    if ((portions_[food] += portions) <= 0) portions_.erase(food);
    PetStore().set(STOCK, Value::Map(portions_.begin(), portions_.end()));
}

}  // namespace game::pet_care
