#pragma once

/// Makes the class of Common/Diamonds known.
void RegisterPurse();
