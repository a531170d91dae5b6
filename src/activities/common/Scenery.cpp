/*
 * Turns the prop elements into pictures or running clips, places them, sets some swaying and adds
 * them to a layer. They are added in the order of the XML, so later props stand before earlier
 * ones. Each is made under runGuarded, and only a finished one reaches the layer.
 */
#include "activities/common/Scenery.h"

#include "framework/base/assets/AssetDimensions.h"
#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double SWAY_SECONDS = 2.2;
constexpr double SWAY_SECONDS_PER_PROP = 0.13;  // so that no two go in step

void Place(DisplayObject& object, const Xml& prop) {
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    AssetDimensions dim;
    dim.InitFromXml(prop, info.scaleX(), info.scaleY(), info.stage());
    dim.InitDisplayObjectDims(object);
    // The lift is measured against the height attribute and then applied to the shown height: lift
    // 50 of height 200, shown 300 high, raises the object by 75.
    if (prop.has("lift"))
        object.setY(object.y() - object.height() * prop.number("lift") / prop.number("height"));
    // This sets y afresh, so it overrides both the alignment and the lift. A foot of 0.9 on a
    // stage 1000 high puts an object 200 high at y 700.
    if (prop.has("foot")) object.setY(prop.number("foot") * info.stage().stageHeight() - object.height());
}

void Sway(Clock& clock, Scope& scope, DisplayObject& object, double degrees, double seconds) {
    Utils::AlignPivots(object, "center", "bottom");
    // It starts at one end of the swing, so that 5 degrees lead from -5 through upright to 5 and
    // back.
    object.setRotation(Utils::deg2rad(-degrees));
    clock.tween(scope, object, seconds, easeInOut).rotation(Utils::deg2rad(degrees)).repeat(0).reverse();
}

}  // namespace

Scenery::Scenery(Needs& needs, const Xml& scenery)
    : xml_(scenery), sheet_(scenery ? needs.Sheet(scenery) : NeededSheet()) {}

void Scenery::Show(Clock& clock, Scope& scope, Container& layer) const {
    double seconds = SWAY_SECONDS;
    for (const Xml& prop : xml_.children("prop")) {
        runGuarded([&] {
            const ImagePtr image = MakeProp(clock, scope, prop);
            image->touchable = false;
            Place(*image, prop);
            if (prop.has("sway"))
                Sway(clock, scope, *image, prop.number("sway"),
                     prop.has("seconds") ? prop.number("seconds") : seconds);
            layer.addChild(image);
        });
        // Props that don't sway count too, so the time depends on the place in the list: 2.2 s,
        // 2.33 s, 2.46 s.
        seconds += SWAY_SECONDS_PER_PROP;
    }
}

ImagePtr Scenery::MakeProp(Clock& clock, Scope& scope, const Xml& prop) const {
    const std::string name = RequiredText(prop, "name");
    if (!prop.has("fps")) return sheet_.MakeImage(name);
    const ClipPtr clip = sheet_.MakeClip(name, prop.number("fps"));
    // A clip has to be on the clock for its frames to advance; a still picture has returned above.
    clock.add(scope, *clip);
    return clip;
}

}  // namespace game
