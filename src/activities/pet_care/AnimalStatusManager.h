#pragma once

#include <map>
#include <string>

#include "activities/pet_care/AnimalStatus.h"
#include "framework/Common.h"

namespace game::pet_care {

Store& PetStore();  // of the records, the food and all else that this game remembers

/// The pets' records by their names. It keeps nothing itself: every change is written to the store at once.
class AnimalStatusManager {
public:
    static AnimalStatusManager getInstance() { return AnimalStatusManager(PetStore()); }

    std::map<std::string, AnimalStatus> animalStatusDic() const;  // without those that can't be read
    AnimalStatus Of(const std::string& name) const;               // a new one when it has none

    void Update(const std::string& animalName, std::string_view propertyName, const Value& propertyVal);
    void UpdateClothes(const std::string& name, const std::string& hat, const std::string& glasses,
                       const std::string& buckle);

private:
    explicit AnimalStatusManager(Store& shared) : shared_(shared) {}
    void Write(const std::string& name, const AnimalStatus& status);

    Store& shared_;
};

}  // namespace game::pet_care
