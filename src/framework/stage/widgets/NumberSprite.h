#pragma once

#include <string>
#include <vector>

#include "engine/display/RenderTexture.h"
#include "framework/Common.h"

namespace game {

/// A number drawn with digit textures, whose digits roll to a new value.
/// Dispose it before the sheet of its digits is unloaded.
class NumberSprite : public Container {
public:
    /// The k-th texture shows the digit k; all are of one size.
    explicit NumberSprite(const std::vector<TexturePtr>& digitTexturesVector, const std::string& value = "",
                          unsigned color = 0xffffff);

    void UpdateSprite(const std::string& number, bool useTween = false, bool contextRestore = false);
    const std::string& text() const { return text_; }

    Rect boundsBy(const Matrix& matrix) const override;
    std::string_view className() const override { return "NumberSprite"; }
    void dispose() override;

private:
    void DrawStrip();
    void Show(std::size_t place, int digit, bool useTween);

    ContainerPtr source_;                   // the digits as they stand in the strip
    std::unique_ptr<RenderTexture> strip_;  // an empty row, then 0 to 9
    std::vector<ImagePtr> digits_;          // each shows the whole strip, moved to its row
    double cellWidth_ = 0, cellHeight_ = 0;
    std::string text_;
    Clock rolling_;
    Scope rolls_{&life()};
    Scope frames_{&life()};
};

}  // namespace game
