#include "activities/frog/FrogXmlCreator.h"

#include <array>
#include <numbers>

#include "framework/base/utils/Random.h"

namespace game::frog {

namespace {

constexpr std::array INSECTS{1, 2, 3, 4, 5, 7, 8, 9, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20};
constexpr double WHEEL_PICTURE_SIZE = 500;

struct Kind {
    const char* name;
    std::vector<int> excluded;  // indexes of the insects that would not be seen on it
};
const std::array<Kind, 4> WHEELS{{{"flower", {10, 12}},
                                  {"cucumber", {16}},
                                  {"corn", {8, 13}},
                                  {"watermelon", {0, 1, 2, 3, 4, 5, 6, 7, 9, 10, 12}}}};
constexpr int CORN = 2;

struct Load {
    int insects, insectsOnCorn, hazards;
};
constexpr std::array<Load, MAX_LEVEL> LEVELS{{{4, 4, 1},
                                              {6, 6, 1},
                                              {6, 6, 2},
                                              {5, 5, 2},
                                              {5, 5, 2},
                                              {5, 5, 2},
                                              {6, 6, 2},
                                              {4, 4, 3},
                                              {7, 8, 3},
                                              {7, 8, 3}}};

constexpr std::array KERNELS{11, 51, 93, 125, 161, 205, 241, 271, 304, 346, 390, 432};
constexpr double KERNEL_UNIT = 1.0 / 72, FIRST_PETAL = 1.0 / 9;  // radians
constexpr int PETALS = 10;

std::vector<double> Slots(int wheel) {
    std::vector<double> slots;
    if (wheel == CORN) {
        for (const int kernel : KERNELS) slots.push_back(kernel * KERNEL_UNIT);
    } else {
        for (int k = 0; k < PETALS; ++k) slots.push_back(FIRST_PETAL + k * 2 * std::numbers::pi / PETALS);
    }
    return slots;
}

}  // namespace

Xml FrogXmlCreator::MergeXmlObjects(int backgroundType, int level) {
    wheel_ = backgroundType;
    spinnerXml_ = Xml::parse(R"(<insects_positioner tuning_mode="false" x="0" y="0"/>)");
    const Xml picture = AddObject("play_" + std::to_string(wheel_ + 1));
    for (const char* side : {"width", "height"}) picture.set(side, Value(WHEEL_SIZE).toText());
    RoletaSettings(level);
    FillRoletaWithRandomThings();
    return spinnerXml_;
}

std::vector<double> FrogXmlCreator::GetRandomRotation() const {
    std::vector<double> slots = Slots(wheel_);
    Utils::RandomizeArray(slots);
    slots.resize(insectsNumber_ + hazradsNumber_);
    return slots;
}

void FrogXmlCreator::MakeSpinnerXml(Container& spinnerSprite, const NeededSheet& sheet) const {
    const std::vector<Xml> objects = spinnerXml_.children();
    const ImagePtr wheel = sheet.MakeImage(objects.front().attribute("name"));
    wheel->setScale(scale_ * WHEEL_SIZE / WHEEL_PICTURE_SIZE);
    spinnerSprite.addChild(wheel);

    const Point centre = wheel->bounds().centre();
    const double radius = centre.y / scale_;
    const std::vector<double> slots = GetRandomRotation();
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const ImagePtr item = sheet.MakeImage(objects[i + 1].attribute("name"));
        const bool straddlesRim = item->name.starts_with("hazard_2");
        item->setPivot(item->width() / 2, radius + (straddlesRim ? item->height() / 2 : -item->height() / 4));
        item->setScale(scale_);
        item->setPlace(centre.x, centre.y);
        item->setRotation(slots[i]);
        spinnerSprite.addChild(item);
    }
}

void FrogXmlCreator::RoletaSettings(int level) {
    const Load& load = LEVELS.at(level - 1);
    insectsNumber_ = wheel_ == CORN ? load.insectsOnCorn : load.insects;
    hazradsNumber_ = load.hazards;
}

void FrogXmlCreator::FillRoletaWithRandomThings() {
    for (int i = 0; i < insectsNumber_; ++i) {
        const double index = Utils::RandomRangeUnique(0, INSECTS.size() - 1, WHEELS.at(wheel_).excluded);
        AddObject("insect_" + std::to_string(INSECTS.at(static_cast<std::size_t>(index))));
    }
    for (int i = 0; i < hazradsNumber_; ++i) AddObject(Utils::RandomIndex(2) == 0 ? "hazard_1" : "hazard_2");
}

Xml FrogXmlCreator::AddObject(const std::string& name) {
    const Xml object = spinnerXml_.add("object");
    object.set("name", name);
    for (const char* axis : {"x", "y"}) object.set(axis, "0");
    return object;
}

std::string GetRoletaName(int wheel) {
    return wheel >= 0 && wheel < std::ssize(WHEELS) ? WHEELS[wheel].name : "unknown";
}

}  // namespace game::frog
