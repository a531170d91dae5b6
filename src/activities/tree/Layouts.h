#pragma once

#include "framework/Common.h"

/// The two dialogs of the tree game: those of its element, else the built-in ones.
/// One that lacks a position which the game needs is an error.
namespace game::tree {

inline constexpr std::size_t PLACES = 11;  // for pictures
inline std::string PlaceName(std::size_t place) { return std::to_string(place + 1); }

Xml TreeLayout(const Xml& entry);
Xml PageLayout(const Xml& entry);

}  // namespace game::tree
