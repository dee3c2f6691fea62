// What opens, turns, smokes or plays on a call. Machines are vehicles that stand.
#include "levels/writing/Draft.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

constexpr Word<Draft> machineSettings[]{
    {"shows * at *",
     [](Draft& draft, const Phrase& said) {
         // Stays empty unless a row matches, and that emptiness is what the check below goes by.
         std::string effect;
         // Column 1 is compared with the name and column 0 is kept. Rows of a single cell are
         // passed over. The search runs on after a match, so of several rows with one name the
         // last one counts.
         for (const std::string& file : draft.stock.content.FilesOfTable("Effect"))
             for (const std::string& row : Split(draft.stock.content.Read(file), '\n'))
                 if (const auto cells = Split(row, '\t'); cells.size() > 1 && cells[1] == said.Text())
                     effect = cells[0];
         if (effect.empty())
             said.line.Refuse("the table Effect has no '" + said.Text() + "'");
         const Spot& spot = draft.level.SpotCalled(said.Text(1), said.line);
         // Traffic shares this list and numbers its names by the list's size: after one effect,
         // the first vehicle is "traffic 2".
         draft.traffic.push_back(
             {{"name", said.Text()},
              {"position", ToJson(spot.at)},
              {"angles", ToJson({0, spot.facing.value_or(0), 0})},
              {"components", Json::array({{{"type", "MissionEffectCtrl"}, {"effectEntityId", effect}}})}});
     }},
};

} // namespace

constinit const Topic MachineWords{.settings = machineSettings};

} // namespace levels
