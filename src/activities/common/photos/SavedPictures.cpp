#include "activities/common/photos/SavedPictures.h"

#include <algorithm>

#include "framework/base/services/FirebaseWrapper.h"
#include "framework/base/utils/SavedFiles.h"

namespace game {

void SavedPictures::Load(Scope& scope, std::function<void()> onLoadComplete) {
    Unload();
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

unsigned SavedPictures::PhotosNumber() const { return static_cast<unsigned>(NamesOnDisk().size()); }

std::string SavedPictures::FilenameToSave() const {
    if (!pictures_.empty() && pictures_.size() >= maxFiles_) return pictures_.back().name;
    for (unsigned number = 0;; ++number) {
        std::string name = std::to_string(number);
        if (std::ranges::find(pictures_, name, &Picture::name) == pictures_.end()) return name;
    }
}

void SavedPictures::Save(const std::string& name, const Bytes& png) const {
    if (!Utils::SaveFile(folder_ + "/" + name, png, 0, png.size(), ".png", Folder::storage))
        FirebaseWrapper::LogError("SavePicture", PathOf(name) + " can't be written");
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
