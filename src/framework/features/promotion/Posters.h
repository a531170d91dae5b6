#pragma once

#include <functional>
#include <map>

#include "framework/base/assets/BitmapImageAsset.h"
#include "framework/features/promotion/VelnorAppsRandomizer.h"

namespace game {

/// The large pictures of the house's apps, of which one at a time is drawn and kept ready.
/// An app whose file is missing is passed over.
class Posters {
public:
    Posters(const VelnorApps& apps, unsigned gameId, const std::vector<unsigned>& appsWeights);

    void Draw();  // in place of the last one; perhaps there is none to draw
    bool isDrawn() const { return app_ != NONE; }
    bool isLoading() const { return loading_.busy(); }
    unsigned app() const { return app_; }

    // Of the drawn one. The callback comes once, also after a failure, unless it is dropped before.
    void Read(std::function<void()> onRead);
    void MakeImage(std::function<void()> onMade = nullptr);  // reads it first if need be
    ImagePtr image() const { return drawn().image(); }       // none until it is made

    void Tapped() { randomizer_.ReduceCurrWeight(app_); }
    void Drop();  // with what is still loading of it

private:
    BitmapImageAsset& drawn() const { return *pictures_.at(app_); }

    VelnorAppsRandomizer randomizer_;
    std::map<unsigned, std::shared_ptr<BitmapImageAsset>> pictures_;  // by catalogue number
    unsigned app_ = NONE;
    Scope loading_{nullptr};
};

}  // namespace game
