#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "activities/common/photos/SavedPictures.h"
#include "framework/screens/selection/SectionsGridInfo.h"
#include "framework/stage/needs/Needed.h"
#include "framework/stage/touch/LongTouchAndClickTracker.h"

namespace game {

/// A studio's album: a card for each saved picture. A tap shows it large, to be framed and shared; a long
/// touch offers the trash.
///
///     needs().Other(*gallery_);                            // in the constructor
///     gallery_->InitGrid(sheet_, frames_, back, paper);    // in Run
///     gallery_->Open(layer(), paper);                      // at the studio's gallery button
///     gallery_->saved().Save(photo);
class GalleryGrid : public Container {
public:
    GalleryGrid(const std::string& galleryName, const Xml& gridXml, unsigned maxFiles = 6);

    void Load(Scope& scope, std::function<void()> onLoadComplete);
    /// `atlas` has the pictures of _gallery.txt, `shareAtlas` is "spritesheets/share_scene". Without a
    /// background the full view is black, and a tap beside the picture closes it.
    void InitGrid(NeededSheet atlas, NeededSheet shareAtlas, TexturePtr backButtonTexture,
                  TexturePtr bgTexture);
    void Open(Container& parent, const TexturePtr& background);  // until its back button takes it off again
    void Unload();

    SavedPictures& saved() { return saved_; }

    std::function<void(Container& footer, const DisplayPtr& framedPicture)> GalleryImageFooterUpdate;
    std::function<void()> BackButtonHandler;  // the gallery has left the stage

    std::string_view className() const override { return "GalleryGrid"; }
    void dispose() override;

private:
    DisplayPtr MakeCard(const SavedPictures::Picture& picture);
    void AddBackButton(Container& screen, const std::string& buttonName, std::function<void()> onTap);
    void ImageClicked(const BitmapPtr& photo);
    void OfferTrash(const DisplayPtr& card);
    void Delete(const DisplayPtr& card);

    SavedPictures saved_;
    const SectionsGridInfo gridInfo_;

    NeededSheet atlas_, shareAtlas_;
    TexturePtr backButtonTexture_, bgTexture_;
    std::shared_ptr<CardsGrid> grid_;
    std::vector<std::unique_ptr<LongTouchAndClickTracker>> trackers_;  // of the cards
    DisplayPtr background_;
    ContainerPtr cover_;  // the full view or the trash offer; none while the cards listen
};

}  // namespace game
