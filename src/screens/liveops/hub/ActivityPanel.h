#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/liveops/hub/EventMode.h"
#include "screens/liveops/hub/btn_mode.h"

#include <set>

struct ManifestBundle;

/// The event hub: a wall of cards, one for each mode beside the campaign. The chosen one can be begun, for
/// nothing, for a film or for a ticket. Closed modes come last and say what opens them.
class ActivityPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnLanguageChange() override;
    const FieldList& Fields() const override;

    ActivityType SelectType() const { return selectType_; }

private:
    struct Fetched { ///< a card whose mode is still on its way here
        ActivityType type;
        btn_mode card;
    };
    void BundleLoadedCallback(const ManifestBundle&);
    void JoinWays();

    // The cards
    void ActlistSort();
    void ShowCards();
    void ShowCard(const btn_mode& card, ActivityType type);
    void ShowCost(const btn_mode& card, ActivityType type) const;
    void CountTickets(ItemType item, int count);
    void ShowRegion(const btn_mode& card) const;
    void ChangeRegion(const btn_mode& card, int step);
    void ShowDownload(const btn_mode& card, ActivityType type);
    void FetchAgain(const btn_mode& card, ActivityType type);
    static void ShowLockAnimation(const btn_mode& card, ActivityType type);
    std::string ContentId(ActivityType type) const;
    bool IsReady(ActivityType type) const;

    void Press(ActivityType type);
    void Select(ActivityType type);
    void UpdateBtnPlayState();
    void ShowPlayer();

    // The ways into the modes
    void StartPlay(ActivityType type);
    void StartRange();
    void StartAgent();
    bool ShowGearFirst();
    static void StartLoop();
    void CheckGameEnd();
    void OfferLauncher(PanelAction next);

    ui::Cells<btn_mode> list_mode;
    Ref<ui::Loader> gloader_bg;
    Ref<ui::Object> graph_hudtouch;
    Ref<ui::Button> btn_return, btn_play, btn_pvpshop, btn_rank, btn_equipment;
    ui::Child<ui::Group> lab_remain{"btn_equipment.badge"};
    ui::Child<ui::Text> nick{"lab_info.title"}, text_ce{"lab_info.text_ce"};

    std::vector<ActivityType> actTypelist_; ///< in the order of the wall
    std::vector<Fetched> fetched_;
    std::set<ActivityType>
        asked_; ///< since the last show; each request would load again what others have closed
    ActivityType selectType_ = ActivityType::None;
    int agent_Normal_Region_ = 1;
};
