/*
 * Sells entries for candy and remembers per entry how often it was bought and whether its choice
 * is claimed. Load gives every table row a state, which the other methods look up by id. Buy
 * counts a purchase and hands out a plain entry at once; an entry with a RewardType is a choice,
 * which gives nothing until it is bought out and Claim grants the picked piece. Both raise the
 * shop's notification after the state has changed, so listeners read the new numbers.
 */
#include "rules/economy/shop/SugarShopMgr.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Shops.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "data/rows/Economy.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/Exchange.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/Refusal.h"
#include "rules/services/QVSDKManager.h"

void SugarShopMgr::Load(const SugarShopDatas* stored) {
    data_ = stored ? *stored : SugarShopDatas();
    // The size before the loop tells whether rows were added; a record that already knows them all
    // is not written again. States whose row has left the table are kept.
    const std::size_t known = data_.sugarDataslist.size();
    for (const SugarShopEntity& row : ConfigManager::Instance()->lstSugarShopEntity)
        if (!Find(row.id))
            data_.sugarDataslist.push_back({.id = row.id});
    if (!stored || data_.sugarDataslist.size() > known)
        SaveManager::Instance()->Save(*this);
}

const SugarShopData* SugarShopMgr::Find(std::string_view id) const {
    // The result points into the vector, so it must not be kept across a Load, which replaces and
    // extends the list.
    const auto found = std::ranges::find(data_.sugarDataslist, id, &SugarShopData::id);
    return found == data_.sugarDataslist.end() ? nullptr : &*found;
}

std::vector<const SugarShopEntity*> SugarShopMgr::Shoplist() const {
    std::vector<const SugarShopEntity*> rows;
    for (const SugarShopEntity& row : ConfigManager::Instance()->lstSugarShopEntity)
        rows.push_back(&row);
    std::ranges::sort(rows, [&](auto* first, auto* second) { return CompareSugarShop(*first, *second); });
    return rows;
}

bool SugarShopMgr::CompareSugarShop(const SugarShopEntity& first, const SugarShopEntity& second) const {
    // Tuples compare from left to right, and false sorts before true. An open choice 7 gives (0,
    // false, 7), a plain entry 3 on sale (1, false, 3) and a bought-out plain entry 2 (1, true,
    // 2), so they show as 7, 3, 2. Ids are compared as numbers, which puts 9 before 10.
    const auto place = [&](const SugarShopEntity& row) {
        const int shelf = !row.RewardType ? 1 : GetDataIsGet(row) ? 2 : 0;
        return std::tuple(shelf, !CanBuy(row), GameUtil::ToInt(row.id));
    };
    return place(first) < place(second);
}

int SugarShopMgr::GetDataPrice(const SugarShopEntity& entity) const {
    if (!entity.PriceAdd)
        return GameUtil::ToInt(entity.getPrice);
    const SugarShopData* state = Find(entity.id);
    if (!state)
        return 0;
    const auto steps = GameUtil::ToListString(entity.getPrice, '|');
    // The number of purchases picks the step. With "10|20|30" the first purchase costs 10 and the
    // third 30; after five, min(5, 2) still gives 30.
    return GameUtil::ToInt(steps[std::min(static_cast<std::size_t>(state->Gettime), steps.size() - 1)]);
}

std::string SugarShopMgr::GetTitleDesc(const SugarShopEntity& entity) {
    // The title is filled with the third part of the code, or with nothing when there are fewer
    // parts.
    const auto words = GameUtil::ToListString(entity.rewardCode, '_');
    return Texts::Say(entity.title, {words.size() > 2 ? words[2] : ""});
}

std::string SugarShopMgr::GetLastTime(const SugarShopEntity& entity) const {
    const SugarShopData* state = Find(entity.id);
    return state ? std::to_string(entity.getTime - state->Gettime) : "";
}

bool SugarShopMgr::CheckStoreDataHaveTime(const SugarShopEntity& entity) const {
    const SugarShopData* state = Find(entity.id);
    // -1 means no limit and needs no state. With a limit of 3, two purchases leave one more, and
    // three leave none.
    return entity.getTime == -1 || (state && state->Gettime < entity.getTime);
}

bool SugarShopMgr::IsOwned(const SugarShopEntity& entity) {
    return !entity.RewardType && Exchange::IsOwnedWhole(entity.rewardCode);
}

bool SugarShopMgr::GetDataIsGet(const SugarShopEntity& entity) const { return CheckGet(entity.id); }

bool SugarShopMgr::CheckGet(std::string_view id) const {
    const SugarShopData* state = Find(id);
    return state && state->Get;
}

void SugarShopMgr::AddEntity(std::string_view id) {
    // An unknown id counts nothing, as no state is created here.
    for (SugarShopData& state : data_.sugarDataslist)
        if (state.id == id)
            ++state.Gettime;
    SaveManager::Instance()->Save(*this);
}

void SugarShopMgr::ChangeGet(std::string_view id) {
    for (SugarShopData& state : data_.sugarDataslist)
        if (state.id == id)
            state.Get = true;
    SaveManager::Instance()->Save(*this);
}

void SugarShopMgr::CheckRewardTurn(const SugarShopEntity& entity) {
    if (!RefusesGoods(entity.rewardCode))
        FairyUIManager::Instance()->ShowPanelNew(PanelName::SugarShopBuyTipWindow,
                                                 SugarShopBuyTipWindowItem{&entity});
}

void SugarShopMgr::AskForChoice(const SugarShopEntity& entity) {
    FairyUIManager::Instance()->ShowPanelNew(PanelName::EquipChooseWindow,
                                             SugarShopBuyTipWindowItem{&entity});
}

bool SugarShopMgr::Buy(const SugarShopEntity& entity, int price) {
    ItemManager& items = *ItemManager::Instance();
    // CanBuy comes first, so an entry that is bought out or owned never reaches the payment. The
    // callback captures by reference and therefore has to run before Buy returns.
    return CanBuy(entity) && items.Cost(ItemType::Candy, price, [&] {
        if (!entity.RewardType)
            items.AddAllReward(entity.rewardCode, true);
        AddEntity(entity.id);
        EngineNotifications::RaiseSugarShopAction();
        QVSDKManager::Instance()->SendStreamEvent(StreamEventType::SugarShop, entity.id);
    });
}

bool SugarShopMgr::AwaitsChoice(const SugarShopEntity& entity) const {
    // A choice with a limit of 5 awaits its piece from the fifth purchase until the claim. One
    // without a limit never does, as it is never bought out.
    return entity.RewardType && !CheckStoreDataHaveTime(entity) && !GetDataIsGet(entity);
}

void SugarShopMgr::Claim(const SugarShopEntity& entity, const std::string& piece) {
    // This also stops a second claim: ChangeGet sets the mark that makes AwaitsChoice false.
    if (!AwaitsChoice(entity))
        return;
    // Lives until the end of the method, so that it spans both the grant and the mark.
    const Preferences::OneFlush together;
    ItemManager::Instance()->AddAllReward({{GetRewardType::Equipment, piece, 1}}, true);
    ChangeGet(entity.id);
    EngineNotifications::RaiseSugarShopAction();
}
