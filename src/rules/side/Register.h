#pragma once

/// Names the managers of the side modes, for content.
void RegisterSideRules();
