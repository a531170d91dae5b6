#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/Container.h"
#include "engine/display/Image.h"
#include "engine/effects/SkeletonData.h"
#include "engine/picture/Atlas.h"

namespace engine {

/// A figure of bones and pictures. It moves while it is on the stage, on no clock.
class Skeleton : public Container {
public:
    Skeleton() = default;  // empty until it is filled
    Skeleton(SkeletonDataPtr data, AtlasPtr pictures) { fill(std::move(data), std::move(pictures)); }
    void fill(SkeletonDataPtr data, AtlasPtr pictures);

    /// One playing of a movement. It is over when another one begins.
    struct Playing {
        std::string movement;
        double totalTime = 0;  // seconds of one pass
        bool isPlaying = true;
    };
    /// From the start, instead of what it plays. 0 times: for ever. "": the usual movement.
    /// One that the figure doesn't have is over in the next round, and so told.
    std::shared_ptr<const Playing> play(std::string_view movement = "", int times = 0, double speed = 1);
    void stop();  // stands as it is, and tells nothing
    bool playing() const { return now_ && now_->isPlaying; }

    Notice<Skeleton&> completed;  // has played as often as it should

    /// The live picture of a slot. What is set on it from outside holds: another texture, place, alpha,
    /// visibility, name. What the movements do comes on top of that.
    const ImagePtr& picture(std::string_view slot) const;
    std::vector<std::string> slotNames() const;  // from the bottom to the top

    Matrix boneMatrix(std::string_view bone) const;  // its space to the figure's
    const Pose& offset(std::string_view bone) const;
    void setOffset(std::string_view bone, const Pose& offset);     // from where the movement puts it
    void aim(std::string_view bone, std::optional<Point> target);  // its x axis, at a place in the figure

    std::string_view className() const override { return "Skeleton"; }
    void dispose() override;

private:
    struct Bone {
        Pose moved, offset;
        std::optional<Point> target;
        Matrix matrix;  // its space to the figure's
    };
    struct Slot {
        ContainerPtr place = std::make_shared<Container>();   // the movements' part
        ImagePtr picture = std::make_shared<Image>(nullptr);  // everybody's
        TexturePtr texture;                                   // the movements', by this name:
        std::string shown;
        const std::string* wanted = nullptr;
        double alpha = 1;
        Rect size;
    };
    int boneIndex(std::string_view bone) const;
    void measure();
    void advance(double seconds);
    void pose();
    void poseBones(const SkeletonData::Movement& movement);
    void poseSlots(const SkeletonData::Movement& movement);
    void show(Slot& slot, Point pivot);

    SkeletonDataPtr data_;
    AtlasPtr pictures_;
    std::vector<Bone> bones_;
    std::vector<Slot> slots_;
    std::shared_ptr<Playing> now_;
    int times_ = 0;
    double speed_ = 1;
    double time_ = 0;  // of all passes
    double at_ = 0;    // within the movement
    Scope moving_{&life()};
};

using SkeletonPtr = std::shared_ptr<Skeleton>;

}  // namespace engine
