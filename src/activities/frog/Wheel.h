#pragma once

#include "activities/frog/FrogXmlCreator.h"

namespace game::frog {

/// The turning wheel of a run. Each level loads it anew.
class Wheel {
public:
    Wheel(const NeededSheet& sheet, Clock& clock, Container& layer, Point centre, int backgroundIndex);

    void MakeNewRoleta(int level);  // it turns clockwise
    void ClearSpinner();

    Point centre() const { return centre_; }
    bool clockwise() const { return clockwise_; }
    int insectsLeft() const { return currentInsectsNumber_; }
    bool hasHazards() const;

    void PlayRoletaClockDirection(bool clockwise, bool slowingDown = false);
    void PlayRoleta();  // now and then it turns about
    void Stop() { turning_.end(); }

    // Areas are in the layer's coordinates.
    struct Catch {
        bool touched = false;  // something, if only a hazard that flies away
        DisplayPtr item;       // or none
        Point place;           // of the item's middle
    };
    Catch TakeFirstIn(const Rect& area);  // an insect before a hazard
    void BlowHazardsIn(const Rect& area);

private:
    std::vector<DisplayPtr> ItemsIn(const Rect& area) const;

    const NeededSheet sheet_;
    Clock& clock_;
    Container& layer_;
    const Point centre_;
    const int backgroundIndex_;

    const ContainerPtr spinnerSprite_ = std::make_shared<Container>();
    int level_ = 0, currentInsectsNumber_ = 0;
    bool clockwise_ = true;
    Scope loaded_{nullptr}, turning_{&loaded_};
};

bool IsInsect(const DisplayObject& item);
bool IsHazard(const DisplayObject& item);

}  // namespace game::frog
