#include "framework/features/supplies/HubSheet.h"

namespace game {

HubSheet::HubSheet(const Xml& element, const char* attribute) {
    if (element.has(attribute)) loader_ = std::make_unique<AtlasLoader>(element.attribute(attribute));
}

void HubSheet::Load(Scope& scope, std::function<void()> onComplete) {
    if (!loader_) return onComplete();
    loader_->Load(scope, [this, onComplete](bool isBuilt) {
        isLoaded_ = isBuilt;
        onComplete();
    });
}

void HubSheet::Unload() {
    if (loader_) loader_->Unload();
    loader_ = nullptr;
    isLoaded_ = false;
}

}  // namespace game
