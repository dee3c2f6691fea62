/*
 * Registers four effect components, each under a text name equal to the name of its class.
 */
#include "app/effects/Register.h"

#include "app/effects/BlackScreen.h"
#include "app/effects/Effect.h"
#include "app/effects/RadialBlurEffect.h"
#include "app/effects/bianyuanxueji.h"

void RegisterEffects() {
    RegisterComponent<BlackScreen>("BlackScreen");
    RegisterComponent<Effect>("Effect");
    RegisterComponent<RadialBlurEffect>("RadialBlurEffect");
    RegisterComponent<bianyuanxueji>("bianyuanxueji");
}
