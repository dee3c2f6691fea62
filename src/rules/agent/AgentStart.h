#pragma once

#include "app/ui/PanelAction.h"
#include "rules/agent/AgentMgr.h"

namespace ui {
class Group;
}

/// How windows begin a run.
namespace AgentStart {

/// Begins one, at once or after a word to somebody who holds no rifle.
void WithRifle(const PanelAction& begin);

/// In a region, by the rule of the day: the first three are free, two more cost a film each. Then `window`
/// tells that there is none left.
/// Where the player's weapon or gear does not fit, other windows ask first.
void Play(int region, ui::Group& window);
void PlayAnyway(int region, ui::Group& window);
/// At once, for who has paid. While a scene is being loaded it does nothing.
void Begin(AgentMgr::Mode mode, int region = 1);

} // namespace AgentStart
