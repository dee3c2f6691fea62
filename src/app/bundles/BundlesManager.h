#pragma once

#include "app/bundles/BundleState.h"
#include "core/TSingleton.h"

/// Kinds of content that come in bundles and are asked for as a whole.
enum class BundledContent {
    Mission, ///< by the mission's id; the others by what their name says, or by nothing
    Target,
    AgentNormal, ///< by the number of the region
    AgentLoop,
    Pvp,
    Tower,
    Racing,
    Gamble,
    Weapon,
    AllEquip,
    BeEquip, ///< what the player wears
    Equip    ///< one piece
};

/// Knows every bundle of the game: which are here, loads those that the start needs, fetches and loads others
/// when asked, and closes the oldest when there are many. Idle unless `GameController::applyAB` is on. Stands
/// in the start scene.
class BundlesManager : public TSingleton<BundlesManager> {
public:
    using Id = std::string_view;
    using Answer = std::function<void(BundleState*)>; ///< null: no bundle has it

    int maxLoadedBundles = 3; ///< of those that are loaded on demand
    bool unloadBundlesEnterlevel = false;

    // The title screen waits for what the start needs.
    bool bundlesPreloaded = false; ///< the title has seen the end of it
    int preloadProgress = 0;       ///< 0 to 100

    bool HasBundles() const { return manifest_.has_value(); }

    /// Whether it can be used now. Without bundles everything can.
    bool IsReady(BundledContent content, Id id = "");
    /// The same, and sets out to fetch and load what is missing: ask again on later frames.
    bool Request(BundledContent content, Id id = "");
    BundleDownloadState GetDownloadState(BundledContent content, Id id = "");
    bool CheckSceneReady(Id scene) const;
    /// Loads what is on this device, and lets it count as loaded last.
    Routine LoadContent(BundledContent content, std::string id);

    /// Answers once the bundle's load has ended, whatever came of it; at once when it was loaded before.
    void LoadBundleAsset(Id asset, Answer answer);
    void LoadBundleScene(Id scene, Answer answer);
    BundleState* GetSceneBundleState(Id scene);
    Routine LoadBundleCoroutine(BundleState* state, Answer answer);
    /// The template of that name out of its bundle; null until the bundle is loaded, which this call starts.
    SceneObject* LoadAsset(Id asset);
    /// The same, or without bundles the template in that folder, if `TestNeed` lets the game use those.
    static SceneObject* FindAsset(const std::string& folder, const std::string& asset);
    /// The text of a packaged file out of a loaded bundle.
    std::optional<std::string> Read(std::string_view file) const;

    /// When a level was built from it: closes a bundle that was loaded on demand, if the settings say so.
    void BundleUnload(BundleState* state);
    void ClearBundle(); ///< closes the oldest of those that were loaded on demand

    void OnCreated() override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

private:
    using BundleList = std::vector<BundleState*>;

    Routine LoadManifest();
    void SetManifest();
    void LogTotal() const; ///< of what the start waits for
    Routine LoadBundle(BundleState* state);
    void StartLoading(BundleState& state) { Start(LoadBundle(&state)); }
    void EndLoad(BundleState& state, std::unique_ptr<Bundle> bundle); ///< null: it cannot be read
    void HandleLoadList(BundleState& state);
    void Close(BundleState& state);
    /// Of closed bundles. What is still in use is looked at again with every new scene.
    void FreeTemplates() const;
    void SceneLoaded(const std::string&, SceneKind) { FreeTemplates(); }
    bool Request(BundleState& state);
    void SetPreloadProgress();
    BundleState* StateOf(const ManifestBundle* bundle) const;
    void AnswerOnceLoaded(BundleState* state, Id name, Answer answer);
    BundleList GetBundles(BundledContent content, Id id);
    void BundleDownloaded(const ManifestBundle& bundle);
    void BundleLoaded(const ManifestBundle& bundle);

    std::optional<Manifest> manifest_;
    std::vector<std::unique_ptr<BundleState>> states_; ///< in the manifest's order
    BundleList loaded_;                                ///< on demand, the oldest first
    std::map<std::pair<BundledContent, std::string>, BundleList> lists_;
};
