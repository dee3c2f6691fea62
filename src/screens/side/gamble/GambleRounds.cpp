/*
 * Draws the current round, the rounds ahead and the last ones won into the fight panel's own UI.
 * Begin redraws without motion at each show, and GambleListAction leads to the same Refresh. Ring
 * and strip each keep the index of the node they start from; only an animated refresh moves it on,
 * after the nodes are written.
 */
#include "screens/side/gamble/GambleRounds.h"

#include "core/ModeNews.h"
#include "core/settings/ConstsHelper.h"
#include "screens/side/gamble/GambleFightPanel.h"
#include "screens/side/gamble/GambleScene.h"

FIELDS(GambleRounds, com_roundchoose, com_loopround, com_looppassround, btn_100roundtip)
FIELDS(GambleRounds::Current, gloader_di, text_roundnumber)

namespace {

int Round() { return GambleRules().Run().curGambleLevel; }

/// "loop_1" for the first.
void Play(ui::Group& nodes, const std::string& name, int index, bool animate) {
    auto& way = nodes.Get<ui::Transition>(name + std::to_string(index + 1));
    way.Play();
    if (!animate)
        way.Stop();
}

ui::Group& Node(ui::Group& nodes, int index) {
    return nodes.Get<ui::Group>("com_" + std::to_string(index + 1));
}

void ShowMarker(ui::Group& node, int round) {
    node.Get<ui::Loader>("gloader_di").SetIcon(GambleManager::GetGambleUrl(round));
}

} // namespace

void GambleRounds::OnCreated() {
    // The fields live in the panel's mainUI and are bound before the notification can call
    // Refresh.
    ui::Bind(*Object().Get<GambleFightPanel>()->mainUI, *this);
    Listen(EngineNotifications::GambleListAction, &GambleRounds::Refresh);
}

void GambleRounds::Begin() { Refresh(false); }

void GambleRounds::Refresh(bool animate) {
    ShowCurrent(animate);
    ShowRing(animate);
    ShowStrip(animate);
}

void GambleRounds::WriteCurrent() {
    btn_100roundtip->Get<ui::Text>("goal").SetText(std::to_string(Round()) + "/" +
                                                   std::to_string(ConstsHelper::GambleMaxChapter));
    com_roundchoose.text_roundnumber->SetText(Round());
    com_roundchoose.gloader_di->SetIcon(GambleManager::GetGambleUrl(Round()));
}

void GambleRounds::ShowCurrent(bool animate) {
    constexpr float seconds = 0.4f, large = 1.5f;
    ui::Text& number = *com_roundchoose.text_roundnumber;
    // A tween still running would work against the new one, or leave the number at a size between
    // 1 and 1.5 when nothing is animated.
    ui::Tween::StopAll(number);
    if (!animate) {
        number.SetScale(1);
        return WriteCurrent();
    }
    // The number changes at its largest, after 0.4 s, and is back at size 1 after about 0.8 s.
    number.ScaleTo(glm::vec2(large), seconds).OnEnd({this, [this, &number] {
                                                         WriteCurrent();
                                                         number.ScaleTo(glm::vec2(1), seconds);
                                                     }});
}

void GambleRounds::ShowRing(bool animate) {
    Play(*com_loopround, "loop_", levelPassAni, animate);
    for (int index = 0; index < NodeCount; ++index) {
        // Adding NodeCount keeps the remainder from going negative. In round 9 with levelPassAni
        // 2, node 2 shows 9, node 3 shows 10 and node 1 shows 14.
        const int round = Round() + (index - levelPassAni + NodeCount) % NodeCount;
        ui::Group& node = Node(*com_loopround, index);
        node.Get<ui::Text>("text_roundnumber").SetText(round);
        ShowMarker(node, round);
        node.SetVisible(round <= ConstsHelper::GambleMaxChapter);
    }
    if (animate)
        levelPassAni = (levelPassAni + 1) % NodeCount;
}

void GambleRounds::ShowStrip(bool animate) {
    const int won = Round() - 1;
    com_looppassround->SetVisible(won > 0);
    if (won <= 0)
        return;
    const bool isFull = won >= NodeCount;
    Play(*com_looppassround, isFull ? "loop_" : "firstloop_", isFull ? passRoundIndex : won - 1, animate);
    // On a full strip with 8 won and passRoundIndex 2, node 2 gets round 3 and node 1 gets round
    // 8. The 5 is NodeCount - 1 and must change with it.
    for (int index = 0; index < NodeCount; ++index)
        ShowMarker(Node(*com_looppassround, index),
                   isFull ? won - 5 + (index - passRoundIndex + NodeCount) % NodeCount : index + 1);
    if (animate && isFull)
        passRoundIndex = (passRoundIndex + 1) % NodeCount;
}
