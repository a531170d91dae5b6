#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/base/assets/IAsset.h"

namespace game {

/// An asset with the folder to load it from.
struct AssetLoadInfo {
    AssetPtr asset;
    std::string basePath;
};

/// After their loads: a message that names those that failed, or "". Their next load reads them anew.
std::string TakeFailures(const std::vector<AssetPtr>& files);
void RequireFiles(const std::vector<AssetPtr>& files);  // the same as an error

/// A batch of loads, four at a time. Copies mean the same batch; an empty one means none.
/// An asset that somebody else is loading is waited for, a loaded one counted.
class AssetsLoader {
public:
    AssetsLoader() = default;
    /// The callback comes once, when every load has ended, well or not: perhaps before this returns.
    AssetsLoader(Scope& scope, const std::vector<AssetLoadInfo>& assets,
                 std::function<void()> onLoadComplete = nullptr);

    void Close();  // no callback, no further loads; those under way run to their end

    static void MaxConnectionsOverride(unsigned bound);  // for all batches; NONE: the usual one

private:
    class Batch;
    std::shared_ptr<Batch> batch_;
};

}  // namespace game
