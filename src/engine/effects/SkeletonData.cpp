#include "engine/effects/SkeletonData.h"

#include <algorithm>
#include <cmath>

#include "engine/life/Errors.h"

namespace engine {

namespace {

double number(const Value& json, const char* name, double usual) {
    return json[name].missing() ? usual : json[name].toNumber();
}

Pose poseFrom(const Value& json) {
    const double scale = number(json, "scale", 1);
    return {number(json, "x", 0), number(json, "y", 0), number(json, "turn", 0) * radiansPerDegree,
            number(json, "scaleX", scale), number(json, "scaleY", scale)};
}

/// Keys are [seconds, value] pairs, or values alone, which then share the time evenly.
template <class Read>
void readKeys(const Value& json, double step, const Read& read) {
    for (int i = 0; i < json.size(); ++i)
        json[i].isList() ? read(json[i][0].toNumber(), json[i][1]) : read(step * i, json[i]);
}

Curve curveFrom(const Value& json, double seconds, double unit) {
    std::vector<Curve::Key> keys;
    readKeys(json, seconds / std::max(json.size() - 1, 1), [&](double time, const Value& value) {
        keys.push_back({time, value.toNumber() * unit});
    });
    if (keys.empty()) throw Error("without keys");
    return Curve(std::move(keys));
}

template <class All>
int find(const All& all, std::string_view name, const char* kind) {
    for (std::size_t i = 0; i < all.size(); ++i)
        if (all[i].name == name) return static_cast<int>(i);
    throw Error("A figure has no " + std::string(kind) + " " + std::string(name));
}

}  // namespace

Matrix Pose::matrix() const {
    const double cosine = std::cos(turn), sine = std::sin(turn);
    return {scaleX * cosine, scaleX * sine, -scaleY * sine, scaleY * cosine, x, y};
}

// Each key is passed at the mean steepness of its two sides, a turning point without any. A way that ends
// where it began goes round.
Curve::Curve(std::vector<Key> keys) : keys_(std::move(keys)) {
    const std::size_t last = keys_.size() - 1;
    if (last == 0) return;
    const auto steepness = [this](std::size_t i) {
        const double time = keys_[i + 1].time - keys_[i].time;
        return time > 0 ? (keys_[i + 1].value - keys_[i].value) / time : 0;
    };
    const auto between = [](double before, double after) {
        return before * after > 0 ? 2 * before * after / (before + after) : 0;
    };
    for (std::size_t i = 1; i < last; ++i) keys_[i].slope = between(steepness(i - 1), steepness(i));
    const bool round = keys_[0].value == keys_[last].value;
    keys_[0].slope = round ? between(steepness(last - 1), steepness(0)) : steepness(0);
    keys_[last].slope = round ? keys_[0].slope : steepness(last - 1);
}

double Curve::at(double time) const {
    const auto next =
        std::find_if(keys_.begin(), keys_.end(), [time](const Key& key) { return key.time > time; });
    if (next == keys_.begin()) return next->value;
    const Key& from = *(next - 1);
    if (next == keys_.end()) return from.value;
    const double span = next->time - from.time, t = (time - from.time) / span, rest = 1 - t;
    return rest * rest * ((1 + 2 * t) * from.value + t * span * from.slope) +
           t * t * ((1 + 2 * rest) * next->value - rest * span * next->slope);
}

SkeletonData::SkeletonData(const Value& json) : usual(json["usual"].toText()) {
    for (int i = 0; i < json["bones"].size(); ++i) {
        const Value given = json["bones"][i];
        const Value parent = given["parent"];
        bones.push_back({given["name"].toText(), parent.missing() ? -1 : bone(parent.toText()),
                         poseFrom(given), given["ownSize"].toBool()});
    }
    for (int i = 0; i < json["slots"].size(); ++i) {
        const Value given = json["slots"][i];
        const std::string name = given["name"].toText();
        const Value on = given["bone"], picture = given["picture"], pivot = given["pivot"];
        slots.push_back({name, bone(on.missing() ? name : on.toText()),
                         picture.missing() ? name : picture.toText(), poseFrom(given),
                         pivot.missing() ? Point{0.5, 0.5} : Point{pivot[0].toNumber(), pivot[1].toNumber()},
                         number(given, "alpha", 1)});
    }
    const Value given = json["movements"];
    for (const auto& [key, movement] : given.missing() ? Value::Map() : given.asMap()) {
        const std::string name = std::get<std::string>(key);
        try {
            for (int i = 0; i < movement["with"].size(); ++i) {
                const std::string part = movement["with"][i].toText();
                if (given[part].missing()) throw Error("there is no movement " + part);
                readMovement(movements[name], given[part]);
            }
            readMovement(movements[name], movement);
        } catch (const Error& error) {
            throw Error("Movement " + name + ": " + error.what());
        }
    }
    if (usual.empty() && !movements.empty()) usual = movements.begin()->first;
    if (!usual.empty() && !movement(usual)) throw Error("A figure has no movement " + usual);
}

void SkeletonData::readMovement(Movement& movement, const Value& json) const {
    movement.seconds = number(json, "seconds", movement.seconds);
    const auto eachWay = [&json](const char* kind, const auto& read) {
        if (!json[kind].isMap()) return;
        for (const auto& [key, ways] : json[kind].asMap())
            for (const auto& [part, way] : ways.asMap()) {
                const std::string& name = std::get<std::string>(key);
                try {
                    read(name, std::get<std::string>(part), way);
                } catch (const Error& error) {
                    throw Error(name + ", " + std::get<std::string>(part) + ": " + error.what());
                }
            }
    };

    eachWay("bones", [&](const std::string& name, const std::string& part, const Value& way) {
        static const std::map<std::string, std::vector<double Pose::*>> parts = {
            {"x", {&Pose::x}},           {"y", {&Pose::y}},
            {"turn", {&Pose::turn}},     {"scaleX", {&Pose::scaleX}},
            {"scaleY", {&Pose::scaleY}}, {"scale", {&Pose::scaleX, &Pose::scaleY}},
        };
        const auto found = parts.find(part);
        if (found == parts.end()) throw Error("a bone has no such thing");
        for (const auto& value : found->second)
            movement.bones.push_back(
                {bone(name), value, curveFrom(way, movement.seconds, part == "turn" ? radiansPerDegree : 1)});
    });

    eachWay("slots", [&](const std::string& name, const std::string& part, const Value& way) {
        if (part == "alpha") {
            movement.alphas.push_back({slot(name), curveFrom(way, movement.seconds, 1)});
        } else if (part == "picture") {
            Movement::PictureWay pictures{slot(name), {}};
            readKeys(way, movement.seconds / std::max(way.size(), 1), [&](double time, const Value& picture) {
                pictures.pictures.emplace_back(time, picture.toText());
            });
            movement.pictures.push_back(std::move(pictures));
        } else {
            throw Error("a slot has no such thing");
        }
    });
}

int SkeletonData::bone(std::string_view name) const { return find(bones, name, "bone"); }

int SkeletonData::slot(std::string_view name) const { return find(slots, name, "slot"); }

const SkeletonData::Movement* SkeletonData::movement(std::string_view name) const {
    const auto found = movements.find(name.empty() ? std::string_view(usual) : name);
    return found == movements.end() ? nullptr : &found->second;
}

}  // namespace engine
