#pragma once

#include "framework/screens/scenes/icons/ResizedIconControl.h"

namespace game {

/// The pulsing button that leads on.
class PlayControl : public ResizedIconControl {
public:
    PlayControl(const Xml& xml, Scene& scene);
    void ButtonClicked() override;

protected:
    TexturePtr StandIn() const override;  // without the button there is no way on

private:
    unsigned clickSound_ = 0;  // 0: the common one
};

}  // namespace game
