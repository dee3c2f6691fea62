/*
 * Binds the dressing screen's controls, drawing steps and guide into one window. CheckGuide picks
 * the guide's next step, and its tips go through ShowGuideTip, which runs a member function when
 * the tip calls back. The flags at the end of the class carry the guide's state between those
 * calls, so they belong to this window and not to the guide's manager.
 */
#pragma once

#include "app/ui/FairyUIBase.h"
#include "data/records/ArsenalRecords.h"
#include "screens/arsenal/gear/GearCell.h"
#include "screens/arsenal/gear/PowerBlock.h"

class EqimentPlayerCtrl;

/// Where the player dresses: his figure, the six slots, his power, and the bag with all that he does not
/// wear.
class EquipmentPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    void OnFrame() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    struct KindTab : ui::View {
        Ref<ui::Object> icon, lab_tip;
        const FieldList& Fields() const;
    };

    void Refresh();
    void RefreshPanel();
    void Refreshzhuangbeilan();
    void ShowSlot(const GearCell& cell, BeWearingType slot);
    void RefreshBag();
    void ShowTab(const KindTab& tab, int index);
    void ShowInBag(const GearCell& cell, const EquipMentData& piece);
    void Select(EquimentType kind);
    void OpenPiece(const std::string& id, bool isWorn);
    static void OpenPreview(const std::string& id);

    void ChangeXGQ();
    void ReplaceModifier(BeWearingType slot);
    void ChangeEquipAction(int slot);

    void InitPlayer();
    void DressPlayer();
    void UpdateDownloadUI();

    // Takes at most one step per call and is asked again once the gift's rewards call back.
    void CheckGuide();
    void GiveFirstBoxes();
    void PointAtTrousers();
    // The function passed as then runs on this same panel, so it must be a member taking no
    // arguments.
    void ShowGuideTip(std::string_view tip, void (EquipmentPanel::*then)());

    Ref<ui::Object> btn_return, btn_supplybox, btn_upgrade, btn_weapon, graph_hudtouch, zhezhao;
    GearCell btn_head, btn_body, btn_hand, btn_leg, btn_rune_1, btn_rune_2;
    Ref<ui::Holder> Ggraph_mode;
    Ref<ui::Object> remain, text_remain; ///< the badge of the boxes
    PowerBlock com_ce;
    Ref<ui::Text> text_kind;
    ui::Cells<KindTab> list_btn;
    ui::Cells<GearCell> list_item;
    Ref<ui::Transition> show, tomove, redownload, equip0, equip1, equip2, equip3, equip4, equip5;
    Ref<ui::Controller> Download;
    Ref<ui::ProgressBar> bar_Download;
    Ref<ui::Object> btn_redownload;

    Ref<EqimentPlayerCtrl> playerCtrl; ///< only while the window shows
    EquimentType NowSelect = EquimentType::Head;
    bool guid = false; ///< the guide goes on in the next piece's window
    bool isDownload = false;
    // True from the request for a tip until its callback; CheckGuide returns early meanwhile, so
    // no second tip is asked for on top of the first.
    bool awaitsTip_ = false;
};
