#pragma once

#include "screens/frontend/map/Com_mappart.h"

/// The thirty levels of a chapter on a road that winds up the sheet in three rows.
class MapSheet {
public:
    /// From one level to the next.
    struct Road : ui::View {
        static constexpr auto File = "Common/MapRoad";
        Ref<ui::Controller> state;
        const FieldList& Fields() const;
        void Join(glm::vec2 from, glm::vec2 to, bool isGone) const;
    };

    /// Once. The levels are called "level1" to "level30" in `ground`, which is as large as the plain screen.
    void Build(ui::Group& ground);
    const std::vector<Ref<Com_mappart>>& Nodes() const { return nodes_; }

    void Show(int chapter, const MissionEntity* choice) const;
    bool ShowUnlocking() const; ///< as that of each level

private:
    std::vector<Ref<Com_mappart>> nodes_;
    std::vector<Road> roads_;
};
