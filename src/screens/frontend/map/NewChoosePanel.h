#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/frontend/home/Balloon.h"
#include "screens/frontend/home/Extras.h"
#include "screens/frontend/map/ExtraStrip.h"
#include "screens/frontend/map/LevelCard.h"
#include "screens/frontend/map/MapSheet.h"

/// The map of the campaign: one sheet for each chapter, the strip of the extra missions, and the card of what
/// is chosen. It lives through missions, hidden. What is chosen here, other windows read from FairyUIManager
/// and MissionsManager.
class NewChoosePanel : public FairyUIBase {
public:
    void OnInit() override;
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override { Redraw(); }
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    const MissionEntity* AskedFor() const; ///< by whoever has opened the map for it, or null
    const MissionEntity& OpeningChoice() const;
    void Select(const MissionEntity& mission);
    void Choose(const MissionEntity& mission); ///< by the player
    void Select(const ExMissionEntity& link);
    void Choose(const ExMissionEntity& link);
    const MissionEntity* Mission() const; ///< that is chosen; null for a race
    void TurnSheet(int by);
    bool Follow(glm::vec2 arrow); ///< false when nothing lies on that side
    void GoBack();
    void Redraw();
    void CountEnergy(ItemType item, int count);
    void ShowSheet();
    void ShowWays();
    void Upgrade();

    // What comes by itself. Each answers whether it did.
    bool PointAtLesson();
    bool ExplainDemands() const;
    static bool OfferWheel();
    static bool PraiseFirstBoss();
    static bool TellOfChapter();
    static bool ExplainPass();
    static bool AskForRating();
    bool PointAtNewDoor();

    static constexpr const char* DemandTip = "tip008";

    // The steps of a start, in their order.
    void StartPressed();
    bool Warn();
    void Fetch();
    void Pay();
    void Depart();

    Ref<ui::Object> picture, text_chapter;
    Ref<ui::Group> ground, ground_extra;
    Ref<ui::Controller> tab;
    Ref<ui::Button> btn_back, btn_previous, btn_next, btn_odd, btn_extra, btn_activity, btn_spin, btn_pvp,
        btn_gamble;
    LevelCard card;
    Extras extras;
    Balloon balloon;
    Ref<ui::Transition> leaf;

    MapSheet sheet_;
    ExtraStrip strip_;
    const MissionEntity* choice_ = nullptr;
    const MissionEntity* nextAtChoice_ = nullptr; ///< of the story, then: a choice ends when that moves on
    int winsAtChoice_ = 0;
    const ExMissionEntity* link_ = nullptr; ///< chosen on the strip, while that shows
    int chapter_ = 1;
    bool isSheetNew_ = false, isFetching_ = false, isDeparting_ = false;
};
