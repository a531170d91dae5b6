/*
 * Gives the one shared guide character a place in a scene. Nothing is built here: the calls go to
 * the single Character instance, which joins the stage when its load calls back.
 */
#include "framework/screens/scenes/icons/CharacterControlIcon.h"

#include "framework/features/guide/Character.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

CharacterControlIcon::CharacterControlIcon(const Xml& xml, Scene& scene)
    : IconBaseControl(xml, scene), dim_(AtlasItemInfo(xml).dim), startingY_(xml.number("starting_y")) {}

void CharacterControlIcon::AddSceneObject() {
    if (!Character::instance().Initialized()) return;
    const int depth = info().gameStage().childCount();  // below all that comes while it loads
    Character::instance().Load(loading_.anew(), [this, depth] {
        Stage& stage = info().gameStage();
        // A starting_y of 0.5 on a stage 800 high puts it at 400.
        Character::instance().SetY(startingY_ * stage.stageHeight());
        stage.addChildAt(icon(), depth);
    });
}

void CharacterControlIcon::RemoveSceneObject() {
    // Ended before the removal, so that a late callback can't put the character back on the stage.
    loading_.end();
    Character::instance().removeFromParent();
}

void CharacterControlIcon::AddEventsListners() { Character::instance().AddEventsListners(); }

void CharacterControlIcon::RemoveEventsListners() { Character::instance().RemoveEventsListners(); }

DisplayPtr CharacterControlIcon::icon() const { return Character::instance().shared_from_this(); }

}  // namespace game
