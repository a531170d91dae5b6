// Puts the layers of a picture together.
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>
#include <optional>
#include <unordered_map>

#include "Effects.h"
#include "Layout.h"
#include "Picture.h"
#include "TextShape.h"

namespace bake {
namespace {

using Handle = std::shared_ptr<RsvgHandle>;

/// Frames of a clip often show the same drawing: each thread keeps its last ones ready.
Handle handleOf(const std::string& svg, const std::string& source, const Where& where) {
    thread_local std::unordered_map<std::string, Handle> ready;
    if (auto found = ready.find(svg); found != ready.end()) return found->second;
    if (ready.size() > 40) ready.clear();
    GError* error = nullptr;
    auto* made = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    if (!made) {
        std::string reason = error ? error->message : "?";
        g_clear_error(&error);
        throw Fault(where, source + " can't be drawn: " + reason);
    }
    Handle handle(made, [](RsvgHandle* old) { g_object_unref(old); });
    return ready[svg] = handle;
}

struct Shape {
    RsvgRectangle box{0, 0, 1, 1};  // what is fitted into the picture, in the drawing's units
    std::function<void(cairo_t*)> paint;
};

std::string num(double value) { return std::to_string(value); }

std::string plainShape(const std::string& source, double width, double height, const Where& where) {
    auto values = split(source.substr(source.find(':') + 1), ',');
    auto paint = color(values[0], where).text();
    double radius = values.size() > 1 ? number(values[1], where) : 0;
    auto head =
        "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 " + num(width) + " " + num(height) + "\">";
    if (source.starts_with("disc:"))
        return head + "<ellipse cx=\"" + num(width / 2) + "\" cy=\"" + num(height / 2) + "\" rx=\"" +
               num(width / 2) + "\" ry=\"" + num(height / 2) + "\" fill=\"" + paint + "\"/></svg>";
    return head + "<rect width=\"" + num(width) + "\" height=\"" + num(height) + "\" rx=\"" + num(radius) +
           "\" fill=\"" + paint + "\"/></svg>";
}

/// A surface as the pen's next paint, stretched to a size.
void paintStretched(cairo_t* cr, Surface& picture, double x, double y, double width, double height) {
    auto* source = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.row(0)),
                                                       CAIRO_FORMAT_ARGB32, picture.width(), picture.height(),
                                                       picture.width() * 4);
    cairo_save(cr);
    cairo_translate(cr, x, y);
    cairo_scale(cr, width / picture.width(), height / picture.height());
    cairo_set_source_surface(cr, source, 0, 0);
    cairo_pattern_set_filter(cairo_get_source(cr), CAIRO_FILTER_BEST);
    cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_PAD);  // sharp at its edges
    cairo_rectangle(cr, 0, 0, picture.width(), picture.height());
    cairo_fill(cr);
    cairo_restore(cr);
    cairo_surface_destroy(source);
}

/// Tells what went wrong, if anything.
std::optional<std::string> render(cairo_t* cr, RsvgHandle* handle, const RsvgRectangle& port) {
    GError* error = nullptr;
    if (rsvg_handle_render_document(handle, cr, &port, &error)) return std::nullopt;
    std::string reason = error ? error->message : "?";
    g_clear_error(&error);
    return reason;
}

/// What librsvg makes apart, such as a see-through group, is blurred with a turned pen, and out of place or
/// lost with a mirrored one. So it draws upright, and the pen repeats the strokes.
std::optional<std::string> paintSvg(cairo_t* cr, RsvgHandle* handle, const RsvgRectangle& port) {
    cairo_matrix_t pen;
    cairo_get_matrix(cr, &pen);
    if (pen.xx > 0 && pen.yy > 0 && pen.xy == 0 && pen.yx == 0) return render(cr, handle, port);
    // What was made apart is turned as pixels: they are half as large as those that will be seen.
    double fine = 2 * std::max(std::hypot(pen.xx, pen.yx), std::hypot(pen.xy, pen.yy));
    auto* strokes = cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, nullptr);
    auto* upright = cairo_create(strokes);
    cairo_scale(upright, fine, fine);
    auto fault = render(upright, handle, port);
    cairo_destroy(upright);
    cairo_save(cr);
    cairo_scale(cr, 1 / fine, 1 / fine);
    cairo_set_source_surface(cr, strokes, 0, 0);
    cairo_paint(cr);
    cairo_restore(cr);
    cairo_surface_destroy(strokes);
    return fault;
}

/// Where something of a drawing is seen. Its pixels tell: librsvg 2.54 itself takes what is see-through to
/// begin in the drawing's corner.
RsvgRectangle inkOf(RsvgHandle* handle, const RsvgRectangle& port) {
    double fine = 1024 / std::max(port.width, port.height);
    Surface seen(static_cast<int>(std::ceil(port.width * fine)),
                 static_cast<int>(std::ceil(port.height * fine)));
    auto pen = seen.pen();
    cairo_scale(pen.get(), fine, fine);
    render(pen.get(), handle, port);
    auto ink = inkBox(seen);
    return {ink.x / fine, ink.y / fine, ink.width / fine, ink.height / fine};
}

/// "layout:FILE,3,100,600" shows the third layout from 100 on, 600 high.
Shape layoutShape(const std::string& source, Drawings& drawings, const Where& where) {
    auto placed = readLayout(source, drawings, where);
    auto values = split(source, ',');
    double top = values.size() > 2 ? number(values[2], where) : 0,
           height = values.size() > 3 ? number(values[3], where) : 1280 - top;
    return {{0, top, 768, height}, [=, &drawings](cairo_t* cr) {
                cairo_rectangle(cr, 0, top, 768, height);
                cairo_clip(cr);
                for (auto& [picture, x, y, w, h] : placed) {
                    auto surface = draw(*picture, 0, drawings);
                    paintStretched(cr, surface, x, y, w, h);
                }
            }};
}

Shape shapeOf(const Layer& layer, const Frame& frame, double width, double height, Drawings& drawings,
              const Where& where) {
    std::map<std::string, std::string> values;
    for (auto& [name, value] : layer.values) values[name] = atFrame(value, frame, where);
    if (layer.source.starts_with("text:")) {
        auto text = std::make_shared<TextShape>(layer.source.substr(5), values, where);
        return {{text->x, text->y, text->width, text->height}, [text](cairo_t* cr) { text->paint(cr); }};
    }
    if (layer.source.starts_with("layout:")) return layoutShape(layer.source, drawings, where);
    bool plain = layer.source.starts_with("box:") || layer.source.starts_with("disc:");
    auto svg = plain
                   ? plainShape(layer.source, width > 0 ? width : height, height > 0 ? height : width, where)
                   : drawings.svg(layer.source, values, where);
    auto handle = handleOf(svg, layer.source, where);
    RsvgRectangle box{0, 0, 0, 0};
    rsvg_handle_get_intrinsic_dimensions(handle.get(), nullptr, nullptr, nullptr, nullptr, nullptr, &box);
    if (box.width <= 0 || box.height <= 0) throw Fault(where, layer.source + " has no viewBox");
    box.x = box.y = 0;  // the viewport starts where the view box does
    RsvgRectangle port = box;
    Shape shape{box, [handle, port, where, source = layer.source](cairo_t* cr) {
                    if (auto fault = paintSvg(cr, handle.get(), port))
                        throw Fault(where, source + " can't be drawn: " + *fault);
                }};
    bool tight =
        std::any_of(layer.steps.begin(), layer.steps.end(), [](auto& step) { return step.name == "tight"; });
    if (tight) shape.box = inkOf(handle.get(), port);
    return shape;
}

struct Placing {
    Pose pose;
    double x = 0.5, y = 0.5;
    bool fill = false, cover = false;
    int copies = 1;
    double ringRadius = 0;
};

Placing placingOf(const std::vector<Step>& steps, const Frame& frame, const Where& where) {
    Placing place;
    auto& pose = place.pose;
    bool pivot = false;
    double pivotX = 0.5, pivotY = 0.5;
    for (auto& step : steps) {
        std::vector<std::string> values;
        for (auto& value : step.values) values.push_back(atFrame(value, frame, where));
        auto at = [&](size_t i, double usual) {
            return i < values.size() ? number(values[i], where) : usual;
        };
        if (isMovement(step.name))
            applyMovement(pose, step.name, values, frame, where);
        else if (step.name == "at")
            place.x = at(0, 0.5), place.y = at(1, 0.5);
        else if (step.name == "scale")
            pose.scaleX *= at(0, 1), pose.scaleY *= at(1, at(0, 1));
        else if (step.name == "turn")
            pose.turn += at(0, 0);
        else if (step.name == "mirror")
            pose.scaleX *= -1;
        else if (step.name == "flip")
            pose.scaleY *= -1;
        else if (step.name == "alpha")
            pose.alpha *= at(0, 1);
        else if (step.name == "fill")
            place.fill = true;
        else if (step.name == "cover")
            place.cover = true;
        else if (step.name == "ring")
            place.copies = std::max(1, static_cast<int>(at(0, 8))), place.ringRadius = at(1, 0.35);
        else if (step.name == "pivot")
            pivot = true, pivotX = at(0, 0.5), pivotY = at(1, 0.5);
    }
    if (pivot) pose.pivotX = pivotX, pose.pivotY = pivotY;
    return place;
}

std::vector<Step> effectsOf(const std::vector<Step>& steps, const Frame& frame, const Where& where) {
    std::vector<Step> result;
    for (auto& step : steps) {
        if (!isEffect(step.name)) continue;
        result.push_back(step);
        for (auto& value : result.back().values) value = atFrame(value, frame, where);
    }
    return result;
}

double marginOf(const std::vector<Step>& effects, const Surface& canvas, const Where& where) {
    double margin = 0;
    for (auto& step : effects) margin += effectMargin(step.name, step.values, canvas, where);
    return std::min(margin, std::min(canvas.width(), canvas.height()) * 0.4);
}

/// Calls `paint` with a pen that is set to a box of the given size, as `place` says.
void paintPlaced(Surface& canvas, const Placing& place, const RsvgRectangle& box, double margin,
                 const std::function<void(cairo_t*)>& paint) {
    double width = canvas.width(), height = canvas.height();
    double fitX = (width - 2 * margin) / box.width, fitY = (height - 2 * margin) / box.height;
    if (place.cover)
        fitX = fitY = std::max(fitX, fitY);
    else if (!place.fill)
        fitX = fitY = std::min(fitX, fitY);
    auto& pose = place.pose;
    auto pen = canvas.pen();
    auto* cr = pen.get();
    for (int i = 0; i < place.copies; ++i) {
        double turn = i * 2 * std::numbers::pi / place.copies;
        double out = place.copies > 1 ? place.ringRadius * std::min(width, height) : 0;
        cairo_save(cr);
        cairo_translate(cr, (place.x + pose.x) * width, (place.y + pose.y) * height);
        cairo_rotate(cr, turn);
        cairo_translate(cr, 0, -out);
        // The pivot stays in its place while the drawing turns and grows around it.
        cairo_translate(cr, (pose.pivotX - 0.5) * box.width * fitX, (pose.pivotY - 0.5) * box.height * fitY);
        cairo_rotate(cr, pose.turn * std::numbers::pi / 180);
        auto guarded = [](double scale) { return std::abs(scale) < 1e-4 ? 1e-4 : scale; };
        cairo_scale(cr, guarded(pose.scaleX * fitX), guarded(pose.scaleY * fitY));
        cairo_translate(cr, -box.x - pose.pivotX * box.width, -box.y - pose.pivotY * box.height);
        paint(cr);
        cairo_restore(cr);
    }
}

void drawLayer(Surface& canvas, const Layer& layer, const Frame& frame, Drawings& drawings,
               const Where& where) {
    auto place = placingOf(layer.steps, frame, where);
    auto effects = effectsOf(layer.steps, frame, where);
    if (place.pose.alpha <= 0.002) return;
    auto shape = shapeOf(layer, frame, canvas.width(), canvas.height(), drawings, where);
    bool alone = !effects.empty() || place.pose.alpha < 1 || place.pose.rim != 0;
    if (!alone) return paintPlaced(canvas, place, shape.box, 0, shape.paint);

    Surface own(canvas.width(), canvas.height());
    double margin = marginOf(effects, canvas, where);
    if (place.pose.rim != 0) {
        // The edge of a coin: its darker shape, shifted step by step behind the face.
        Surface edge(canvas.width(), canvas.height());
        paintPlaced(edge, place, shape.box, margin, shape.paint);
        applyEffect(edge, "tint", {meanColor(edge).shaded(-0.3).text(), "0.75"}, where);
        int reach = static_cast<int>(std::lround(std::abs(place.pose.rim) * canvas.width()));
        for (int i = reach; i > 0; --i) own.paint(edge, place.pose.rim > 0 ? i : -i);
    }
    paintPlaced(own, place, shape.box, margin, shape.paint);
    for (auto& step : effects) applyEffect(own, step.name, step.values, where);
    canvas.paint(own, 0, 0, place.pose.alpha);
}

}  // namespace

Surface draw(const Picture& picture, int index, Drawings& drawings) {
    Frame frame{index, picture.frames};
    double width = picture.width, height = picture.height;
    if (width <= 0 || height <= 0) {
        auto box = shapeOf(picture.layers[0], frame, width, height, drawings, picture.where).box;
        if (width <= 0)
            width = height * box.width / box.height;
        else
            height = width * box.height / box.width;
    }
    if (std::max(width, height) > 4096) throw Fault(picture.where, "larger than 4096 pixels");
    Surface canvas(std::max(1, static_cast<int>(std::lround(width))),
                   std::max(1, static_cast<int>(std::lround(height))));
    for (auto& layer : picture.layers) drawLayer(canvas, layer, frame, drawings, picture.where);
    if (picture.steps.empty()) return canvas;

    Surface result(canvas.width(), canvas.height());
    auto place = placingOf(picture.steps, frame, picture.where);
    auto effects = effectsOf(picture.steps, frame, picture.where);
    RsvgRectangle box{0, 0, static_cast<double>(canvas.width()), static_cast<double>(canvas.height())};
    paintPlaced(result, place, box, marginOf(effects, canvas, picture.where), [&](cairo_t* cr) {
        auto* source = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(canvas.row(0)),
                                                           CAIRO_FORMAT_ARGB32, canvas.width(),
                                                           canvas.height(), canvas.width() * 4);
        cairo_set_source_surface(cr, source, 0, 0);
        cairo_pattern_set_filter(cairo_get_source(cr), CAIRO_FILTER_BEST);
        cairo_paint_with_alpha(cr, place.pose.alpha);
        cairo_surface_destroy(source);
    });
    for (auto& step : effects) applyEffect(result, step.name, step.values, picture.where);
    return result;
}

}  // namespace bake
