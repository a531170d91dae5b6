#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/stage/debug/LayoutTuning.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/pictures/AtlasLoader.h"
#include "framework/stage/touch/ButtonClickTracker.h"
#include "framework/stage/widgets/NumberSprite.h"

namespace game {

class PricedObjects;

/// A popup or a whole layer, laid out by an element: named objects with tap handlers and numbers.
/// A private member of whoever owns its handlers and callbacks; shown and closed as often as needed.
class Dialog {
public:
    using Handlers = std::map<std::string, ButtonClickTracker::Handler>;
    using DisplayObjects = std::map<std::string, DisplayPtr>;
    using Numbers = std::map<std::string, Value>;

    struct Settings {
        bool blocking = true;             // a dim ground that takes all other touches, from the first moment
        bool bgQuadClosing = true;        // a tap on it closes the dialog
        double scaleX = -1, scaleY = -1;  // <= 0: the app's
    };
    explicit Dialog(const Xml& xml) : Dialog(xml, Settings{}) {}
    Dialog(const Xml& xml, const Settings& settings);
    /// Over a layout that is ready: no sheet, digits or effect of its own.
    Dialog(std::unique_ptr<AssetsPositionerInfo> positioner, const Settings& settings,
           bool alignPivots = false);
    virtual ~Dialog();

    /// `{}` is none; a list that happens to be empty is a list all the same.
    template <class List>
    struct OrNone : std::optional<List> {
        OrNone() = default;
        OrNone(List list) : std::optional<List>(std::move(list)) {}
        OrNone(std::initializer_list<typename List::value_type> items) : OrNone(List(items)) {}
    };
    /// What a tap on the names does, what stands there, and the numbers to show. Without handlers a default
    /// one serves the given names, or all; with neither, the earlier ones stay.
    void Init(OrNone<Handlers> handlers, DisplayObjects displayObjects = {},
              OrNone<Numbers> numericFields = {}, ButtonClickTracker::Handler defaultHandler = nullptr,
              OrNone<std::vector<std::string>> defaultHandlerPosNames = {});

    static constexpr const char* GROUND = "dialog_ground";  // the name of what dims all behind it
    struct Showing {
        std::vector<std::string> hiddenPositions = {};
        std::function<void()> onClose = nullptr;
        std::function<void()> onLoadComplete = nullptr;
        ContainerPtr parentSprite = nullptr;        // none: the stage
        bool playAnimation = false;                 // entry animations also within a parent
        bool enableTouchOnAllChilds = false;        // without it a slider or strip hears nothing
        std::function<void()> onFailure = nullptr;  // it can't be shown, and has closed with an error
        std::string wayOut = "";  // the object that the back key taps; none: the key isn't the dialog's
        /// The buttons that lead on. When its sheet has a picture for none of them it can't be shown: nobody
        /// would get out. None given: the way out, unless a tap beside the dialog closes it, too.
        std::vector<std::string> exits = {};
    };
    void ShowDialog() { ShowDialog(Showing{}); }
    void ShowDialog(Showing showing);
    void Load(std::function<void()> onLoadComplete);  // without showing it; joins a load that runs
    void CloseDialog();
    bool IsActive() const { return active_; }  // from ShowDialog on, also while it loads

    void StopEventsTracking();
    void StartEventsTracking();

    void UpdateNumericField(const std::string& name, const Value& value, bool useTween = false);
    void Hide(const std::vector<std::string>& names, bool hide = true);
    void Hidden(const std::string& name, bool value) { Hide({name}, value); }
    void RemoveFromParent(const std::string& name);
    void AddToParent(const std::string& name);
    void Move(const std::vector<std::string>& names, double dx, double dy);
    void Centralize();  // the next showing of a relative layout

    ImagePtr CreateImage(const std::string& textureName);  // gone when it closes
    TexturePtr GetTexture(const std::string& textureName);
    AtlasPtr Atlas();
    void SetAtlas(AtlasPtr atlas);  // instead of its own sheet
    AtlasLoader* GetAtlasLoader() const { return sheet_.get(); }
    AssetsPositionerInfo& DialogPositioner() const { return *positioner_; }
    DisplayObjects& DisplayObjectsDictionary() { return displayObjects_; }
    Handlers& HandlersDictionary() { return handlers_; }
    DisplayPtr BackgroundObject() const;
    const ContainerPtr& ParentSprite() const { return parent_; }  // of its objects; none: the stage

    void SetItemsCostManager(PricedObjects* manager, AtlasPtr atlas = nullptr);
    bool AlignPivots = false;

protected:
    /// The end of loading: a subclass may finish work of its own first. After a close, `onComplete` does
    /// nothing.
    virtual void OnSpritesheetLoadComplete(std::function<void()> onComplete) { onComplete(); }

private:
    void LoadFor(Scope& scope, std::function<void()> onLoadComplete);
    void LoadSheet();
    void EndLoad();
    void CloseIfItFails(const std::function<void()>& step);
    void Build(const Showing& showing);
    void TakeDown();
    void Place(const std::string& name, const Showing& showing);
    void RequireExit(const Showing& showing) const;
    DisplayPtr ObjectFor(const AssetPositionInfo& position);
    DisplayPtr MakeNumber(const AssetPositionInfo& position, const Value& value);
    void Track(const std::string& name, const ButtonClickTracker::Handler& handler);
    void AddCost(const std::string& name, ButtonClickTracker& tracker);
    void LayGround();
    void AddToScreen(const DisplayPtr& object) const;
    void PlayEntranceEffect();
    void TapWayOut(const std::string& name);

    std::unique_ptr<AssetsPositionerInfo> positioner_;
    std::unique_ptr<AtlasLoader> sheet_;
    AtlasPtr givenAtlas_;
    std::string digitsPrefix_;
    std::string entranceEffect_;
    bool hasEffect_ = false, isTuned_ = false;
    std::shared_ptr<Quad> ground_;
    bool groundCloses_;

    Handlers handlers_;
    DisplayObjects displayObjects_;
    std::optional<Numbers> numericFields_;
    PricedObjects* costs_ = nullptr;
    AtlasPtr costsAtlas_;

    std::shared_ptr<Notice<>> load_;  // while one runs: tells its end
    bool active_ = false;
    std::function<void()> onClose_, onFailure_;
    ContainerPtr parentSprite_;  // given by the owner
    ContainerPtr effect_;        // holds all objects while they come in
    ContainerPtr parent_;        // where the objects are; none: on the stage
    std::vector<std::unique_ptr<ButtonClickTracker>> trackers_;
    std::unique_ptr<LayoutTuning> tuning_;
    std::vector<std::shared_ptr<NumberSprite>> numbers_;
    std::vector<ImagePtr> images_;
    Scope loading_{nullptr};
    Scope showing_{nullptr};
    Scope backKey_{nullptr};
};

}  // namespace game
