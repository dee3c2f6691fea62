#pragma once

#include "app/ui/FairyUIBase.h"

enum class GambleType;

/// Leads from the map into a run of the gamble: the first one is free, later ones cost a film a day or
/// diamonds, and one that is under way goes on for nothing. Fetches what the mode needs.
class GambleOutStartWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override { HideAfter(close); }
    void OnLanguageChange() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    enum Offer { FirstRun, ForDiamonds, ForFilm, GoOn }; ///< pages of enterType

    struct Download : ui::View {
        Ref<ui::ProgressBar> bar;
        Ref<ui::Button> btn_redownload;
        Ref<ui::Transition> redownload;
        const FieldList& Fields() const;
    };
    static Offer CurOffer();
    void Play();
    void JoinForFilm();
    void JoinForDiamonds();
    void Enter(GambleType type);
    void CheckDownload();

    Ref<ui::Button> btn_start, btn_continue, btn_adscontinue, btn_close;
    Ref<ui::Controller> enterType, download;
    Ref<ui::Transition> close, handShow;
    Ref<ui::Object> hand;
    Download com_download;
    bool isdown = false; ///< something is being fetched
};
