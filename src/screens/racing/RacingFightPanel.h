#pragma once

#include "app/ui/FairyUIBase.h"

class RacingCarCtrl;

/// What a hit is worth, above whom it has hit.
struct ScoreTip : ui::View {
    static constexpr auto File = "Fight/com_ScoreTip";
    Ref<ui::Text> text_score;
    Ref<ui::Transition> normal, mid, high;
    const FieldList& Fields() const;
};

/// The controls and figures of a race. The keys press the same buttons, and the mouse stays free. Two short
/// guides stop the time, once in the life of a player: how to steer, and what the nitro does.
class RacingFightPanel : public FairyUIBase {
public:
    void OnInit() override;
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnPaused(bool paused) override;
    void OnDestroyed() override;
    void OnLanguageChange() override;
    const FieldList& Fields() const override;

private:
    enum class Guide { None, Steering, Dash };

    void SteerLeft();
    void SteerRight();
    void LetGo();
    void LearnSteering(); ///< a tap on an arrow
    void Dash();
    void ReadKeys();

    void RacingHpCtrl(int hp, bool isFull);
    void CtrlTrudgeShow(int energy);
    void ShowRun();
    void CtrlScoreShow(int score);
    void CtrlZombieDeadBloodShow(int level, glm::vec3 place, int score);
    void ShowStreak();

    Routine CheckGuidArrow();
    void CheckGuidDash() { Start(GuideDash()); }
    Routine GuideDash();
    void ShowGuide(Guide guide, const char* tip, const Ref<ui::Transition>& hint);
    void EndGuide(Guide guide, const Ref<ui::Transition>& hint);
    static Ref<SceneObject> Hold(const char* effect, ui::Holder& holder);

    Ref<ui::ProgressBar> bar_hp, bar_dashplus;
    ui::Child<ui::ProgressBar> bar_2{"bar_hp.bar_2"};
    ui::Child<ui::Text> hp_title{"bar_hp.title"};
    Ref<ui::Text> text_name;
    Ref<ui::Button> btn_leftarrow, btn_rightarrow, btn_pause, btn_dash;
    ui::Child<ui::Text> text_score{"com_score.text_score"}, text_mile{"com_score.text_mile"};
    ui::Child<ui::Transition> ScoreAdd{"com_score.ScoreAdd"}, TipShow{"com_kill.TipShow"};
    Ref<ui::Group> com_kill;
    ui::Child<ui::Text> text_killnumber{"com_kill.text_killnumber"};
    Ref<ui::Holder> Ggraph_dasheffect, Ggraph_effect_blood;
    Ref<ui::Controller> dashState;
    Ref<ui::Transition> HpShake, arrowGuild, dashGuid;

    Guide guide_ = Guide::None;
    int killnum_ = 0; ///< hits that have followed each other closely
    int shownHp_ = 0;
    bool steers_ = false; ///< by a key
    Ref<SceneObject> blood_, flames_;
};
