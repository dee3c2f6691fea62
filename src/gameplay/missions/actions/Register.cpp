#include "gameplay/missions/actions/Register.h"

#include "gameplay/missions/actions/Flee.h"
#include "gameplay/missions/actions/Move.h"
#include "gameplay/missions/actions/Spline.h"

void RegisterActions() {
    RegisterComponent<Flee>("Flee");
    RegisterComponent<Move>("Move");
    RegisterComponent<Spline>("Spline");
}
