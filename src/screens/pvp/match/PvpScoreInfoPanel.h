#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

struct Player;

/// Above the scope: the score of both sides, and in a team match its clock, warnings, who fell last, and the
/// way to the scoreboard.
class PvpScoreInfoPanel : public FairyUIBase {
public:
    static inline Ref<PvpScoreInfoPanel> Instance;

    void RefreshInfo(int own, int others, bool isPoint);
    void RefreshTextDesc(int seconds, bool isOvertime);
    void ShowWarningText(std::string_view textId, bool force, bool passes);
    void ShowKillListItem(const Player& killer, const Player& victim, PvpCamp killerSide);
    void ShowBarInvincible(bool show);
    void ShowTabBtn(bool show) { btn_tab->SetVisible(show); }

    void OnInit() override;
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    enum class Who { Self, Mate, Rival }; ///< pages that give names their colours
    struct Kill {
        std::string killer, victim; ///< nicknames come from outside: these texts read no markup
        Who killerIs, victimIs;
        std::string weapon; ///< a picture
    };
    struct KillLine : ui::View {
        Ref<ui::Text> text_name1, text_name2;
        Ref<ui::Loader> icon;
        Ref<ui::Controller> killer, victim;
        Ref<ui::Transition> show;
        const FieldList& Fields() const;
    };
    static void ShowKill(const KillLine& line, const Kill& kill);
    void OpenTab();

    Ref<ui::Text> text_time, text_desc, text_play, text_npc, text_warning;
    Ref<ui::Button> btn_tab;
    Ref<ui::ProgressBar> bar_invincible;
    Ref<ui::Object> com_Warning;
    ui::Cells<KillLine> list_kill;
    Ref<ui::Controller> mode;
    Ref<ui::Transition> Allied, Enemy, Overtime, warning;
    std::vector<Kill> kills_;
    int oldMy_ = 0, oldOther_ = 0, oldSeconds_ = -1;
};
