#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Geometry.h"
#include "engine/data/Value.h"

namespace engine {

/// How a bone or a picture lies in what it hangs on, or how far it is from that.
struct Pose {
    double x = 0, y = 0, turn = 0;  // radians, clockwise
    double scaleX = 1, scaleY = 1;

    Pose moved(const Pose& by) const {
        return {x + by.x, y + by.y, turn + by.turn, scaleX * by.scaleX, scaleY * by.scaleY};
    }
    Matrix matrix() const;
};

/// A value's way through its keys: smooth, and never beyond them.
class Curve {
public:
    struct Key {
        double time, value, slope = 0;
    };
    Curve() = default;
    explicit Curve(std::vector<Key> keys);
    double at(double time) const;

private:
    std::vector<Key> keys_;
};

/// The bones, slots and movements of a figure, as its file describes them. All its copies share them.
struct SkeletonData {
    struct Bone {
        std::string name;
        int parent = -1;  // always an earlier one
        Pose rest;
        bool ownSize = false;  // a stretched parent doesn't stretch it
    };
    /// A place for a picture; the last one is drawn on top.
    struct Slot {
        std::string name;
        int bone = 0;
        std::string picture;
        Pose place;
        Point pivot{0.5, 0.5};  // the point of the picture that lies there, in shares of its size
        double alpha = 1;
    };
    struct Movement {
        double seconds = 0;
        struct BoneWay {
            int bone;
            double Pose::*part;
            Curve curve;
        };
        struct PictureWay {
            int slot;
            std::vector<std::pair<double, std::string>> pictures;  // from when on
        };
        struct AlphaWay {
            int slot;
            Curve curve;
        };
        std::vector<BoneWay> bones;
        std::vector<PictureWay> pictures;
        std::vector<AlphaWay> alphas;
    };

    explicit SkeletonData(const Value& json);  // what it can't mean is an error that names it

    int bone(std::string_view name) const;  // an error when there is none
    int slot(std::string_view name) const;
    const Movement* movement(std::string_view name) const;  // "": the usual one; or none

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::map<std::string, Movement, std::less<>> movements;
    std::string usual;

private:
    void readMovement(Movement& movement, const Value& json) const;
};

using SkeletonDataPtr = std::shared_ptr<const SkeletonData>;

}  // namespace engine
