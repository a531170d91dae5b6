#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "activities/cake/Candy.h"
#include "activities/common/PagedStrip.h"
#include "framework/stage/needs/Needed.h"
#include "framework/stage/widgets/HintManager.h"

namespace game {
class ItemsCostManager;
}

namespace game::cake {

/// Three strips of candies, of which one shows, over the bar of three dishes that choose it. A strip is
/// filled when it is chosen first.
class CandyShelf {
public:
    struct Setup {
        NeededSheet base, candies;
        double bottom;  // on the stage
        /// Each gets a copy of the candy that lies on the layer, and keeps it or disposes it.
        std::function<void(const Candy&, const ImagePtr&copy)> onTap, onDrop;
        std::function<void(const Candy&)> onOut;  // a dragged copy has left its strip
    };
    CandyShelf(const ContainerPtr& layer, const Assortment& assortment, ItemsCostManager& costs, Setup setup);

    double top() const { return dishes_[UP].strip->y(); }

    /// Points at the next dish that the child hasn't tried, once the cake has enough candies for that.
    void ShowCategorySelectionHint(unsigned candies);
    void StopHint() { hint_.Stop(); }

    void Close();  // it stays in view, and answers no more

private:
    enum { UP, SIDE, ANIMATED };
    struct Dish {
        ImagePtr image;
        PagedStripPtr strip;
        bool wasChosen = false;
    };

    PagedStripPtr CreateScroller(const std::string& imageName);
    void AddCell(PagedStrip& strip, const Candy& candy, const std::string& imageName);
    void ObjectClicked(const Candy& candy, const Image& picture);
    ContainerPtr AddCandiesTypes();
    void onCandyDishClicked(std::size_t dish);
    void Choose(std::size_t dish);

    const ContainerPtr layer_;
    const Assortment& assortment_;
    ItemsCostManager& costs_;
    const Setup setup_;
    std::array<Dish, 3> dishes_;
    HintManager hint_;
    Scope open_{nullptr};
};

}  // namespace game::cake
