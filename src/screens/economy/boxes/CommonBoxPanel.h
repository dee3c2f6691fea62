#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/economy/boxes/BoxViews.h"

/// Where gear is drawn: the airdrop box and the luxury box, opened from stock, for diamonds or for a film.
class CommonBoxPanel : public FairyUIBase {
public:
    void OnInit() override { CreateBoxes("gold", "blue"); }
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override { Refresh(); }
    void OnFrame() override { SetBtnFree(); }
    const FieldList& Fields() const override;

protected:
    void CreateBoxes(std::string_view luxurySkin, std::string_view airdropSkin) const;
    virtual void Refresh();

private:
    struct Shelf : ui::View {
        Ref<ui::Loader> LuxuryBox, AirdropBox;
        Ref<ui::Object> btn_info, btn_info_airdorp;
        Ref<ui::Text> btn_desc;
        BoxButton btn_open, btn_free, btn_one, btn_ten;
        const FieldList& Fields() const;
    };

    static BoxOrder LuxuryOrder();
    void SetBtnFree() const;
    void Open(const BoxOrder& order);
    static void ShowPrizesOf(bool luxury);
    void CheckGuid();

    Shelf boxes;
    Ref<ui::Object> btn_return, graph_hudtouch;
    Ref<ui::Transition> Image_Effect;
};

/// The same boxes in the wrapping of the winter festival, with a way to the candy shop.
class SupplyBoxPanel : public CommonBoxPanel {
public:
    void OnInit() override { CreateBoxes("shengdan", "lanhezi"); }
    void OnAddEvent() override;
    const FieldList& Fields() const override;

private:
    void Refresh() override;

    Ref<ui::Object> btn_sugarshop;
};
