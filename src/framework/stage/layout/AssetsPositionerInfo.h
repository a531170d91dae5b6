#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/base/assets/AssetsLoader.h"
#include "framework/base/sound/SoundsGroupPlayer.h"
#include "framework/stage/layout/AssetPositionInfo.h"
#include "framework/stage/pictures/AtlasSource.h"

namespace game {

/// A layout: the named `object` children of an element, with what stands at each of them.
/// A private member of its owner, who holds the callbacks.
class AssetsPositionerInfo {
public:
    using Position = std::shared_ptr<AssetPositionInfo>;

    explicit AssetsPositionerInfo(const Xml& element, double scaleX = -1,
                                  double scaleY = -1);  // <= 0: the app's

    // Its own images and sounds. The callback may come before this returns.
    void LoadObjects(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    void UnloadObjects();                 // also ends a load, whose callback then doesn't come
    std::vector<AssetPtr> files() const;  // of the images

    // Placing all of it, each object on top of the ones before, by their levels.
    void AddAssetsToStage(AtlasSource* scene = nullptr);
    void AddAssetsToSprite(Container& container);

    // Placing an object of the owner's.
    void InsertObjectInPosition(const std::string& name, const DisplayPtr& object, bool addToStage,
                                const Fitting& how = {.fill = false}, bool playAnimation = true);
    void AssignObjectToSprite(const std::string& name, const DisplayPtr& object, Container& container,
                              std::vector<unsigned> sounds = {}, bool playAnimation = false);
    void Animate();
    void Animate(const std::string& name);

    // Taking away. Entry animations jump to their end; invalidated, the places forget their objects.
    void UnassignAsset(const std::string& name);
    void RemoveStageObjects(bool invalidate = false);
    void RemoveObjectsFromParent(bool invalidate = false);
    void RemoveImageFromParent(const std::string& name);
    void Destroy();  // disposes them, too

    // Moving the places. What stands there already stays until it is placed again.
    void UpdateAssetsPosition(double x, double y);  // of a relative layout
    void UpdateAssetsPositionAndScale(double x, double y, double scale = 1);
    void UpdateAssetsPositionAndScaleXY(double x, double y, double scaleX, double scaleY);

    // Asking.
    Position GetAssetPosition(const std::string& name) const;  // or none
    DisplayPtr GetObjectAtPosition(const std::string& name) const;
    std::string GetObjectPostionName(const DisplayObject& object) const;  // "": nowhere
    bool HasPosition(const std::string& name) const { return positions_.contains(name); }
    std::vector<std::string> GetAssetPositionsWithPrefix(const std::string& prefix) const;
    Rect PositionerRect(const std::vector<std::string>& ignoreNames = {}, bool origDims = true) const;
    int Length() const { return static_cast<int>(positions_.size()); }
    const std::vector<std::string>& OrderedPositionNames() const { return names_; }
    bool isRelative() const { return box_ != nullptr; }
    const AssetDimensions* positionerDim() const { return box_.get(); }  // of a relative layout
    const Xml& xml() const { return xml_; }

    // Layouts made of this one's element and a grid of cells.
    struct Grid {
        int rows, numObjects;
        double scaleX, scaleY;
        double imageWidth = -1;  // -1: as wide as the box allows
        double padding = 0, paddingY = 7;
        std::string prefix = "obj_";
        int startIndex = -1;
        bool shiftY = false;
    };
    std::unique_ptr<AssetsPositionerInfo> GenerateGridPositioner(const Grid& grid) const;

    struct FullPageGrid {
        int rows, numObjects;
        double scaleX, scaleY;
        double imageWidth = -1, imageHeight = -1;  // stage pixels; -1: as the stage allows
        double padding = 0;
        bool background = false;  // a place "bg" over the whole page
        bool center = false;
        std::string objName = "";  // "": "obj_0" and on; else objName + "_1" and on
    };
    std::unique_ptr<AssetsPositionerInfo> GenerateFullPageGridPositioner(const FullPageGrid& grid) const;
    static std::unique_ptr<AssetsPositionerInfo> CreateEmptyPostioner(double scaleX, double scaleY);

private:
    void Read(const Xml& object, double scaleX, double scaleY, const Stage& stage);
    void InsertByLevel(const Position& position);
    void MakeBox(double scaleX, double scaleY);
    void Restack(const std::string& group, Container& container);
    AssetPositionInfo& PositionForOwners(const std::string& name) const;
    void PlaySounds(std::vector<unsigned> sounds);
    void Forget();
    template <class Do>
    void TakeAwayEach(Do&& act) const;

    Xml xml_;
    std::map<std::string, Position> positions_;
    std::vector<Position> drawList_;
    std::vector<std::string> names_;
    std::map<std::string, std::map<unsigned, std::string>> orderGroups_;
    std::unique_ptr<AssetDimensions> box_;
    unsigned soundSceneId_ = NONE;
    Completion<> loaded_;
    std::unique_ptr<SoundsGroupPlayer> soundsPlayer_;
    Scope loading_{nullptr};
    Scope animations_{nullptr};
};

}  // namespace game
