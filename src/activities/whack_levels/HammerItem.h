#pragma once

#include "activities/whack_levels/Supplies.h"

namespace game::whack_levels {

/// A card of the shop with a hammer. All but the one in use are dim; a lock and a price lie on it until it is
/// opened.
class HammerItem : public Container {
public:
    static constexpr int VIDEO = -1;  // instead of a price in coins

    HammerItem(const NeededSheet& sheet, const std::string& hammerImageName, int price);

    void Open() const { closed_->dispose(); }
    void Select(bool selected) const;

private:
    void AddTag(const NeededSheet& sheet, const Rect& card, int price) const;

    const ContainerPtr face_ = std::make_shared<Container>(), closed_ = std::make_shared<Container>();
};

}  // namespace game::whack_levels
