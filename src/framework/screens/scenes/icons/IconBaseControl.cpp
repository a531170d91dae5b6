/*
 * Common ground of the icons: a registered name, tap tracking on whatever icon() returns, the
 * button event, and a way to put an image on the stage. Listening has to follow the add, as there
 * is nothing to track before.
 */
#include "framework/screens/scenes/icons/IconBaseControl.h"

namespace game {

namespace {

[[noreturn]] void Undefined() { throw Error("This function should be implemented in derived class"); }

}  // namespace

// Elements of one kind share a name unless control_unique_name tells them apart. The tap calls the
// virtual ButtonClicked, so a derived class only overrides it.
IconBaseControl::IconBaseControl(const Xml& xml, Scene& scene)
    : scene_(scene),
      uniqueName_(xml.given("control_unique_name").value_or(xml.name())),
      tap_([this] { ButtonClicked(); }) {}

void IconBaseControl::AddEventsListners() {
    const DisplayPtr shown = icon();
    if (!shown) return;
    shown->name = uniqueName_;
    tap_.StartTracking(shown);
}

unsigned IconBaseControl::width() const { Undefined(); }
unsigned IconBaseControl::height() const { Undefined(); }
unsigned IconBaseControl::x() const { Undefined(); }
unsigned IconBaseControl::y() const { Undefined(); }
void IconBaseControl::UpdateY(unsigned /*y*/) { Undefined(); }

void IconBaseControl::ReportButton(const std::string& id) const {
    info().analyticsWrapper().LogEvent("button", {{"id", id}});
}

ImagePtr IconBaseControl::AddImage(const TexturePtr& texture, const AssetDimensions& dim) const {
    // Callers get null here and must cope with an icon that shows nothing.
    if (!texture) return nullptr;
    const auto image = std::make_shared<Image>(texture);
    dim.InitDisplayObjectDims(*image);
    info().gameStage().addChild(image);
    return image;
}

}  // namespace game
