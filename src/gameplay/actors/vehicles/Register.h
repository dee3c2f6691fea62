#pragma once

/// Names vehicles and the parts of their models for content.
void RegisterVehicles();
