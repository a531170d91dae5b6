#include "racing/race/HeadUpLayer.h"

#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr double HORN_REST_SECONDS = 2;

const std::vector<std::string> BEFORE_THE_DRIVE = {"play_bt",  "tts",      "speed_bg",
                                                   "speed_mc", "speed_up", "speed_down"};

/// One that shows a state, and doesn't play.
ClipPtr StandingClip(const AtlasPtr& atlas, std::string_view prefix) {
    const auto pictures = atlas->textures(prefix);
    if (pictures.empty()) return nullptr;
    const auto clip = std::make_shared<Clip>(pictures, 1);
    clip->pause();
    clip->setScale(GameInfo::gloablGameInfo().scale());
    return clip;
}

}  // namespace

void HeadUpLayer::SetAtlas(const AtlasPtr& mapSheet) {
    atlas_ = mapSheet;
    if (!controls_.GetAtlasLoader()) controls_.SetAtlas(mapSheet);
}

void HeadUpLayer::Show(const ContainerPtr& layer, const Setup& setup) {
    Close();
    gauge_ = StandingClip(atlas_, "speed_level_");
    if (!gauge_) throw Error("The map's sheet lacks the speed gauge: speed_level_");
    horn_ = StandingClip(atlas_, "horn_icon_");
    magnet.Make(atlas_->textures("mag_"));
    boost.Make(atlas_->textures("gas_"));

    Dialog::DisplayObjects objects{{"speed_mc", gauge_}};
    if (horn_) objects["horn_btn_mc"] = horn_;
    if (magnet.clip()) objects["magnet_status_mc"] = magnet.clip();
    controls_.Init({}, objects, {{"coins_count", 0}, {"speed_num", 0}, {"rocket_num", 0}}, setup.onTap);
    controls_.ShowDialog({.onLoadComplete =
                              [this, setup] {
                                  PlaceProgress(setup.pages);
                                  controls_.Move({"pause_btn"}, 0, -setup.bannerHeight);
                              },
                          .parentSprite = layer,
                          .playAnimation = true,
                          .onFailure = setup.onFailure,
                          .exits = {"play_bt"}});
}

void HeadUpLayer::Close() {
    showing_.end();
    magnet.Rest();
    boost.Rest();
    controls_.CloseDialog();
}

void HeadUpLayer::DriveBegins() { controls_.Hide(BEFORE_THE_DRIVE); }

void HeadUpLayer::PlaceProgress(int pages) {
    const DisplayPtr bar = controls_.DialogPositioner().GetObjectAtPosition("progress_bar");
    const DisplayPtr marker = controls_.DialogPositioner().GetObjectAtPosition("location_index");
    if (!bar || !marker) throw Error("<controls_dialog> lacks progress_bar or location_index");
    progressStep_ = bar->width() / pages;
    marker->setX(bar->x() - marker->width() / 2);
}

void HeadUpLayer::PageCompleted() { controls_.Move({"location_index"}, progressStep_, 0); }

void HeadUpLayer::TakeGaugeBack() {
    if (gauge_->parent() || !controls_.DialogPositioner().HasPosition("speed_mc")) return;
    const DisplayPtr ground = controls_.DialogPositioner().GetObjectAtPosition("speed_bg");
    if (ground && ground->parent())
        controls_.DialogPositioner().AssignObjectToSprite("speed_mc", gauge_, *ground->parent());
}

bool HeadUpLayer::PressHorn(Clock& clock) {
    if (!horn_ || horn_->currentFrame() == 1) return false;
    horn_->setCurrentFrame(1);
    clock.call(hornRests_.anew(), HORN_REST_SECONDS, [this] { horn_->setCurrentFrame(0); });
    return true;
}

}  // namespace game
