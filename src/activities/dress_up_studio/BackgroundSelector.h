#pragma once

#include <functional>
#include <vector>

#include "activities/common/PagedStrip.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::dress_up_studio {

/// A whole screen on which a background is chosen for a picture: a large preview above a strip of thumbnails.
/// A ready piece for a studio that wants more room than BackgroundPopupSelector gives: this app has none. It
/// shows the ad banner.
class BackgroundSelector : public Container {
public:
    struct Pictures {
        std::vector<TexturePtr> thumbnails, backgrounds;  // in the same order
        TexturePtr strip, back, next;
    };
    BackgroundSelector(const Pictures& pictures, const DisplayPtr& picture);

    std::function<void()> BackButtonHandler;
    std::function<void()> NextButtonHandler;  // once

    Bytes SceneByteArray() const;  // the preview as a PNG file
    void Destroy() { dispose(); }

    std::string_view className() const override { return "BackgroundSelector"; }
    void dispose() override;

private:
    void AddStrip(const Pictures& pictures);
    void AddPreview(const DisplayPtr& picture);
    ImagePtr AddButton(const TexturePtr& texture, const std::string& buttonName, double height);
    void FitPreview(double top, double bottom);
    void onBackgroundClick(std::size_t index);

    const std::vector<TexturePtr> backgrounds_;
    PagedStripPtr strip_;
    const ContainerPtr preview_ = std::make_shared<Container>();
    DisplayPtr background_, selected_;
    HintManager hint_;
    Scope awaitingNext_{&life()};
};

}  // namespace game::dress_up_studio
