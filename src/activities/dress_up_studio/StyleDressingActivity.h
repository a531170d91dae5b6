#pragma once

#include <memory>
#include <optional>

#include "activities/common/Backdrops.h"
#include "activities/common/Scenery.h"
#include "activities/common/corners/TopBar.h"
#include "activities/common/endings/EndPopup.h"
#include "activities/common/photos/GalleryGrid.h"
#include "activities/dress_up_studio/BackgroundPopupSelector.h"
#include "activities/dress_up_studio/DressingPage.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/rewards/BlowBubbles.h"

namespace game::dress_up_studio {

/// One of three princesses is chosen, dressed, and photographed for the gallery before a place of her own.
/// It leads from the choice page to the dressing page, which share the buttons at the top, and on to the
/// photo.
class StyleDressingActivity : public AnimationInterface {
public:
    static constexpr const char* GALLERY_NAME = "Dressing";
    static constexpr const char* SHARE_MESSAGE_PREFIX =
        "Check up my amazing outfit!\nI made it using TAMBU app: ";

    explicit StyleDressingActivity(const Xml& xml);

    const DressingPage& dressing() const { return dressing_.value(); }  // once a princess is chosen

protected:
    void Run() override;
    void Stopped() override;
    void HWBackHandler() override { BackButtonHandler(); }

private:
    void InitialDisplayObjects();
    void OpenPage(const NeededPicture& background, const Scenery& scenery);
    void PreparePlayScene(const std::string& princess);
    void BackButtonHandler();

    void AddGalleryButton();
    void UpdateGalleryButtonVisibility();
    void UpdateImageFooter(Container& footer, const DisplayPtr& picture);
    void BackFromGallery();

    void TakePhoto();
    void MoveNext();
    void onDoneClicked(Container& picture);
    void FinishLevel();

    Kit kit_;
    const NeededSheet frames_;
    const NeededPicture hall_, room_;
    Backdrops places_;
    const NeededSound flashSound_;
    const Scenery hallScenery_, roomScenery_;
    const Xml popupLayout_;
    ItemsCostManager princessCosts_;
    Dialog portraits_;
    const std::shared_ptr<GalleryGrid> gallery_;

    struct Shown {                // in a run
        ContainerPtr root, page;  // the root leaves the stage for the gallery
        TopBar top;
        ImagePtr galleryButton;
        std::shared_ptr<BackgroundPopupSelector> photo;
    };
    Shown now_;
    std::optional<DressingPage> dressing_;
    std::optional<BlowBubbles> bubbles_;
    EndPopup popup_;
    Scope page_{&run()};
};

}  // namespace game::dress_up_studio
