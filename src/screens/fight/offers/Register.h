#pragma once

/// Makes the windows known that hand out a card before a fight.
void RegisterCardWindows();
