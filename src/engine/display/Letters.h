#pragma once

#include <SDL_ttf.h>

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/picture/Bitmap.h"

namespace engine {

/// The app's font at one size. Texts are UTF-8.
class Letters {
public:
    static Letters& ofSize(double size);                   // in pixels, to the next whole one
    static inline std::filesystem::path applicationFiles;  // set by the loop; a phone has the font there

    ~Letters();
    Letters(const Letters&) = delete;
    Letters& operator=(const Letters&) = delete;

    double width(std::string_view text) const;
    double lineHeight() const;  // less than the font asks for: capitals and digits stand in the middle

    /// At line breaks and, with a width, between words; a word that is too long breaks where it must.
    /// Each line keeps the blanks at its end, so that together they are the text without its line breaks.
    std::vector<std::string> lines(const std::string& text, double width = 0) const;

    /// White letters on nothing, the line's top left corner at that place.
    void write(Bitmap& picture, const std::string& line, double x, double y) const;

private:
    explicit Letters(int size);
    std::size_t fitting(std::string_view text, double width) const;

    int size_;
    TTF_Font* font_;
};

}  // namespace engine
