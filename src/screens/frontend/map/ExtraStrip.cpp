/*
 * Lays the chain of extra missions out as nodes joined by roads and keeps them up to date. Build
 * makes one node for each link, in the order of the chain, and Show, which needs Build first,
 * relies on the same index for link, node and place.
 */
#include "screens/frontend/map/ExtraStrip.h"

#include "rules/side/ExMissionMgr.h"

namespace {

constexpr glm::vec2 FirstLink{118, 312}; ///< the middle of it
constexpr float LinkStep = 116, Zigzag = 106;

ExMissionMgr::Links Chain() { return ExMissionMgr::GetExChapterList(1); }

// Links 0, 1 and 2 lie at (118, 312), (234, 418) and (350, 312).
glm::vec2 PlaceOfLink(std::size_t index) {
    return FirstLink + glm::vec2(LinkStep * static_cast<float>(index), index % 2 ? Zigzag : 0);
}

} // namespace

void ExtraStrip::Build(ui::Group& ground) {
    const std::size_t count = Chain().size();
    // There is one road fewer than links. Written as `i + 1 < count` because `count - 1` would
    // wrap round for an empty chain.
    for (std::size_t i = 0; i + 1 < count; ++i)
        roads_.push_back(ui::AddView<MapSheet::Road>(ground));
    for (std::size_t i = 0; i < count; ++i) {
        auto& node = dynamic_cast<Com_mappart_Ex&>(ground.Add(ui::Build(Com_mappart_Ex::File)));
        node.name = "link" + std::to_string(i + 1);
        // The place is the middle of the node, its position a corner, hence half the size.
        node.SetPosition(PlaceOfLink(i) - node.Size() / 2.f);
        node.Get<ui::Controller>("side").Turn(i % 2 ? "below" : "above");
        nodes_.emplace_back(&node);
    }
}

void ExtraStrip::Show(const ExMissionEntity& choice) const {
    const ExMissionMgr::Links chain = Chain();
    const auto reached = static_cast<std::size_t>(ExMissionMgr::GetNowChapterLevel(chain));
    for (std::size_t i = 0; i < nodes_.size(); ++i) {
        // The link reached is itself open: with 2 reached, links 0 to 2 are open and so are the
        // two roads between them.
        nodes_[i]->Show(*chain[i], i <= reached, chain[i] == &choice);
        nodes_[i]->ShowCar(ExMissionMgr::PaysCar(*chain[i]));
        if (i > 0)
            roads_[i - 1].Join(PlaceOfLink(i - 1), PlaceOfLink(i), i <= reached);
    }
}

bool ExtraStrip::ShowUnlocking() const {
    // Counts instead of asking for any, since that would stop at the first node that plays and
    // leave the others for a later call.
    return std::ranges::count_if(nodes_, [](const auto& node) { return node->ShowUnlocking(); }) > 0;
}

const ExMissionEntity& ExtraStrip::Next() {
    const ExMissionMgr::Links chain = Chain();
    return *chain.at(static_cast<std::size_t>(ExMissionMgr::GetNowChapterLevel(chain)));
}

const ExMissionEntity* ExtraStrip::Beside(const ExMissionEntity& link, int step) {
    const ExMissionMgr::Links chain = Chain();
    const auto place = std::ranges::find(chain, &link) - chain.begin() + step;
    // With 3 reached, one step on from link 3 gives null, and so does one step back from link 0.
    return place >= 0 && place <= ExMissionMgr::GetNowChapterLevel(chain)
               ? chain[static_cast<std::size_t>(place)]
               : nullptr;
}
