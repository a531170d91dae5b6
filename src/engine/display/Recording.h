#pragma once

#include <functional>

/// Notes (weakly) the display objects that are made while it is on.
namespace engine::recording {

void start();
void stop();
void share(const std::function<void()>& make);  // what is made inside is not noted
/// Disposes each noted object that still lives, once; what lies over the stage is no game's, and stays.
void clear();

}  // namespace engine::recording
