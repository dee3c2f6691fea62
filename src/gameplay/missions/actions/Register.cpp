#include "gameplay/missions/actions/Register.h"

#include "gameplay/missions/actions/Move.h"
#include "gameplay/missions/actions/Spline.h"

void RegisterActions() {
    RegisterComponent<Move>("Move");
    RegisterComponent<Spline>("Spline");
}
