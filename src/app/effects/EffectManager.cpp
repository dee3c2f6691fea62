/*
 * Turns effect ids into playing EffectController objects. Init builds a kind for each row with its
 * template, and must run before anything is played. The Get path reuses hidden effects from the
 * kind's pool, while the Create path clones one that the pool does not know. The play methods then
 * set transform and material before Play, and return null when the kind cannot be found.
 */
#include "app/effects/EffectManager.h"

#include "app/effects/EmojiMgr.h"
#include "data/rows/Effects.h"
#include "data/tables/ConfigManager.h"
#include "engine/picture/things/ModelRenderer.h"

namespace {
constexpr std::string_view LockOn = "134", Bubble = "133", OwnBubble = "148";
constexpr std::string_view BubblePicture = "guadian/duihuakuang";
} // namespace

void EffectManager::Init() {
    // If an id occurs twice, the first row stays. The kinds point into the config's list, so its
    // rows must stay in place as long as the kinds are used.
    for (const EffectEntity& row : ConfigManager::Instance()->lstEffectEntity)
        kinds_.try_emplace(row.id,
                           Kind{&row, GetWorld().templates.Find("particles/Scene/" + row.prefab), {}});
}

// Null for an unknown id and also for a row whose template was not found, so callers need one test
// and Create can rely on the template.
EffectManager::Kind* EffectManager::Find(std::string_view id) {
    const auto found = kinds_.find(id);
    return found != kinds_.end() && found->second.original ? &found->second : nullptr;
}

EffectManager::Effect EffectManager::Create(const Kind& kind) {
    auto& effect = World::Current().Clone(*kind.original).Add<EffectController>();
    effect.Init(*kind.row);
    return &effect;
}

// The effect comes back still inactive, and inactive is what marks it as free. Call Play on it
// before asking for the same id again, or the same object is handed out twice.
EffectManager::Effect EffectManager::GetEffectCtrl(std::string_view id) {
    Kind* kind = Find(id);
    if (!kind)
        return nullptr;
    // Pooled effects can be destroyed from outside, so dead references go first; the search below
    // reads through each one.
    std::erase_if(kind->pool, [](const Effect& effect) { return !effect; });
    const auto free = std::ranges::find_if(
        kind->pool, [](const Effect& effect) { return !effect->Object().IsActiveItself(); });
    // The pool has no upper limit: if three effects are all showing, a fourth is cloned and kept.
    return free != kind->pool.end() ? *free : kind->pool.emplace_back(Create(*kind));
}

EffectManager::Effect EffectManager::CreateEffectCtrl(std::string_view id, SceneObject* parent,
                                                      glm::vec3 position, glm::vec3 angles, float scale,
                                                      bool overRotate) {
    const Kind* kind = Find(id);
    if (!kind)
        return nullptr;
    const Effect effect = Create(*kind);
    effect->SetTransform(parent, position, angles, scale, overRotate);
    return effect;
}

EffectManager::Effect EffectManager::PlayEffect(std::string_view id, SceneObject* parent, glm::vec3 position,
                                                glm::vec3 angles, float scale, float liveTime) {
    const Effect effect = GetEffectCtrl(id);
    if (!effect)
        return nullptr;
    effect->SetTransform(parent, position, angles, scale);
    effect->SetLiveTime(liveTime);
    effect->Play();
    return effect;
}

// Same steps as PlayEffect, but on a fresh clone outside the pool, so no later request can take it
// over once it is hidden.
EffectManager::Effect EffectManager::PlayEffect2(std::string_view id, SceneObject* parent, glm::vec3 position,
                                                 glm::vec3 angles, float scale, float liveTime) {
    const Effect effect = CreateEffectCtrl(id, parent, position, angles, scale);
    if (!effect)
        return nullptr;
    effect->SetLiveTime(liveTime);
    effect->Play();
    return effect;
}

// Sets no live time. A fresh clone starts with 0 and therefore stays until it is hidden or its
// parent is gone.
EffectManager::Effect EffectManager::PlayLockEffect(SceneObject* parent, glm::vec3 position, glm::vec3 angles,
                                                    float scale) {
    const Effect effect = GetEffectCtrl(LockOn);
    if (!effect)
        return nullptr;
    effect->SetTransform(parent, position, angles, scale);
    effect->Play();
    return effect;
}

EffectManager::Effect EffectManager::PlayEmojiEffect(int emoji, SceneObject* parent, glm::vec3 position,
                                                     glm::vec3 angles, float scale, bool perspective) {
    const Effect bubble = GetEffectCtrl(Bubble);
    if (!bubble)
        return nullptr;
    bubble->SetTransform(parent, position, angles, scale);
    // If the bubble lacks its picture child it is never played, so it stays inactive and free in
    // the pool.
    return PlayBubble(*bubble, emoji, perspective) ? bubble : nullptr;
}

EffectManager::Effect EffectManager::CreateEmojiEffect(int emoji, SceneObject* parent, glm::vec3 position,
                                                       glm::vec3 angles, float scale, bool perspective) {
    // The final true keeps the given angles as they are, so this bubble does not turn with its
    // parent, unlike the pooled one.
    const Effect bubble = CreateEffectCtrl(OwnBubble, parent, position, angles, scale, true);
    return bubble && PlayBubble(*bubble, emoji, perspective) ? bubble : nullptr;
}

bool EffectManager::PlayBubble(EffectController& bubble, int emoji, bool perspective) {
    const SceneObject* picture = bubble.Object().Child(BubblePicture);
    if (!picture)
        return false;
    if (auto* renderer = picture->Get<picture::ModelRenderer>())
        renderer->SetMaterial(EmojiMgr::Instance()->GetMaterial(emoji));
    // Set on every play, because a reused bubble may still carry the layer of its last use.
    bubble.SetLayer(perspective ? LayerType::Layer_Special : bubble.OwnLayer());
    bubble.Play();
    return true;
}

// Forgets the pooled references but keeps the kinds, so the next request clones again without
// another Init. It neither hides nor destroys the effects itself.
void EffectManager::ClearPool() {
    for (auto& [id, kind] : kinds_)
        kind.pool.clear();
}
