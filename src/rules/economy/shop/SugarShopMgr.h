#pragma once

#include "core/TSingleton.h"
#include "data/records/EconomyRecords.h"
#include "data/saves/ISaveAble.h"

struct SugarShopEntity;

/// The candy shop: how often each entry was bought, and whether the suit piece of a choice is claimed.
/// Nothing is ever reset, and every change is saved at once.
class SugarShopMgr : public TSingleton<SugarShopMgr>, public ISaveAble<SugarShopDatas> {
public:
    static constexpr const char* SuitPiece = "12"; ///< a choice is among the pieces of its suit

    /// All entries as the shop shows them: open choices, plain entries, claimed choices; within each, what
    /// can be bought first, then by number.
    std::vector<const SugarShopEntity*> Shoplist() const;

    int GetDataPrice(const SugarShopEntity& entity) const; ///< a stepped price stays on its last step
    static std::string GetTitleDesc(const SugarShopEntity& entity);
    std::string GetLastTime(const SugarShopEntity& entity) const; ///< purchases left; below 0 without a limit
    bool CheckStoreDataHaveTime(const SugarShopEntity& entity) const;
    static bool IsOwned(const SugarShopEntity& entity); ///< all that it holds, a choice never
    bool CanBuy(const SugarShopEntity& entity) const {
        return CheckStoreDataHaveTime(entity) && !IsOwned(entity);
    }
    bool GetDataIsGet(const SugarShopEntity& entity) const;
    bool CheckGet(std::string_view id) const;

    void AddEntity(std::string_view id);                        ///< counts a purchase
    void ChangeGet(std::string_view id);                        ///< marks a choice as claimed
    static void CheckRewardTurn(const SugarShopEntity& entity); ///< asks the player whether he buys it
    static void AskForChoice(const SugarShopEntity& entity);    ///< and which piece he takes

    /// Takes the candy, counts the purchase and grants a plain entry; a choice then awaits its claim. False,
    /// and nothing happens, with too little candy or when it cannot be bought.
    bool Buy(const SugarShopEntity& entity, int price);
    bool AwaitsChoice(const SugarShopEntity& entity) const; ///< bought out, and its piece not yet claimed
    /// Grants the piece of an entry that awaits it, or its worth when the player has it already.
    void Claim(const SugarShopEntity& entity, const std::string& piece);

    SugarShopDatas Save() const override { return data_; }
    void Load(const SugarShopDatas* stored) override;

private:
    const SugarShopData* Find(std::string_view id) const;
    bool CompareSugarShop(const SugarShopEntity& first, const SugarShopEntity& second) const;

    SugarShopDatas data_;
};
