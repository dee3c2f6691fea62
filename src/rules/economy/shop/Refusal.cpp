#include "rules/economy/shop/Refusal.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/FloatingTip.h"
#include "app/ui/Texts.h"
#include "core/PanelName.h"
#include "rules/economy/Room.h"

namespace {

bool IsTooMuch(const GetRewardItem& piece) {
    const auto type = MemberOf<ItemType>(piece.id);
    return (type == ItemType::Power || type == ItemType::Ticket) && RoomFor(*type) < piece.getCount;
}

} // namespace

bool HasRoomFor(const RewardList& goods) { return std::ranges::none_of(goods, IsTooMuch); }

bool RefusesGoods(const RewardList& goods) {
    const auto refused = std::ranges::find_if(goods, IsTooMuch);
    if (refused == goods.end())
        return false;
    const ItemType type = *MemberOf<ItemType>(refused->id);
    if (ui::Group* bar = FairyUIManager::Instance()->GetPanelObj(PanelName::ZhuangtaiWindow))
        ShowFloatingTip(*bar, type == ItemType::Power && RoomFor(type) == 0 ? Texts::Say("PowerMax_key")
                                                                            : SayMost(type));
    return true;
}
