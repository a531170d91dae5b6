#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/data/Value.h"

namespace game::pet_care {

inline constexpr const char* NO_ITEM = "none";

/// What is remembered of a pet, and how clean and fed that leaves it. Times are milliseconds since 1970.
struct AnimalStatus {
    using Time = std::optional<double>;

    std::string hat = NO_ITEM, buckle = NO_ITEM, glasses = NO_ITEM;
    Time washLastTime = {}, eatLastTime = {};
    std::uint32_t eatCount = 0;  // since the food level last ran out

    bool operator==(const AnimalStatus&) const = default;

    // Both levels run from 100 to 0 within three hours.
    double WashLevel(double now) const;
    double FoodLevel(double now) const;
    bool IsClean(double now) const;
    bool AreMealsOver(double now) const;  // it has eaten, but too long ago to count

    engine::Value::Bytes Write() const;
    static std::optional<AnimalStatus> Read(const engine::Value::Bytes& bytes);  // none: they are no record
};

}  // namespace game::pet_care
