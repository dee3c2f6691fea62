/*
 * Gathers the controls behind the player's settings. The two sensitivity lines share one nested
 * type, and OnSlide takes the line together with the function that saves it, so one handler can
 * serve both.
 */
#pragma once

#include "app/ui/FairyUIBase.h"

/// The player's settings. Each change is saved when it is made.
class SetWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override { HideAfter(hide); }
    void OnLanguageChange() override;
    const FieldList& Fields() const override;

private:
    /// A slider in tenths, with its number.
    struct Sensitivity : ui::View {
        Ref<ui::Slider> slider_value;
        Ref<ui::Text> text_value;

        float Get() const;
        void Show(float value) const;
        const FieldList& Fields() const;
    };
    // The saver is a plain function pointer, so a lambda passed here must capture nothing.
    void OnSlide(const Sensitivity& line, void (*save)(float));
    void ShowPlayer();
    void SaveSounds();
    void ShowLanguage(int index, ui::Group& cell);
    static void ChooseLanguage(const std::string& stored);

    Ref<ui::Button> btn_close, btn_name, btn_country, btn_sound, btn_music;
    Ref<ui::Button> btn_right, btn_left, btn_low, btn_mid, btn_high;
    Ref<ui::Text> text_name;
    Ref<ui::Loader> picture_country;
    Sensitivity com_normal, com_scope;
    Ref<ui::List> list_languages;
    Ref<ui::Controller> layout, quality;
    Ref<ui::Transition> hide;
};
