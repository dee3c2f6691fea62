/*
 * Renders sound recipes into clip files, on several threads, and leaves alone what is up to date.
 * Each clip carries a number made from its recipe's text, and a clip whose number still fits is
 * not rendered again; this works because the folder is kept between runs. Files that belong to no
 * recipe are removed before the work starts. A fault in one sound doesn't stop the others: the
 * messages are gathered and thrown together once all have been tried.
 */
#include "Packer.h"

#include "engine/sound/Clip.h"
#include "engine/sound/synth/Check.h"
#include "engine/sound/synth/Render.h"
#include "engine/sound/synth/recipes/RecipeReader.h"

#include <atomic>
#include <mutex>
#include <thread>

namespace {

constexpr const char* Extension = ".sound";

// Refers into the recipes, as does what `render` captures, so the recipes must outlive the jobs.
// PackSounds holds them until the end.
struct Job {
    std::string name;
    const sound::SoundRecipe& recipe;
    std::function<sound::Mix()> render;
};

/// The same on every machine (FNV-1a).
std::uint64_t NumberOf(std::string_view text) {
    std::uint64_t number = 0xcbf29ce484222325u;
    // Without the cast, letters above 127 would be negative where char is signed: 0xE9 would set
    // all the upper bits too, and the number would differ between machines.
    for (const char letter : text)
        number = (number ^ static_cast<unsigned char>(letter)) * 0x100000001b3u;
    return number;
}

// A clip that can't be read counts as not there, so it is made anew instead of ending the run.
bool IsThere(const std::filesystem::path& file, std::uint64_t origin) {
    try {
        return sound::Clip(file).Origin() == origin;
    } catch (const std::runtime_error&) {
        return false;
    }
}

/// Music first: it takes longest.
std::vector<Job> JobsOf(const sound::Recipes& recipes) {
    std::vector<Job> jobs;
    for (const auto& [name, piece] : recipes.pieces)
        jobs.push_back({name, piece, [&] { return sound::Render(piece, recipes); }});
    for (const auto& [name, recipe] : recipes.sounds)
        jobs.push_back({name, recipe, [&] { return sound::Render(recipe); }});
    return jobs;
}

void Make(const Job& job, const std::filesystem::path& folder) {
    // The number changes with SYNTHESIZER as well as with the text, so a change to the former
    // makes every clip out of date.
    const std::uint64_t origin = NumberOf(SYNTHESIZER + job.recipe.text);
    const std::filesystem::path file = folder / (job.name + Extension);
    if (IsThere(file, origin))
        return;
    const sound::Mix mix = job.render();
    // Throws at the first fault, and before writing: a faulty mix never reaches the folder, and an
    // earlier clip stays with its old number, so the next attempt renders again.
    for (const std::string& fault : sound::Faults(mix, job.recipe))
        throw std::runtime_error(fault);
    sound::Clip::Write(file, mix.Samples(), mix.isStereo ? 2 : 1, origin);
}

/// As many at a time as there are processors. Answers what went wrong, a line each.
std::string MakeAll(const std::vector<Job>& jobs, const std::filesystem::path& folder) {
    std::atomic<std::size_t> next = 0;
    std::mutex writing;
    std::string faults;
    const auto work = [&] {
        // The counter hands each index to exactly one worker. Whoever is done takes the next, so a
        // long piece holds up only its own thread.
        for (std::size_t i = next++; i < jobs.size(); i = next++) {
            try {
                Make(jobs[i], folder);
            } catch (const std::exception& error) {
                // Only the text of faults is shared for writing and needs the lock. Exceptions
                // must be caught in here, since one that left the thread would end the program.
                const std::lock_guard lock(writing);
                faults += (faults.empty() ? "" : "\n") + ("the sound '" + jobs[i].name + "' " + error.what());
            }
        }
    };
    std::vector<std::jthread> workers;
    // hardware_concurrency may answer 0 when it doesn't know; one worker is then still started.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back(work);
    // Destroying a jthread joins it. Without this the faults would be read while workers might
    // still add to them.
    workers.clear();
    return faults;
}

// The stamp that pack.cpp leaves in this folder is no job either and goes too. If the rendering
// then fails, no stamp remains and the next run tries again.
void RemoveOthers(const std::vector<Job>& jobs, const std::filesystem::path& folder) {
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (std::ranges::find(jobs, entry.path().stem().string(), &Job::name) == jobs.end())
            std::filesystem::remove(entry.path());
}

} // namespace

/// Renders the recipes. What is there already and made from the same text stays as it is.
void PackSounds(const std::filesystem::path& from, const std::filesystem::path& to) {
    const sound::Recipes recipes = sound::ReadRecipes(from);
    const std::vector<Job> jobs = JobsOf(recipes);
    RemoveOthers(jobs, to);
    if (const std::string faults = MakeAll(jobs, to); !faults.empty())
        throw std::runtime_error(faults);
}
