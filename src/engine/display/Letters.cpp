#include "engine/display/Letters.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>

#include "engine/life/Errors.h"

namespace engine {

namespace {

/// With the app's files on a phone, from the system on a desktop.
TTF_Font* fontOfSize(int size) {
    const auto bundled = Letters::applicationFiles / "Andika-Regular.ttf";
    if (TTF_Font* font = TTF_OpenFont(bundled.c_str(), size)) return font;
    return TTF_OpenFont("/usr/share/fonts/truetype/andika/Andika-Regular.ttf", size);
}

}  // namespace

Letters& Letters::ofSize(double size) {
    static std::map<int, std::unique_ptr<Letters>> sizes;
    auto& letters = sizes[std::clamp(int(std::lround(size)), 1, 1000)];
    if (!letters) letters.reset(new Letters(std::clamp(int(std::lround(size)), 1, 1000)));
    return *letters;
}

Letters::Letters(int size) : size_(size) {
    if (!TTF_WasInit()) TTF_Init();
    font_ = fontOfSize(size);
    if (!font_) throw Error(std::string("No letters: ") + TTF_GetError());
}

Letters::~Letters() { TTF_CloseFont(font_); }

double Letters::width(std::string_view text) const {
    int width = 0;
    TTF_SizeUTF8(font_, std::string(text).c_str(), &width, nullptr);
    return width;
}

double Letters::lineHeight() const { return std::round(1.3 * size_); }

std::size_t Letters::fitting(std::string_view text, double width) const {
    int across = 0, letters = 0;
    TTF_MeasureUTF8(font_, std::string(text).c_str(), int(width), &across, &letters);
    std::size_t end = 0;
    for (letters = std::max(letters, 1); end < text.size(); ++end)
        if ((text[end] & 0xc0) != 0x80 && letters-- == 0) break;
    return end;
}

std::vector<std::string> Letters::lines(const std::string& text, double width) const {
    std::vector<std::string> lines;
    std::string_view rest = text;
    for (;;) {
        const std::size_t broken = std::min(rest.find('\n'), rest.size());
        std::string_view line = rest.substr(0, broken);
        while (width > 0 && !line.empty()) {
            std::size_t end = fitting(line, width);
            if (end == line.size()) break;
            // Blanks may stick out.
            const std::size_t word = line.find_first_not_of(' ', end);
            if (line[end] == ' ') {
                end = std::min(word, line.size());
            } else if (const std::size_t blank = line.rfind(' ', end); blank != line.npos) {
                end = blank + 1;
            }
            if (end == line.size()) break;
            lines.emplace_back(line.substr(0, end));
            line.remove_prefix(end);
        }
        lines.emplace_back(line);
        if (broken == rest.size()) return lines;
        rest.remove_prefix(broken + 1);
    }
}

void Letters::write(Bitmap& picture, const std::string& line, double x, double y) const {
    if (line.empty()) return;
    SDL_Surface* drawn = TTF_RenderUTF8_Blended(font_, line.c_str(), {255, 255, 255, 255});
    if (!drawn) return;
    const int left = int(std::lround(x)), top = int(std::lround(y + 1.01 * size_)) - TTF_FontAscent(font_);
    for (int row = 0; row < drawn->h; ++row) {
        const auto* pixels = reinterpret_cast<const std::uint32_t*>(
            static_cast<const std::uint8_t*>(drawn->pixels) + std::size_t(row) * drawn->pitch);
        for (int column = 0; column < drawn->w; ++column)  // lines may reach into each other
            if (pixels[column] >> 24 > picture.pixel(left + column, top + row) >> 24)
                picture.setPixel(left + column, top + row, pixels[column] | 0xffffff);
    }
    SDL_FreeSurface(drawn);
}

}  // namespace engine
