#include "activities/laundry/Layout.h"

#include "activities/laundry/Garments.h"

namespace game::laundry {

Layout::Layout(const Xml& element, const std::optional<NeededSheet>& sheet)
    : places_(needs_.Layout(element)) {
    if (sheet) {
        sheet_ = *sheet;
    } else if (element.has("spritesheet_path")) {
        sheet_ = needs_.Sheet(element.attribute("spritesheet_path"));
    }
}

void Layout::Close() {
    needs_.Rest();
    needs_.Unload();
}

void Layout::Show(Scope& scope, Container& room, const std::vector<std::string>& later) {
    for (const std::string& name : places_.OrderedPositionNames()) {
        const auto begins = [&name](const std::string& prefix) { return name.starts_with(prefix); };
        if (!IsGarment(name) && std::ranges::none_of(later, begins)) Add(scope, room, name);
    }
}

ImagePtr Layout::Add(Scope& scope, Container& room, const std::string& name) {
    const ImagePtr image = Make(name);
    room.addChild(image);
    Enter(scope, name, image);
    return image;
}

ImagePtr Layout::Make(const std::string& name) const {
    AssetPositionInfo& position = Position(name);
    const ImagePtr image = position.OwnsImage() ? std::make_shared<Image>(position.LoadedImage()->texture())
                                                : sheet_.MakeImage(name);
    image->name = name;
    image->touchable = false;
    position.Fit(*image);
    return image;
}

ClipPtr Layout::MakeClip(const std::string& name, std::vector<TexturePtr> frames,
                         double framesPerSecond) const {
    const auto clip = std::make_shared<Clip>(std::move(frames), framesPerSecond);
    clip->setLoop(false);
    clip->touchable = false;
    Position(name).Fit(*clip, {.fill = false});
    return clip;
}

void Layout::Enter(Scope& scope, const std::string& name, const DisplayPtr& object) {
    AssetPositionInfo& position = Position(name);
    position.Fit(*object);
    position.SetImage(object);
    position.Animate(scope);
}

void Layout::Raise(double pixels) {
    if (const AssetDimensions* box = places_.positionerDim())
        places_.UpdateAssetsPosition(box->x, box->y - pixels);
}

ImagePtr Layout::operator[](const std::string& name) const {
    return std::dynamic_pointer_cast<Image>(Position(name).image());
}

Rect Layout::PlaceOf(const std::string& name) const {
    const AssetDimensions& dim = Position(name).dim;
    return {dim.x, dim.y, dim.width, dim.height};
}

std::vector<std::string> Layout::Names(const std::string& prefix) const {
    std::vector<std::string> names;
    for (const std::string& name : places_.OrderedPositionNames())
        if (name.starts_with(prefix)) names.push_back(name);
    return names;
}

AssetPositionInfo& Layout::Position(const std::string& name) const {
    if (const auto position = places_.GetAssetPosition(name)) return *position;
    throw Error("<" + this->name() + "> lacks the object \"" + name + "\"");
}

}  // namespace game::laundry
