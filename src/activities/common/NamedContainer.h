/*
 * Makes an empty container that has its name from the start, ready to fill.
 */
#pragma once

#include <string>

#include "framework/Common.h"

namespace game {

inline ContainerPtr NamedContainer(std::string name) {
    const auto container = std::make_shared<Container>();
    container->name = std::move(name);
    return container;
}

}  // namespace game
