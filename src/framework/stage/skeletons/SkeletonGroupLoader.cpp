#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game {

SkeletonGroupLoader::SkeletonGroupLoader(const Xml& xml) {
    for (const Xml& child : xml.children()) loaders_.push_back(std::make_unique<SkeletonLoader>(child));
}

void SkeletonGroupLoader::Load(Scope& scope, std::function<void()> onLoadComplete) {
    IterativeLoad(scope, static_cast<unsigned>(loaders_.size()), std::move(onLoadComplete));
}

void SkeletonGroupLoader::IterativeLoad(Scope& scope, unsigned count, std::function<void()> onLoadComplete) {
    loading_.end();
    loaded_.Keep(scope, std::move(onLoadComplete));
    LoadFrom(0, std::max(count, 1u));
}

void SkeletonGroupLoader::LoadFrom(std::size_t first, std::size_t count) {
    if (first >= loaders_.size()) return loaded_.Tell();
    const std::size_t end = std::min(first + count, loaders_.size());
    const auto left = std::make_shared<std::size_t>(end - first);
    for (std::size_t i = first; i < end; ++i) {
        loaders_[i]->Load(loading_, [this, left, end, count] {
            if (--*left == 0) LoadFrom(end, count);
        });
    }
}

void SkeletonGroupLoader::Unload() {
    loading_.end();
    for (const auto& loader : loaders_) loader->Unload();
    loaded_.TellLater();
}

SkeletonSpritePtr SkeletonGroupLoader::GetAnimation(const std::string& id, bool createNew) {
    SkeletonLoader* loader = Loader(id);
    if (!loader) throw Error("There is no animated figure " + id);
    return loader->Animation(createNew);
}

SkeletonLoader* SkeletonGroupLoader::Loader(const std::string& id) const {
    for (const auto& loader : loaders_)
        if (loader->id() == id) return loader.get();
    return nullptr;
}

}  // namespace game
