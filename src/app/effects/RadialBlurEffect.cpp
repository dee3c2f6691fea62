/*
 * Lists the four settings of the blur as the component's fields.
 */
#include "app/effects/RadialBlurEffect.h"

FIELDS(RadialBlurEffect, blurFactor, lerpFactor, downSampleFactor, blurCenter)
