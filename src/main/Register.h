#pragma once

/// Names all layers and all components that scenes and templates may ask for. Once, before a world is made.
/// Needs the packed content.
void RegisterEverything();
