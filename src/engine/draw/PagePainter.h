#pragma once

#include <map>

#include "engine/draw/GlPainter.h"

namespace engine {

/// Draws on a browser's page, where pictures are decoded beside the game: see program.js.
class PagePainter : public GlPainter {
public:
    PagePainter(double stageWidth, double stageHeight, const std::string& title);

    bool show(Stage& stage) override;
    bool prepareSome(Texture::Pixels& pixels) override;
    void forget(Texture::Pixels& pixels) override;

private:
    unsigned nextProgram_ = 0;                  // to finish
    std::map<Texture::Pixels*, int> decoding_;  // and the numbers that they have there
};

}  // namespace engine
