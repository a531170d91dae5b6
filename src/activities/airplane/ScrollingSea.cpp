#include "activities/airplane/ScrollingSea.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"

namespace game::airplane {

namespace {

constexpr double BG_TWEEN_DELAY_IN_SEC = 7;  // for the height of the stage
constexpr double SEAM = 2;  // pixels by which the panels overlap, so that no line shows between them
constexpr int TRIES_FOR_A_PLACE = 12;

/// Somewhere by chance, and if it can be helped not on one of the others: no whale on an island.
void Strew(DisplayObject& decoration, const std::vector<Rect>& taken) {
    const auto isUnder = [&decoration](const Rect& other) { return other.overlaps(decoration.bounds()); };
    for (int tries = 0; tries < TRIES_FOR_A_PLACE; ++tries) {
        decoration.setX(Between(0, StageWidth()) - decoration.width() / 2);
        decoration.setY(Between(0, StageHeight() - decoration.height()));
        if (std::ranges::none_of(taken, isUnder)) return;
    }
}

ContainerPtr MakePanel(const NeededSheet& sheet) {
    const auto panel = std::make_shared<Container>();
    const ImagePtr water = OverStage(sheet.MakeImage("back"));
    water->setHeight(StageHeight() + SEAM);
    water->name = "water";  // what is called "back" passes for a way out
    panel->addChild(water);

    std::vector<Rect> taken;
    for (const TexturePtr& texture : sheet.atlas()->textures("partial_bg_")) {
        const auto decoration = std::make_shared<Image>(texture);
        decoration->setScale(DesignScale());
        Strew(*decoration, taken);
        taken.push_back(decoration->bounds());
        panel->addChild(decoration);
    }
    return panel;
}

}  // namespace

ContainerPtr ScrollingSea(Clock& clock, Scope& scope, const NeededSheet& sheet) {
    const auto sea = std::make_shared<Container>();
    const ContainerPtr first = MakePanel(sheet);
    const ContainerPtr second = MakePanel(sheet);
    second->setY(StageHeight());
    sea->name = "sea";
    sea->addChild(first);
    sea->addChild(second);

    clock.tween(scope, *sea, BG_TWEEN_DELAY_IN_SEC)
        .y(-StageHeight())
        .repeat(0)
        .repeated([sea, first, second] {
            first->setY(second->y());
            second->setY(StageHeight() - first->y());
            sea->setY(0);
        });
    return sea;
}

}  // namespace game::airplane
