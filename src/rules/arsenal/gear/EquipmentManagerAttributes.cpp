#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"

namespace {

constexpr int BareHealth = 100;

/// By AttributeprimeType.
constexpr std::array AttributeColumns{&EquipmentEntity::up_hp_percent, &EquipmentEntity::up_hp,
                                      &EquipmentEntity::up_attack,     &EquipmentEntity::up_defense_percent,
                                      &EquipmentEntity::up_defense,    &EquipmentEntity::up_CriDamage};

float AtLevel(const std::vector<std::string>& cells, int level) {
    return level < std::ssize(cells) ? GameUtil::ToFloat(cells[static_cast<std::size_t>(level)]) : 0;
}

} // namespace

std::vector<propertyStr> EquipmentManager::GetEquiment_Allproperty_List(Id id) const {
    const EquipmentEntity* row = GetEntity(id);
    if (!row)
        return {};
    const int level = GetDataLevel(id);
    std::vector<propertyStr> attributes;
    for (int number = 0; const auto column : AttributeColumns) {
        const auto cells = GameUtil::ToListString(row->*column, '/');
        if (const float now = AtLevel(cells, level); now != 0)
            attributes.push_back({static_cast<AttributeprimeType>(number), now, AtLevel(cells, level + 1),
                                  number == row->mainPermit});
        ++number;
    }
    std::ranges::stable_partition(attributes, &propertyStr::isMain);
    return attributes;
}

std::vector<ExtraPrime> EquipmentManager::GetExtraPrime(Id id) {
    const EquipmentEntity* row = GetEntity(id);
    if (!row || row->Extra.empty())
        return {};
    std::vector<ExtraPrime> extras;
    for (const std::string& entry : GameUtil::ToListString(row->Extra)) {
        const auto cells = GameUtil::ToListString(entry, '/');
        extras.push_back({GameUtil::ToInt(cells.at(0)),
                          static_cast<AttributeprimeType>(GameUtil::ToInt(cells.at(1))),
                          GameUtil::ToFloat(cells.at(2))});
    }
    return extras;
}

std::vector<propertyStr> EquipmentManager::GetEquimentExtraList(Id id) const {
    std::vector<propertyStr> reached;
    for (const ExtraPrime& extra : GetExtraPrime(id))
        if (GetDataLevel(id) >= extra.level)
            reached.push_back({extra.type, extra.value, extra.value});
    return reached;
}

std::vector<propertyStr> EquipmentManager::GetAllList(Id id) const {
    std::vector<propertyStr> all = GetEquiment_Allproperty_List(id);
    std::ranges::copy(GetEquimentExtraList(id), std::back_inserter(all));
    return all;
}

void EquipmentManager::RefreshEquimentBonueList() {
    EquValuelist.clear();
    for (const BeEquipData& worn : data_.BeEqulist)
        for (const propertyStr& attribute : GetAllList(worn.id)) {
            const auto sum = std::ranges::find(EquValuelist, attribute.type, &EquipBonus::type);
            if (sum == EquValuelist.end())
                EquValuelist.push_back({attribute.type, attribute.nowPrime});
            else
                sum->Addvalue += attribute.nowPrime;
        }
    wornSeries_ = GetSeriesType(GetCurEquipmentEntityList());
}

EquipBonus EquipmentManager::GetBonusByType(AttributeprimeType type) const {
    const auto sum = std::ranges::find(EquValuelist, type, &EquipBonus::type);
    return sum == EquValuelist.end() ? EquipBonus{type} : *sum;
}

int EquipmentManager::GetHPShow() const {
    int health = BareHealth;
    float factor = 1;
    for (const BeEquipData& worn : data_.BeEqulist)
        for (const propertyStr& attribute : GetAllList(worn.id))
            if (attribute.type == AttributeprimeType::HpUp)
                health += static_cast<int>(attribute.nowPrime);
            else if (attribute.type == AttributeprimeType::HpPercentUp)
                factor += attribute.nowPrime / 100;
    return static_cast<int>(static_cast<float>(health) * factor);
}

int EquipmentManager::GetAttackShow() const {
    const float factor = 1 + GetBonusByType(AttributeprimeType::AttackPercentUp).Addvalue / 100;
    return static_cast<int>(static_cast<float>(WeaponManager::Instance()->GetCurDamage()) * factor);
}

int EquipmentManager::GetEquipFightPower(Id id) const {
    const EquipmentEntity* row = GetEntity(id);
    return row && GetData(id) ? row->capacity + GetDataLevel(id) * row->everCapacity : 0;
}

int EquipmentManager::GetAllFightPower() const {
    int power = WeaponManager::Instance()->GetCurDamage() + BarePower;
    for (const BeEquipData& worn : data_.BeEqulist)
        power += GetEquipFightPower(worn.id);
    return power;
}

bool EquipmentManager::CheckEquiment(Id id) const {
    return std::ranges::any_of(data_.BeEqulist, [&](const BeEquipData& worn) {
        return Fits(id, worn.Type) && GetEquipFightPower(worn.id) < GetEquipFightPower(id);
    });
}
