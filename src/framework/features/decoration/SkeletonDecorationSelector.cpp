#include "framework/features/decoration/SkeletonDecorationSelector.h"

#include "framework/stage/strips/StripCell.h"

namespace game {

SkeletonDecorationSelector::SkeletonDecorationSelector(const Xml& xml, StopHandler onStopDrag,
                                                       DecorationItemTracker::Handler onSelectionStart,
                                                       const Layout& layout)
    : DecorationSelector(xml, std::move(onStopDrag), std::move(onSelectionStart), layout),
      xml_(xml),
      figures_(xml.child("figures")) {}

void SkeletonDecorationSelector::Load(Scope& scope, std::function<void()> onLoadComplete,
                                      const AtlasPtr& atlas) {
    DecorationSelector::Load(scope, nullptr, atlas);
    figures_.Load(scope, std::move(onLoadComplete));
}

DisplayPtr SkeletonDecorationSelector::CreateObject(const std::string& id, bool) {
    const std::vector<Xml> entries = xml_.child("figures").children();
    const auto entry = std::ranges::find(entries, id, [](const Xml& xml) { return xml.attribute("id"); });
    if (entry == entries.end()) return nullptr;

    const SkeletonSpritePtr figure = figures_.GetAnimation(id, true);
    figure->touchable = false;
    figure->setPlace(xml_.number("side") / 2, xml_.number("ground"));
    figure->PlayAnimation(entry->attribute("movement"), -1, entry->has("speed") ? entry->number("speed") : 1);

    const auto square = std::make_shared<StripCell>(xml_.number("side"), 0);
    square->name = id;
    square->addChild(figure);
    return square;
}

}  // namespace game
