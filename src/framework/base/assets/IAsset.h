#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/Common.h"

namespace game {

class AssetDimensions;

/// One file of the app, loaded and released as it is needed. What a kind doesn't have, it answers with none.
class IAsset {
public:
    virtual ~IAsset() = default;

    /// Reads basePath + "/" + its file. The callback comes once, also after a failure; it may come
    /// before this returns.
    virtual void Load(Scope& scope, const std::string& basePath,
                      std::function<void()> onLoadComplete = nullptr) = 0;
    virtual void Dimensions(const AssetDimensions* /*dim*/) {}  // places its image
    virtual void Unload() = 0;                                  // a load under way ends as failed
    virtual void UnloadImage() {}  // texture and image; the decoded picture stays
    /// The given folder when the file is there, else the one to fall back on.
    virtual std::string LanguageBasePath(const std::string& languageBasePath) const = 0;

    virtual bool isLoaded() const = 0;  // a picture also when it failed for good
    virtual bool isLoadingInProgress() const = 0;
    virtual bool isLoadFailed() const = 0;
    virtual bool isLoadFailureLegal() const { return false; }
    /// The name of its file when the last load failed, which is then forgotten: the next one reads anew.
    virtual std::string TakeFailure() { return ""; }

    virtual ImagePtr image() { return nullptr; }
    virtual TexturePtr texture() { return nullptr; }
    virtual BitmapPtr bitmapData() const { return nullptr; }
    virtual Value json() const { return {}; }
    virtual Value byteArray() const { return {}; }  // parsed
    virtual SoundPtr sound() const { return nullptr; }
    virtual Xml xml() const { return {}; }

    virtual bool isLanguageSpecific() const = 0;
    virtual void MarkMultipleCopiesCreated() {}  // shared: who releases in bulk leaves it loaded
    virtual bool AreMultipleCopiesCreated() const { return false; }
};

using AssetPtr = std::shared_ptr<IAsset>;

}  // namespace game
