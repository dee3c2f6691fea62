/*
 * Plays the opening of a box as a chain of callbacks: ShowBox drops it, the end of the fall starts
 * ShakeBox, the end of the shaking starts OpenBox, and Reveal goes through the cards until
 * OpenBOXCompleteCallback offers another box. `item` holds the opened box for the whole chain and
 * gives the next order its type and size. OpenAnother enters the chain again at ShowBox.
 */
#include "screens/economy/boxes/SupplyBoxOpenPanel.h"

#include "app/audio/AudioManager.h"
#include "core/HouseNews.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/BoxOrder.h"
#include "screens/arsenal/showing/WeaponView.h"

FIELDS(SupplyBoxOpenPanel, Box, Ggraph_effect, list_reward, btn_quit, btn_open, btn_ten, state, offer, flash)

namespace {

constexpr float SecondsOfFall = 0.8f, MetresOfBoxLight = 4;
constexpr std::size_t CardsInARow = 5;
constexpr glm::vec2 GapOfCards{24, 16};

} // namespace

void SupplyBoxOpenPanel::OnAddEvent() {
    const auto quit = [this] {
        EngineNotifications::RaiseGetTreasure();
        HideCurPanel();
    };
    OnDecision(btn_quit, quit, UISound::Cancel);
    OnDecision(btn_open.self, &SupplyBoxOpenPanel::OpenAnother);
    OnDecision(btn_ten.self, &SupplyBoxOpenPanel::OpenAnother);
}

void SupplyBoxOpenPanel::ShowBox(GetrewardItem opened) {
    item = std::move(opened);
    state->Turn("box");
    offer->Turn("none");
    // OpenBox appends to cards_ and takes each card's place from its size, so the cards of the
    // last box must be gone by then or they would shift the new ones.
    for (const BoxPrize& card : std::exchange(cards_, {}))
        card.self->Free();
    Ggraph_effect->SetVisible(false);
    if (SceneObject* light = Ggraph_effect->Held())
        light->DestroyNow();
    Ggraph_effect->height = MetresOfBoxLight;
    HoldEffect(*Ggraph_effect, "particles/UI/" + BoxManager::GETLZPath(item.ItemList));

    CreateBox(*Box, item.type == GetTreasureType::NormalTreasure ? "blue" : "gold")
        .Get<ui::Transition>("open")
        .Play();
    AudioManager::Instance()->PlaySound(UISound::BoxOpen);
    // It starts 1.1 screen heights above its resting place at {0, 0}: with a root 1000 high it
    // falls from y = -1100.
    Box->SetY(-1.1f * ui::rootSize.y);
    Box->MoveTo({0, 0}, SecondsOfFall)
        .With(ui::Ease::ElasticInOut)
        .OnEnd({this, &SupplyBoxOpenPanel::ShakeBox});
}

void SupplyBoxOpenPanel::ShakeBox() {
    Box->Content().Get<ui::Transition>("open2").Play({this, &SupplyBoxOpenPanel::OpenBox});
    AfterRealSeconds(BoxManager::Instance()->openBoxShowTime, [this] { Ggraph_effect->SetVisible(true); });
}

void SupplyBoxOpenPanel::OpenBox() {
    state->Turn("prizes");
    Ggraph_effect->SetVisible(false);
    flash->Play();
    for (const ItemSnatch& prize : item.ItemList) {
        // The reference holds only until the next emplace_back, which may move the cards. Later
        // steps therefore reach a card by its index.
        BoxPrize& card = cards_.emplace_back(ui::AddView<BoxPrize>(*list_reward));
        card.self->SetPosition(PlaceOfCard(cards_.size() - 1, card.self->Size()));
        card.Prepare(prize);
    }
    Reveal(0);
}

/// In rows about the middle.
glm::vec2 SupplyBoxOpenPanel::PlaceOfCard(std::size_t index, glm::vec2 size) const {
    // Ten prizes make a grid of 5 by 2. With cards of 100 by 150 a step is 124 by 166, and the
    // block is 620 - 24 = 596 wide, since no gap follows the last column. Index 7 stands in column
    // 2 of row 1, both counted from 0. A short last row starts at the left edge of the block.
    const std::size_t count = item.ItemList.size();
    const glm::vec2 grid(std::min(count, CardsInARow), (count + CardsInARow - 1) / CardsInARow);
    const glm::vec2 step = size + GapOfCards;
    return (list_reward->Size() - grid * step + GapOfCards) / 2.f +
           glm::vec2(index % CardsInARow, index / CardsInARow) * step;
}

// Each card's callback asks for the next index. Past the last one, all conversions are shown
// together and the buttons appear; an empty prize list comes here at once.
void SupplyBoxOpenPanel::Reveal(std::size_t index) {
    if (index < cards_.size())
        return cards_[index].Reveal(list_reward->FromRoot(ui::rootSize / 2.f),
                                    WhileAlive([this, index] { Reveal(index + 1); }));
    for (const BoxPrize& card : cards_)
        card.ShowConversion();
    OpenBOXCompleteCallback();
}

void SupplyBoxOpenPanel::OpenBOXCompleteCallback() {
    offer->Turn(item.isten ? "ten" : "one");
    (item.isten ? btn_ten : btn_open).Show(BoxOrder::Of(item.type, item.isten));
    btn_ten.remain->SetVisible(false);
    UndoDecision();
}

// A failed order calls UndoDecision at once. A successful one leaves that to
// OpenBOXCompleteCallback, after the last card.
void SupplyBoxOpenPanel::OpenAnother() {
    if (auto opened = BoxOrder::Of(item.type, item.isten).Open())
        ShowBox(std::move(*opened));
    else
        UndoDecision();
}
