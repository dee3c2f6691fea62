#pragma once

/// Makes the windows that many screens share known.
void RegisterCommonDialogs();
