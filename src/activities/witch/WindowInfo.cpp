#include "activities/witch/WindowInfo.h"

namespace game::witch {

WindowInfo::WindowInfo(const Bitmap& palace, int x, int y, const TexturePtr& windowTexture)
    : windowImage_(std::make_shared<Image>(windowTexture)),
      piece_(std::make_shared<Bitmap>(static_cast<int>(windowTexture->width()),
                                      static_cast<int>(windowTexture->height()))) {
    windowImage_->name = "window";
    windowImage_->touchable = false;
    windowImage_->setSmoothing(Smoothing::trilinear);
    windowImage_->setPlace(x, y);
    piece_->copy(palace, windowImage_->bounds(), 0, 0);
}

const ImagePtr& WindowInfo::palacePieceImage() {
    if (!pieceImage_) {
        pieceImage_ = MakeWallImage(piece_);
        pieceImage_->setPlace(windowImage_->x(), windowImage_->y());
    }
    return pieceImage_;
}

ImagePtr MakeWallImage(BitmapPtr wall) {
    const auto image = std::make_shared<Image>(Texture::from(std::move(wall), Smoothing::trilinear));
    image->touchable = false;
    return image;
}

}  // namespace game::witch
