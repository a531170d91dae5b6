#pragma once

#include <deque>
#include <string>

#include "framework/stage/needs/Needs.h"

namespace game::tree {

/// A `type` of tree: pictures of one kind, with their spoken names.
struct Theme {
    Theme(const Xml& type, const NeededSheet& mainSheet);

    struct Item {
        std::string texture;
        Needs needs;  // of its name: only the one that is looked for is loaded
        NeededSound name;
    };

    Needs needs;  // of its own sheet, if it has one
    const NeededSheet sheet;
    std::deque<Item> items;
};

}  // namespace game::tree
