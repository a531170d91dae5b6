#pragma once

#include <map>
#include <string>

namespace game::pet_care {

/// The portions in the kitchen, as the store has them.
class FoodStock {
public:
    FoodStock();

    const std::map<std::string, int>& foods() const { return portions_; }  // only those that have some
    int Portions(const std::string& food) const { return portions_.contains(food) ? portions_.at(food) : 0; }

    void Add(const std::string& food, int portions);  // or takes some; written at once
    /// One portion, written by the next flush of any store: that of its payment.
    void AddWithPayment(const std::string& food) { Change(food, 1); }

private:
    void Change(const std::string& food, int portions);

    std::map<std::string, int> portions_;
};

}  // namespace game::pet_care
