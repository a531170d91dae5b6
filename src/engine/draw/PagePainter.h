#pragma once

#include <map>
#include <queue>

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
    void endDecoding(Texture::Pixels& pixels);

    std::queue<unsigned> begun_;                // programs that nobody has asked for yet
    std::map<Texture::Pixels*, int> decoding_;  // the numbers that program.js gave them
};

}  // namespace engine
