#pragma once

#include "Steps.h"

/// Writes over people, vehicles and things what their level calls them, passers-by aside. Prints who and what
/// is out of the picture.
void WriteNames(Sitting& sitting, const std::string&);
