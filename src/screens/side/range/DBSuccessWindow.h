#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/side/TargetManager.h"

/// A round at the range was won, and is paid already. The lines come in while the total counts up. A gun that
/// was lent is offered at the press that leads on.
class DBSuccessWindow : public FairyUIBase {
public:
    void OnInit() override;
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    struct Line : ui::View {
        Ref<ui::Text> text_title, text_count;
        Ref<ui::Transition> show;
        const FieldList& Fields() const;
    };
    struct Sum {
        const char* text;
        int amount;
    };
    void ShowLine(const Line& cell, const Sum& sum);
    Routine BringIn();
    void RefreshTextGet(int old, int now);
    void GetTextTurn(int from, int to);
    void Next();
    static bool Push();         ///< answers whether there was something to offer
    static std::string Tried(); ///< id of the gun that was lent; empty for none
    void OfferFilm();
    void Double();

    Ref<ui::Group> result;
    Ref<ui::Button> btn_next, btn_ad;
    Ref<ui::Text> text_get;
    ui::Cells<Line> list_otherGet;
    Ref<ui::Loader> SuccessLihua; ///< fireworks

    TargetManager::Pay pay_{};
    std::vector<Sum> sums_;
};
