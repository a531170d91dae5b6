/*
 * Builds the shops described in the XML and finds them by name.
 */
#include "framework/features/hub/PopupsCollection.h"

#include "framework/features/coins/offers/ItemsShop.h"
#include "framework/features/hub/GameUtils.h"

namespace game {

// Both are defined here, where ItemsShop is complete, because the map's unique_ptr must be able to
// delete it.
PopupsCollection::PopupsCollection() = default;
PopupsCollection::~PopupsCollection() = default;

PopupsCollection& PopupsCollection::Instance() {
    if (!GameUtils::instance()) throw Error("The popups need the game's services");
    return GameUtils::instance()->popups();
}

void PopupsCollection::Init(const Xml& xml) {
    // Destroys the former shops, so pointers got from Popup before this dangle.
    popups_.clear();
    for (const Xml& popup : xml.children("popup")) {
        if (popup.attribute("name") == SPINS_AND_COINS_SHOP)
            popups_[SPINS_AND_COINS_SHOP] = std::make_unique<ItemsShop>(popup);
    }
}

ItemsShop* PopupsCollection::Popup(const std::string& name) const {
    const auto found = popups_.find(name);
    return found == popups_.end() ? nullptr : found->second.get();
}

}  // namespace game
