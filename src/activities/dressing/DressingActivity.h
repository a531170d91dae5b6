#pragma once

#include <deque>

#include "activities/dressing/Rack.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game::dressing {

/// A figure stands between six shelves, and wears what the child drags from them to its place. It has no
/// goal and no end.
class DressingActivity : public AnimationInterface {
public:
    explicit DressingActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    void Show(Dialog& layout, std::function<void()> onShown);
    void FillShelves();
    Rack& AddRack(const std::string& kind, const std::string& shelf);
    ImagePtr MakePicture(const TexturePtr& texture, const std::string& name) const;

    void OnDressed();
    void AnimateItemHint(const Image& item, Point target);
    void AnimateHint(const Rack::Places& way);
    void MovePointer(const ImagePtr& pointer, Point from, Point to, int passesLeft);

    const NeededSheet sheet_;
    const double scale_;
    SoundsGroup& wearSounds_;
    Dialog background_, body_;

    std::deque<Rack> racks_;
    ImagePtr itemHint_;
    Scope blinking_{&run()};
};

}  // namespace game::dressing
