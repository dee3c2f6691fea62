#pragma once

#include "app/GameController.h"
#include "app/effects/Effect.h"
#include "app/effects/EffectManager.h"
#include "app/effects/EmojiMgr.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/picture/things/Particles.h"
#include "support/StageTest.h"

/// The game's effects, ready to play in an empty world.
class EffectsTest : public StageTest {
protected:
    Ref<EffectController> Play(std::string_view id, float liveTime = 0, SceneObject* parent = nullptr) {
        return effects.PlayEffect(id, parent, {1, 0, 0}, {0, 10, 0}, 2, liveTime);
    }
    /// "Heart" when a bubble shows a heart, "LockMark" for the marker, "" for nothing.
    std::string Sign() const {
        for (const auto* effect : world.FindAll<EffectController>()) {
            const auto* picture = effect->Object().GetBelow<picture::ModelRenderer>();
            const std::string& sign = picture ? picture->material : "";
            return sign.empty() ? effect->Object().name : sign.substr(sign.rfind('/') + 1);
        }
        return "";
    }

    EffectManager& effects = *EffectManager::Instance();
};
