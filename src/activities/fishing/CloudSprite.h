#pragma once

#include "activities/fishing/Kit.h"

namespace game::fishing {

/// One goal, and how often its fish was caught: that may be more often than needed.
struct CloudFishSprite {
    int kind;
    int required;
    int current = 0;

    std::string GetName() const { return "fish_" + std::to_string(kind); }  // of its picture
};

/// The goals of a level side by side, each as its fish and "caught / needed".
class CloudSprite : public Container {
public:
    CloudSprite(const Kit& kit, std::span<const Goal> goals);

    bool updateValue(int kind);  // counts a catch; true: it meets the last open goal
    const std::vector<CloudFishSprite>& GetRequiredFishes() const { return goals_; }

    std::string_view className() const override { return "CloudSprite"; }

private:
    void AddGroup(const Kit& kit, const CloudFishSprite& goal);

    std::vector<CloudFishSprite> goals_;
    std::map<int, std::shared_ptr<NumberSprite>> counts_;  // by kind
};

}  // namespace game::fishing
