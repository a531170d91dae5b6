#include "framework/screens/selection/SectionInfo.h"

#include "framework/base/utils/Required.h"
#include "framework/screens/scenes/Scene.h"
#include "framework/screens/selection/CardParts.h"

namespace game {

namespace {

/// Takes the key and the word after it from the front of the text; "" when they aren't there.
std::string TakeWord(std::string_view& text, std::string_view key) {
    if (!text.starts_with(key)) return "";
    text.remove_prefix(key.size());
    const auto end = std::ranges::find_if(text, [](unsigned char c) { return !std::isalnum(c) && c != '_'; });
    std::string word(text.begin(), end);
    text.remove_prefix(word.size());
    return word;
}

unsigned CostOf(const Xml& section) {
    if (section.number("cost") >= 0) return section.natural("cost");
    FirebaseWrapper::LogError(
        "SectionInfo", Named(section) + " has the cost " + section.attribute("cost") + ", and is free");
    return 0;
}

}  // namespace

unsigned EntryType::GetType(std::string_view text) {
    constexpr std::pair<std::string_view, unsigned> TYPES[] = {
        {"new", NEW}, {"video", VIDEO}, {"video_cost", VIDEO_COST}, {"ad", AD}};
    for (const auto& [name, type] : TYPES) {
        if (name == text) return type;
    }
    return NOTHING;
}

SectionInfo::SectionInfo(const SectionInfoInput& input)
    : priority_(input.sectionXml.has("priority") ? input.sectionXml.natural("priority") : NONE),
      cost_(CostOf(input.sectionXml)),
      isVelnorAd_(input.isVelnorAd),
      picture_(input.sectionXml),
      tap_(input.clickHandler) {
    const Xml& xml = input.sectionXml;
    if (xml.has("file"))
        throw Error("challenge file mode is no longer supported!! " + Named(xml) + " has a file");
    sprite_->name = xml.attribute("id");
    for (const Xml& image : xml.children("image")) {
        if (!image.has("spritesheet_id"))
            throw Error("unsupported flow!!! An image of " + Named(xml) + " lacks spritesheet_id");
        innerPictures_.emplace_back(image);
    }
    if (!xml.has("entry_type")) return;
    entryType_ = EntryType::GetType(lowerCase(xml.attribute("entry_type")));
    entrySpritesheet_ = xml.attribute("entry_spritesheet");
    costInfo_ = xml.attribute("cost_info");
}

std::optional<SectionInfo::Badge> SectionInfo::CostInfo() const {
    for (std::size_t start = 0; start < costInfo_.size(); ++start) {
        std::string_view rest = std::string_view(costInfo_).substr(start);
        const std::string sheet = TakeWord(rest, "spritesheet=");
        const std::string texture = TakeWord(rest, ";texture=");
        if (!sheet.empty() && !texture.empty()) return Badge{sheet, texture};
    }
    return std::nullopt;
}

void SectionInfo::InitSprite(Scene& scene) {
    Dispose();
    sprite_->setPlace(0, 0);
    sprite_->setScale(1);
    const TexturePtr texture = scene.AtlasTexture(picture_);
    if (!texture) return;
    picture_.AssignTexture(texture);
    picture_.image()->setPlace(0, 0);
    sprite_->addChild(picture_.image());
    for (AtlasItemInfo& inner : innerPictures_) {
        AddInnerPicture(*sprite_, {sprite_->width(), sprite_->height()}, inner, scene.AtlasTexture(inner));
    }
}

void SectionInfo::Dispose() {
    for (AtlasItemInfo& inner : innerPictures_) inner.Dispose();
    picture_.Dispose();
    sprite_->dispose();
}

}  // namespace game
