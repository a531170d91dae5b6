#include "framework/stage/widgets/ClipGroup.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game {

ClipGroup::ClipGroup(const Xml& xml, AtlasSource* scene) : scene_(scene) {
    for (const Xml& clip : xml.children("movieclip")) {
        entries_.push_back({clip.given("id").value_or(std::to_string(entries_.size())),
                            clip.given("spritesheet_id").value_or(xml.attribute("spritesheet_id")),
                            clip.attribute("textures_prefix"), nullptr});
    }
    if (const Xml sheets = xml.child("spritesheets")) sheets_ = std::make_unique<AtlasesLoader>(sheets);
}

void ClipGroup::Load(Scope& scope, std::function<void()> onComplete) {
    if (sheets_) sheets_->Load(scope, std::move(onComplete));
}

std::size_t ClipGroup::RandomClipIndex() const { return Utils::RandomIndex(entries_.size()); }

AtlasPtr ClipGroup::SheetOf(const Entry& entry) {
    if (sheets_) return sheets_->Atlas(entry.sheet);
    return scene_ ? scene_->Atlas(entry.sheet) : nullptr;
}

ClipPtr ClipGroup::GetClip(const std::string& id) {
    const auto named =
        std::find_if(entries_.begin(), entries_.end(), [&](const Entry& entry) { return entry.id == id; });
    if (entries_.empty() || (!id.empty() && named == entries_.end())) throw Error("No clip has the id " + id);
    Entry& entry = id.empty() ? entries_[RandomClipIndex()] : *named;
    if (!entry.clip) {
        const AtlasPtr atlas = SheetOf(entry);
        if (!atlas) throw Error("The sheet of the clip " + entry.id + " is not loaded");
        entry.clip = std::make_shared<Clip>(
            RequiredPictures(*atlas, entry.prefix, "The sheet of the clip " + entry.id), 12);
    }
    entry.clip->setScale(GlobalGameInfo::Instance().scale());
    return entry.clip;
}

ClipPtr ClipGroup::AddClip(const Showing& showing, Scope& scope, std::function<void()> onComplete) {
    const ClipPtr clip = GetClip(showing.id);
    if (showing.alignPivots) Utils::AlignPivots(*clip);
    clip->setPlace(showing.x, showing.y);
    clip->setLoop(showing.loop);
    if (showing.play) clip->play();
    Clock& clock = Loop::current().clock();
    if (showing.duration != 0) {
        clock.call(playing_, showing.duration, [this, clip] { StopClip(clip); });
        if (onComplete) clock.call(scope, showing.duration, std::move(onComplete));
    }
    clock.add(playing_, *clip);
    GlobalGameInfo::Instance().stage().addChild(clip);
    return clip;
}

void ClipGroup::StopClip(const ClipPtr& clip) {
    clip->stop();
    clip->leaveClock();
}

void ClipGroup::AnimateClipAt(const DisplayObject& obj, double fps) {
    const ClipPtr clip = GetClip();
    clip->setPlace(obj.x() - (clip->width() - obj.width()) / 2,
                   obj.y() - (clip->height() - obj.height()) / 2);
    clip->touchable = false;
    clip->stop();
    clip->setFramesPerSecond(fps);
    clip->setLoop(false);
    GlobalGameInfo::Instance().stage().addChild(clip);
    clip->play();
    Loop::current().clock().add(playing_, *clip);
    clip->passed.dropAll();
    clip->passed.listen(playing_, [](Clip& shown) { shown.removeFromParent(); });
}

void ClipGroup::RemoveSceneObjects() {
    playing_.end();
    for (Entry& entry : entries_) {
        if (entry.clip) entry.clip->dispose();
        entry.clip = nullptr;
    }
}

void ClipGroup::Unload() {
    RemoveSceneObjects();
    if (sheets_) sheets_->Unload();
}

}  // namespace game
