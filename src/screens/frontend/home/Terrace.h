#pragma once

#include "engine/world/SceneObject.h"

class EqimentPlayerCtrl;

/// What stands behind the hub: the terrace above the square, and Robin on it in what he wears and holds. It
/// is built once, rests while the hub is hidden, and ends with the hub. The background of the menus would
/// cover it, and is clear meanwhile.
class Terrace {
public:
    void Show();
    void Hide();
    void End();

    void Dress();                      ///< a worn piece has changed
    void Arm();                        ///< the weapon has, or one of its parts
    EqimentPlayerCtrl* Figure() const; ///< null while windows show no models

private:
    void PlaceFigure();

    Ref<SceneObject> view_;
    Ref<EqimentPlayerCtrl> figure_;
    bool isDressStale_ = false; ///< the gear changed while it rested
};
