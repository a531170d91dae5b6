#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "framework/Common.h"

namespace game {

/// The pictures, the sheet and the sounds in the folder of a splash: nothing of the app is there yet.
class SplashFiles {
public:
    /// Told once, when every file is there or has failed.
    SplashFiles(std::string folder, const std::vector<std::string>& files, std::function<void()> onLoaded);

    bool loaded() const { return left_ == 0; }
    TexturePtr texture(const std::string& file) const;  // or none
    AtlasPtr MakeAtlas(const std::string& name) const;  // of name.png and name.xml; or none
    ChannelPtr Play(const std::string& file) const;     // nothing when it is missing
    void Unload();

private:
    void Read(const std::string& file);
    void Ended();

    std::string folder_;
    std::function<void()> onLoaded_;
    std::size_t left_;
    std::map<std::string, TexturePtr> pictures_;
    std::map<std::string, Xml> lists_;
    std::map<std::string, SoundPtr> sounds_;
    Scope loading_{nullptr};
};

}  // namespace game
