#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/screens/scenes/AdScene.h"
#include "framework/screens/scenes/GiftGallery.h"
#include "framework/screens/standard/GiftsLayout.h"

namespace game {

class CardsGrid;
class DecorationSelector;
class FireworkAnimation;
class HintManager;
class PagesOnOffDots;
class SimpleButtonControl;

/// A board with the gifts of one kind that the child has collected, over a strip of all that exist.
/// Opened by `GameBase::GiveGift`, the child takes one more from the strip; by `OpenGallery`, it only looks.
/// Both say what they want in `globals`.
class GiftsScene : public AdScene {
public:
    GiftsScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes = 0);
    ~GiftsScene() override;

    void AddSceneObjects() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;

    /// The child has tapped an item of the strip, or dropped it. Answers with the bits of a stop handler.
    unsigned GiftItemSelected(const DisplayPtr& image, bool selectorClick = false);

    unsigned HardwareBackButtonStepDistance() const override { return now_.backSteps; }
    void UnloadUnneccessaryAssets() override;
    void RemoveSceneObjects() override;
    void Unload(bool peformSafeUnloadOnly) override;

    Xml XMLTag() const override { return xml(); }

protected:
    void Init() override;
    void LoadContent(std::function<void()> onLoadComplete) override;

private:
    void MakeSelectors();
    void MakeCollections();

    bool IsSet(const char* flag) const;
    void ReadMode();
    DecorationSelector& selector() const;
    Value::List& collection() const;  // the stored list itself

    void Show(const DisplayPtr& object);
    void ShowPicture(const std::string& name, const Rect& place);
    void ShowGifts(const std::vector<std::string>& names);
    DisplayPtr MakePlaceholder();
    void ShowFireworks();
    void StopFireworks();
    void ShowCoinsCounter();
    void VeilStrip();
    void HintBackAfter(double seconds);

    bool LiesOnBoard(const DisplayObject& item) const;
    void TakePlaceholdersCell(const DisplayPtr& item);
    void GoBack();
    void ReleaseFireworks();

    const GiftsLayout layout_;
    std::unique_ptr<SimpleButtonControl> back_;
    std::unique_ptr<DecorationSelector> stickers_, awards_, animatedStickers_;  // the last two may be none
    std::shared_ptr<FireworkAnimation> fireworks_;                              // or none
    unsigned selectSound_ = 0;

    // From a load to the next.
    GiftKind kind_ = GiftKind::stickers;
    bool isGallery_ = false;
    bool holdsFireworks_ = false;

    struct Visit {
        unsigned backSteps = 1;
        bool mayChoose = false;
        std::vector<DisplayPtr> shown;
        std::shared_ptr<CardsGrid> grid;
        DisplayPtr placeholder;  // hidden in the last cell, which the new gift takes
    };
    Visit now_;
    std::unique_ptr<PagesOnOffDots> dots_;
    std::unique_ptr<HintManager> backHint_;
    Scope celebrating_{&visit()}, hinting_{&visit()};
};

}  // namespace game
