/*
 * Makes an AtlasLoader for each `spritesheet` child and loads them in the order of the element.
 * The end of one load starts the next through LoadNext, which also sends the updates.
 */
#include "framework/stage/pictures/AtlasesLoader.h"

#include "framework/base/utils/Required.h"

namespace game {

AtlasesLoader::AtlasesLoader(const Xml& xml) {
    for (const Xml& sheet : xml.children("spritesheet")) {
        sheets_.push_back(
            {sheet.attribute("id"),
             std::make_unique<AtlasLoader>(RequiredText(sheet, "path"), sheet.isTrue("persistent_bitmap"))});
    }
}

void AtlasesLoader::Load(Scope& scope, std::function<void()> onLoadComplete, std::function<void()> onUpdate) {
    // Listeners of an earlier Load would otherwise hear the updates of this one too.
    updated_.dropAll();
    if (onUpdate) updated_.listen(scope, std::move(onUpdate));
    loaded_.Keep(scope, std::move(onLoadComplete));
    LoadNext(0);
}

void AtlasesLoader::LoadNext(std::size_t position) {
    // With two sheets this is reached at positions 0, 1 and 2, which makes three updates.
    updated_.tell();
    if (position == sheets_.size()) return loaded_.Tell();
    // The result is not looked at: a sheet that fails still lets the next one start.
    sheets_[position].loader->Load(life_, [this, position] { LoadNext(position + 1); });
}

void AtlasesLoader::Unload() {
    life_.end();
    for (const Sheet& sheet : sheets_) sheet.loader->Unload();
    loaded_.TellLater();
}

AtlasPtr AtlasesLoader::Atlas(std::string_view atlasId) {
    AtlasLoader* loader = Loader(atlasId);
    return loader ? loader->Atlas() : nullptr;
}

AtlasLoader* AtlasesLoader::Loader(std::string_view atlasId) {
    for (const Sheet& sheet : sheets_) {
        if (sheet.id == atlasId) return sheet.loader.get();
    }
    return nullptr;
}

}  // namespace game
