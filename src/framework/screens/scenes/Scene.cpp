#include "framework/screens/scenes/Scene.h"

#include <cxxabi.h>

#include "framework/base/utils/Required.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/screens/scenes/AtlasBackgroundImages.h"
#include "framework/screens/scenes/SceneLoadingPage.h"
#include "framework/screens/scenes/icons/IconsControls.h"
#include "framework/screens/scenes/icons/LanguageSelectionDialog.h"
#include "framework/screens/scenes/icons/SettingsDialog.h"
#include "framework/stage/pictures/AtlasInfo.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game {

namespace {

constexpr unsigned VIRTUAL_ID_OFFSET = 100;

std::string without(std::string text, std::string_view part) {
    const std::size_t place = text.find(part);
    return place == std::string::npos ? text : text.erase(place, part.size());
}

}  // namespace

Scene::Scene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes,
             unsigned virtualSceneId)
    : sceneId_(id),
      xml_(xml),
      game_(game),
      gameInfo_(gameInfo),
      attributes_(attributes),
      virtualSceneId_(virtualSceneId                                ? virtualSceneId
                      : IsAnyAttributeSet(ATTRIBUTE_USE_VIRTUAL_ID) ? id + VIRTUAL_ID_OFFSET
                                                                    : id),
      name_(xml ? xml.name() : "no_name_scene"),
      assets_(gameInfo.assets(), gameInfo.setting(), std::to_string(id)),
      loadingPage_(std::make_unique<SceneLoadingPage>(xml.attribute("enable_loading_page"))) {
    if (id == NONE) throw Error("Invalid Scene ID!!!");
}

Scene::~Scene() = default;

void Scene::Init() {
    ReadSheets();
    ReadSounds();
    if (const Xml figures = xml_.child("db_animations")) {
        skeletons_ = std::make_unique<SkeletonGroupLoader>(figures);
    }
    if (const Xml sound = xml_.child("background_sound")) ReadBackgroundSound(sound);
    if (GameUtils* services = GameUtils::instance()) {
        const Xml bonus = xml_.child("bonus_feedback_frequency");  // in levels
        services->ResetBonusParams(bonus ? bonus.whole("min_freq") : 3, bonus ? bonus.whole("max_freq") : 5,
                                   std::to_string(sceneId_));
    }
    if (const Xml backgrounds = xml_.child("backgrounds")) ReadBackgrounds(backgrounds);
    if (const Xml flags = xml_.child("language_dialog_positioner")) {
        languageSelectionDialog_ = std::make_unique<LanguageSelectionDialog>(flags, *this);
    }
    if (const Xml settings = xml_.child("settings_dialog")) {
        settingsDialog_ = std::make_unique<SettingsDialog>(settings, *this);
    }
    iconsControls_ = std::make_unique<IconsControls>(xml_, *this);
    characterFsmEnable_ = xml_.child("character_settings").isTrue("fsm_enable");
}

void Scene::ReadSheets() {
    for (const Xml& sheet : xml_.child("spritesheets").children("spritesheet")) {
        atlases_[sheet.attribute("id")] = std::make_shared<AtlasInfo>(RequiredText(sheet, "path"), assets_,
                                                                      sheet.isTrue("persistent_bitmap"));
    }
}

void Scene::ReadSounds() {
    for (const Xml& sound : xml_.child("sounds").children("sound")) {
        soundsMap_[sound.attribute("name")] = gameInfo_.soundMngr().AddXmlSound(sound, virtualSceneId_);
    }
}

void Scene::ReadBackgrounds(const Xml& backgrounds) {
    const Stage& stage = gameInfo_.gameStage();
    if (const Xml background = backgrounds.child("background")) {
        AssetDimensions dim(0, 0, stage.stageWidth(), stage.stageHeight());
        if (background.has("width")) {  // a wide one begins a screen to the left
            dim.x = -stage.stageWidth();
            dim.width = stage.stageWidth() * background.number("width");
        }
        runGuarded([&] { AddBackgroundImages(background, dim); });
    }
    for (const Xml& background : backgrounds.children("partial_background")) {
        AssetDimensions dim;
        dim.InitFromXml(background, gameInfo_.scaleX(), gameInfo_.scaleY(), stage);
        runGuarded([&] { AddBackgroundImages(background, dim); });
    }
    if (const Xml atlas = backgrounds.child("atlas")) {
        const auto sheet = GetAtlasLoader(atlas.attribute("id"));
        if (!sheet) {
            throw Error(name_ + ": its backgrounds name no sheet of the scene: " + atlas.attribute("id"));
        }
        backgroundAtlas_ = std::make_unique<AtlasBackgroundImages>(sheet, atlas);
    }
}

void Scene::AddBackgroundImages(const Xml& background, const AssetDimensions& dim) {
    if (background.has("light_on_file")) {
        backgrounds_.lightOn.push_back(AddBackgroundImage(RequiredText(background, "light_on_file"), dim));
        backgrounds_.lightOff.push_back(AddBackgroundImage(RequiredText(background, "light_off_file"), dim));
        return;
    }
    const unsigned index = AddBackgroundImage(RequiredText(background, "file"), dim);
    backgrounds_.regular.push_back(index);
    if (background.has("name")) backgrounds_.named[background.attribute("name")] = index;
    const std::string ordering = background.attribute("ordering");
    if (ordering == "front") backgrounds_.front.push_back(index);
    if (ordering == "back") backgrounds_.back.insert(backgrounds_.back.begin(), index);
}

unsigned Scene::AddBackgroundImage(const std::string& file, const AssetDimensions& dim) {
    const unsigned asset =
        gameInfo_.assets().AddAsset(file, false, nullptr, true, true, std::to_string(sceneId_));
    return AddSceneAsset(SceneAssetInfo(asset, &dim));
}

void Scene::ReadBackgroundSound(const Xml& sound) {
    const BackgroundSound read{sound.attribute("id"), sound.number("min_freq"), sound.number("max_freq")};
    if (!gameInfo_.soundMngr().GlobalSoundsGroup(read.group))
        return FirebaseWrapper::LogError(name_, Named(sound) + " names no group of <shared_global_sounds>");
    if (!sound.has("min_freq") || std::max(read.minFreq, read.maxFreq) <= 0)
        return FirebaseWrapper::LogError(name_, Named(sound) + " needs min_freq, the seconds between sounds");
    backgroundSound_ = read;
}

std::string Scene::analyticsReportName() const {
    return without(without(name(), "_scene_sequence"), "_scene");
}

std::string Scene::CurrentSceneName() const {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> full(
        abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, &status), &std::free);
    const std::string name = full ? full.get() : typeid(*this).name();
    return name.substr(name.rfind(':') + 1);
}

IconBaseControl* Scene::GetControl(const std::string& name) const { return iconsControls_->GetControl(name); }

unsigned Scene::AddSceneAsset(const SceneAssetInfo& asset, bool alwaysDisplayed) {
    const unsigned index = assets_.AddAssetInfo(asset);
    if (alwaysDisplayed) alwaysDisplayed_.push_back(index);
    return index;
}

void Scene::AddSceneSkeletonAsset(const SkeletonAsset& asset) {
    const AssetDimensions none;
    AddSceneAsset(SceneAssetInfo(asset.skeletonJson), false);
    AddSceneAsset(SceneAssetInfo(asset.textureJson), false);
    AddSceneAsset(SceneAssetInfo(asset.texturePng, &none), false);
}

void Scene::ReplaceSceneAsset(unsigned assetIndex, const SceneAssetInfo& asset) {
    assets_.ReplaceSceneAsset(assetIndex, asset);
}

AtlasPtr Scene::Atlas(const std::string& atlasId) {
    const auto sheet = GetAtlasLoader(atlasId);
    return sheet ? sheet->Atlas() : nullptr;
}

TexturePtr Scene::AtlasTexture(const AtlasItemInfo& info) {
    return AtlasTextureFromName(info.atlasId, info.name);
}

TexturePtr Scene::AtlasTextureFromName(const std::string& atlasId, const std::string& name) {
    const AtlasPtr atlas = Atlas(atlasId);
    TexturePtr found = atlas ? atlas->texture(name) : nullptr;
    if (!found) ReportGap(atlasId, name);
    return found;
}

std::vector<TexturePtr> Scene::AtlasTextures(const std::string& atlasId, const std::string& prefix) {
    const AtlasPtr atlas = Atlas(atlasId);
    auto found = atlas ? atlas->textures(prefix) : std::vector<TexturePtr>();
    if (found.empty()) ReportGap(atlasId, prefix + "*");
    return found;
}

void Scene::ReportGap(const std::string& atlasId, const std::string& picture) {
    if (HasAtlasLoader(atlasId) && !Atlas(atlasId)) return;  // its files are damaged, which was told
    FirebaseWrapper::LogError(name_,
                              "There is no \"" + picture + "\" in its spritesheet \"" + atlasId + "\"");
}

unsigned Scene::AtlasSceneAssetId(const std::string& atlasId) const {
    return atlases_.at(atlasId)->atlasSceneAssetId();
}

std::shared_ptr<AtlasInfo> Scene::GetAtlasLoader(const std::string& atlasId) const {
    const auto found = atlases_.find(atlasId);
    return found == atlases_.end() ? nullptr : found->second;
}

void Scene::SetAtlasLoader(const std::string& atlasId, std::shared_ptr<AtlasInfo> atlasInfo) {
    if (!atlases_.empty()) atlases_[atlasId] = std::move(atlasInfo);  // a scene without sheets stays so
}

std::shared_ptr<SkeletonSprite> Scene::GetSkeletonAnimation(const std::string& id, bool createNew) {
    return skeletons_ ? skeletons_->GetAnimation(id, createNew) : nullptr;
}

SkeletonLoader* Scene::GetSkeletonLoader(const std::string& id) const {
    return skeletons_ ? skeletons_->Loader(id) : nullptr;
}

ImagePtr Scene::GetBackground(const std::string& name) const {
    if (const ImagePtr image = backgroundAtlas_ ? backgroundAtlas_->GetBackground(name) : nullptr) {
        return image;
    }
    const auto found = backgrounds_.named.find(name);
    return found == backgrounds_.named.end() ? nullptr : Asset(found->second)->image();
}

void Scene::ReorderAssets() {
    const auto move = [this](unsigned index, bool toTop) {
        const ImagePtr image = Asset(index)->image();
        if (!image || !image->parent()) return;
        Container& parent = *image->parent();
        parent.addChildAt(image, toTop ? parent.childCount() : 0);
    };
    for (unsigned index : backgrounds_.front) move(index, true);
    for (unsigned index : backgrounds_.back) move(index, false);
}

void Scene::MarkBackgroundsAsNonTouchable() {
    for (const auto* list : {&backgrounds_.regular, &backgrounds_.lightOff, &backgrounds_.lightOn}) {
        for (unsigned index : *list) {
            if (const ImagePtr image = Asset(index)->image()) image->touchable = false;
        }
    }
}

void Scene::UpdateBackgroundVisibility() {
    const auto show = [this](const std::vector<unsigned>& list, bool visible) {
        for (unsigned index : list) {
            if (const ImagePtr image = Asset(index)->image()) image->setVisible(visible);
        }
    };
    const bool isLightOn = gameInfo_.setting().isLightModeOn();
    show(backgrounds_.lightOn, isLightOn);
    show(backgrounds_.lightOff, !isLightOn);
}

}  // namespace game
