#include "Sheet.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

namespace bake {
namespace {

constexpr int largest = 2048;
constexpr int border = 2;  // kept clear around each picture, so that neighbours never shine in

/// A picture that is solid into a corner is a ground, and has its edge repeated once around it: enlarged, it
/// would fade into the border and show a line along the edge of the stage.
int rimOf(const Sprite& sprite) {
    const Surface& pixels = sprite.pixels;
    for (int y : {0, pixels.height() - 1})
        for (int x : {0, pixels.width() - 1})
            if (pixels.row(y)[x] >> 24 == 0xff) return 1;
    return 0;
}

std::string escaped(const std::string& text) {
    std::string out;
    for (char c : text)
        out += c == '&' ? "&amp;" : c == '"' ? "&quot;" : c == '<' ? "&lt;" : std::string(1, c);
    return out;
}

bool isNumber(const std::string& text) { return text.find_first_not_of("0123456789") == std::string::npos; }

/// Ten pictures P0 to P9 are digits: the app finds them by their order, and expects one size.
void checkDigits(const std::map<std::string, const Picture*>& owners, Faults& faults) {
    for (auto& [name, zero] : owners) {
        auto prefix = name.substr(0, name.size() - 1);
        if (name.back() != '0' || prefix.empty() || isNumber(prefix.substr(prefix.size() - 1))) continue;
        bool digits = true;
        for (char digit = '1'; digit <= '9'; ++digit) digits &= owners.contains(prefix + digit);
        if (!digits || owners.contains(prefix + "10")) continue;  // ten and more are things that are counted
        for (auto& [other, picture] : owners) {
            if (!other.starts_with(prefix)) continue;
            if (other.size() != name.size() || !isNumber(other.substr(prefix.size())))
                faults.add(picture->where,
                           "\"" + other + "\" begins like the digits \"" + prefix + "0\" to 9");
            else if (picture->width != zero->width || picture->height != zero->height)
                faults.add(picture->where, "digits of unequal size: \"" + other + "\" and \"" + name + "\"");
        }
    }
}

}  // namespace

std::vector<SheetPlan> readSheet(const std::filesystem::path& file, const std::string& name) {
    std::vector<SheetPlan> plans;
    for (auto& [folder, lines] : readForFolders(file)) {
        plans.push_back({name, folder, {}});
        for (auto line = lines.begin(); line != lines.end(); ++line) {
            auto picture = readPicture(*line);
            // A loop may come to the same picture again: two cars may cost the same.
            if (picture.numbered() || std::find(lines.begin(), line, *line) == line)
                plans.back().pictures.push_back(std::move(picture));
        }
    }
    return plans;
}

std::vector<SheetPlan> readFigures(const std::filesystem::path& file, const std::string& name) {
    SheetPlan shared{name, "global", {}, true};
    std::vector<SheetPlan> figures;
    for (auto& line : readRecipe(file)) {
        auto all = words(line.text);
        if (all.size() == 2 && all[0] == "figure") {
            if (!line.below.empty()) throw Fault(line.where, "a figure's parts stand below it, not indented");
            figures.push_back(shared);
            figures.back().name = besideRecipe(name, all[1]);
        } else {
            (figures.empty() ? shared : figures.back()).pictures.push_back(readPicture(line));
        }
    }
    return figures.empty() ? std::vector{shared} : figures;
}

std::vector<std::vector<std::string>> namesOf(const SheetPlan& plan) {
    std::map<std::string, int> total, used;
    for (auto& picture : plan.pictures)
        if (picture.firstNumber.empty()) total[picture.name] += picture.frames;
    std::vector<std::vector<std::string>> all;
    for (auto& picture : plan.pictures) {
        auto& names = all.emplace_back();
        for (int i = 0; i < picture.frames; ++i) {
            auto name = picture.name;
            if (picture.numbered()) {
                auto& first = picture.firstNumber;
                auto number = std::to_string(first.empty() ? ++used[picture.name] : std::stoi(first) + i);
                auto width = (first.empty() ? std::to_string(total[picture.name]) : first).size();
                if (number.size() < width) number.insert(0, width - number.size(), '0');
                name.replace(name.find('#'), 1, number);
            }
            names.push_back(name);
        }
    }
    return all;
}

std::string besideRecipe(const std::string& recipe, const std::string& name) {
    if (name.starts_with("/")) return name.substr(1);
    return (std::filesystem::path(recipe).parent_path() / name).lexically_normal().string();
}

void checkNames(const SheetPlan& plan, Faults& faults) {
    auto names = namesOf(plan);
    std::map<std::string, const Picture*> owners;
    for (size_t i = 0; i < names.size(); ++i)
        for (auto& name : names[i]) {
            auto [known, added] = owners.insert({name, &plan.pictures[i]});
            if (!added)
                faults.add(plan.pictures[i].where, "\"" + name + "\" is there already, from line " +
                                                       std::to_string(known->second->where.line));
        }
    std::map<std::string, const Picture*> clips;
    for (auto& picture : plan.pictures)
        if (picture.numbered() && !picture.isFile())
            clips[picture.name.substr(0, picture.name.find('#'))] = &picture;
    for (auto& [name, owner] : owners)
        for (auto& [prefix, clip] : clips)
            if (owner->name != clip->name && !owner->isFile() && name.starts_with(prefix))
                faults.add(owner->where, "\"" + name + "\" begins like the pictures of \"" + clip->name +
                                             "\" (line " + std::to_string(clip->where.line) +
                                             ") and would be taken for one");
    checkDigits(owners, faults);
}

Sprite trimmed(const std::string& name, const Surface& picture) {
    auto ink = inkBox(picture);
    return {name, cut(picture, ink), {ink.x, ink.y, picture.width(), picture.height()}};
}

Box pack(std::vector<Sprite>& sprites) {
    std::vector<Sprite*> order;
    long area = 0;
    int widest = 1;
    for (auto& sprite : sprites) {
        order.push_back(&sprite);
        area += long(sprite.pixels.width() + border) * (sprite.pixels.height() + border);
        widest = std::max(widest, sprite.pixels.width());
    }
    std::stable_sort(order.begin(), order.end(), [](auto* a, auto* b) {
        return std::pair(a->pixels.height(), a->pixels.width()) >
               std::pair(b->pixels.height(), b->pixels.width());
    });
    // A skyline: each picture goes where its top edge lies highest.
    struct Edge {
        int x, y, width;
    };
    auto fits = [&](int width) {
        std::vector<Edge> line{{border, border, width - border}};
        int bottom = 0;
        for (auto* sprite : order) {
            int rim = rimOf(*sprite), room = border + 2 * rim;
            int w = sprite->pixels.width() + room, h = sprite->pixels.height() + room;
            size_t best = line.size();
            int bestY = largest + 1;
            for (size_t i = 0; i < line.size(); ++i) {
                if (line[i].x + w > width) break;
                int y = 0, left = w;
                for (size_t k = i; k < line.size() && left > 0; left -= line[k++].width)
                    y = std::max(y, line[k].y);
                if (y < bestY) bestY = y, best = i;
            }
            if (best == line.size() || bestY + h > largest) return 0;
            sprite->x = line[best].x + rim;
            sprite->y = bestY + rim;
            bottom = std::max(bottom, bestY + h);
            Edge edge{line[best].x, bestY + h, w};
            int left = w;
            while (left > 0) {
                auto& old = line[best];
                int taken = std::min(left, old.width);
                left -= taken;
                old.x += taken;
                old.width -= taken;
                if (old.width == 0) line.erase(line.begin() + static_cast<long>(best));
            }
            line.insert(line.begin() + static_cast<long>(best), edge);
        }
        return bottom;
    };
    Box result;
    long smallest = 0;
    int bestWidth = 0;
    for (int width = 64; width <= largest; width += width < 512 ? 32 : 128) {
        if (width < widest + 2 * border || long(width) * largest < area) continue;
        int height = fits(width);
        if (height == 0) continue;
        long cost =
            long(width) * height + long(std::max(width, height)) * 16;  // near a square, if it costs nothing
        if (bestWidth == 0 || cost < smallest) smallest = cost, bestWidth = width;
    }
    if (bestWidth == 0) return result;
    result.height = fits(bestWidth);
    result.width = bestWidth;
    return result;
}

Surface compose(const std::vector<Sprite>& sprites, const Box& size) {
    Surface sheet(size.width, size.height);
    for (auto& sprite : sprites) {
        int rim = rimOf(sprite), width = sprite.pixels.width(), height = sprite.pixels.height();
        for (int y = -rim; y < height + rim; ++y) {
            const uint32_t* from = sprite.pixels.row(std::clamp(y, 0, height - 1));
            uint32_t* to = sheet.row(sprite.y + y) + sprite.x;
            std::copy_n(from, width, to);
            if (rim) to[-1] = from[0], to[width] = from[width - 1];
        }
    }
    return sheet;
}

std::string atlasXml(const std::vector<Sprite>& sprites, const std::string& imagePath) {
    std::string xml = "<TextureAtlas imagePath=\"" + escaped(imagePath) + "\">\n";
    for (auto& sprite : sprites) {
        auto put = [&](const char* name, int value) {
            xml += std::string(" ") + name + "=\"" + std::to_string(value) + "\"";
        };
        xml += "<SubTexture name=\"" + escaped(sprite.name) + "\"";
        put("x", sprite.x);
        put("y", sprite.y);
        put("width", sprite.pixels.width());
        put("height", sprite.pixels.height());
        if (sprite.frame.width != sprite.pixels.width() || sprite.frame.height != sprite.pixels.height()) {
            put("frameX", -sprite.frame.x);
            put("frameY", -sprite.frame.y);
            put("frameWidth", sprite.frame.width);
            put("frameHeight", sprite.frame.height);
        }
        xml += "/>\n";
    }
    return xml + "</TextureAtlas>\n";
}

std::string atlasJson(const std::vector<Sprite>& sprites, const std::string& imagePath) {
    auto all = nlohmann::ordered_json::array();
    for (auto& sprite : sprites)
        all.push_back({{"name", sprite.name},
                       {"x", sprite.x},
                       {"y", sprite.y},
                       {"width", sprite.pixels.width()},
                       {"height", sprite.pixels.height()},
                       {"frameX", -sprite.frame.x},
                       {"frameY", -sprite.frame.y},
                       {"frameWidth", sprite.frame.width},
                       {"frameHeight", sprite.frame.height}});
    return nlohmann::ordered_json({{"imagePath", imagePath}, {"SubTexture", all}}).dump(1) + "\n";
}

}  // namespace bake
