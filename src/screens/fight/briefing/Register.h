#pragma once

/// Makes the windows before a fight and around cutscenes known.
void RegisterBriefing();
