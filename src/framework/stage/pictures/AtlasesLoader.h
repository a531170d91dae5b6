#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

/// The sheets that the `spritesheet` children of an element name, loaded one after another.
class AtlasesLoader {
public:
    explicit AtlasesLoader(const Xml& xml);

    /// onUpdate comes before each sheet and once more before the end.
    void Load(Scope& scope, std::function<void()> onLoadComplete, std::function<void()> onUpdate = nullptr);
    void Unload();

    AtlasPtr Atlas(std::string_view atlasId);  // none when no sheet has that id
    AtlasLoader* Loader(std::string_view atlasId);

private:
    void LoadNext(std::size_t position);

    struct Sheet {
        std::string id;
        std::unique_ptr<AtlasLoader> loader;
    };
    std::vector<Sheet> sheets_;
    Notice<> updated_;
    Completion<> loaded_;
    Scope life_{nullptr};
};

}  // namespace game
