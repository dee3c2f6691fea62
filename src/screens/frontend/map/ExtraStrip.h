#pragma once

#include "screens/frontend/map/Com_mappart_Ex.h"
#include "screens/frontend/map/MapSheet.h"

/// The extra missions on the map, on a road that goes to and fro.
class ExtraStrip {
public:
    void Build(ui::Group& ground); ///< once; the links are called "link1" and so on
    const std::vector<Ref<Com_mappart_Ex>>& Nodes() const { return nodes_; }

    void Show(const ExMissionEntity& choice) const;
    bool ShowUnlocking() const;

    static const ExMissionEntity& Next(); ///< the first that is not passed, or the last
    /// So many links further; null where that is not open.
    static const ExMissionEntity* Beside(const ExMissionEntity& link, int step);

private:
    std::vector<Ref<Com_mappart_Ex>> nodes_;
    std::vector<MapSheet::Road> roads_;
};
