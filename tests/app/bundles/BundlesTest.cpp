/*
 * Checks how asset bundles are preloaded, opened, closed again and delivered, using real packed
 * files in a temporary folder. The fixture's constructor writes the bundle files and a manifest; a
 * test then calls Begin, which builds a world with a GameController and a BundlesManager and lets
 * the templates be read through that manager. Loading takes frames, so a test asks for an asset,
 * runs the world and asks again until a pointer comes back. The last test needs no bundles: it
 * sends raw reports to a listener object and compares what the callbacks hear.
 */
#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "core/HouseNews.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/Resources.h"
#include "host/AabResControler.h"
#include "support/TemporaryFolder.h"

namespace {

namespace fs = std::filesystem;
using enum AppBundleDownloadStatus;
using Status = BundleState::Status;

/// "Start" preloads, "Town" holds a scene, "A" to "E" a template each; "D" must be delivered.
class BundlesTest : public testing::Test {
protected:
    BundlesTest() {
        Write("Start", "templates/menu/Sign", R"({"name": "Sign"})");
        Write("Town", "scenes/Town", R"({"children": []})");
        for (const char* name : {"A", "B", "C", "D", "E"})
            Write(name, std::string("templates/things/Thing") + name, R"({"name": "Thing"})");
        std::string rows;
        // The last argument is raw JSON that brings its own leading comma, or is empty. So
        // add("D", "ThingD", "") appends {"Name": "D", "Size": 1000, "Assets": ["ThingD"]}, with a
        // comma before it when another row came first.
        const auto add = [&](const std::string& name, const std::string& asset, const char* more) {
            rows += (rows.empty() ? "" : ",") + std::string(R"({"Name": ")") + name +
                    R"(", "Size": 1000, "Assets": [")" + asset + "\"]" + more + "}";
        };
        add("Start", "Sign", R"(, "Included": true, "Preload": true)");
        add("Town", "Town", R"(, "Included": true, "IsScene": true)");
        for (const char* name : {"A", "B", "C", "E"})
            add(name, "Thing" + std::string(name), R"(, "Included": true)");
        // Without "Included" this bundle does not count as present, although its file lies in the
        // same folder as the others.
        add("D", "ThingD", "");
        WriteFile(folder_.path / "Bundles/Manifest", "{\"Bundles\": [" + rows + "]}");
        // This state is static and outlives a test. FetchesWhatIsNotHere expects D to be absent at
        // first, whatever ran before it.
        AabResControler::Forget();
    }

    // Must come first in each test, since bundles_ is null until then. The two flags are set
    // before the BundlesManager is added, so it finds them in place from its first moment.
    void Begin(bool localAB = false) {
        resources_.emplace(folder_.path);
        world_.emplace();
        SceneObject& object = world_->Create("Managers");
        auto& game = object.Add<GameController>();
        game.applyAB = true;
        game.localAB = localAB;
        bundles_ = &object.Add<BundlesManager>();
        world_->templates.readFile = [this](const std::string& file) { return bundles_->Read(file); };
    }
    // Each poll is also a request: the first call to LoadAsset starts the loading and the later
    // ones see its result. Gives false if nothing came within the limit of 5.
    bool RunUntilLoaded(const char* asset) {
        return world_->RunUntil([&] { return bundles_->LoadAsset(asset) != nullptr; }, 5);
    }
    // Only for a bundle whose answer comes within the call, such as one that is loaded already.
    // The callback writes to a local variable, so it must not run later; without an answer the
    // result stays Unknown.
    Status StatusOf(const char* asset) {
        Status status = Status::Unknown;
        bundles_->LoadBundleAsset(asset, [&](BundleState* state) { status = state->curStatus; });
        return status;
    }

private:
    void Write(std::string name, const std::string& resource, const char* text) {
        fs::create_directories(folder_.path / "Bundles");
        // Files carry the name in lower case while the manifest keeps its capitals: "Start" is
        // written to "start". The letter is taken as unsigned because tolower is undefined for
        // negative values.
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        const Bundle::Asset asset{resource, text};
        WriteFile(folder_.path / "Bundles" / name, Bundle::Pack({&asset, 1}));
    }

    // Members die in reverse order, so the world goes before the resources and the folder that its
    // objects read from.
    const TemporaryFolder folder_;
    std::optional<Resources> resources_;
    const Preferences preferences_;

protected:
    std::optional<World> world_;
    BundlesManager* bundles_ = nullptr;
};

TEST_F(BundlesTest, PreloadsWhatTheStartNeeds) {
    Begin();
    // No frame has run yet, so nothing can have been preloaded.
    EXPECT_EQ(bundles_->preloadProgress, 0);
    EXPECT_TRUE(world_->RunUntil([&] { return bundles_->preloadProgress == 100; }, 5));
    EXPECT_NE(bundles_->LoadAsset("Sign"), nullptr);
}

TEST_F(BundlesTest, KeepsTheThreeLoadedLast) {
    Begin();
    // Gives the manager time to read the manifest before the first request.
    world_->Run(0.5);
    for (const char* asset : {"ThingA", "ThingB", "ThingC"})
        ASSERT_TRUE(RunUntilLoaded(asset));
    // Cloned while A is still open, to show below that an object made from a bundle survives the
    // closing of that bundle.
    const SceneObject& made = world_->Clone(*bundles_->LoadAsset("ThingA"));
    // E is the fourth after A, B and C, so A, the oldest of them, has to make room.
    ASSERT_TRUE(RunUntilLoaded("ThingE"));
    LogWatch log;
    EXPECT_EQ(bundles_->LoadAsset("ThingA"), nullptr) << "the oldest was closed, and is loaded again";
    EXPECT_EQ(made.name, "Thing");
    EXPECT_TRUE(RunUntilLoaded("ThingA"));
}

TEST_F(BundlesTest, FetchesWhatIsNotHere) {
    Begin();
    world_->Run(0.5);
    // The null answer also sets off the delivery, which the wait below relies on.
    EXPECT_EQ(bundles_->LoadAsset("ThingD"), nullptr);
    EXPECT_FALSE(AppBundleUtils::getAssetsPath("D", "D"));
    EXPECT_TRUE(RunUntilLoaded("ThingD"));
    EXPECT_EQ(AppBundleUtils::getAssetsPath("D", "D")->offset, 0);
}

TEST_F(BundlesTest, AnswersForScenesAndForWhatNobodyHas) {
    Begin();
    EXPECT_FALSE(bundles_->CheckSceneReady("Town")) << "the manifest has not been read";
    world_->Run(0.5);
    EXPECT_TRUE(bundles_->CheckSceneReady("Town"));
    EXPECT_FALSE(bundles_->CheckSceneReady("Moon"));
    // Counted because the checks inside the callbacks would pass unnoticed if a callback never
    // ran.
    int answers = 0;
    bundles_->LoadBundleScene("Town", [&](BundleState* state) {
        ++answers;
        EXPECT_EQ(state->curStatus, Status::Loaded);
    });
    // A scene that no bundle holds is still answered, with a null state, so callers have to test
    // the pointer.
    bundles_->LoadBundleScene("Moon", [&](BundleState* state) {
        ++answers;
        EXPECT_EQ(state, nullptr);
    });
    world_->Run(0.5);
    EXPECT_EQ(answers, 2);
}

TEST_F(BundlesTest, LateReportsDoNotLoadTwice) {
    Begin();
    world_->Run(0.5);
    bundles_->LoadAsset("ThingD");
    ASSERT_TRUE(RunUntilLoaded("ThingD"));
    int loads = 0;
    struct Count : Component {
        int* loads = nullptr;
        void Loaded(const ManifestBundle&) { ++*loads; }
    };
    // Added only after D has been loaded once, so that it counts nothing but repeated loads.
    auto& count = world_->Create("Count").Add<Count>();
    count.loads = &loads;
    EngineNotifications::BundleLoaded.Add({&count, &Count::Loaded});
    // Asks for the delivery behind the manager's back. Its reports reach a manager that has D
    // loaded already and must leave it as it is.
    AabResControler::downloadAssets("D");
    world_->Run(2);
    EXPECT_EQ(loads, 0);
    EXPECT_EQ(StatusOf("ThingD"), Status::Loaded);
}

TEST(AppBundleUtils, TurnsReportsIntoCodesAndNumbers) {
    const LogWatch log;
    World world;
    AppBundleUtils::initEngine();
    // The listener is a root object made by initEngine. It is looked up by the start of its name,
    // as reports are addressed to an object and a method name.
    SceneObject* receiver = nullptr;
    for (SceneObject* root : world.Roots())
        if (root->name.starts_with("____appbundel_listener____"))
            receiver = root;
    ASSERT_NE(receiver, nullptr);
    std::string heard;
    const auto hear = [&](const char* who) {
        return [&heard, who](AppBundleDownloadStatus status, int parameter) {
            heard += who + std::to_string(static_cast<int>(status)) + ":" + std::to_string(parameter) + " ";
        };
    };
    // The first callback hears only reports about "people", the global one those of every pack;
    // for "people" the pack's own callback comes first.
    AppBundleUtils::downloadAssets("people", hear("pack "));
    AppBundleUtils::addGlobalListener(hear("all "));
    // With code 2 the message is a fraction that becomes a percentage: "0.58" gives 58. It has to
    // be rounded, because 0.58 * 100 in double precision falls just short of 58 and would be cut
    // to 57. With code 7 the number passes unchanged, and an empty message gives -1. Reports
    // without a pack name, a code or a readable number reach nobody.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"packName": "people", "code": 2, "msg": "0.58"})", "pack 2:58 all 2:58 "},
        {R"({"packName": "people", "code": 4, "msg": ""})", "pack 4:-1 all 4:-1 "},
        {R"({"packName": "houses", "code": 7, "msg": "3"})", "all 7:3 "},
        {R"({"packName": "people", "code": 2, "msg": "half"})", ""},
        {R"({"packName": "", "code": 2, "msg": "0.5"})", ""},
        {R"({"packName": "people"})", ""},
        {"no report", ""},
    };
    for (const auto& [report, expected] : cases) {
        heard.clear();
        receiver->Send("OnMessage", report);
        EXPECT_EQ(heard, expected) << report;
    }
    EXPECT_TRUE(log.Has("has no number: half"));
}

} // namespace
