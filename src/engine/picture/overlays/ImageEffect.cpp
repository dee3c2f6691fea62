/*
 * Keeps the shared list of active effects in step with their switching on and off.
 */
#include "engine/picture/overlays/ImageEffect.h"

#include "engine/picture/things/Active.h"

namespace picture {

void ImageEffect::OnEnabled() { Active<ImageEffect>::Add(*this); }
void ImageEffect::OnDisabled() { Active<ImageEffect>::Remove(*this); }

} // namespace picture
