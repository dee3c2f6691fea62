/*
 * Keeps enabled effects in the shared list that the painter walks.
 */
#include "engine/picture/ImageEffect.h"

#include "engine/picture/Active.h"

namespace picture {

void ImageEffect::OnEnabled() { Active<ImageEffect>::Add(*this); }
void ImageEffect::OnDisabled() { Active<ImageEffect>::Remove(*this); }

} // namespace picture
