// How loud places and machines are, as far as that can be known without playing.
#include "Check.h"

#include "app/audio/PlaceSound.h"
#include "engine/files/Preferences.h"
#include "engine/sound/synth/Loudness.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "main/Game.h"

namespace {

// Measures a clip once and then answers from memory, for scenes and vehicles alike. The key is the
// address, so a clip has to stay where it is while the check runs.
float LoudnessOf(const sound::Clip& clip) {
    static std::map<const sound::Clip*, float> known;
    const auto [entry, isNew] = known.try_emplace(&clip);
    if (isNew)
        entry->second = Loudness(sound::Mix::Of(clip, true));
    return entry->second;
}

// Both ends are still allowed. The message rounds: -24.8 is too loud for a limit of -25, yet reads
// as -25.
void Need(const std::string& what, float loudness, float softest, float loudest) {
    if (loudness < softest || loudness > loudest)
        throw std::runtime_error(what + " at " + std::to_string(std::lround(loudness)) +
                                 " LUFS; its kind is between " + std::to_string(std::lround(softest)) +
                                 " and " + std::to_string(std::lround(loudest)));
}

void CheckPlace(const SceneObject& scene) {
    // Sounds add up as power, not as LUFS. Two at -30 with volume 1 give 0.001 each and 0.002
    // together, which is -27. Volume goes in squared, so half of it leaves a quarter of the power.
    float power = 0;
    for (const PlaceSound* place : scene.GetAll<PlaceSound>(true)) {
        const sound::Clip* clip = sound::Clip::Find(place->clip);
        if (!clip)
            continue; // another check tells
        // Asked before isBand, so a band with two sides must be flat as well, though it does not
        // count in the sum.
        if (!place->isFlat && clip->Channels() == 2)
            throw std::runtime_error(place->clip + " has two sides and is heard from everywhere: isFlat");
        if (!place->isBand)
            power += place->volume * place->volume * std::pow(10.f, LoudnessOf(*clip) / 10);
    }
    // Without any sound there is no power, and its logarithm would be minus infinity.
    if (power > 0)
        Need("its sounds are together", 10 * std::log10(power), -32, -25);
}

// Each engine clip is judged alone, as it was recorded, without any volume. Names for which no
// clip is found are passed over.
void CheckEngine(const SceneObject& vehicle) {
    for (const auto* model : vehicle.GetAll<VehicleModelController>(true))
        for (const std::string& engine : {model->runClip_0, model->runClip_1})
            if (const sound::Clip* clip = sound::Clip::Find(engine))
                Need(engine + " is", LoudnessOf(*clip), -28, -19);
}

const Check soundsCheck("Sounds", [](Findings& findings) {
    // Declared before the game and so destroyed after it.
    const Preferences preferences;
    Game game(1, "Empty");
    findings.Each("scenes", ".json",
                  [&](const std::string& name) { CheckPlace(game.world.templates.GetScene(name)); });
    findings.Each("templates", ".json",
                  [&](const std::string& name) { CheckEngine(game.world.templates.Get(name)); });
});

} // namespace
