/*
 * Builds dressed figures from rows of gear. CreateSuitPlay sorts the rows by kind, ModelOf finds a
 * model for each kind or falls back to the default piece, and people::Dress puts them on the
 * figure. InitPlayer feeds it the worn gear, GetPlayerSuitPlayer the usable ids of a text.
 * GetArmSettings reads colours from the same models without making a figure.
 */
#include "app/bundles/BundlesManager.h"
#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "engine/people/People.h"
#include "engine/picture/things/ModelRenderer.h"
#include "rules/arsenal/gear/GearLooks.h"

namespace {

constexpr const char* GearFolder = "people/gear"; ///< of templates
constexpr std::string_view EQUIPMENT_PLAYUI = "Prefabs/Player/Skin/Player";
constexpr std::string_view NoPiece = "0"; ///< in what other players send

/// The default pieces are there from the start, so nobody goes without.
const SceneObject* ModelOf(const EquipmentEntity* piece, std::string_view otherwise) {
    // A default piece skips the bundles and comes straight from the templates. Any other piece
    // ends there too when its model is missing, after a line in the log.
    if (piece && piece->id != otherwise) {
        if (const SceneObject* model = BundlesManager::FindAsset(GearFolder, piece->Path))
            return model;
        Log::Error("the model of a piece of gear is missing: " + piece->Path);
    }
    // The row is used without a test, so the table needs at least one row of each default piece's
    // kind. The result is never null, which GetArmSettings relies on.
    return &World::Current().templates.Get(GearFolder + ("/" + EquipmentManager::GetEntity(otherwise)->Path));
}

/// The value of the first of these settings that a piece has, as in `jacket=navy cuff=blue`.
std::string SettingOf(const SceneObject& piece, std::initializer_list<std::string_view> names) {
    // The order of names decides, not the order of the settings: asked for cuff, then jacket,
    // `jacket=navy cuff=blue` gives blue. The '=' in the comparison keeps a longer name with the
    // same beginning from matching.
    const std::string& settings = piece.GetBelow<picture::ModelRenderer>()->settings;
    for (const std::string_view name : names)
        for (const std::string& word : GameUtil::ToListString(settings, ' '))
            if (word.starts_with(std::string(name) + '='))
                return word.substr(name.size() + 1);
    return "";
}

SceneObject& GetMeshParent(SceneObject& model) {
    SceneObject* container = model.Child("Container");
    return container ? *container : model;
}

} // namespace

SceneObject& GearLooks::InitPlayer() {
    return CreateSuitPlay(EquipmentManager::Instance()->GetCurEquipmentEntityList());
}

SceneObject& GearLooks::CreateSuitPlay(const Rows& rows, SceneObject* model) {
    // One place for each kind. A later row of the same kind replaces an earlier one, and a place
    // left null gets the default piece. The IsClothing test keeps modifiers from indexing past the
    // end.
    std::array<const EquipmentEntity*, EquipmentManager::DefaultPieces.size()> outfit{};
    for (const EquipmentEntity* row : rows)
        if (row && EquipmentManager::IsClothing(EquipmentManager::GetEquimentType(row->id)))
            outfit[static_cast<std::size_t>(EquipmentManager::GetEquimentType(row->id))] = row;
    std::vector<const SceneObject*> models;
    for (std::size_t kind = 0; kind < outfit.size(); ++kind)
        models.push_back(ModelOf(outfit[kind], EquipmentManager::DefaultPieces[kind]));

    World& world = World::Current();
    SceneObject& figure = model ? *model : world.Clone(world.templates.Get(EQUIPMENT_PLAYUI));
    people::Dress(GetMeshParent(figure), models);
    return figure;
}

std::string GearLooks::GetArmSettings() {
    const auto worn = [](EquimentType kind, BeWearingType slot) -> const SceneObject& {
        return *ModelOf(EquipmentManager::GetEntity(EquipmentManager::Instance()->WornIn(slot)),
                        EquipmentManager::DefaultPieces[static_cast<std::size_t>(kind)]);
    };
    const SceneObject &top = worn(EquimentType::Top, BeWearingType::Top),
                      &gloves = worn(EquimentType::Gloves, BeWearingType::Gloves);
    // A setting that the piece lacks leaves its word without a value, as in "trim=".
    return "sleeve=" + SettingOf(top, {"cuff", "sleeve", "jacket"}) + " hand=" + SettingOf(gloves, {"hand"}) +
           " trim=" + SettingOf(gloves, {"trim"});
}

SceneObject& GearLooks::GetPlayerSuitPlayer(std::string_view ids) {
    Rows rows;
    for (const std::string& id : GameUtil::ToListString(ids, '*'))
        if (id != NoPiece && EquipmentManager::CheckEquipExsist(id) &&
            BundlesManager::Instance()->IsReady(BundledContent::Equip, id))
            rows.push_back(EquipmentManager::GetEntity(id));
    return CreateSuitPlay(rows);
}

// One unknown piece of clothing replaces the whole text, not just that piece. Unknown modifiers
// are let through, since they have no part in the figure. "0" is tested first because it would
// otherwise read as a Head; an id that is no number counts as unknown.
std::string GearLooks::GetEquipFix(std::string_view ids) {
    const bool isUnknown = std::ranges::any_of(GameUtil::ToListString(ids, '*'), [](const std::string& id) {
        return id != NoPiece && EquipmentManager::GetEquimentType(id) != EquimentType::Modifier &&
               !EquipmentManager::CheckEquipExsist(id);
    });
    return std::string(isUnknown ? "3*104*205*302*414*406" : ids);
}
