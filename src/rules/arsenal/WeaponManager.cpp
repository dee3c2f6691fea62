/*
 * Keeps the player's weapons in two layers: records_ holds what is saved, and weapons_ joins each
 * record with its table row. Load fills the records and gives every row one; Init then builds the
 * weapons on the same records, so it must come later. A change made through a weapon thus shows in
 * its record, and Save copies the records out. The selected weapon is kept as an id that is saved
 * and as a pointer that may also be lent. Lookups of names, pictures and types go straight to the
 * table and need no weapons.
 */
#include "rules/arsenal/WeaponManager.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Progress.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/picture/things/Drawable.h"
#include "rules/arsenal/dealing/WeaponTrials.h"

namespace {

// Taken along when there is no save, or when the saved weapon is no longer in the table.
constexpr std::string_view FirstWeapon = "117";
constexpr std::string_view AlwaysOwned = "103";

const WeaponEntity* RowOf(std::string_view id) { return ConfigManager::Instance()->GetWeaponEntity(id); }
std::string PictureOf(const std::string& name) { return "GunImage/" + name; }

// Saved levels are used as indexes into the steps of a part, so a negative one must not get
// through. The muffler knows only 0 and 1.
UpgradeData WithinBounds(UpgradeData weapon) {
    for (const auto part : RaisedParts)
        weapon.*part = std::clamp(weapon.*part, 0, WeaponManager::MAX_LEVEL);
    weapon.mufflerLevel = std::clamp(weapon.mufflerLevel, 0, 1);
    return weapon;
}

} // namespace

FIELDS(WeaponManager::WeaponIcon, snipericon, RPGicon)
FIELDS(WeaponManager, weaponIconList, cameraKillBulletOld, applyRPGLock, _upgradeFeedbackColor,
       _upgradeFeedbackCurve, _upgradeFeedbackSpeed)

void WeaponManager::OnCreated() {
    // Only fills in for a curve without keys; an authored one stays as it is.
    if (_upgradeFeedbackCurve.keys.empty())
        _upgradeFeedbackCurve = Curve::Straight(0, 1, 1, 0);
}

// With null there is no save, and the player starts with the first weapon and fresh records.
void WeaponManager::Load(const WeaponDatas* stored) {
    curWeaponID_ = FirstWeapon;
    if (stored) {
        curWeaponID_ = stored->curWeaponID;
        pushWeaponID = stored->pushWeaponID;
        pushUpdatetime_ = stored->pushUpdatetime;
        // An empty list in the save leaves the records that are already there.
        if (!stored->lstUpgradeData.empty())
            records_.clear();
        // If an id is stored twice, the first record counts.
        for (const UpgradeData& record : stored->lstUpgradeData)
            if (!Record(record.id))
                records_.push_back(std::make_shared<UpgradeData>(WithinBounds(record)));
    }
    // Weapons added to the table since the last save get a fresh record. After this loop every row
    // has one, which Init relies on.
    for (const WeaponEntity& row : ConfigManager::Instance()->lstWeaponEntity)
        if (!Record(row.id))
            records_.push_back(std::make_shared<UpgradeData>(row.id));
    // This weapon has its scope at the top from the start, in an old save as in a new one.
    if (const auto sling = Record("205"))
        sling->scopeLevel = std::max(sling->scopeLevel, MAX_LEVEL);
    SaveManager::Instance()->Save(*this);
}

// The records are copied by value, so later upgrades do not alter what was handed out.
WeaponDatas WeaponManager::Save() const {
    WeaponDatas datas{curWeaponID_, {}, pushWeaponID, pushUpdatetime_};
    for (const auto& record : records_)
        datas.lstUpgradeData.push_back(*record);
    return datas;
}

std::shared_ptr<UpgradeData> WeaponManager::Record(Id id) const {
    const auto record = std::ranges::find(records_, id, &UpgradeData::id);
    return record == records_.end() ? nullptr : *record;
}

// Must run only once, as a second call would append every weapon again. The list comes first
// because unlocking, selecting and the daily offer all search it.
void WeaponManager::Init() {
    for (const WeaponEntity& row : ConfigManager::Instance()->lstWeaponEntity)
        weapons_.push_back(std::make_shared<WeaponData>(row, Record(row.id)));
    if (!CheckWeaponUnlock(AlwaysOwned))
        UnlockWeapon(AlwaysOwned);
    SelectWeapon(CheckWeaponExsist(curWeaponID_) ? curWeaponID_ : std::string(FirstWeapon));
    WeaponTrials::Recover();
    ArsenalPanelGetWeapon_Daily();
    Listen(EngineNotifications::GotServerTime, &WeaponManager::FollowClock);
}

// The weapons correct their waits without saving, so one save follows for all of them.
void WeaponManager::FollowClock() {
    for (const Weapon& weapon : weapons_)
        weapon->FollowClock();
    SaveManager::Instance()->Save(*this);
}

const WeaponEntity* WeaponManager::GetWeaponEntity(Id id) const { return RowOf(id); }

WeaponManager::Weapon WeaponManager::GetWeaponData(Id id) const {
    const auto weapon = std::ranges::find(weapons_, id, &WeaponData::id);
    return weapon == weapons_.end() ? nullptr : *weapon;
}

// Gets a record of its own that is not in records_. Whatever happens to a lent weapon, Save does
// not see it.
WeaponManager::Weapon WeaponManager::InitWeaponData(Id id, int level) {
    const WeaponEntity* row = RowOf(id);
    return row ? std::make_shared<WeaponData>(*row, level) : nullptr;
}

std::string WeaponManager::GetWeaponName(Id id) {
    const WeaponEntity* row = RowOf(id);
    return row ? row->name : "";
}
std::string WeaponManager::GetWeaponIcon(Id id) {
    const WeaponEntity* row = RowOf(id);
    return row ? PictureOf(row->icon) : "";
}
std::string WeaponManager::GetWeaponRewardIcon(Id id) {
    const WeaponEntity* row = RowOf(id);
    return row ? PictureOf(row->getrewardIcon) : "";
}
int WeaponManager::GetWeaponLevel(Id id) {
    const WeaponEntity* row = RowOf(id);
    return row ? row->level : 1;
}
// The hundreds of the id are the type: "117" gives 1 and "205" gives 2. The cast also lets numbers
// through for which WeaponType has no name.
WeaponType WeaponManager::GetWeaponType(Id id) { return static_cast<WeaponType>(GameUtil::ToInt(id) / 100); }
// An unknown weapon, or a type that is not among the members, counts as a sniper rifle.
WeaponClassify WeaponManager::GetWeaponClassify(Id id) {
    const WeaponEntity* row = RowOf(id);
    return row ? MemberOf<WeaponClassify>(row->weaponType).value_or(WeaponClassify::Sniper)
               : WeaponClassify::Sniper;
}

// Each bundle is named once, in the order of the table, and only for weapons in use.
std::vector<std::string> WeaponManager::GetWeaponsBundleList() const {
    std::vector<std::string> bundles;
    for (const Weapon& weapon : weapons_)
        if (const WeaponEntity& row = *weapon->weaponEntity;
            row.use && std::ranges::find(bundles, row.bundleName) == bundles.end())
            bundles.push_back(row.bundleName);
    return bundles;
}

// The last match wins. This rests on weapons_ standing in table order, and no levels are compared.
std::string WeaponManager::GetHasMaxWeapon() const {
    std::string last;
    for (const Weapon& weapon : weapons_)
        if (weapon->IsUnlock() && IsSniper(weapon->id))
            last = weapon->id;
    return last;
}

std::string WeaponManager::RandomRPG() const {
    std::vector<std::string> special;
    for (const Weapon& weapon : weapons_)
        if (weapon->weaponEntity->use && GetWeaponType(weapon->id) == WeaponType::Special)
            special.push_back(weapon->id);
    return special.empty()
               ? ""
               : special[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(special.size())))];
}

// Goes by the selected id. A weapon lent through SetCurWeaponData does not change the answer.
bool WeaponManager::CheckWeaponSpecial() const { return GetWeaponType(curWeaponID_) == WeaponType::Special; }

std::array<bool, 5> WeaponManager::GetFreeCheck(const WeaponEntity& weapon) {
    std::array<bool, 5> free{};
    const std::string& excluded = weapon.excludeProperty;
    if (excluded.empty())
        return free;
    // The cell lists positions in the result: "0|2" frees tier and range. Numbers outside the five
    // are skipped; a negative one turns into a huge index and drops out as well.
    for (const std::string& stat : GameUtil::ToListString(excluded, '|'))
        if (const auto index = static_cast<std::size_t>(GameUtil::ToInt(stat)); index < free.size())
            free.at(index) = true;
    return free;
}

// An unknown id is logged and leaves the selection alone. Otherwise id, data and class change
// together before the event is raised, so listeners see one consistent weapon. This also ends the
// use of a lent one.
void WeaponManager::SelectWeapon(Id id) {
    const Weapon weapon = GetWeaponData(id);
    if (!weapon)
        return DebugUtil::LogError("there is no weapon " + std::string(id));
    curWeaponID_ = weapon->id;
    curWeaponData_ = weapon;
    curClassify_ = GetWeaponClassify(id);
    SaveManager::Instance()->Save(*this);
    EngineNotifications::RaiseWeaponEquiped();
}

// Asks the record and not the weapon, so it already answers between Load and Init.
bool WeaponManager::CheckWeaponUnlock(Id id) const {
    const auto record = Record(id);
    return record && record->isUnlock;
}

void WeaponManager::UnlockWeapon(Id id) {
    if (const Weapon weapon = GetWeaponData(id))
        weapon->Unlock();
    else if (const auto record = Record(id)) // other managers grant while they load, before Init
        record->isUnlock = true;
}

GetRewardItem WeaponManager::ReturnWeaponPrice(Id id) const {
    const auto [coin, diamond] = GetWeaponData(id)->GetUnlockPrice();
    // Six for every full ten: 1000 coins give 600, and 95 give 54. Below ten coins the result is
    // 0, and the diamonds are used instead.
    if (const int coins = coin / 10 * 6)
        return GetRewardItem::Of(ItemType::Coin, coins);
    return GetRewardItem::Of(ItemType::Diamond, diamond / 10 * 6);
}

void WeaponManager::UpgradeMaxlevel(Id id) {
    if (const Weapon weapon = GetWeaponData(id))
        weapon->UpgradeMaxlevel();
}

// There is room for one callback, so a new glow replaces the one that is still waiting.
void WeaponManager::PlayUpgradeFeedback(SceneObject& object, std::function<void()> callback) {
    picture::Drawable* model = object.Get<picture::Drawable>();
    if (!model)
        return;
    feedbackCallback_ = std::move(callback);
    Start(DoUpgradeFeedback(model));
}

Routine WeaponManager::DoUpgradeFeedback(Ref<picture::Drawable> model) {
    // Time runs from 0 to 1 whatever the frame rate; at speed 2 that takes half a second. The
    // speed must be above 0, or the loop never ends.
    for (float time = 0; time < 1;
         time += static_cast<float>(GetWorld().clock.delta) * _upgradeFeedbackSpeed) {
        // The model may vanish during the glow. The loop still runs to its end, so the callback
        // comes all the same.
        if (model)
            model->SetColour("_FresnerColor", _upgradeFeedbackColor * _upgradeFeedbackCurve.At(time));
        co_await NextFrame();
    }
    DebugUtil::LogTrace("Upgrade Feedback End.");
    // The member is emptied before the call, so the callback can start another glow without losing
    // the new callback.
    if (const auto callback = std::exchange(feedbackCallback_, {}))
        callback();
}
