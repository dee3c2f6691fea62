#pragma once

/// What the cards of a run do to who plays it. `AgentMgr` keeps them.
namespace AgentCards {

/// After a card was taken: whatever has its moment now acts, and what lasts is summed up anew.
void HandleCard2Bag();

// The cards that wait for their moment.
void TryRestoreHpHurt(); ///< little health is left
bool TryRestoreHpDie();  ///< none is left; true when a card has brought all of it back

} // namespace AgentCards
