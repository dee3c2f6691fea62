#include "engine/bundles/Manifest.h"

FIELDS(ManifestBundle, Name, Crc, Size, Included, Preload, IsScene, Assets, Dependences)
FIELDS(Manifest, Bundles)

namespace {

template <class Test> const ManifestBundle* First(const Manifest& manifest, Test test) {
    const auto found = std::ranges::find_if(manifest.Bundles, test);
    return found == manifest.Bundles.end() ? nullptr : &*found;
}

const ManifestBundle* Holding(const Manifest& manifest, bool scenes, std::string_view name) {
    return First(manifest, [&](const ManifestBundle& each) {
        return each.IsScene == scenes && std::ranges::find(each.Assets, name) != each.Assets.end();
    });
}

} // namespace

const ManifestBundle* Manifest::Get(std::string_view name) const {
    return First(*this, [&](const ManifestBundle& each) { return each.Name == name; });
}

const ManifestBundle* Manifest::FindBundleAsset(std::string_view asset) const {
    return Holding(*this, false, asset);
}

const ManifestBundle* Manifest::FindBundleScene(std::string_view scene) const {
    return Holding(*this, true, scene);
}
