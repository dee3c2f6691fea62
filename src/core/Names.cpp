#include "core/Layers.h"
#include "core/MemberNames.h"
#include "core/PanelName.h"
#include "core/PanelNameCount.h"
#include "core/Sounds.h"
#include "engine/world/Layers.h"

namespace {

template <class E, int count> std::string_view Name(E value) {
    static_assert(MemberName<E, E{count}>().empty(), "count all members, with the numbers that are left out");
    const auto index = static_cast<std::size_t>(value);
    return index < count ? memberNames<E, count>[index] : std::string_view();
}

} // namespace

std::string_view NameOf(PanelName panel) { return Name<PanelName, PanelNameCount>(panel); }
std::string_view NameOf(UISound sound) { return Name<UISound, 36>(sound); }
std::string_view NameOf(GameSound sound) { return Name<GameSound, 38>(sound); }
std::string_view NameOf(LayerType layer) { return Name<LayerType, 27>(layer); }
std::string_view NameOf(TagType tag) { return Name<TagType, 14>(tag); }

void NameLayers() {
    for (int layer = 0; layer < 27; ++layer)
        if (const auto name = NameOf(static_cast<LayerType>(layer)); !name.empty())
            layers::SetName(layer, name);
}
