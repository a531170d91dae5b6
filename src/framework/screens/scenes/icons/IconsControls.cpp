/*
 * Builds the icons of a scene's bar from its element, owns them, and passes the scene's calls on
 * to them in the order of the elements. A dynamic bar first spreads its visible icons across the
 * stage.
 */
#include "framework/screens/scenes/icons/IconsControls.h"

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/utils/Names.h"
#include "framework/screens/scenes/icons/IconFactory.h"

namespace game {

IconsControls::IconsControls(const Xml& sceneElement, Scene& scene) : scene_(scene) {
    const Xml bar = sceneElement.child("icons_control");
    for (const Xml& element : bar.children()) {
        if (Utils::IsOfOtherPlatform(element)) continue;
        icons_.push_back(MakeIcon(element, scene));
        // The pointer stays valid as icons_ grows, since the icon itself doesn't move. With a
        // repeated name the lookup finds the later icon.
        names_[icons_.back()->uniqueName()] = icons_.back().get();
    }
    if (!bar.has("is_dynamic")) return;
    if (bar.attribute("is_dynamic") != "x")
        throw Error("only x supported to be calculated automatically!! <icons_control> says is_dynamic=\"" +
                    bar.attribute("is_dynamic") + '"');
    isDynamic_ = true;
    margin_ = bar.natural("padding");
}

IconBaseControl* IconsControls::GetControl(const std::string& name) const {
    const auto found = names_.find(name);
    return found == names_.end() ? nullptr : found->second;
}

template <class Do>
void IconsControls::ForEachVisible(Do&& act) const {
    for (const auto& icon : icons_)
        if (icon->isVisible()) act(*icon);
}

void IconsControls::AddSceneObjects() {
    // Before the adds, because icons take their place when they are added.
    if (isDynamic_) Spread();
    ForEachVisible([](IconBaseControl& icon) { icon.AddSceneObject(); });
}

void IconsControls::Spread() {
    int count = 0, widths = 0;
    // Kinds without a width throw here, such as GenericIconControl, so a dynamic bar can't show
    // them.
    ForEachVisible([&](const IconBaseControl& icon) { ++count, widths += static_cast<int>(icon.width()); });
    if (count == 0) return;
    const int margin = static_cast<int>(margin_);
    // With a stage of 1000, a margin of 20 and widths 100, 200 and 100, the space is 560 and the
    // gap 280, so the icons stand at 20, 400 and 880 and end at 980. A single icon of 200 is
    // centred at 400.
    const int space = static_cast<int>(scene_.gameInfo().gameStage().stageWidth()) - widths - 2 * margin;
    const int gap = count == 1 ? 0 : space / (count - 1);
    int x = margin + (count == 1 ? space / 2 : 0);
    ForEachVisible([&](IconBaseControl& icon) {
        icon.UpdateX(x);
        x += static_cast<int>(icon.width()) + gap;
    });
}

void IconsControls::RemoveSceneObjects() {
    ForEachVisible([](IconBaseControl& icon) { icon.RemoveSceneObject(); });
}

void IconsControls::AddEventsListners() {
    ForEachVisible([](IconBaseControl& icon) { icon.AddEventsListners(); });
}

void IconsControls::RemoveEventsListners() {
    ForEachVisible([](IconBaseControl& icon) { icon.RemoveEventsListners(); });
}

void IconsControls::SceneShown() {
    // Goes to hidden icons too, so an icon must cope with this call without ever having been
    // added.
    for (const auto& icon : icons_) icon->SceneShown();
}

}  // namespace game
