#pragma once

#include "core/TSingleton.h"
#include "engine/picture/things/Outline.h"

/// Lets developers try outlines: the keys for `outlineFading`, `outlineAtOnce` and `outlineOff` change that
/// of its own object.
class HighlightingController : public TSingleton<HighlightingController> {
public:
    void Show(glm::vec3 colour); ///< fades in
    void Hide();
    void ConstantSwitchFadeEditor();      ///< on or off, fading
    void ConstantSwitchImmediateEditor(); ///< on or off, at once
    void OffEditor() { Hide(); }

    void OnCreated() override;
    void OnFrame() override;

protected:
    virtual void AfterUpdate() {} ///< at the end of each frame's step

private:
    Ref<picture::Outline> ho_;
};
