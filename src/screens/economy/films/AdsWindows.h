#pragma once

#include "app/Reward.h"
#include "app/ui/FairyUIBase.h"

/// An offer after a mission: items for one film. It ends with its answer, so each opening reckons anew.
class AdsOffer : public FairyUIBase {
public:
    void OnAddEvent() override;
    const FieldList& Fields() const override;

protected:
    virtual std::string Shown() const { return Granted(); } ///< both are reward codes
    virtual std::string Granted() const = 0;
    virtual void CountFilm() const {} ///< it was watched

private:
    struct Cell : ui::View {
        Ref<ui::Loader> icon, gloader_di;
        Ref<ui::Text> text_num;
        const FieldList& Fields() const;
    };
    void ShowItem(const Cell& cell, const GetRewardItem& item) const;
    void Decline();
    void Pay(const std::string& code);

    ui::Cells<Cell> list_item;
    Ref<ui::Button> btn_ads, btn_close, btn_skip;
    Ref<ui::Transition> close;
};

/// After a story or special mission: diamonds and coins.
class AdsWindow : public AdsOffer {
    std::string Granted() const override;
};

/// After the defence of the candy: candy and coins.
class AdsSugarWindow : public AdsOffer {
    std::string Shown() const override;
    std::string Granted() const override;
    void CountFilm() const override;
};
