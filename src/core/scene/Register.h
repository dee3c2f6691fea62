#pragma once

/// Names what scenes and templates may ask for of this floor: its layers, managers with authored values, and
/// small components. Once, before anything is loaded.
void RegisterCore();
