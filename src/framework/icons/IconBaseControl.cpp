/*
 * Gives icons their defaults: the rectangle's getters and UpdateY throw until a derived class
 * overrides them, and ReportButton logs a press under its id.
 */
#include "framework/icons/IconBaseControl.h"

namespace game {

namespace {

[[noreturn]] void Undefined() { throw Error("This function should be implemented in derived class"); }

}  // namespace

// Without control_unique_name the element's own name serves, so two icons of one kind need the
// attribute to be told apart.
IconBaseControl::IconBaseControl(const Xml& xml, Scene& scene)
    : scene_(scene), uniqueName_(xml.given("control_unique_name").value_or(xml.name())) {}

unsigned IconBaseControl::width() const { Undefined(); }
unsigned IconBaseControl::height() const { Undefined(); }
unsigned IconBaseControl::x() const { Undefined(); }
unsigned IconBaseControl::y() const { Undefined(); }
void IconBaseControl::UpdateY(unsigned /*y*/) { Undefined(); }

void IconBaseControl::ReportButton(const std::string& id) const {
    info().analyticsWrapper().LogEvent("button", {{"id", id}});
}

}  // namespace game
