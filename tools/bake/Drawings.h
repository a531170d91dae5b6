#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <vector>

#include "Fault.h"

namespace bake {

struct Picture;
using PictureFiles = std::map<std::string, Picture>;

/// Where drawings come from: "noto:red-heart" is one of the collection, "art:race/car" our own
/// content/art/race/car.svg.
class Drawings {
public:
    explicit Drawings(std::filesystem::path content);

    /// The drawing as SVG text, its placeholders filled: {paint}, {paint-20} (darker by 20 %), {paint+30}
    /// (lighter), {eyes=1} (with a default). Drawings within it (<image href="noto:...">) are put in.
    std::string svg(const std::string& source, const std::map<std::string, std::string>& values,
                    const Where& where);

    const std::filesystem::path& content() const { return content_; }

    /// The pictures that stand alone, by the path under which the app knows them. Read when first asked for.
    const PictureFiles& pictureFiles();

    /// What a drawing depends on, for the question whether a sheet must be baked anew.
    std::string state(const std::string& source);

    /// Names in the collection that hold `part`.
    std::vector<std::string> find(const std::string& part);

private:
    pugi::xml_document composed(const std::string& source, const std::map<std::string, std::string>& values,
                                const Where& where, int depth);
    const pugi::xml_document& original(const std::string& source, const Where& where);
    std::string text(const std::string& source, const Where& where);
    std::string fromCollection(const std::string& name, const Where& where);
    bool isInstalled() const;
    void openCollection(const Where& where);
    std::filesystem::path fileOf(const std::string& source) const;
    std::set<std::string> meantBy(const std::string& source) const;

    std::filesystem::path content_;
    std::filesystem::path home_, collection_;  // the app's content folder, also when the tests' app is baked
    std::mutex mutex_;
    std::map<std::string, pugi::xml_document> originals_;
    std::map<std::string, std::string> bodies_, aliases_, states_;
    bool opened_ = false;
    std::once_flag filesRead_;
    std::shared_ptr<const PictureFiles> pictureFiles_;
};

}  // namespace bake
