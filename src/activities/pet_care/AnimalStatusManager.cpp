#include "activities/pet_care/AnimalStatusManager.h"

namespace game::pet_care {

namespace {

constexpr const char* RECORDS = "AnimalStatusDic";

}  // namespace

Store& PetStore() { return Loop::current().stores().named("AnimalWash"); }

std::map<std::string, AnimalStatus> AnimalStatusManager::animalStatusDic() const {
    std::map<std::string, AnimalStatus> records;
    const Value stored = shared_.get(RECORDS);
    if (!stored.isMap()) return records;
    for (const auto& [key, body] : stored.asMap()) {
        const auto* name = std::get_if<std::string>(&key);
        if (!name || !body.isBytes()) continue;
        if (const auto status = AnimalStatus::Read(body.asBytes())) records[*name] = *status;
    }
    return records;
}

AnimalStatus AnimalStatusManager::Of(const std::string& name) const { return animalStatusDic()[name]; }

void AnimalStatusManager::Update(const std::string& animalName, std::string_view propertyName,
                                 const Value& propertyVal) {
    AnimalStatus status = Of(animalName);
    if (propertyName == "hat") {
        status.hat = propertyVal.toText();
    } else if (propertyName == "buckle") {
        status.buckle = propertyVal.toText();
    } else if (propertyName == "glasses") {
        status.glasses = propertyVal.toText();
    } else if (propertyName == "washLastTime") {
        status.washLastTime = propertyVal.toNumber();
    } else if (propertyName == "eatLastTime") {
        status.eatLastTime = propertyVal.toNumber();
    } else if (propertyName == "eatCount") {
        status.eatCount = static_cast<std::uint32_t>(propertyVal.toWhole());
    } else {
        throw Error("A pet's record has no " + std::string(propertyName));
    }
    Write(animalName, status);
}

void AnimalStatusManager::UpdateClothes(const std::string& name, const std::string& hat,
                                        const std::string& glasses, const std::string& buckle) {
    AnimalStatus status = Of(name);
    status.hat = hat;
    status.glasses = glasses;
    status.buckle = buckle;
    Write(name, status);
}

void AnimalStatusManager::Write(const std::string& name, const AnimalStatus& status) {
    if (!shared_.get(RECORDS).isMap()) shared_.set(RECORDS, Value::map());
    shared_.get(RECORDS).set(name, status.Write());
    shared_.flush();
}

}  // namespace game::pet_care
