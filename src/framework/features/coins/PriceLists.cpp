#include "framework/features/coins/PriceLists.h"

#include <algorithm>

#include "framework/base/utils/Random.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr int VIDEO_ITEMS = 3;

int DrawPrice() {
    const double a = Utils::RandomRange(10, 20);
    const double b = Utils::RandomRange(3, 9);
    return static_cast<int>(a * b) + 250;
}

Xml DrawList(const std::string& id, const std::vector<std::string>& parts) {
    const std::vector<double> videos =
        Utils::PickFromRandomRange(VIDEO_ITEMS, 0, static_cast<double>(parts.size()) - 1);
    const Xml costs = Xml::make("costs");
    costs.set("shared_object_name", id);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const bool isVideo = std::ranges::find(videos, static_cast<double>(i)) != videos.end();
        const Xml asset = costs.add("asset");
        asset.set("name", parts[i]);
        asset.set("type", isVideo ? "video" : "coins");
        asset.set("consumable", "false");
        if (isVideo) continue;
        const std::string price = std::to_string(DrawPrice());
        asset.set("price", price);
        asset.set("ios_price", price);
    }
    return costs;
}

Xml StoredList(const std::string& id, const std::vector<std::string>& parts) {
    Store& store = GameInfo::gloablGameInfo().setting().appSettingObject();
    const std::string key = "cost_items_" + id;
    if (!store.has(key)) {
        store.set(key, DrawList(id, parts).print());
        store.flush();
    }
    return Xml::parse(store.get(key).toText());
}

}  // namespace

PriceLists::PriceLists(const Xml& cost) : smallestArea_(cost.child("criteria").whole("size_bigger")) {
    if (!cost.child("spritesheets")) throw Error("The cost of game_utils has no spritesheets");
    for (const Xml& sheet : cost.child("spritesheets").children("spritesheet"))
        sheets_[sheet.attribute("id")] = sheet;
}

void PriceLists::Price(const std::string& id, const AtlasPtr& atlas) {
    if (!atlas) return;  // an empty list would be kept for good
    Entry entry{{}, atlas, nullptr};
    for (const std::string& name : atlas->names()) {
        const TexturePtr picture = atlas->texture(name);
        if (static_cast<int>(picture->width() * picture->height()) >= smallestArea_)
            entry.parts.push_back(name);
    }
    entry.costManager = std::make_shared<ItemsCostManager>(id, StoredList(id, entry.parts));
    entry.costManager->Parse();
    entries_[id] = std::move(entry);
}

const PriceLists::Entry* PriceLists::Find(const std::string& id) const {
    const auto found = entries_.find(id);
    return found == entries_.end() ? nullptr : &found->second;
}

}  // namespace game
