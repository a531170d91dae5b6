/*
 * Lets a developer look into the running stage and change it by single keys. Start must be called
 * once for the keys to be heard; HearKey then sends each to its action, and several of these walk
 * a flat list of the whole tree. Touches are remembered in touched_, which is filled while the
 * info page is up or after the first press of B, and which the outline and the copy to the
 * clipboard read. Objects and pages are held weakly, so nothing here keeps them alive once the
 * stage has let go of them.
 */
#include "framework/stage/debug/DebugUtils.h"

#include <cstdio>

#include "engine/effects/Scroller.h"
#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/DebugLog.h"
#include "framework/stage/skeletons/SkeletonSprite.h"

namespace game {

namespace {

constexpr auto HELP =
    "\nR: pictures in their own sizes\nT: drag objects, or stop their touches\nI: this text\n"
    "P: print the tree\nD: stop all touches\nJ: stop all animations\nB: outline what was touched\n"
    "Ctrl+C: copy what was touched\n";

DisplayPtr StageOf() { return GlobalGameInfo::Instance().stage().shared_from_this(); }

/// The root and all below it, depth first.
void Collect(const DisplayPtr& root, std::vector<DisplayPtr>& all) {
    // The list holds shared pointers, so each object lives until the walk over it has ended, even
    // if a caller's change removes it from the tree.
    all.push_back(root);
    const auto container = std::dynamic_pointer_cast<Container>(root);
    if (!container) return;
    for (const DisplayPtr& child : container->children()) Collect(child, all);
}

std::vector<DisplayPtr> AllBelow(const DisplayPtr& root) {
    std::vector<DisplayPtr> all;
    Collect(root, all);
    return all;
}

std::string Pair(const char* name, double first, double second) {
    char text[100];
    // Gives, for instance, ", loc(3.00, 4.50)". Text beyond 99 characters is cut off.
    std::snprintf(text, sizeof text, ", %s(%.2f, %.2f)", name, first, second);
    return text;
}

/// White text on a dark ground, over everything, in the way of no finger.
TextFieldPtr DarkPage(const Rect& place) {
    const auto page = std::make_shared<Container>();
    // The ground is at least 1 by 1, so an object with empty bounds still gets one.
    const auto ground = std::make_shared<Quad>(std::max(place.width, 1.0), std::max(place.height, 1.0), 0);
    ground->setAlpha(0.5);
    page->addChild(ground);
    const auto text = std::make_shared<TextField>(
        place.width, place.height, "",
        TextFormat{.font = "", .size = 18, .colour = 0xffffff, .across = Align::left, .down = Align::top});
    page->addChild(text);
    page->setPlace(place.x, place.y);
    page->touchable = false;
    page->name = "debug_quad";
    GlobalGameInfo::Instance().stage().over().addChild(page);
    return text;
}

void Write(TextField& page, std::string text) {
    // Ends because the four spaces contain no tab themselves.
    for (std::size_t tab; (tab = text.find('\t')) != std::string::npos;) text.replace(tab, 1, "    ");
    page.setText(text);
}

void RemovePage(std::weak_ptr<TextField>& text) {
    // The text's parent is the page, so this takes the ground along. When the page has already
    // gone with the stage's contents, only the pointer is cleared.
    if (const TextFieldPtr shown = text.lock()) shown->parent()->dispose();
    text.reset();
}

}  // namespace

double DebugUtils::ReportTimeStamp(std::string_view, double) { return Loop::current().wallClock(); }

void DebugUtils::Start() {
    Loop::current().listenToKeys(keys_.anew(), 0, [this](Key& key) { HearKey(key); });
}

void DebugUtils::HearKey(const Key& key) {
    // C passes only with Ctrl, and all other keys only without it: a plain C and a Ctrl+P both end
    // here.
    if (key.control != (key.code == 'C')) return;
    const DisplayPtr stage = StageOf();
    const DisplayPtr touched = touched_.lock();
    switch (key.code) {
        case 'P':
            return PrintDisplayObjectsInfo(stage);
        case 'I':
            return ToggleInfo();
        case 'R':
            return ResetDims(stage);
        case 'T':
            return TuneObjects(stage);
        case 'D':
            return DisableOrigEvents();
        case 'J':
            return FreezeAnimations();
        case 'B':
            return TrackTouched();
        case 'Z':
            return ResetSkeletons();
        case 'C':
            return Loop::current().outside().setClipboard(touched ? LayoutLine(*touched)
                                                                  : "no object is selected :(");
        default:
            return;
    }
}

void DebugUtils::PrintDisplayObjectsInfo(const DisplayPtr& root, int depth) const {
    DebugLog(std::string(static_cast<std::size_t>(depth), '\t') + LayoutLine(*root));
    const auto container = std::dynamic_pointer_cast<Container>(root);
    if (!container) return;
    for (const DisplayPtr& child : container->children()) PrintDisplayObjectsInfo(child, depth + 1);
}

std::string DebugUtils::LayoutLine(const DisplayObject& object) {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    const Rect place = object.bounds();
    // The game's scale is divided out, so the numbers are in the units of the XML elements: an x
    // of 300 at a scaleX of 1.5 becomes 200. Places use the scale of their axis, sizes the common
    // one.
    return "<" + std::string(object.className()) + " name=\"" + object.name + "\" x=\"" +
           textFrom(place.x / info.scaleX()) + "\" y=\"" + textFrom(place.y / info.scaleY()) +
           "\"  width=\"" + textFrom(place.width / info.scale()) + "\" height=\"" +
           textFrom(place.height / info.scale()) + "\"/>";
}

std::string DebugUtils::TouchLine(const DisplayPtr& object) {
    if (!object) return "null\n";
    std::string line;
    // One tab for each container above, so the lines show how deep an object lies.
    for (const Container* above = object->parent(); above; above = above->parent()) line += '\t';
    line += object->className();
    if (!object->name.empty()) line += "(" + object->name + ")";
    if (!object->touchable) line += " - touchable(false)";
    return line + Pair("loc", object->x(), object->y()) + Pair("scale", object->scaleX(), object->scaleY()) +
           Pair("dims", object->width(), object->height()) + "\n";
}

void DebugUtils::ResetDims(const DisplayPtr& root, bool zeroOnly) {
    const double scale = GlobalGameInfo::Instance().scale();
    for (const DisplayPtr& object : AllBelow(root)) {
        const auto image = std::dynamic_pointer_cast<Image>(object);
        if (!image || !image->texture()) continue;
        // With zeroOnly, images directly under the root keep any side that isn't zero; those
        // deeper down are reset all the same. A texture 200 wide at scale 0.5 makes the image 100
        // wide.
        const bool keeps = zeroOnly && image->parent() == root.get();
        if (!keeps || image->width() == 0) image->setWidth(image->texture()->width() * scale);
        if (!keeps || image->height() == 0) image->setHeight(image->texture()->height() * scale);
    }
}

void DebugUtils::TuneObjects(const DisplayPtr& root) {
    // Trackers whose object is gone are thrown out first, or they would pile up from press to
    // press.
    std::erase_if(trackers_, [](const auto& tracker) { return !tracker->trackedObj(); });
    for (const DisplayPtr& object : AllBelow(root)) {
        if (std::dynamic_pointer_cast<Container>(object)) continue;
        // An object that listens to touches loses all its listeners; one that doesn't becomes
        // draggable. A button is thus silenced by the first press and can be dragged after the
        // second.
        if (object->touched.heard()) {
            object->touched.dropAll();
        } else {
            trackers_.push_back(std::make_unique<DragDropTracker>(nullptr));
            trackers_.back()->StartTracking(object);
        }
    }
}

void DebugUtils::DisableOrigEvents() {
    for (const DisplayPtr& object : AllBelow(StageOf())) object->touched.dropAll();
}

void DebugUtils::FreezeAnimations() {
    // What is dropped is not kept, so another press does not set it going again.
    Loop::current().clock().purge();
    StageOf()->frame.dropAll();
}

void DebugUtils::ToggleInfo() {
    // Done for both ways of the toggle: closing stops the listeners, and opening starts without
    // old ones or an old touch text.
    infoShown_.end();
    touchText_.clear();
    // A page that was disposed along with other contents counts as closed, so the key opens a new
    // one.
    if (!info_.expired()) return RemovePage(info_);
    Stage& stage = GlobalGameInfo::Instance().stage();
    const TextFieldPtr text = DarkPage({0, 0, stage.stageWidth(), stage.stageHeight()});
    info_ = text;
    stage.touched.listen(infoShown_, [this](TouchEvent& event) { HearTouch(event); });
    text->frame.listen(infoShown_, [this] { ShowInfo(); });
    // Fills the page at once rather than at its next frame.
    ShowInfo();
}

void DebugUtils::ShowInfo() {
    const TextFieldPtr text = info_.lock();
    if (!text) return;
    // The stage itself is in the list, so two childless objects on it make 3.
    const std::string count = std::to_string(AllBelow(StageOf()).size());
    Write(*text, "Child Count: " + count + "\n\n" +
                     (touchText_.empty() ? "" : "Touch Info:" + touchText_ + "\n") + HELP);
}

void DebugUtils::HearTouch(const TouchEvent& event) {
    // An event without touches leaves the last text standing.
    if (event.touches.empty()) return;
    touched_ = event.touches.front().target;
    std::string text = "Active Touch: \n";
    for (const Touch& touch : event.touches) text += TouchLine(touch.target);
    text += "Other Touches:\n";
    const DisplayPtr stage = StageOf();
    // Lists whatever lies under the first touch, also what is covered or not touchable, to show
    // what may be in a finger's way.
    for (const DisplayPtr& object : AllBelow(stage))
        if (object->boundsIn(*stage).contains(event.touches.front().global)) text += TouchLine(object);
    touchText_ = text;
}

void DebugUtils::TrackTouched() {
    // The first press may find nothing touched yet and then only starts this listening.
    GlobalGameInfo::Instance().stage().touched.listen(touches_.anew(), [this](TouchEvent& event) {
        if (!event.touches.empty()) touched_ = event.touches.front().target;  // none: the mouse has left
    });
    const DisplayPtr touched = touched_.lock(), outlined = outlined_.lock();
    if (!touched) return;
    Container* above = outlined ? outlined->parent() : nullptr;
    // Each further press goes one container up, as long as it still holds the touched object and
    // isn't the stage. For a label in a button in a panel, the presses outline label, button,
    // panel, and then the label again.
    const bool climbs = above && above != above->stage() && touched->within(*above);
    TrackBounds(climbs ? above->shared_from_this() : touched);
}

void DebugUtils::TrackBounds(const DisplayPtr& object) {
    DisplayPtr shown = object;
    const Container* row = object->parent();
    // An object in a scroller's row is outlined as the whole scroller. That is also what outlined_
    // keeps, so the next climb starts from there.
    if (row && dynamic_cast<Scroller*>(row->parent())) shown = row->parent()->shared_from_this();
    // Checked before the old outline is removed, which therefore stays when there is nothing new
    // to show.
    if (!shown->parent()) return;
    RemovePage(outline_);
    const TextFieldPtr text = DarkPage(shown->boundsIn(*StageOf()));
    Write(*text, TouchLine(shown));
    outline_ = text;
    outlined_ = shown;
}

void DebugUtils::ResetSkeletons() {
    // Works on what is outlined, not on what was touched, so B must have reached the figure itself
    // first.
    const auto figure = std::dynamic_pointer_cast<SkeletonSprite>(outlined_.lock());
    if (!figure) return;
    figure->PlayAnimation("walking");
    // Held weakly, so the waiting call neither keeps a removed figure alive nor plays on it.
    Loop::current().clock().call(playing_.anew(), 2, [late = std::weak_ptr(figure)] {
        if (const SkeletonSpritePtr same = late.lock()) same->PlayAnimation("hit_cry");
    });
}

}  // namespace game
