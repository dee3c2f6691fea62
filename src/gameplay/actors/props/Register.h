#pragma once

/// Names the things that can be shot, and the switch of the scenery, for content.
void RegisterProps();
