#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/Common.h"

namespace game {

class ItemsCostManager;

/// Prices that nobody wrote down: of a sheet's big pictures three open for a video, the others for coins.
/// A sheet's list is drawn once on a device, and kept in the settings. This app's hub has no `cost`.
class PriceLists {
public:
    struct Entry {
        std::vector<std::string> parts;  // the names of the big pictures
        AtlasPtr atlas;
        std::shared_ptr<ItemsCostManager> costManager;
    };

    explicit PriceLists(const Xml& cost);

    const std::map<std::string, Xml>& sheets() const { return sheets_; }  // their elements, by id
    void Price(const std::string& id, const AtlasPtr& atlas);
    const Entry* Find(const std::string& id) const;  // none before its sheet has loaded

private:
    const int smallestArea_;
    std::map<std::string, Xml> sheets_;
    std::map<std::string, Entry> entries_;
};

}  // namespace game
