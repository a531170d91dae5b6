#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/base/assets/AssetDimensions.h"
#include "framework/base/assets/AssetsLoader.h"
#include "framework/stage/pictures/SheetAtlas.h"

namespace game {

/// Makes clips and pictures from the sheets that an element names, and disposes them when it is unloaded.
///
///     <meteors path="meteors/sky" num_spritesheets="2" prefix="fall_" fps="15" width="190" height="190">
///         <sound file="meteors/rush.mp3" volume="1" sound_image_index="3"/>
///     </meteors>
///
/// One sheet lies at the path itself; several have 0, 1, ... after it.
class MovieXml {
public:
    explicit MovieXml(const Xml& xml, unsigned sceneId = NONE);  // whose sounds the frame sound loads with

    const std::string& id() const { return id_; }

    void Load(Scope& scope, std::function<void()> onLoadComplete);

    /// With the element's place, size and frame sound; its prefix and rate, unless they are given.
    /// The caller shows it and puts it on a clock.
    ClipPtr CreateMovie(const std::optional<std::string>& prefix = {}, double fps = -1);
    ImagePtr CreateImage(std::string_view name);  // or none

    void DisposeMovies();
    void Unload();

private:
    void AddSheet(const std::string& path);

    const std::string id_, prefix_;
    const double fps_;
    AssetDimensions dim_;
    unsigned sound_ = NONE;
    int soundFrame_ = 0;

    std::vector<AssetLoadInfo> files_;
    std::vector<std::unique_ptr<SheetAtlas>> sheets_;
    AssetsLoader loader_;
    std::vector<ClipPtr> movies_;
    std::vector<ImagePtr> images_;
};

}  // namespace game
