#pragma once

/// Makes the pointing hand and the tips known.
void RegisterGuide();
