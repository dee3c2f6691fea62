#pragma once

#include "app/ui/FairyUIBase.h"

/// The mask with the pointing hand. `GuidManager` opens it; it ends by itself when its target can no longer
/// be pressed. One that yields has no mask.
class GuidPanel : public FairyUIBase {
public:
    static bool CanPointAt(const ui::Object* target);
    void PointAt(ui::Object& target, bool finger);
    void YieldTo(FairyUIBase& window); ///< all of it can be pressed, and the hand goes when another one opens
    bool Yields() const { return yieldsTo_.Get() != nullptr; }
    ui::Object* Target() const;

    void OnInit() override;
    void OnAddEvent() override;
    void DoShowAnimation() override {} ///< no guard: the target answers at once
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    class Lift;
    void Follow();
    void PressTarget();
    void GuidEndCallback(const std::function<void()>& callback);

    Ref<ui::Group> stage, pointer;
    Ref<ui::Object> mask, frame;
    Ref<ui::Button> btn_key;
    ui::Child<ui::Object> key{"btn_key.cap"};
    Ref<ui::Transition> dim;
    Ref<ui::Object> target_;
    Ref<FairyUIBase> yieldsTo_;
};
