#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "framework/Common.h"

namespace game {

/// The pictures that a studio has saved: the files "0.png", "1.png" ... of one folder in the storage, which
/// is their only record.
class SavedPictures {
public:
    struct Picture {
        std::string name;  // without ".png"
        BitmapPtr bitmap;  // none: the file is damaged
    };

    SavedPictures(std::string folder, unsigned maxFiles) : folder_(std::move(folder)), maxFiles_(maxFiles) {}

    void Load(Scope& scope, std::function<void()> onLoadComplete);
    void Unload();
    const std::vector<Picture>& pictures() const { return pictures_; }  // as loaded, the newest first

    unsigned PhotosNumber() const;  // in the folder now, without those that turned out to be damaged

    /// The smallest free number, or the oldest picture's name when there is no room. A damaged file takes
    /// none. It changes with `Load` and `Delete` only: a visit saves one picture.
    std::string FilenameToSave() const;
    /// A visit's photo, as the next file. It is encoded between rounds, also when the visit has ended, and at
    /// once when the app leaves the front.
    void Save(const BitmapPtr& photo, std::function<void()> onSaved = nullptr);
    /// Loaded or not. What the disk doesn't take is tried again at the next `Load`.
    void Save(const std::string& name, const Bytes& png);
    void Delete(const std::string& name);

private:
    std::vector<std::string> NamesOnDisk() const;  // the newest first
    std::string PathOf(const std::string& name) const { return folder_ + "/" + name + ".png"; }

    const std::string folder_;
    const unsigned maxFiles_;
    std::vector<Picture> pictures_;
    std::map<std::string, Bytes> unsaved_;
    Scope encoding_{nullptr};
};

}  // namespace game
