#pragma once

#include "engine/base/Curve.h"
#include "engine/ui/Ui.h"

class EqimentPlayerCtrl;
namespace ui {
class Holder;
}

inline constexpr int SpinFilm = -17; ///< the placement of the film that pays for a turn

/// A disc with prizes under a pointer. Angles are degrees on the disc, to the right from its top.
struct PrizeWheel : ui::View {
    /// A few times round, until the pointer stands at this angle. With `clicks` each peg is heard.
    void TurnTo(float angle, const Curve& easing, bool clicks, const std::function<void()>& end) const;
    void Finish() const { ui::Tween::StopAll(*disc, true); } ///< a turn that is under way
    void SetTurn(float degrees) const;                       ///< prizes stay upright
    ui::Group& Label(const std::string& name, int place) const {
        return self->Get<ui::Group>(name + std::to_string(place));
    }

    Ref<ui::Group> disc;
    Ref<ui::Object> pointer;
    const FieldList& Fields() const;
};

/// Makes the figure that watches a wheel, and stands it in the holder. It ends with it, unless whoever asks
/// destroys it before.
EqimentPlayerCtrl* StandSpectator(ui::Holder& holder);
