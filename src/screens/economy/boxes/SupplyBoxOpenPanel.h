#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Boxes.h"
#include "screens/economy/boxes/BoxPrize.h"
#include "screens/economy/boxes/BoxViews.h"

/// A box drops, shakes and lets out its prizes one by one; then it offers the next. Takes a GetrewardItem,
/// whose prizes are the player's already. No button shows until the last one stands.
class SupplyBoxOpenPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override { ShowBox(PayloadOrDefault<GetrewardItem>()); }
    const FieldList& Fields() const override;

private:
    void ShowBox(GetrewardItem opened);
    void ShakeBox();
    void OpenBox();
    glm::vec2 PlaceOfCard(std::size_t index, glm::vec2 size) const;
    void Reveal(std::size_t index);
    void OpenBOXCompleteCallback();
    void OpenAnother();

    Ref<ui::Loader> Box;
    Ref<ui::Holder> Ggraph_effect;
    Ref<ui::Group> list_reward;
    Ref<ui::Object> btn_quit;
    BoxButton btn_open, btn_ten;
    Ref<ui::Controller> state, offer;
    Ref<ui::Transition> flash;

    GetrewardItem item;
    std::vector<BoxPrize> cards_;
};
