#pragma once

namespace ui {

/// Names the kinds of things that component files can hold. The root calls it.
void RegisterKinds();

} // namespace ui
