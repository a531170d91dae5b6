#pragma once

#include <deque>
#include <vector>

#include "framework/stage/needs/Needs.h"

namespace game {

/// One of a game's backgrounds, drawn for each visit, which loads only that one:
///
///     <backgrounds folder="activities/whack_levels" prefix="garden_" count="3"/>     garden_1.png ...
class ChosenGround {
public:
    ChosenGround(Needs& needs, const Xml& entry);
    ChosenGround(const ChosenGround&) = delete;
    ChosenGround& operator=(const ChosenGround&) = delete;

    std::deque<Needs>& each() { return needs_; }  // for what belongs to one of them
    std::size_t index() const { return index_; }  // of the present one
    ImagePtr MakeImage() const { return pictures_[index_].MakeImage(); }

private:
    std::deque<Needs> needs_;
    std::vector<NeededPicture> pictures_;
    std::size_t index_ = 0;
};

}  // namespace game
