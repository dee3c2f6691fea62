#pragma once

/// Names the windows that refill a currency.
void RegisterRefills();
