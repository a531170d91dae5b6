#include "activities/common/photos/SavedPictures.h"

#include <algorithm>
#include <cerrno>

#include "framework/base/services/FirebaseWrapper.h"
#include "framework/base/utils/SavedFiles.h"

namespace game {

void SavedPictures::Load(Scope& scope, std::function<void()> onLoadComplete) {
    Unload();
    for (const auto& photo : std::exchange(unsaved_, {}))
        runGuarded([&] { Save(photo.first, photo.second); });
    for (const std::string& name : NamesOnDisk()) pictures_.push_back({name, nullptr});
    if (pictures_.empty()) return onLoadComplete();

    // Reads end in the order in which they were asked for.
    for (std::size_t i = 0; i < pictures_.size(); ++i) {
        Loop::current().files().picture(scope, Folder::storage, PathOf(pictures_[i].name),
                                        [this, i, onLoadComplete](BitmapPtr bitmap) {
                                            if (i >= pictures_.size()) return;  // unloaded meanwhile
                                            pictures_[i].bitmap = std::move(bitmap);
                                            if (i + 1 == pictures_.size()) onLoadComplete();
                                        });
    }
}

void SavedPictures::Unload() { pictures_.clear(); }

unsigned SavedPictures::PhotosNumber() const {
    return static_cast<unsigned>(std::ranges::count_if(NamesOnDisk(), [this](const std::string& name) {
        const auto loaded = std::ranges::find(pictures_, name, &Picture::name);
        return loaded == pictures_.end() || loaded->bitmap;
    }));
}

std::string SavedPictures::FilenameToSave() const {
    std::vector<std::string> taken;  // the newest first
    for (const Picture& picture : pictures_)
        if (picture.bitmap) taken.push_back(picture.name);
    if (!taken.empty() && taken.size() >= maxFiles_) return taken.back();
    for (const auto& [name, png] : unsaved_) taken.push_back(name);
    for (unsigned number = 0;; ++number) {
        std::string name = std::to_string(number);
        if (std::ranges::find(taken, name) == taken.end()) return name;
    }
}

void SavedPictures::Save(const BitmapPtr& photo, std::function<void()> onSaved) {
    const auto save = [this, name = FilenameToSave(), onSaved = std::move(onSaved)](const Bytes& png) {
        encoding_.end();
        Save(name, png);
        if (onSaved) onSaved();
    };
    encodePng(encoding_, photo, save);
    Loop::current().left.listen(encoding_, [photo, save] { save(photo->png()); });
}

void SavedPictures::Save(const std::string& name, const Bytes& png) {
    if (Utils::SaveFile(folder_ + "/" + name, png, 0, png.size(), ".png", Folder::storage)) {
        std::erase_if(pictures_, [&](const Picture& old) { return old.name == name && !old.bitmap; });
        return;
    }
    const std::string reason = std::generic_category().message(errno);
    unsaved_[name] = png;
    const std::string problem = PathOf(name) + " can't be written: " + reason;
    FirebaseWrapper::LogError("SavePicture", problem, problem);
}

void SavedPictures::Delete(const std::string& name) {
    Loop::current().files().remove(Folder::storage, PathOf(name));
    std::erase_if(pictures_, [name](const Picture& picture) { return picture.name == name; });
}

std::vector<std::string> SavedPictures::NamesOnDisk() const {
    std::vector<Files::Entry> files = Loop::current().files().list(Folder::storage, folder_);
    std::ranges::stable_sort(
        files, [](const auto& a, const auto& b) { return Utils::SortFilesCreationDate(a, b) < 0; });
    std::vector<std::string> names;
    for (const Files::Entry& file : files) {
        const std::size_t digits = file.name.find_first_not_of("0123456789");
        if (digits != 0 && digits != std::string::npos && file.name.substr(digits) == ".png")
            names.push_back(file.name.substr(0, digits));
    }
    return names;
}

}  // namespace game
