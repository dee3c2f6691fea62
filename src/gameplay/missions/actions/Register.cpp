/*
 * Ties script types to the text names under which they are registered, so it has to run before a
 * script is looked up by name.
 */
#include "gameplay/missions/actions/Register.h"

#include "gameplay/missions/actions/Flee.h"
#include "gameplay/missions/actions/Move.h"
#include "gameplay/missions/actions/Spline.h"
#include "gameplay/missions/actions/curves/Climb.h"
#include "gameplay/missions/actions/curves/Drop.h"
#include "gameplay/missions/actions/curves/Jump.h"
#include "gameplay/missions/actions/errands/Anim.h"
#include "gameplay/missions/actions/errands/Drive.h"
#include "gameplay/missions/paths/PathController.h"

void RegisterActions() {
    // The string does not depend on the class name: a renamed class can keep its string.
    RegisterComponent<Anim>("Anim");
    RegisterComponent<Climb>("Climb");
    RegisterComponent<Drive>("Drive");
    RegisterComponent<Drop>("Drop");
    RegisterComponent<Flee>("Flee");
    RegisterComponent<Jump>("Jump");
    RegisterComponent<Move>("Move");
    RegisterComponent<PathController>("PathController");
    RegisterComponent<Spline>("Spline");
}
