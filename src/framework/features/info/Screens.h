#pragma once

#include <string>

#include "framework/Common.h"

namespace game {

class ItemsShop;

/// What features tell the scene that shows.
class ShownScene {
public:
    virtual void SetSceneCompletionStatus(bool value) = 0;  // whether its task was done
    virtual void ExitDialogShown() {}
    virtual void ExitDialogDismissed() {}  // and the scene stays
    virtual void OnMoreCoinsShowed() {}
    virtual void OnMoreCoinsClosed() {}

protected:
    ~ShownScene() = default;
};

/// What features may ask of the screens, which stand above them: the game answers.
class Screens {
public:
    Screens(const Screens&) = delete;
    Screens& operator=(const Screens&) = delete;

    static bool Exists() { return current_ != nullptr; }
    static Screens& Current();  // an error when there are none

    virtual ShownScene* CurrentScene() const = 0;  // none before the first visit
    virtual bool IsSceneAvailable(unsigned sceneIndex) const = 0;
    /// Also false for an empty slot.
    virtual bool Hosts(unsigned sceneIndex, const std::string& activityId) const = 0;
    virtual void LoadScene(unsigned index, bool pushScene) = 0;  // an empty slot is an error
    virtual bool IsMovePending() const = 0;                      // to another scene
    Dictionary& ActivitiesDictionary() { return activities_; }   // a game may fill it

    bool HWClickEnabled = true;  // the back key; off while a dialog asks something

    /// A video has paid for an item: the game has the shop hand it out.
    virtual void OnShopPurchaseSuccess(ItemsShop& shopPopup, DisplayObject& clickedButton,
                                       const std::string& itemType, const std::string& itemValue) = 0;

protected:
    Screens() { current_ = this; }
    ~Screens() { current_ = nullptr; }

private:
    static inline Screens* current_ = nullptr;

    Dictionary activities_;
};

}  // namespace game
