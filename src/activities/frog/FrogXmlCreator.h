#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::frog {

inline constexpr int MAX_LEVEL = 10;
inline constexpr double WHEEL_SIZE = 550;  // design units

/// Decides what the wheel of a level carries, writes it down as a layout, and builds its pictures from that.
class FrogXmlCreator {
public:
    explicit FrogXmlCreator(double scale) : scale_(scale) {}

    /// For one of the wheels 0 to 3, at a level from 1 on: the wheel's picture, its insects, its hazards.
    Xml MergeXmlObjects(int backgroundType, int level);
    int GetCurrentInsectsNumber() const { return insectsNumber_; }

    /// A slot of its own for each item of the last layout: radians, clockwise from the top.
    std::vector<double> GetRandomRotation() const;
    /// The pictures of the last layout, in its order and under its names.
    void MakeSpinnerXml(Container& spinnerSprite, const NeededSheet& sheet) const;

private:
    void RoletaSettings(int level);
    void FillRoletaWithRandomThings();
    Xml AddObject(const std::string& name);

    const double scale_;
    int wheel_ = 0;
    int insectsNumber_ = 0, hazradsNumber_ = 0;
    Xml spinnerXml_;
};

std::string GetRoletaName(int wheel);  // for analytics

}  // namespace game::frog
