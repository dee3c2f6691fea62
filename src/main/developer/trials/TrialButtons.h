#pragma once

#include "engine/ui/objects/Group.h"
#include "engine/world/Component.h"

/// A trial with a column of buttons in the upper left of the screen, which shows while the trial is active.
class TrialButtons : public Component {
public:
    void OnEnabled() override { ShowButtons(true); }
    void OnDisabled() override { ShowButtons(false); }
    void OnDestroyed() override;

protected:
    void AddButton(const std::string& words, std::function<void()> press); ///< named by its words
    void ShowButtons(bool show) const;

private:
    std::vector<Ref<ui::Group>> buttons_;
};
