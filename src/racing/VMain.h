#pragma once

#include "framework/app/splash/TambuMain.h"
#include "framework/app/splash/VelnorMain.h"
#include "framework/app/start/GameLoader.h"
#include "framework/features/promotion/AppsTable.h"

namespace game {

/// The app's beginning: its logo, its errors, and what it hands to the framework.
class VMain : public VelnorMain {
public:
    static constexpr unsigned OWN_APP_ID = catalogue::Number("DASHWAY");
    static AppInput MakeInput();

    VMain();

    GameRoot& root() const { return loader_.root(); }

private:
    TambuMain logo_;
    GameLoader loader_;
};

}  // namespace game
