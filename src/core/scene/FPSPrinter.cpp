#include "core/scene/FPSPrinter.h"

#include "engine/files/Machine.h"
#include "engine/picture/Renderer.h"
#include "engine/ui/Root.h"
#include "engine/ui/contents/Picture.h"
#include "engine/ui/contents/Text.h"
#include "engine/window/Window.h"
#include "engine/world/World.h"

#include <malloc.h>
#include <thread>

FIELDS(FPSPrinter, m_showFPS, m_upInterval)

void FPSPrinter::OnFirstFrame() {
    Instance = this;
    m_lastInterval = GetWorld().clock.realNow;
    GetWorld().clock.targetRate = 60;
}

void FPSPrinter::OnFrame() {
    if (box)
        box->SetVisible(m_showFPS);
    if (!m_showFPS)
        return;
    m_frames += 1;
    const double now = GetWorld().clock.realNow;
    if (now <= m_lastInterval + m_upInterval)
        return;
    m_fps = m_frames / static_cast<float>(now - m_lastInterval);
    m_lastInterval = now;
    m_frames = 0;
    if (ui::Root::Exists())
        Show();
}

void FPSPrinter::OnDestroyed() {
    if (box)
        box->Free();
}

std::string FPSPrinter::Readout() const {
    const struct mallinfo2 memory = mallinfo2();
    const auto megabytes = [](std::size_t bytes) { return std::to_string(bytes >> 20); };
    const picture::Renderer* renderer = picture::Renderer::Current();
    std::array<char, 32> fps{};
    std::snprintf(fps.data(), fps.size(), "%.2f", static_cast<double>(m_fps));
    return std::string("FPS:") + fps.data() +
           "   |   QSetting:" + (renderer ? renderer->GetQuality().name : "") +
           "\n显存:" + std::to_string(Machine::This().graphicsMemory) +
           "   |    内存: " + std::to_string(Machine::This().memory) +
           "\nCPU核数:" + std::to_string(std::thread::hardware_concurrency()) +
           "   |   总内存:" + megabytes(memory.uordblks + memory.hblkhd) +
           "\n保留内存:" + megabytes(memory.arena + memory.hblkhd) +
           "   |   DPI:" + std::to_string(static_cast<int>(window::Window::DotsPerInch()));
}

ui::Colour FPSPrinter::Colour() const {
    if (m_fps > 30)
        return {255, 255, 255, 255};
    return m_fps > 15 ? ui::Colour{255, 235, 4, 255} : ui::Colour{255, 0, 0, 255};
}

void FPSPrinter::Show() {
    if (!box) {
        box = &ui::Root::Current().Add<ui::Group>("FPSPrinter");
        box->SetOrder(10'000);
        box->SetTouchable(false);
        box->SetPosition({30, 10});
        box->SetSize({260, 70});
        ui::Object& plane = box->Add<ui::Picture>();
        plane.Fill();
        plane.SetColour({0, 0, 0, 150});
        ui::Text& text = box->Add<ui::Text>("text");
        text.SetPosition({8, 2});
        text.SetSize({248, 68});
        text.SetFontSize(11);
    }
    ui::Text& text = box->Get<ui::Text>("text");
    text.SetText(Readout());
    text.SetColour(Colour());
}
