#pragma once

#include "engine/picture/painting/View.h"
#include "engine/picture/solid/MovingThings.h"
#include "engine/picture/solid/StillWorld.h"
#include "engine/picture/things/ModelRenderer.h"

#include <span>

class SceneObject;

namespace picture {

/// Carries what the components show to the driver: what stands still once, the rest in each frame.
class SceneReader {
public:
    StillWorld still;
    MovingThings moving;

    /// First in each frame: finds out what moves.
    void Settle();
    /// Then gathers what moves and is seen by a view or throws its shadow into `sunlit`.
    void Gather(std::span<const View> views, std::span<const Frustum> sunlit, float viewDistance, double now);
    /// Instead, gathers one object with everything below it.
    void Gather(const SceneObject& object, const View& view, double now);

private:
    struct Entry {
        Ref<ModelRenderer> who;
        std::uint32_t place = 0, version = 0;
        int layer = 0;
        int rest = 0; ///< frames without a change
        bool isStill = false;
        std::uint64_t seen = 0; ///< in which frame it was last active
    };
    bool HasChanged(Entry& entry, ModelRenderer& renderer) const;
    void MakeStill(const std::vector<Entry*>& entries);
    void AddModel(const ModelRenderer& renderer, std::span<const View> views, std::span<const Frustum> sunlit,
                  float viewDistance);
    template <class T> void AddFlying(const T& flying, float reach, std::span<const View> views, double now);

    std::unordered_map<const ModelRenderer*, Entry> entries_;
    std::vector<const ModelRenderer*> moving_;
    std::unordered_map<const ModelRenderer*, const Outline*> outlined_;
    std::uint64_t frame_ = 0;
};

} // namespace picture
