#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

/// A sheet that the app may lack, and that has no atlas before its turn in the hub's load.
class HubSheet {
public:
    explicit HubSheet(const Xml& element, const char* attribute = "path");

    void Load(Scope& scope, std::function<void()> onComplete);  // at once without a sheet
    void Unload();                                              // and forgets it

    AtlasPtr Atlas() const { return isLoaded_ ? loader_->Atlas() : nullptr; }
    AtlasLoader* loader() const { return loader_.get(); }

private:
    std::unique_ptr<AtlasLoader> loader_;
    bool isLoaded_ = false;
};

}  // namespace game
