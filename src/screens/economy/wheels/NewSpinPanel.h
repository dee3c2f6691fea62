/*
 * Declares a window with two wheels that share one way of turning: Turn moves either disc, while
 * separate chains of callbacks pay for it and hand out its prize. level_ and ctrl carry the state
 * from one step to the next.
 */
#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/economy/wheels/PrizeWheel.h"

struct MissionEntity;
struct Spin;

struct NewSpinPanelItem {
    int chapter = 0, level = 0;
};

/// The lucky spin of one level: the free wheel, then the special one for a film or diamonds. Takes a
/// NewSpinPanelItem.
class NewSpinPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    // One field of a disc. ShowField fills either the gun loaders or the item loaders, as the type
    // of the prize demands.
    struct Label : ui::View {
        Ref<ui::Controller> quality, holds, state;
        Ref<ui::Loader> gloader_item, gloader_itembg, gloader_gun, gloader_gunbg;
        Ref<ui::Text> text_guntier, text_number;
        Ref<ui::Transition> getitem;
        const FieldList& Fields() const;
    };

    static Label LabelOf(const PrizeWheel& wheel, int place);
    void ShowField(const Label& label, const Spin& field) const;
    // `end` runs when the disc stands, and only while the window is alive.
    void Turn(const PrizeWheel& wheel, int place, const std::function<void()>& end);

    void TurnNormal();
    void NormalPrizeTaken();
    void PayForSpecial();
    void TurnSpecial();
    void SpecialStands(int place);
    void SpecialPrizeTaken(int place);
    void Close();

    PrizeWheel com_lownewspin, com_adsnewspin;
    Ref<ui::Object> btn_return, btn_lowspin, btn_adsspin;
    ui::Child<ui::Group> text_diamond{"btn_adsspin.price"};
    Ref<ui::Holder> Ggraph_mode;
    Ref<ui::Controller> spin, typeCost;
    Ref<ui::Transition> show, adsshow, next, close, lightstatic, get;

    // Null if the payload names no known level; looked up anew at each show.
    const MissionEntity* level_ = nullptr;
    Ref<EqimentPlayerCtrl> ctrl; ///< only while the window shows
};
