#pragma once

#include "engine/ui/objects/Group.h"
#include "engine/world/Component.h"

/// Shows developers how fast the game runs and what it runs on, in the upper left. Also asks for 60 frames a
/// second, whether it shows anything or not.
class FPSPrinter : public Component {
public:
    static inline Ref<FPSPrinter> Instance;

    bool m_showFPS = false;
    float m_upInterval = 0.1f; ///< real seconds from one measurement to the next

    float FramesPerSecond() const { return m_fps; }
    std::string Readout() const;
    ui::Colour Colour() const; ///< white above 30 frames a second, yellow above 15, else red

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

private:
    void Show();

    double m_lastInterval = 0;
    float m_frames = 0;
    float m_fps = 0;
    Ref<ui::Group> box;
};
