#pragma once

/// Names the manager of the pass for the start scene.
void RegisterPass();
