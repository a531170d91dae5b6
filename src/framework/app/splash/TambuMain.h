#pragma once

#include "framework/Common.h"

namespace game {

/// The logo on the bare screen, from the first round until the splash is there.
class TambuMain {
public:
    explicit TambuMain(std::string logoFile);
    ~TambuMain();

    static void RemoveLogo();  // also one that hasn't loaded yet

private:
    static void ShowLogo(const TexturePtr& texture);

    Scope loading_{nullptr};
};

}  // namespace game
