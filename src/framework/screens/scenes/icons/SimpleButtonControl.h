#pragma once

#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "framework/screens/scenes/icons/IconPicture.h"

namespace game {

/// One picture. A tap clicks, then acts.
class SimpleButtonControl : public IconBaseControl {
public:
    using Action = std::function<void(Scene&)>;
    SimpleButtonControl(const Xml& xml, Scene& scene, Action action = nullptr);

    void AddSceneObject() override { picture_.Show(); }
    void RemoveSceneObject() override { picture_.Remove(); }
    void ButtonClicked() override;
    DisplayPtr icon() const override { return picture_.image(); }

    unsigned width() const override { return static_cast<unsigned>(picture_.dim().width); }
    unsigned height() const override { return static_cast<unsigned>(picture_.dim().height); }
    unsigned x() const override { return static_cast<unsigned>(picture_.dim().x); }
    unsigned y() const override { return static_cast<unsigned>(picture_.dim().y); }
    void UpdateX(int x) override { picture_.MoveX(x); }
    void UpdateY(unsigned y) override { picture_.MoveY(y); }

private:
    IconPicture picture_;
    Action action_;
};

}  // namespace game
