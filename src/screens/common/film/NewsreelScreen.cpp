/*
 * Keeps one Newsreel view in step with the host's films, by asking for their state on each frame.
 * A view whose film has ended or changed is freed, a new one is opened if a film runs, and then
 * its bar and seconds are set.
 */
#include "screens/common/film/NewsreelScreen.h"

#include "app/ui/Texts.h"
#include "engine/ui/Root.h"
#include "host/HostService.h"

FIELDS(Newsreel, reel, bar_time, text_left, btn_close, show)

namespace {
constexpr int AboveAllLayers = 10'000;
}

void NewsreelScreen::OnFrame() {
    desk::Films& films = HostService::Start().films;
    // The number is compared too, since one film may follow another with no idle frame between
    // them.
    if (shown_.self && (!films.IsRunning() || films.Number() != number_))
        std::exchange(shown_, {}).self->Free();
    if (!films.IsRunning())
        return;
    if (!shown_.self)
        Open(films.Number());
    shown_.bar_time->SetValue(static_cast<float>(desk::Films::Seconds - films.SecondsLeft()));
    // Rounded up: 4.2 seconds left reads as 5, and 0 appears only when no time is left.
    shown_.text_left->SetText(
        Texts::Say("newsreel_left", {std::to_string(static_cast<int>(std::ceil(films.SecondsLeft())))}));
}

void NewsreelScreen::Open(int number) {
    number_ = number;
    shown_ = ui::AddView<Newsreel>(ui::Root::Current());
    shown_.self->SetOrder(AboveAllLayers);
    // Films count from 1 and pages from 0; with three pages, film 4 shows page 0 again.
    shown_.reel->Turn((number - 1) % shown_.reel->Count());
    shown_.bar_time->SetFull(desk::Films::Seconds);
    shown_.btn_close->clicked.Set({this, [] { HostService::Start().films.Close(); }});
    shown_.show->Play();
}
