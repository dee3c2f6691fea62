#pragma once

/// Names the controller of cutscenes for content.
void RegisterCutscenes();
