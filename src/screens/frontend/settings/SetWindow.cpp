/*
 * Shows the player's settings and passes each change on to GameManager or AudioManager as soon as
 * it is made. OnAddEvent binds the controls, and DoShowAnimation reads the stored values again at
 * every showing. Sensitivity turns a slider's place into a value and back. A new language takes a
 * longer way, through a film window that makes the change.
 */
#include "screens/frontend/settings/SetWindow.h"

#include "app/GameManager.h"
#include "app/Languages.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Films.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "data/tables/ConfigManager.h"

FIELDS(SetWindow, btn_close, btn_name, btn_country, btn_sound, btn_music, btn_right, btn_left, btn_low,
       btn_mid, btn_high, text_name, picture_country, com_normal, com_scope, list_languages, layout, quality,
       hide)
FIELDS(SetWindow::Sensitivity, slider_value, text_value)

namespace {

constexpr float LeastSensitivity = 0.2f, MostSensitivity = 3;

int PlaceOfChosen() {
    // A stored language that is not in the list counts as the first.
    return static_cast<int>(PlaceOfLanguage(GameManager::Instance()->Language()).value_or(0));
}

} // namespace

float SetWindow::Sensitivity::Get() const {
    const float share = slider_value->Value() / slider_value->Full();
    // Rounded to tenths: a slider at 0.3 of its way gives 1.04, which becomes 1.0.
    return std::round(10 * std::lerp(LeastSensitivity, MostSensitivity, share)) / 10;
}

void SetWindow::Sensitivity::Show(float value) const {
    const float share = (value - LeastSensitivity) / (MostSensitivity - LeastSensitivity);
    // Values outside the range end at the nearer edge: 5 gives a share of about 1.71, cut to 1,
    // and so reads as 3.0.
    slider_value->SetValue(slider_value->Full() * (share > 0 ? std::min(share, 1.f) : 0));
    // The text is made from Get and not from the value passed in, so it shows what would be saved.
    // Whole tenths avoid stray decimals: 16 becomes "1.6".
    const long tenths = std::lround(10 * Get());
    text_value->SetText(std::to_string(tenths / 10) + "." + std::to_string(tenths % 10));
}

void SetWindow::OnAddEvent() {
    OnClick(btn_close, &SetWindow::HideCurPanel, UISound::Cancel);
    OnClick(btn_name, [] { ShowPanel(PanelName::RenameWindow); });
    OnClick(btn_country, [] { ShowPanel(PanelName::CountryWindow); });
    OnClick(btn_sound, &SetWindow::SaveSounds, UISound::Set);
    OnClick(btn_music, &SetWindow::SaveSounds, UISound::Set);
    OnSlide(com_normal, [](float value) { GameManager::Instance()->SetSensitivityNormal(value); });
    OnSlide(com_scope, [](float value) { GameManager::Instance()->SetSensitivityScope(value); });
    // The numbers are the pages of the layout controller, which DoShowAnimation turns to the
    // stored one.
    for (const auto& [button, page] : {std::pair(btn_right, 0), {btn_left, 1}})
        OnClick(
            button, [chosen = page] { GameManager::Instance()->SetGameLayout(chosen); }, UISound::Set);
    using enum PictureQualityType;
    for (const auto& [button, type] : {std::pair(btn_low, Low), {btn_mid, Mid}, {btn_high, High}})
        OnClick(
            button, [chosen = type] { GameManager::Instance()->SetPictureQuality(chosen); }, UISound::Set);
    list_languages->SetRenderer({this, &SetWindow::ShowLanguage});
    list_languages->SetCount(std::ssize(Languages));
    Listen(EngineNotifications::ChangeNameOrCountry, &SetWindow::ShowPlayer);
}

/// Saved when the grip is let go, not at each step of its way.
void SetWindow::OnSlide(const Sensitivity& line, void (*save)(float)) {
    // Showing the rounded value moves the grip itself, so it goes in steps of a tenth.
    line.slider_value->moved.Set({this, [line] { line.Show(line.Get()); }});
    line.slider_value->released.Set({this, [line, save] {
                                         save(line.Get());
                                         AudioManager::Instance()->PlaySound(UISound::Set);
                                     }});
}

void SetWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const GameManager& game = *GameManager::Instance();
    ShowPlayer();
    btn_sound->SetChosen(AudioManager::Instance()->Sound());
    btn_music->SetChosen(AudioManager::Instance()->Music());
    com_normal.Show(game.SensitivityNormal());
    com_scope.Show(game.SensitivityScope());
    // A stored number beyond the pages is brought to the nearest one. The bounds need a controller
    // with at least one page.
    layout->Turn(std::clamp(game.GameLayout(), 0, layout->Count() - 1));
    // Quality counts from 1 and pages from 0: with three pages, 2 turns to page 1, while 0 and 9
    // end at pages 0 and 2.
    quality->Turn(std::clamp(static_cast<int>(game.PictureQuality()), 1, quality->Count()) - 1);
}

void SetWindow::ShowPlayer() {
    GameManager& game = *GameManager::Instance();
    // An unknown country gives null, and the flag is then left empty.
    const CountryEntity* country =
        ConfigManager::Instance()->GetCountryEntity(std::to_string(game.CountryId()));
    text_name->SetText(game.NickName());
    picture_country->SetIcon(country ? FairyUIManager::GetFlagPhotoPath(country->photoF) : "");
}

void SetWindow::SaveSounds() {
    AudioManager& audio = *AudioManager::Instance();
    // Both switches share this handler, so each is compared first and only the one that differs is
    // set.
    if (audio.Sound() != btn_sound->IsChosen())
        audio.SetSound(btn_sound->IsChosen());
    if (audio.Music() != btn_music->IsChosen())
        audio.SetMusic(btn_music->IsChosen());
    Preferences::Current().Flush();
}

// Moves the mark in the list to the language now in use.
void SetWindow::OnLanguageChange() { list_languages->Choose(PlaceOfChosen()); }

void SetWindow::ShowLanguage(int index, ui::Group& cell) {
    // The click keeps a reference to the entry of the list, not to a copy.
    const SpokenLanguage& language = Languages.at(static_cast<std::size_t>(index));
    cell.SetText(std::string(language.ownName));
    OnClick(
        &cell, [&language] { ChooseLanguage(std::string(language.name)); }, UISound::Set);
}

/// All words change at once, behind a black screen.
void SetWindow::ChooseLanguage(const std::string& stored) {
    // The language already in use needs no black screen.
    if (stored == GameManager::Instance()->Language())
        return;
    // The name is captured by copy, because the caller's string is a temporary that is gone when
    // the film calls back. The language is set before the event, so listeners read the new one.
    const auto change = [stored] {
        GameManager::Instance()->SetLanguage(stored);
        EngineNotifications::RaiseOnLanageChange();
    };
    FairyUIManager::Instance()->ShowPanelNew(PanelName::CGPanel,
                                             CGPanelItem{.autoClose = true, .showComplete = change});
}
