#pragma once

#include "app/ui/FairyUIBase.h"
#include "gameplay/missions/settlement/Settlement.h"

/// A mission was won and is paid: the lines come in one after the other while the total counts up. A film
/// pays it all once more. Beside it stand levels for the parts of the weapon in hand.
/// A candy yard ends here, too, when all its gifts were stolen.
class SuccessWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    struct Line : ui::View {
        Ref<ui::Text> text_title, text_count;
        Ref<ui::Transition> show;
        Ref<ui::Controller> pays; ///< something, nothing
        const FieldList& Fields() const;
    };
    struct PartCell : ui::View {
        Ref<ui::Loader> gloader_partIcon;
        Ref<ui::Controller> look; ///< ad, free
        const FieldList& Fields() const;
    };
    /// What the candy defence has paid, and how much of the day's most that is.
    struct Candy : ui::View {
        Ref<ui::Text> text_sugarget, text_daycandynumber, text_daymoneynumber;
        const FieldList& Fields() const;
    };
    void ShowCandy();
    void InitUpagradeList();
    void ShowOffers(const std::vector<ComponentCategory>& parts);
    void PointAtFreePart();
    void ItemRenderUpgrade(const PartCell& cell, ComponentCategory part);
    void UpgradeParts(ComponentCategory part);
    void TakePart(ComponentCategory part);

    void ShowLine(const Line& cell, const Settlement::Line& line);
    Routine BringIn();
    void CountUp(int amount);
    void OfferFilm();
    void Double();
    void Next();
    Routine HideSoon();

    Ref<ui::Text> text_get, text_cash, text_onePart;
    Ref<ui::Loader> gloader_rewardicon;
    ui::Child<ui::Loader> sucessLihua{"SuccessLihua"}; ///< fireworks
    Line pay;                                          ///< from which the total counts up
    ui::Cells<Line> list_otherGet;
    ui::Cells<PartCell> list_partAds;
    Candy candy;
    Ref<ui::Button> btn_ad, btn_next;
    Ref<ui::Controller> outcome; ///< won, lost
    Ref<ui::Controller> film;    ///< whether one is offered
    Ref<ui::Transition> show;
    Settlement settlement_;
    int shown_ = 0;                   ///< to which the total has counted
    bool isVideoUpgradePart_ = false; ///< ends the offers
    bool isTakingPart_ = false;       ///< its sheet is open
};
