#pragma once

#include "app/Reward.h"
#include "core/TSingleton.h"
#include "data/records/ArsenalRecords.h"
#include "data/saves/ISaveAble.h"
#include "engine/base/Curve.h"
#include "rules/arsenal/WeaponData.h"

#include <functional>

namespace picture {
class Drawable;
}

/// The weapons of the player: which there are, which are owned, which one is taken along, and how good their
/// parts are. Its values stand in content/templates/managers/. Before Init there are no weapons.
class WeaponManager : public TSingleton<WeaponManager>, public ISaveAble<WeaponDatas> {
public:
    static constexpr int MAX_LEVEL = ComponentData::MAX_LEVEL;
    using Weapon = std::shared_ptr<WeaponData>;
    using Id = std::string_view;

    /// Once, after all records were loaded.
    void Init();

    const std::vector<Weapon>& All() const { return weapons_; }
    const WeaponEntity* GetWeaponEntity(Id id) const;
    bool CheckWeaponExsist(Id id) const { return GetWeaponEntity(id) != nullptr; }
    Weapon GetWeaponData(Id id) const;              ///< null when there is no such weapon
    static Weapon InitWeaponData(Id id, int level); ///< lent, all parts at that level; null as above
    static std::string GetWeaponName(Id id);        ///< these three are empty when there is none
    static std::string GetWeaponIcon(Id id);        ///< address of its picture
    static std::string GetWeaponRewardIcon(Id id);
    static int GetWeaponLevel(Id id);       ///< the chapter that allows it
    static WeaponType GetWeaponType(Id id); ///< also 3, for the camera
    static WeaponClassify GetWeaponClassify(Id id);
    std::vector<std::string> GetWeaponsBundleList() const;
    std::string GetHasMaxWeapon() const; ///< the last rifle of the table that is owned; empty without one
    std::string RandomRPG() const;       ///< any special weapon

    // The one that is taken along.
    const std::string& GetCurWeaponID() const { return curWeaponID_; }
    const Weapon& GetCurWeaponData() const { return curWeaponData_; }
    void SetCurWeaponData(Weapon weapon) { curWeaponData_ = std::move(weapon); } ///< lent: nothing is saved
    const WeaponEntity* GetCurWeaponEntity() const { return curWeaponData_->weaponEntity; }
    const WeaponProperty& GetCurWeaponProperty() const { return curWeaponData_->weaponProperty; }
    const UpgradeData& GetCurUpgradeData() const { return *curWeaponData_->upgradeData; }
    WeaponClassify GetCurWeaponClassify() const { return curClassify_; }
    int GetCurDamage() const { return static_cast<int>(GetCurWeaponProperty().damage); }
    bool CheckWeaponSpecial() const;
    bool CheckWeaponRPG() const { return curClassify_ == WeaponClassify::Rpg; }
    static float GetHeadDamageBuff(); ///< percent more for a head; only in agent runs
    /// Demands of a level that do not count for a weapon: tier, damage, range, zoom, clip.
    static std::array<bool, 5> GetFreeCheck(const WeaponEntity& weapon);
    void SelectWeapon(Id id); ///< owned or not

    bool CheckWeaponUnlock(Id id) const;
    void UnlockWeapon(Id id);                     ///< costs nothing
    GetRewardItem ReturnWeaponPrice(Id id) const; ///< what comes in its place for who owns it already
    void UpgradeMaxlevel(Id id);

    /// Lets a model glow for a moment. Nothing happens, not even the callback, when it shows nothing.
    void PlayUpgradeFeedback(SceneObject& object, std::function<void()> callback);

    // Offers.
    std::string pushWeaponID;           ///< of the day
    bool PushWeapon = false;            ///< it was shown since the game began
    void ShowChapterWeaponGift() const; ///< a rifle of the chapter for less, when one is lacking
    bool HaveWeaponCanshow() const { return !ChapterOffers().empty(); }

    ComponentCategory selectUpgradeCom = ComponentCategory::none; ///< the part that a free upgrade is for

    // Authored.
    struct WeaponIcon {
        std::string snipericon, RPGicon;
        const FieldList& Fields() const;
    };
    std::vector<WeaponIcon> weaponIconList; ///< pictures of the parts, by ComponentCategory
    bool cameraKillBulletOld = true;        ///< the kill camera follows the old bullet
    bool applyRPGLock = false;              ///< launchers lock onto their target
    const FieldList& Fields() const override;

    void OnCreated() override;
    WeaponDatas Save() const override;
    void Load(const WeaponDatas* stored) override;

private:
    static bool IsSniper(Id id) { return GetWeaponType(id) == WeaponType::Sniper; }
    std::shared_ptr<UpgradeData> Record(Id id) const;
    void ArsenalPanelGetWeapon_Daily();
    void FollowClock();
    std::vector<Weapon> ChapterOffers() const;
    Routine DoUpgradeFeedback(Ref<picture::Drawable> model);

    std::vector<Weapon> weapons_;
    std::vector<std::shared_ptr<UpgradeData>> records_;
    std::string curWeaponID_;
    Weapon curWeaponData_;
    WeaponClassify curClassify_ = WeaponClassify::Sniper;
    std::string pushUpdatetime_; ///< the day of the offer

    std::function<void()> feedbackCallback_; ///< of the last glow

    // Authored: how strongly the glow lies over the model, from 0 to 1, and how often it fits into a second.
    glm::vec4 _upgradeFeedbackColor{1, 0.85f, 0.5f, 0.8f};
    Curve _upgradeFeedbackCurve;
    float _upgradeFeedbackSpeed = 2;
};
