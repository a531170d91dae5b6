#pragma once

#include <deque>
#include <optional>

#include "activities/common/Scenery.h"
#include "activities/tree/Riddle.h"
#include "activities/tree/Theme.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game::tree {

/// Hide and seek: three kids slip behind the leaves, and a sign shows a picture that hangs in the tree three
/// times. Each copy that is found brings one of them out again.
class TreeActivity : public AnimationInterface {
public:
    explicit TreeActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    Theme::Item& Framed() const { return theme_->items[now_.riddle.framed]; }

    ContainerPtr MakeFrame() const;
    void ShowPartialBackground();
    void ShowTree();
    void ShowBackButton();

    void OnTreeElementLoadComplete();
    void ShowBorder();
    void SayName();
    void ItemClicked(DisplayObject& tapped);
    bool IsCopy(const DisplayObject& object) const;
    Tween MoveKid(const char* kid, Point by);
    void BackClick() { onAnimComplete(); }

    const NeededSheet sheet_;
    const Scenery scenery_;
    const Xml border_, partialBackground_;
    std::optional<NeededPicture> backPicture_;
    std::deque<Theme> themes_;
    Theme* theme_ = nullptr;  // of this visit
    Dialog tree_, page_;

    struct State {
        Riddle riddle;
        std::size_t found = 0;
        ContainerPtr frame;
        ChannelPtr name;
    } now_;
};

}  // namespace game::tree
