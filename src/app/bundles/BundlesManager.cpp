/*
 * Fetches, opens and closes the bundles that game content needs. LoadManifest builds a BundleState
 * for each manifest row and starts loading the preloaded ones; until then manifest_ is empty and
 * lookups find nothing. Later, Request pushes bundles along: Unknown ones are downloaded, Cached
 * ones loaded, and a finished download leads on to loading. Loads end in EndLoad, and bundles that
 * are not preloaded then join loaded_, whose front is closed when the list outgrows
 * maxLoadedBundles.
 */
#include "app/bundles/BundlesManager.h"

#include "app/GameController.h"
#include "app/UpperFloors.h"
#include "core/DebugUtil.h"
#include "core/HouseNews.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Resources.h"

using enum BundledContent;
using Status = BundleState::Status;

FIELDS(BundlesManager, maxLoadedBundles, unloadBundlesEnterlevel)

namespace {

// When this is off, no manifest is read, and IsReady and CheckSceneReady answer true.
bool InUse() { return GameController::Instance()->applyAB; }
bool AllIncluded() { return GameController::Instance()->localAB; }

// Files are looked up in lower case, so "City" becomes "!assets/Bundles/city" behind the folder.
// The letters pass as unsigned char because tolower is undefined for negative values.
std::string IncludedBundle(std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return Resources::Packed().Folder().string() + "!assets/Bundles/" + name;
}

struct FilePlace {
    std::string path;
    std::int64_t offset = 0;
};

/// An empty path when it has not been delivered.
FilePlace PlaceOf(const ManifestBundle& bundle) {
    // Bundles that are included need no question to the host and start at offset 0.
    if (AllIncluded() || bundle.Included)
        return {IncludedBundle(bundle.Name)};
    const auto place = AppBundleUtils::getAssetsPath(bundle.Name, bundle.Name);
    if (!place) {
        DebugUtil::Log("assetLocation is null______" + bundle.Name);
        return {};
    }
    DebugUtil::Log("assetLocation______" + bundle.Name + ":path___" + place->path + "crc___" +
                   std::to_string(place->crc) + "offset___" + std::to_string(place->offset));
    return {place->path, place->offset};
}

std::vector<std::string> NamesFor(BundledContent content, std::string_view id) {
    if (content != Weapon)
        return UpperFloors::Get().BundleNames(content, id);
    const WeaponEntity* weapon = ConfigManager::Instance()->GetWeaponEntity(id);
    return weapon ? std::vector{weapon->bundleName} : std::vector<std::string>();
}

// Bundles that are still to be delivered, or whose loading failed, are not awaited and so do not
// hold back the progress.
bool IsAwaited(const BundleState& state) {
    return state.bundle.Preload && (state.IsHere() || state.curStatus == Status::Loading);
}

std::string Now() { return std::to_string(World::Current().clock.realNow); }

} // namespace

void BundlesManager::OnCreated() {
    AppBundleUtils::initEngine();
    if (!InUse())
        return;
    // Listening begins before the manifest is read, so that the news of the first loaded bundles
    // is not missed.
    Listen(EngineNotifications::BundleDownloaded, &BundlesManager::BundleDownloaded);
    Listen(EngineNotifications::BundleLoaded, &BundlesManager::BundleLoaded);
    Listen(GetWorld().scenes.loaded, &BundlesManager::SceneLoaded);
    Start(LoadManifest());
}

// Sets an empty function as the global listener; Tell skips empty ones.
void BundlesManager::OnFirstFrame() { AppBundleUtils::addGlobalListener({}); }

Routine BundlesManager::LoadManifest() {
    DebugUtil::Log("LoadManifest" + Now());
    co_await NextFrame();
    try {
        const auto text = Resources::Packed().Read("Bundles/Manifest");
        if (!text)
            throw std::runtime_error("there is none");
        Manifest manifest;
        ReadJson(manifest, *text, {"Manifest", ""});
        // Assigned only after parsing has succeeded, so a broken text leaves manifest_ empty. The
        // states refer to rows inside it, which is why it must not be replaced once SetManifest
        // has run.
        manifest_ = std::move(manifest);
        SetManifest();
    } catch (const std::exception& problem) {
        Log::Error(std::string("the manifest of the bundles cannot be read: ") + problem.what());
        preloadProgress = 100; // there is nothing to wait for
    }
}

void BundlesManager::SetManifest() {
    for (const ManifestBundle& bundle : manifest_->Bundles) {
        const bool isHere =
            AllIncluded() || bundle.Included || AppBundleUtils::getAssetsPath(bundle.Name, bundle.Name);
        // Held by pointer, so that a state keeps its address while the vector grows: lists_,
        // loaded_ and the download listeners point to it.
        states_.push_back(std::make_unique<BundleState>(bundle, isHere));
    }
    // A second loop, because a finished load goes through states_ to work out the progress and
    // needs all of them there.
    for (const auto& state : states_)
        if (state->bundle.Preload)
            StartLoading(*state);
    SetPreloadProgress();
    LogTotal();
}

void BundlesManager::LogTotal() const {
    std::string lines = "====================== Log___Total ======================\n";
    std::int64_t total = 0;
    for (const auto& state : states_)
        if (IsAwaited(*state)) {
            lines += state->bundle.Name + "__________" + std::to_string(state->bundle.Size) + " ";
            total += state->bundle.Size;
        }
    DebugUtil::Log(lines + "\ntotal size________" + std::to_string(total));
}

/// Of the bundles that the start waits for, those that are here: the title must not wait for a delivery that
/// may never come, nor for a file that cannot be read.
void BundlesManager::SetPreloadProgress() {
    std::int64_t total = 0, available = 0;
    for (const auto& state : states_)
        if (IsAwaited(*state)) {
            total += state->bundle.Size;
            available += state->curStatus == Status::Loaded ? state->bundle.Size : 0;
        }
    // With bundles of 30 and 10 bytes, of which the larger is loaded, this gives 75. If the larger
    // one fails instead, it drops out of both sums.
    preloadProgress = BundleDownloadState{{}, 0, available, total}.FProgress();
    // With nothing to await both sums are 0 and FProgress gives 0, which would keep the start
    // waiting; this makes it 100.
    if (available >= total)
        preloadProgress = 100;
}

// Opens a Cached bundle, or waits while another routine opens it. In the remaining states it does
// nothing but pass a frame, so callers must look at curStatus afterwards.
Routine BundlesManager::LoadBundle(BundleState* state) {
    DebugUtil::Log("LoadBundle_____" + state->bundle.Name);
    if (state->curStatus == Status::Cached) {
        // Set before the first wait, so that a second routine takes the waiting branch and the
        // file is not opened twice.
        state->curStatus = Status::Loading;
        const FilePlace file = PlaceOf(state->bundle);
        DebugUtil::Log("bundle path_____" + state->bundle.Name + ":" + file.path);
        BundleLoad load(file.path, file.offset);
        while (!load.IsDone())
            co_await NextFrame();
        EndLoad(*state, load.Take());
    } else if (state->curStatus == Status::Loaded) {
        DebugUtil::Log("Bundle Has Load_____" + state->bundle.Name);
    } else if (state->curStatus == Status::Loading) { // by another routine
        while (state->curStatus == Status::Loading)
            co_await NextFrame();
        if (state->curStatus == Status::Loaded)
            DebugUtil::Log("Bundle Loaded Wait_____" + state->bundle.Name);
    }
    co_await NextFrame();
}

// Takes null for a failed load. Success raises BundleLoaded, which updates the progress; a failure
// raises nothing, so the progress is updated here. Request does not retry a bundle in LoadFail,
// since it acts on Unknown and Cached alone.
void BundlesManager::EndLoad(BundleState& state, std::unique_ptr<Bundle> bundle) {
    if (bundle) {
        state.SetLoaded(std::move(bundle));
        return HandleLoadList(state);
    }
    Log::Error("load bundle fail: " + state.bundle.Name);
    state.curStatus = Status::LoadFail;
    if (!bundlesPreloaded)
        SetPreloadProgress();
}

// Loads the bundles one after another. The id is taken by value because the routine can outlive
// the caller's string.
Routine BundlesManager::LoadContent(BundledContent content, std::string id) {
    for (BundleState* state : GetBundles(content, id)) {
        co_await Finished(Start(LoadBundle(state)));
        // Done for bundles that were loaded already, too, which moves them to the back of the
        // list. With room for two and A, B open, using A gives B, A, and loading C then closes B.
        if (state->curStatus == Status::Loaded)
            HandleLoadList(*state);
    }
}

// Keeps loaded_ in order of use, oldest first. Preloaded bundles never enter it and therefore are
// never closed by Close.
void BundlesManager::HandleLoadList(BundleState& state) {
    if (state.bundle.Preload)
        return;
    std::erase(loaded_, &state);
    loaded_.push_back(&state);
    // A call adds one entry at most, so closing one is enough. Without the max, a negative setting
    // would turn into a huge unsigned number and nothing would be closed.
    if (loaded_.size() > static_cast<std::size_t>(std::max(maxLoadedBundles, 0)))
        ClearBundle();
}

void BundlesManager::ClearBundle() {
    if (!loaded_.empty())
        Close(*loaded_.front());
}

void BundlesManager::BundleUnload(BundleState* state) {
    if (state && unloadBundlesEnterlevel)
        Close(*state);
}

void BundlesManager::Close(BundleState& state) {
    // erase returns how many entries it removed; 0 means that the bundle is preloaded or not open,
    // and it is left alone.
    if (!std::erase(loaded_, &state))
        return;
    state.Unload();
    FreeTemplates();
}

// Gathers the names from all bundles that are closed now, not just the latest, so templates that
// were still in use at an earlier closing are offered again. Bundles that were never loaded have
// no contents to add.
void BundlesManager::FreeTemplates() const {
    std::set<std::string> closed;
    for (const auto& state : states_)
        if (!state->assetBundle)
            closed.insert(state->contents.begin(), state->contents.end());
    if (!closed.empty())
        GetWorld().templates.FreeUnused(closed, GetWorld());
}

// The row is the one its BundleState refers to, so StateOf finds it and the result can be
// dereferenced.
void BundlesManager::BundleDownloaded(const ManifestBundle& bundle) { StartLoading(*StateOf(&bundle)); }

void BundlesManager::BundleLoaded(const ManifestBundle&) {
    if (!bundlesPreloaded)
        SetPreloadProgress();
}

// Compares addresses, not names, so a copy of a row finds nothing. Null finds nothing either,
// which lets callers pass on a failed manifest lookup unchecked.
BundleState* BundlesManager::StateOf(const ManifestBundle* bundle) const {
    const auto found =
        std::ranges::find_if(states_, [&](const auto& state) { return &state->bundle == bundle; });
    return found == states_.end() ? nullptr : found->get();
}

BundlesManager::BundleList BundlesManager::GetBundles(BundledContent content, Id id) {
    // Returns before anything is kept, or the empty answer from the time before the manifest would
    // stay in lists_.
    if (!manifest_)
        return {};
    const std::pair key(content, std::string(id));
    if (const auto kept = lists_.find(key); kept != lists_.end())
        return kept->second;
    BundleList list;
    for (const std::string& name : NamesFor(content, id))
        if (BundleState* state = StateOf(manifest_->Get(name)))
            list.push_back(state);
    // Lists for Equip are put together anew at each call; those for other content are kept after
    // the first, even when empty.
    if (content != Equip)
        lists_.emplace(key, list);
    return list;
}

bool BundlesManager::IsReady(BundledContent content, Id id) {
    const bool mustBeLoaded = content == BeEquip || content == Equip;
    if (!InUse() || (AllIncluded() && !mustBeLoaded && content != AgentLoop))
        return true;
    // The manifest is tested first because all_of is true for an empty list: content without
    // bundles is ready, but not before the manifest is known. BeEquip, Equip and preloaded bundles
    // must be open, while for the rest it is enough to be on the device.
    return manifest_ && std::ranges::all_of(GetBundles(content, id), [&](const BundleState* state) {
               return mustBeLoaded || state->bundle.Preload ? state->curStatus == Status::Loaded
                                                            : state->IsHere();
           });
}

bool BundlesManager::CheckSceneReady(Id scene) const {
    if (!InUse() || AllIncluded())
        return true;
    const ManifestBundle* bundle = manifest_ ? manifest_->FindBundleScene(scene) : nullptr;
    // Unlike content in IsReady, a scene that no bundle holds is not ready.
    if (!bundle)
        return false;
    const BundleState* state = StateOf(bundle);
    return bundle->Preload ? state->curStatus == Status::Loaded : state->IsHere();
}

bool BundlesManager::Request(BundledContent content, Id id) {
    bool ready = manifest_.has_value();
    // &= does not short-circuit, so one call sets all the bundles going. The result is true only
    // when each is loaded, and callers ask again until then.
    for (BundleState* state : GetBundles(content, id))
        ready &= Request(*state);
    return ready;
}

bool BundlesManager::Request(BundleState& state) {
    if (state.curStatus == Status::Unknown) {
        DebugUtil::Log("=========(Request)Download:" + state.bundle.Name + "_____" + Now() +
                       "==============");
        state.Download();
    } else if (state.curStatus == Status::Cached) {
        DebugUtil::Log("==========(Request)Load:" + state.bundle.Name + "_____" + Now() + "==============");
        StartLoading(state);
    }
    return state.curStatus == Status::Loaded;
}

BundleDownloadState BundlesManager::GetDownloadState(BundledContent content, Id id) {
    BundleDownloadState sum;
    for (const BundleState* state : GetBundles(content, id)) {
        // Bundles that ship with the game and are preloaded have no delivery to show.
        if (state->bundle.Included && state->bundle.Preload)
            continue;
        sum.totalSize += state->bundle.Size;
        sum.availableSize += state->downloadState.availableSize;
    }
    // With 100 of 100 and 150 of 300 bytes here, the sum is 250 of 400 and still DOWNLOADING. If
    // no bundle counts, 0 equals 0 and the result is COMPLETED.
    sum.status = sum.availableSize == sum.totalSize ? AppBundleDownloadStatus::COMPLETED
                                                    : AppBundleDownloadStatus::DOWNLOADING;
    return sum;
}

void BundlesManager::LoadBundleAsset(Id asset, Answer answer) {
    AnswerOnceLoaded(manifest_ ? StateOf(manifest_->FindBundleAsset(asset)) : nullptr, asset,
                     std::move(answer));
}

void BundlesManager::LoadBundleScene(Id scene, Answer answer) {
    AnswerOnceLoaded(GetSceneBundleState(scene), scene, std::move(answer));
}

BundleState* BundlesManager::GetSceneBundleState(Id scene) {
    return manifest_ ? StateOf(manifest_->FindBundleScene(scene)) : nullptr;
}

// Answers before returning when the bundle is open or there is none, and later from a routine
// otherwise. The answer gets null if no bundle holds the name; after a failed load it gets a state
// that is not Loaded.
void BundlesManager::AnswerOnceLoaded(BundleState* state, Id name, Answer answer) {
    if (state && state->curStatus != Status::Loaded) {
        Start(LoadBundleCoroutine(state, std::move(answer)));
        return;
    }
    DebugUtil::Log((state ? "Bundle Has Loaded____" : "no bundle holds ") + std::string(name));
    answer(state);
}

Routine BundlesManager::LoadBundleCoroutine(BundleState* state, Answer answer) {
    if (state) {
        co_await Finished(Start(LoadBundle(state)));
        DebugUtil::Log("LoadBundleCoroutine____" + state->bundle.Name);
    }
    if (answer)
        answer(state);
}

// Null may just mean not yet: the call has then requested the bundle, and a later one can succeed.
SceneObject* BundlesManager::LoadAsset(Id asset) {
    BundleState* state = manifest_ ? StateOf(manifest_->FindBundleAsset(asset)) : nullptr;
    if (!state || !Request(*state))
        return nullptr;
    constexpr std::string_view folder = "templates/";
    const Bundle::Asset* found = state->assetBundle->Find("templates", asset);
    // Templates are known without their leading folder, so "templates/props/Chair" is looked up as
    // "props/Chair".
    return found ? GetWorld().templates.Find(found->resource.substr(folder.size())) : nullptr;
}

// The folder matters only when bundles are off; with bundles the asset is found by its name alone.
SceneObject* BundlesManager::FindAsset(const std::string& folder, const std::string& asset) {
    if (GameController::Instance()->applyAB)
        return Instance()->LoadAsset(asset);
    return TestNeed::Instance()->loadByResource ? World::Current().templates.Find(folder + "/" + asset)
                                                : nullptr;
}

// For "scenes/town/Harbor.json" the resource is "scenes/town/Harbor", the kind "scenes" and the
// name "Harbor". Find knows only kind and name, so the whole resource is compared to rule out a
// namesake from another folder. Only bundles that are open are searched.
std::optional<std::string> BundlesManager::Read(std::string_view file) const {
    const std::string_view resource = file.substr(0, file.rfind('.'));
    const std::string_view kind = resource.substr(0, resource.find('/'));
    for (const auto& state : states_)
        if (state->assetBundle)
            if (const Bundle::Asset* found =
                    state->assetBundle->Find(kind, resource.substr(resource.rfind('/') + 1));
                found && found->resource == resource)
                return found->bytes;
    return std::nullopt;
}
