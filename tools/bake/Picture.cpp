/*
 * Reads one line of a recipe, with what is indented below it, into a Picture. The words come in
 * order: name, size, then drawings, each followed by its placeholder values and steps. A + opens
 * the next drawing and a | turns to steps for all layers together, as in "coin_#8 100 disc:#fc0
 * spin + text:5 | ring". An unknown word is a Fault at the line.
 */
#include "Picture.h"

#include <algorithm>
#include <set>

#include "Effects.h"

namespace bake {
namespace {

bool isPlacing(const std::string& name) {
    static const std::set<std::string> all = {"at",    "scale", "turn",  "mirror", "flip", "pivot",
                                              "alpha", "fill",  "cover", "tight",  "ring"};
    return all.contains(name);
}

// The colon is part of the match, so a word like "boxed" opens no drawing.
bool isSource(const std::string& word) {
    for (auto kind : {"noto:", "art:", "text:", "box:", "disc:", "layout:"})
        if (word.starts_with(kind)) return true;
    return false;
}

// "tint:#f00,0.3" gives the name tint and the values #f00 and 0.3. Without a colon there are no
// values; with nothing behind it there is one empty value.
Step readStep(const std::string& word, const Where& where) {
    size_t colon = word.find(':');
    Step step{word.substr(0, colon), {}};
    if (colon != std::string::npos) step.values = split(word.substr(colon + 1), ',');
    if (!isPlacing(step.name) && !isEffect(step.name) && !isMovement(step.name))
        throw Fault(where, "unknown word \"" + word + "\"");
    return step;
}

/// Takes "8" or "0..47" from behind the name's '#'.
void readFrames(Picture& picture) {
    // Edits the name in place: "car_#0..47" leaves "car_#", 48 frames and the first number 0.
    // Digits are erased as they are read, which keeps `start` at the next unread character.
    auto& name = picture.name;
    size_t start = name.find('#') + 1;
    auto takeDigits = [&] {
        auto digits = name.substr(start, name.find_first_not_of("0123456789", start) - start);
        name.erase(start, digits.size());
        // The limit of four digits also keeps std::stoi from overflowing.
        if (digits.size() > 4) throw Fault(picture.where, "a clip has 1 to 200 frames");
        return digits;
    };
    auto first = takeDigits();
    if (first.empty()) return;
    picture.frames = std::stoi(first);
    if (name.compare(start, 2, "..") == 0) {
        name.erase(start, 2);
        auto last = takeDigits();
        if (last.empty()) throw Fault(picture.where, "a clip's own numbers read #0..47");
        // Kept as text for its leading zeros, as in #01..12.
        picture.firstNumber = first;
        picture.frames = std::stoi(last) - std::stoi(first) + 1;
    }
    if (picture.frames < 1 || picture.frames > 200) throw Fault(picture.where, "a clip has 1 to 200 frames");
}

void readSize(Picture& picture, const std::string& word) {
    auto parts = split(word, 'x');
    if (parts.size() > 2) throw Fault(picture.where, "a size reads 100, 100x150, 100x or x150");
    if (!parts[0].empty()) picture.width = number(parts[0], picture.where);
    if (parts.size() == 1)
        picture.height = picture.width;
    else if (!parts[1].empty())
        picture.height = number(parts[1], picture.where);
    // "x" alone, 0 and negative sizes end here; one side may stay 0.
    if (picture.width < 0 || picture.height < 0 || picture.width + picture.height < 1)
        throw Fault(picture.where, "\"" + word + "\" is no size");
}

}  // namespace

bool Picture::isFile() const { return name.ends_with(".png") || name.ends_with(".jpg"); }

Picture readPicture(const Line& line) {
    Picture picture;
    picture.where = line.where;
    auto text = line.text;
    for (auto& more : line.below) text += " " + more.text;
    auto all = words(text);
    if (all.size() < 3) throw Fault(line.where, "a picture reads: NAME SIZE DRAWING...");

    picture.name = all[0];
    if (picture.numbered()) readFrames(picture);
    readSize(picture, all[1]);

    // `fresh`: a drawing must come next. `whole`: steps go to the picture. When neither holds, a
    // layer is open, so layers.back() has one to answer.
    bool whole = false, fresh = true;
    for (size_t i = 2; i < all.size(); ++i) {
        auto& word = all[i];
        if (word == "+" || word == "|") {
            fresh = word == "+";
            whole = word == "|";
        } else if (isSource(word) && !whole) {
            if (!fresh) throw Fault(line.where, "a + is missing before " + word);
            picture.layers.push_back({word, {}, {}});
            fresh = false;
        } else if (fresh) {
            throw Fault(line.where,
                        "\"" + word + "\" is no drawing (noto:..., art:..., text:..., box:..., disc:...)");
        } else if (size_t equals = word.find('=');
                   !whole && equals != std::string::npos && word.find(':') > equals) {
            // An = before any colon makes a placeholder value: "rim=a:b" is one, "tint:a=b" is a
            // step.
            picture.layers.back().values[word.substr(0, equals)] = word.substr(equals + 1);
        } else {
            (whole ? picture.steps : picture.layers.back().steps).push_back(readStep(word, line.where));
        }
    }
    if (fresh) throw Fault(line.where, "a drawing is missing after the last +");
    return picture;
}

}  // namespace bake
