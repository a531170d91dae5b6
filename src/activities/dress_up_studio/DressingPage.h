#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "activities/common/PagedStrip.h"
#include "activities/dress_up_studio/Kit.h"
#include "activities/dress_up_studio/Princess.h"
#include "activities/dress_up_studio/Wardrobe.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/stage/widgets/HintManager.h"
#include "framework/stage/widgets/ProgressBar.h"

namespace game::dress_up_studio {

/// The princess between the buttons of the categories and the strip of the present one. What she wears fills
/// a bar; a full bar brings the camera. One for each visit.
class DressingPage {
public:
    struct Setup {
        ContainerPtr screen;   // that it fills
        std::string princess;  // the name of her portrait
        Rect backButton;       // the bar hangs below it
        double bannerHeight;
        CoinsCounterPtr counter;
        std::function<void()> onCamera;  // once
    };
    DressingPage(Kit& kit, Clock& clock, Setup setup);

    TexturePtr TakePicture(double height);  // of the princess as she stands; what is being dragged is dropped
    unsigned collectedCoins() const { return collectedCoins_; }

private:
    struct Rail {  // of a category
        PagedStripPtr strip;
        std::optional<double> buttonX;  // at rest
        bool hasPaid = false;
    };

    void AddProgressBar();
    void AddCamera();
    void AddPrincess();
    void AddSelector();
    void createScrollers();
    void AddRemoveTile(PagedStrip& strip, const std::string& prefix);
    void AddItemTile(PagedStrip& strip, const std::string& category, const std::string& item);

    void CategoryClicked(const std::string& category);
    void SlideButton(const std::string& category, double share);
    void PutOn(const std::string& category, const std::string& item, bool isUserAction = true);

    void ProgressChanged(unsigned points);
    void ShowCameraHint();
    void StopCameraHint();
    void CameraClicked();

    Kit& kit_;
    Clock& clock_;
    const Setup setup_;
    Container& screen_;

    Wardrobe wardrobe_;
    std::shared_ptr<Princess> princess_;
    std::map<std::string, Rail> rails_;
    std::string category_;  // the present one
    unsigned collectedCoins_ = 0;

    std::shared_ptr<ProgressBar> bar_;
    ImagePtr camera_;
    HintManager hint_;
    bool isHintShown_ = false;
    Scope life_{nullptr}, awaitingPhoto_{&life_};
};

}  // namespace game::dress_up_studio
