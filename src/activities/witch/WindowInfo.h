#pragma once

#include "framework/Common.h"

namespace game::witch {

/// One window of the palace: the room behind it, and the piece of wall that closes it.
class WindowInfo {
public:
    WindowInfo(const Bitmap& palace, int x, int y, const TexturePtr& windowTexture);  // in palace pixels

    const ImagePtr& windowImage() const { return windowImage_; }
    const ImagePtr& palacePieceImage();  // made when it is first asked for

private:
    ImagePtr windowImage_, pieceImage_;
    BitmapPtr piece_;
};

ImagePtr MakeWallImage(BitmapPtr wall);  // takes no touches

}  // namespace game::witch
