#pragma once

#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/needs/Needs.h"

namespace game::laundry {

/// Where the things of a room stand, with their pictures: a file of their own, or the picture of their name
/// on the layout's sheet. They take no touches. A name that it lacks is an error that names both.
class Layout {
public:
    /// Without a sheet given, it has that of its `spritesheet_path`, if any.
    explicit Layout(const Xml& element, const std::optional<NeededSheet>& sheet = {});

    Needs& needs() { return needs_; }
    void Close();  // gives its files back

    /// Puts everything into the container, in its order and with its entrance; but for the garments and the
    /// names that begin with one of `later`.
    void Show(Scope& scope, Container& room, const std::vector<std::string>& later = {});
    ImagePtr Add(Scope& scope, Container& room, const std::string& name);  // one of those
    ImagePtr Make(const std::string& name) const;  // in its place, without a parent or an entrance
    /// Unstretched in that place, to be played once.
    ClipPtr MakeClip(const std::string& name, std::vector<TexturePtr> frames, double framesPerSecond) const;
    /// Lets something else stand at that place, and come in its way.
    void Enter(Scope& scope, const std::string& name, const DisplayPtr& object);
    void FinishEntrance(const std::string& name) { Position(name).FinishAnimation(); }

    /// Of a relative layout: the next showing stands that much above its own place.
    void Raise(double pixels);
    double lowestEdge() const { return places_.PositionerRect().bottom(); }  // as it is designed

    ImagePtr operator[](const std::string& name) const;  // what is shown there
    Rect PlaceOf(const std::string& name) const;         // in stage pixels, also while it still grows
    std::vector<std::string> Names(const std::string& prefix) const;  // in its order
    std::string name() const { return places_.xml().name(); }
    const NeededSheet& sheet() const { return sheet_; }

private:
    AssetPositionInfo& Position(const std::string& name) const;

    Needs needs_;
    AssetsPositionerInfo& places_;
    NeededSheet sheet_;
};

}  // namespace game::laundry
