#pragma once

#include "app/ui/TweenAnimationManager.h"

class PurseCounter;
namespace ui {
class Group;
}

/// A handful of the reward bursts apart where it stood, and flies into its counter piece by piece. The pieces
/// are children of `sky`, and leave it when they have landed.
void FlyReward(const RewardShowItem& reward, ui::Group& sky, PurseCounter& counter);
