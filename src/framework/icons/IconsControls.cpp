/*
 * Passes the scene's calls on to the icons of its bar, in their order, and finds a control by
 * name. Adding, removing and listening reach only the icons visible at that moment; SceneShown
 * reaches the hidden ones too.
 */
#include "framework/icons/IconsControls.h"

namespace game {

IconsControls::IconsControls(const Xml& /*sceneElement*/, Scene& /*scene*/) {}

IconBaseControl* IconsControls::GetControl(const std::string& name) const {
    const auto found = names_.find(name);
    return found == names_.end() ? nullptr : found->second;
}

void IconsControls::AddSceneObjects() {
    for (const auto& icon : icons_) {
        // Visibility is asked anew in every call, so an icon's answer has to stay the same from
        // adding to removing for the two to match.
        if (icon->isVisible()) icon->AddSceneObject();
    }
}

void IconsControls::RemoveSceneObjects() {
    for (const auto& icon : icons_) {
        if (icon->isVisible()) icon->RemoveSceneObject();
    }
}

void IconsControls::AddEventsListners() {
    for (const auto& icon : icons_) {
        if (icon->isVisible()) icon->AddEventsListners();
    }
}

void IconsControls::RemoveEventsListners() {
    for (const auto& icon : icons_) {
        if (icon->isVisible()) icon->RemoveEventsListners();
    }
}

void IconsControls::SceneShown() {
    for (const auto& icon : icons_) icon->SceneShown();
}

}  // namespace game
