/*
 * Shows a piece that the player owns, and lets him wear it or pay for its next level.
 * DoShowAnimation stores the payload first, since each drawing step reads Item.id, and then
 * Refresh draws the level, the attributes, the suit and the costs. The same Refresh answers gear
 * and item events and a change of language, so it must bear being called at any moment. Upgrade
 * hands the level-up to the payment as a callback and leaves the new numbers to those events.
 */
#include "screens/arsenal/gear/EquipmentUpgradeWinow.h"

#include "app/ui/Texts.h"
#include "core/HouseNews.h"
#include "data/rows/Arsenal.h"
#include "engine/ui/Root.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/gear/PowerBlock.h"
#include "screens/common/purse/Price.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(EquipmentUpgradeWinow, btn_item, text_name, btn_close, btn_equip, btn_upgrade, text_about, text_ce_num,
       text_up, text_lv_num, list_upgrade, list_extra, list_cost, com_suitbonus, gloader_equiptype,
       text_suitnumber, text_suitdesc, state, way, suit, paid, upgrade, diamonds)
FIELDS(EquipmentUpgradeWinow::AttributeLine, icon, upgrade, title, text_num, text_nextnum, text_lv, state,
       where)
FIELDS(EquipmentUpgradeWinow::CostLine, icon, title)

namespace {

// Asked both when the page is drawn and when the button is clicked, so the two cannot follow
// different rules.
bool MayUpgradeGear() { return MissionsManager::Instance()->CheckMissionPass("Main_01_01"); }

} // namespace

void EquipmentUpgradeWinow::OnAddEvent() {
    OnClick(btn_close, &EquipmentUpgradeWinow::Close, UISound::Cancel);
    OnClick(btn_equip, &EquipmentUpgradeWinow::Wear);
    OnClick(btn_upgrade, &EquipmentUpgradeWinow::Upgrade);
    Listen(EngineNotifications::EquipmentCallback, &EquipmentUpgradeWinow::Refresh);
    Listen(EngineNotifications::ItemChanged, &EquipmentUpgradeWinow::RefreshCurr);
}

void EquipmentUpgradeWinow::DoShowAnimation() {
    Item = PayloadOrDefault<EqupmentItem>();
    // Set at once, so that the count in ShowLevel starts from this piece's own power and not from
    // the number left by the piece shown before.
    text_ce_num->SetText(EquipmentManager::Instance()->GetEquipFightPower(Item.id));
    Refresh();
    if (Item.Guid)
        GuidManager::Instance()->ShowGuidPanel_New(btn_equip);
}

void EquipmentUpgradeWinow::Refresh() {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    // Nothing is drawn for an id without an entity. ShowLevel dereferences the entity with no
    // check of its own, so this test has to stay ahead of it.
    if (!gear.GetEntity(Item.id))
        return;
    text_name->SetText(GearLooks::GetEQName(Item.id));
    text_about->SetText(GearLooks::GetEQDesc(Item.id));
    btn_item.ShowPiece(Item.id);
    btn_equip->SetTextId(Item.IsBeWear ? "armory_equiped" : "equip_equipbutton");
    btn_equip->SetEnabled(!Item.IsBeWear);
    ShowLevel();
    ShowAttributes();
    ShowSuitBonus();
    ShowCosts();
}

void EquipmentUpgradeWinow::ShowLevel() {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    const bool isHighest = gear.IsMaxLevel(Item.id);
    // The highest level is tested first, so a piece that is fully upgraded shows that page even
    // while upgrades are locked.
    state->Turn(isHighest ? "highest" : MayUpgradeGear() ? "open" : "locked");
    // Joins two facts into one page name: a worn piece below its top level gives "worn", a spare
    // one at the top gives "spareHighest". The controller needs a page for each of the four.
    way->Turn(std::string(Item.IsBeWear ? "worn" : "spare") + (isHighest ? "Highest" : ""));
    // Stays enabled while upgrades are locked, so that a click can be answered with the tip in
    // Upgrade.
    btn_upgrade->SetEnabled(!isHighest);
    text_lv_num->SetText(std::to_string(gear.GetDataLevel(Item.id)) + "/" +
                         std::to_string(gear.GetMaxLevel(Item.id)));
    text_up->SetText("+" + std::to_string(gear.GetEntity(Item.id)->everCapacity));
    // Waits 0.65 s and runs for 0.35 s, so the new number stands one second after the call.
    CountTo(*text_ce_num, gear.GetEquipFightPower(Item.id), 0.35f, 0.65f);
}

void EquipmentUpgradeWinow::AttributeLine::Show(AttributeprimeType type, float value) const {
    icon->SetIcon(GearLooks::GetPrimeUrl(type));
    title->SetText(GearLooks::GetPrimeUrlDesc(type));
    text_num->SetText(GearLooks::PrimeDescGet(value, type));
    where->Turn(CountsEverywhere(type) ? "everywhere" : "duels");
}

void EquipmentUpgradeWinow::ShowAttributes() {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    // Whether the level is the highest is worked out once and captured, as it is the same for each
    // line.
    list_upgrade.Fill(
        gear.GetEquiment_Allproperty_List(Item.id),
        [isHighest = gear.IsMaxLevel(Item.id)](const AttributeLine& line, const propertyStr& attribute) {
            line.Show(attribute.type, attribute.nowPrime);
            line.state->Turn(isHighest ? "highest" : "own");
            line.text_nextnum->SetText(GearLooks::PrimeDescGet(attribute.Nextperme, attribute.type));
        });
    list_extra.Fill(gear.GetExtraPrime(Item.id),
                    [level = gear.GetDataLevel(Item.id)](const AttributeLine& line, const ExtraPrime& extra) {
                        line.Show(extra.type, extra.value);
                        // Reaching the level is enough: at level 10 an extra for level 10 is
                        // "reached", one for level 15 is "waiting".
                        line.state->Turn(level >= extra.level ? "reached" : "waiting");
                        line.text_lv->SetText(Texts::Say("equip_level") + " " + std::to_string(extra.level));
                    });
}

void EquipmentUpgradeWinow::ShowSuitBonus() {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    com_suitbonus->SetVisible(gear.CheckEquipSeries(Item.id));
    gloader_equiptype->SetIcon(GearLooks::GetEquipSuitUrl(Item.id));
    suit->Turn(gear.CheckEquipSuitIsTrue(Item.id) ? "whole" : "partly");
    // The whole is written as a fixed 4, so three pieces read "(3/4)".
    text_suitnumber->SetText("(" + std::to_string(gear.CheckNowhaveSertype(Item.id)) + "/4)");
    text_suitdesc->SetText(GearLooks::GetSuitEquipDesc(Item.id));
}

void EquipmentUpgradeWinow::ShowCosts() {
    const GearPrice price = EquipmentManager::Instance()->GetUpgradePrice(Item.id);
    ShowPrice(*diamonds, ItemType::Diamond, price.diamond);
    paid->Turn(price.diamond > 0 ? "diamonds" : "tokens");
    std::vector<CostUPgrade> costs{{ItemType::Diamond, price.diamond}, {ItemType::Token, price.token}};
    // A currency that is not asked for gets no line: 0 diamonds and 200 tokens leave a single line
    // for tokens.
    std::erase_if(costs, [](const CostUPgrade& cost) { return cost.costnum == 0; });
    list_cost.Fill(costs, [](const CostLine& line, const CostUPgrade& cost) {
        const int held = ItemManager::Instance()->GetItem(cost.coseType);
        line.icon->SetIcon(ItemManager::GetItemAniURL(NameOf(cost.coseType)));
        // Compares strictly, so holding exactly the cost is not marked: 200/200 keeps the plain
        // colour, 199/200 turns to the warning one.
        line.title->SetText((held < cost.costnum ? "[color=#f54616]" : "[color=#fefefe]") +
                            std::to_string(held) + "/" + std::to_string(cost.costnum) + "[/color]");
    });
}

void EquipmentUpgradeWinow::Wear() {
    // The guide may have led to this button, so its hand is taken away before the window hides.
    GuidManager::Instance()->HideGuidPanel_New();
    EquipmentManager::Instance()->SetChange(Item.id);
    HideCurPanel();
}

void EquipmentUpgradeWinow::Upgrade() {
    if (!MayUpgradeGear())
        return ShowTip(Texts::Say("equipup_lockedtip"));
    // Read anew at the click, so the payment uses the price of the piece's present level.
    const GearPrice price = EquipmentManager::Instance()->GetUpgradePrice(Item.id);
    if (ItemManager::Instance()->CostTwo(
            ItemType::Diamond, ItemType::Token, price.diamond, price.token, CostType::EquipmentUpgrade,
            [id = Item.id] { EquipmentManager::Instance()->UpgradeEquipment(id); }, {},
            {GearLooks::GetEQName(Item.id), price.isFirstInDiamonds})) {
        // Reached when CostTwo returns true; otherwise the button and the animation are left
        // alone.
        ui::Root::Current().Renew(*btn_upgrade);
        upgrade->Play();
    }
}

void EquipmentUpgradeWinow::Close() {
    // Raised on each close by this button, whether or not a level was bought.
    EngineNotifications::RaiseEquipment();
    HideCurPanel();
}
