#pragma once

#include <memory>
#include <optional>

#include "activities/common/Backdrops.h"
#include "activities/common/Scenery.h"
#include "activities/common/endings/EndPopup.h"
#include "activities/common/photos/GalleryGrid.h"
#include "activities/nail_studio/NailEditor.h"
#include "activities/nail_studio/Salon.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/rewards/BlowBubbles.h"

namespace game::nail_studio {

/// Five broken nails are filed, shaped, painted and decorated; then the hand is photographed for the gallery.
/// It leads between three screens before one background: the salon, the nail editor and the gallery.
class StyleManicureActivity : public AnimationInterface {
public:
    static constexpr const char* GALLERY_NAME = "manicure";
    static constexpr const char* SHARE_MESSAGE_PREFIX =
        "I'm nailing the perfect manicure.\nCome and create your own using TAMBU app: ";

    explicit StyleManicureActivity(const Xml& xml);

    const Fingers& fingers() const { return fingers_; }

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;
    void UnloadContent() override;
    void Run() override;
    void Stopped() override;
    void HWBackHandler() override;

private:
    void NextBackground();

    void OpenEditor(unsigned nail);
    void NailEditingDone();
    void NailEditorBackHandler();

    void PrepareGallery();
    void OpenGallery();

    void TakePhoto();
    void SavePhoto();
    void BlowCoins();
    void ShowResult();

    Kit kit_;
    const NeededSheet salonSheet_;  // for what the hand's has no room for; an app without it has all in that
    const NeededSheet frames_;
    Backdrops backgrounds_;
    const NeededPicture flash_, album_;
    const NeededSound cameraSound_;
    const Scenery scenery_;
    const Xml popupLayout_;
    const std::shared_ptr<GalleryGrid> gallery_;

    std::size_t backgroundIndex_ = 0;
    ImagePtr background_;  // there for the whole visit

    // Of a run.
    Fingers fingers_;
    std::optional<Salon> salon_;
    std::optional<NailEditor> editor_;
    std::optional<BlowBubbles> bubbles_;
    EndPopup popup_;
    Scope choosing_{&run()};  // a background that is on its way
};

}  // namespace game::nail_studio
