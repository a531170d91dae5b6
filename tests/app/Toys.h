#pragma once

#include "engine/data/Xml.h"
#include "engine/host/Loop.h"
#include "engine/picture/Atlas.h"

namespace tests {

/// The tests' small app, on the engine alone: the toys that its data.xml lists. They turn and fade, hide
/// behind masks, walk and sparkle, lie in a row that scrolls, answer taps by a turn, a sound or an error.
class Toys {
public:
    explicit Toys(engine::Loop& loop);

private:
    void load(const engine::Xml& list);
    void show(const engine::Xml& toy);
    engine::DisplayPtr make(const engine::Xml& toy);
    engine::DisplayPtr figure(const std::string& path);
    engine::DisplayPtr particles(const std::string& path);
    engine::DisplayPtr cards(const std::string& names);
    engine::DisplayPtr row(const std::string& prefix);
    void answer(engine::DisplayObject& toy, const std::string& how);

    engine::Loop& loop_;
    engine::BitmapPtr sheet_;
    engine::AtlasPtr atlas_;
    engine::SoundPtr sound_;
    engine::Scope life_{nullptr}, changing_{&life_};
};

}  // namespace tests
