#pragma once

#include <map>
#include <memory>
#include <string>

#include "framework/Common.h"

namespace game {

class ItemsShop;

/// The shops that `popups_collection` describes, by their names.
class PopupsCollection {
public:
    static constexpr const char* SPINS_AND_COINS_SHOP = "spins_and_coins_shop";

    PopupsCollection();
    ~PopupsCollection();
    static PopupsCollection& Instance();  // the hub's

    void Init(const Xml& xml);                        // a `popup` of another name is passed over
    ItemsShop* Popup(const std::string& name) const;  // or none

private:
    std::map<std::string, std::unique_ptr<ItemsShop>> popups_;
};

}  // namespace game
