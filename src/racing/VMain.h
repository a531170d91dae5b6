#pragma once

#include "framework/promotion/AppsTable.h"
#include "framework/start/GameLoader.h"
#include "framework/start/TambuMain.h"
#include "framework/start/VelnorMain.h"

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
