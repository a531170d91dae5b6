#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/display/DisplayObject.h"
#include "engine/picture/Pixels.h"

namespace engine {

struct Vertex {
    float x, y;            // in pixels of what is drawn into, from its top left
    float u, v;            // within the texture, 0 to 1
    std::uint32_t colour;  // bytes red, green, blue, alpha; multiplied by alpha already
    bool operator==(const Vertex&) const = default;
};

/// A change of colours (tints and saturations, one within the other), by columns; works on colours
/// multiplied by their alpha, and keeps the alpha.
using ColourChange = std::array<float, 16>;

/// Where and through what is drawn, until a mask, filter or picture begins or ends.
struct Setting {
    Texture::Pixels* target = nullptr;  // none: the screen
    Rect clip;                          // in pixels of the target
    int depth = 0;                      // how many masks lie one within the other
    int colours = -1;                   // a place in the list of changes
    bool operator==(const Setting&) const = default;
};

/// One call to the driver.
struct Step {
    enum class Kind : std::uint8_t {
        draw,
        wipe,     // makes the target empty
        enter,    // a mask's shape: what lies in it comes one mask deeper
        except,   // the same for an inverted one, after all has come deeper: comes back
        leave,    // comes back from that mask and from all deeper ones
        blur,     // along one axis
        overlay,  // a picture with its own blurred shape below it
    };

    Kind kind = Kind::draw;
    Blend blend = Blend::normal;
    bool trilinear = false;
    bool tinted = false;
    int setting = 0;
    Texture::Pixels* pixels = nullptr;  // none: plain colour
    unsigned first = 0, count = 0;      // quads
    float threshold = -1;               // a mask by alpha

    // Blurs and overlays.
    float sizeX = 0, sizeY = 0;        // of a blur in texels; of an overlay its shift within the texture
    Texture::Pixels* under = nullptr;  // the blurred shape
    std::array<float, 4> colour{};     // and what it is drawn in

    bool operator==(const Step&) const = default;
};

/// All that a round draws: told to the driver in one go, with a single upload.
struct Steps {
    std::vector<Setting> settings;
    std::vector<ColourChange> colours;
    std::vector<Step> steps;

    Vertex* quad() {
        if (quads == room) grow();
        return &vertices[std::size_t(quads++) * 4];
    }
    void clear() {
        settings.clear();
        colours.clear();
        steps.clear();
        quads = 0;
    }

    /// The same to a person: what differs is out of view.
    bool lookLike(const Steps& others) const;

    unsigned quads = 0, room = 0;
    std::unique_ptr<Vertex[]> vertices;

private:
    void grow() {
        room = std::max(1024u, room * 2);
        auto larger = std::make_unique_for_overwrite<Vertex[]>(std::size_t(room) * 4);
        std::copy_n(vertices.get(), std::size_t(quads) * 4, larger.get());
        vertices = std::move(larger);
    }
};

}  // namespace engine
