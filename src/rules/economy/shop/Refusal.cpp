/*
 * Tests whether a whole batch of goods fits, adding up energy first and tickets second, and picks
 * the first of them that does not. The silent question and the refusal with a tip share this test,
 * so they agree.
 */
#include "rules/economy/shop/Refusal.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/FloatingTip.h"
#include "app/ui/Texts.h"
#include "core/PanelName.h"
#include "rules/economy/Room.h"

namespace {

std::optional<ItemType> TooMuchOf(const RewardList& goods) {
    for (const ItemType type : {ItemType::Power, ItemType::Ticket}) {
        std::int64_t count = 0;
        for (const GetRewardItem& piece : goods)
            count += MemberOf<ItemType>(piece.id) == type ? piece.getCount : 0;
        // All pieces count together: two of 3 with room for 5 make 6 and are refused, while
        // exactly 5 passes.
        if (count > RoomFor(type))
            return type;
    }
    return {};
}

} // namespace

bool HasRoomFor(const RewardList& goods) { return !TooMuchOf(goods); }

bool RefusesGoods(const RewardList& goods) {
    const std::optional<ItemType> type = TooMuchOf(goods);
    if (!type)
        return false;
    if (ui::Group* bar = FairyUIManager::Instance()->GetPanelObj(PanelName::ZhuangtaiWindow))
        ShowFloatingTip(*bar, type == ItemType::Power && RoomFor(*type) == 0 ? Texts::Say("PowerMax_key")
                                                                             : SayMost(*type));
    return true;
}
