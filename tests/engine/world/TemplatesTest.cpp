/*
 * Checks how objects are built from JSON templates and how scenes written in the same JSON replace
 * each other. The fixture registers two component types and loads the templates bullet and guard;
 * the tests clone them and follow the references inside the clone. ScenesTest adds a map of files
 * for readFile to answer from, and its loads move on while the world runs. A mistake in a template
 * throws from Load, whereas a scene that fails is logged and leaves its SceneLoad failed.
 */
#include "engine/base/Log.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

namespace {

class Head : public Component {
public:
    int helmet = 0;
    // Not in FIELDS, so it is no field of the JSON; it tells Body::OnEnabled whether this head's
    // OnCreated has already run.
    bool created = false;
    void OnCreated() override { created = true; }
    const FieldList& Fields() const override;
};
FIELDS(Head, helmet)

/// Not the first base, so that the fields have to find the component inside the object.
struct Shootable {
    virtual ~Shootable() = default;
    int holes = 0;
};

class Body : public Shootable, public Component {
public:
    int health = 0;
    Ref<Head> head;
    std::vector<Ref<SceneObject>> friends;
    Ref<SceneObject> bullet;
    bool headWasReady = false;
    void OnEnabled() override { headWasReady = head && head->created; }
    const FieldList& Fields() const override;
};
FIELDS(Body, health, head, friends, bullet)

struct TemplatesTest : testing::Test {
    World world;

    TemplatesTest() {
        RegisterComponent<Head>("Head");
        RegisterComponent<Body>("Body");
        // Comes before the guard, whose res:bullet is looked up while it loads; an unknown name
        // there is an error, as the arrow case below shows.
        world.templates.Load("bullet", R"({"name": "Bullet"})");
        // Ids may be used before they appear: @head and @dog name children that follow further
        // down, and the dog points back at the guard and at itself.
        world.templates.Load("guard", R"({
            "name": "Guard", "id": "guard", "tag": "Enemy", "layer": 8, "position": [1, 2, 3],
            "components": [{"type": "Body", "health": 100, "head": "@head", "friends": ["@dog", "@guard"],
                            "bullet": "res:bullet"}],
            "children": [{"name": "Head", "id": "head", "components": [{"type": "Head", "helmet": 3}]},
                         {"name": "Dog", "id": "dog", "active": false,
                          "components": [{"type": "Body", "friends": ["@guard", "@dog"]}]}]})");
    }
};

TEST_F(TemplatesTest, ACloneIsWholeAndPointsIntoItself) {
    SceneObject& guard = world.Clone(world.templates.Get("guard"));
    auto& body = *guard.Get<Body>();
    EXPECT_EQ(guard.tag, "Enemy");
    EXPECT_EQ(guard.place.Local().position, glm::vec3(1, 2, 3));
    EXPECT_EQ(body.head->helmet, 3);
    EXPECT_TRUE(body.headWasReady) << "all are created before the first is enabled";
    EXPECT_EQ(&body.head->Object(), guard.Child("Head"));
    EXPECT_EQ(body.friends.at(0).Get(), guard.Child("Dog"));
    EXPECT_EQ(body.friends.at(1).Get(), &guard);
    EXPECT_EQ(body.bullet.Get(), &world.templates.Get("bullet")) << "what points outside stays";
    EXPECT_EQ(world.Clone(*body.bullet).name, "Bullet");
    EXPECT_THROW(body.bullet->SetActive(false), std::logic_error) << "a template takes no orders";
}

TEST_F(TemplatesTest, ACloneOfAUsedObjectIsAsGoodAsNew) {
    SceneObject& veteran = world.Clone(world.templates.Get("guard"));
    veteran.Get<Body>()->health = 1;
    veteran.Child("Head")->DestroyNow();
    // The clone is built from the veteran's template, not from his present state: health is 100
    // again and the destroyed head is back.
    SceneObject& recruit = world.Clone(veteran);
    EXPECT_EQ(recruit.Get<Body>()->health, 100);
    EXPECT_EQ(recruit.Get<Body>()->head->helmet, 3);

    // Clones only a part: @dog lies inside it and leads to the new dog, @guard lies outside and
    // leads to the original's guard, even though the new parent is recruit.
    SceneObject& dog = world.Clone(*veteran.Child("Dog"), &recruit);
    const auto& friends = dog.Get<Body>()->friends;
    EXPECT_EQ(friends.at(0).Get(), &veteran) << "a part alone knows whom its original knew";
    EXPECT_EQ(friends.at(1).Get(), &dog);
    EXPECT_THROW(world.Clone(world.Create("Made by hand")), std::logic_error);
}

TEST_F(TemplatesTest, MistakesNameFileObjectAndField) {
    // Each pair is a template and the exact message expected for it: the file, the path of the
    // object, the component and field where they matter, then the mistake.
    const std::vector<std::array<std::string, 2>> cases{
        {R"({"name": "A", "color": 1})", "templates/x: A: color: unknown field"},
        {R"({"name": "A", "children": [{"name": "B", "layer": "x"}]})",
         "templates/x: A/B: layer: there is no layer \"x\""},
        {R"({"name": "A", "components": [{"type": "Tail"}]})",
         "templates/x: A: components: unknown type \"Tail\""},
        {R"({"name": "A", "components": [{"type": "Head", "helmet": "x"}]})",
         "templates/x: A: Head: helmet: expected a whole number, found \"x\""},
        {R"({"name": "A", "components": [{"type": "Body", "friends": ["@b"]}]})",
         "templates/x: A: Body: friends[0]: no object has the id @b"},
        {R"({"name": "A", "id": "a", "components": [{"type": "Body", "head": "@a"}]})",
         "templates/x: A: Body: head: \"@a\" has no such component"},
        {R"({"name": "A", "id": "a", "children": [{"name": "B", "id": "a"}]})",
         "templates/x: A/B: id: \"a\" stands there twice"},
        {R"({"name": "A", "components": [{"type": "Body", "bullet": "res:arrow"}]})",
         "templates/x: A: Body: bullet: there is no template \"arrow\""},
        {R"({"name": "A", "children": [{"use": "x"}]})", "templates/x: A: use: \"templates/x\" uses itself"}};
    for (const auto& [text, error] : cases) {
        try {
            world.templates.Load("x", text);
            ADD_FAILURE() << "accepted " << text;
        } catch (const ContentError& caught) {
            EXPECT_EQ(caught.what(), error);
        }
    }
    // None of the failed loads may leave a template behind under the name x.
    EXPECT_THROW(world.templates.Get("x"), std::invalid_argument);
}

TEST_F(TemplatesTest, OneTemplateBeginsWithAnotherAndPutsItsOwnOnTop) {
    // Parts that match are changed in place, components by type and children by name: Body gets
    // another bullet and keeps its health of 100, the child Head goes from helmet 3 to 9. What has
    // no match is added: a Head on the captain himself and a whole second guard.
    world.templates.Load("captain", R"({
        "use": "guard", "name": "Captain",
        "components": [{"type": "Body", "bullet": [4, 5, 6]}, {"type": "Head", "enabled": false}],
        "children": [{"name": "Head", "components": [{"type": "Head", "helmet": 9}]}, {"use": "guard"}]})");
    SceneObject& captain = world.Clone(world.templates.Get("captain"), nullptr, {{7, 0, 0}});
    const Body& body = *captain.Get<Body>();
    EXPECT_EQ(captain.tag, "Enemy");
    EXPECT_EQ(body.health, 100);
    EXPECT_EQ(body.head->helmet, 9);
    EXPECT_EQ(&body.head->Object(), captain.Child("Head"));
    // The captain is cloned at x = 7 and the bullet lies at 4 from him, which makes 11.
    EXPECT_EQ(body.bullet->place.Position(), glm::vec3(11, 5, 6)) << "a place alone makes an object";
    EXPECT_FALSE(captain.Get<Head>()->IsActive());
    const SceneObject& second = *captain.Child("Guard");
    // The second guard brings the same ids as the captain, but its @head has to lead to its own
    // head.
    EXPECT_EQ(&second.Get<Body>()->head->Object(), second.Child("Head"));
    EXPECT_EQ(second.Get<Body>()->health, 100);
}

struct ScenesTest : TemplatesTest {
    // Town overrides the friends of the guard it uses with @t, an id of the scene and not of the
    // guard's template.
    std::map<std::string, std::string> files{
        {"scenes/Town.json", R"({"children": [{"name": "Tower", "id": "t"}, {"use": "guard",
            "components": [{"type": "Body", "friends": ["@t"]}]}]})"},
        {"scenes/Fog.json", R"({"children": [{"name": "Cloud"}]})"},
        {"scenes/Broken.json", "{"}};

    ScenesTest() {
        // Looks into files at each call, so a test can add a scene first; a name that is not there
        // gives nullopt, not an exception.
        world.templates.readFile = [this](const std::string& file) -> std::optional<std::string> {
            const auto found = files.find(file);
            return found == files.end() ? std::nullopt : std::optional(found->second);
        };
    }
    bool Enter(Ref<SceneLoad> load) {
        // False both when the load fails and when it is not done before the limit of 1 runs out.
        return world.RunUntil([load] { return load->IsDone(); }, 1) && !load->HasFailed();
    }
};

TEST_F(ScenesTest, ASceneReplacesWhatDoesNotLast) {
    SceneObject& radio = world.Create("Radio");
    radio.LiveAcrossScenes();
    // Created below the radio and taken out again, the battery still lasts, and so does the radio
    // after its own SetParent.
    world.Create("Battery", &radio).SetParent(nullptr);
    radio.SetParent(nullptr);
    world.Create("Litter");
    const Ref<SceneLoad> town = world.scenes.Load("Town");
    town->mayActivate = false;
    const Ref<SceneLoad> fog = world.scenes.Load("Fog", SceneKind::Additional);
    world.Run(1);
    // Held back by mayActivate, the load stops at 0.9, and Fog behind it in line cannot begin.
    EXPECT_EQ(town->Progress(), 0.9f);
    EXPECT_EQ(fog->Progress(), 0) << "one after the other";
    EXPECT_TRUE(world.Find("Litter"));
    town->mayActivate = true;
    ASSERT_TRUE(Enter(fog));
    EXPECT_FALSE(world.Find("Litter"));
    EXPECT_TRUE(world.Find("Radio") && world.Find("Battery") && world.Find("Cloud"));
    EXPECT_EQ(world.Find("Guard")->Get<Body>()->friends.at(0).Get(), world.Find("Tower"));
    EXPECT_EQ(world.scenes.Current(), "Town");

    world.Create("Newcomer");
    world.scenes.Unload("Fog");
    EXPECT_FALSE(world.Find("Cloud"));
    ASSERT_TRUE(Enter(world.scenes.Load("Town")));
    EXPECT_FALSE(world.Find("Newcomer"));
    // Radio, Battery and the new Tower and Guard; the first pair from Town left with Newcomer.
    EXPECT_EQ(world.Roots().size(), 4u);
}

/// Goes on to other scenes from inside its own hooks.
class Traveller : public Component {
public:
    void OnCreated() override { GetWorld().scenes.Load("Fog", SceneKind::Additional); }
    void OnDestroyed() override {
        for (const char* name : {"Journey", "Fog"})
            if (GetWorld().scenes.IsLoaded(name))
                GetWorld().scenes.Unload(name);
    }
};

class Gatekeeper : public Referable {
public:
    std::vector<std::string> seen;
    void See(const std::string& name, SceneKind) {
        seen.push_back(name);
        throw std::runtime_error("closed");
    }
};

TEST_F(ScenesTest, HooksMayLoadAndUnload) {
    RegisterComponent<Traveller>("Traveller");
    files["scenes/Journey.json"] =
        R"({"children": [{"name": "Traveller", "components": [{"type": "Traveller"}]}]})";
    Gatekeeper keeper;
    std::vector<std::string> log;
    world.report = [&](const std::string& text) { log.push_back(text); };
    world.scenes.loaded.Add({&keeper, &Gatekeeper::See});
    world.scenes.Load("Journey");
    world.Run(0.2);
    EXPECT_EQ(keeper.seen, (std::vector<std::string>{"Journey", "Fog"}));
    EXPECT_EQ(log, (std::vector<std::string>{"scene Journey: closed", "scene Fog: closed"}));
    EXPECT_TRUE(world.Find("Cloud"));
    // Replacing Journey destroys the Traveller, whose hook calls on the scenes again in the middle
    // of it.
    world.scenes.Load("Town");
    world.Run(0.2);
    EXPECT_FALSE(world.Find("Cloud") || world.Find("Traveller"));
    EXPECT_TRUE(world.Find("Tower"));
}

TEST_F(ScenesTest, ABadSceneLeavesTheOldOne) {
    ASSERT_TRUE(Enter(world.scenes.Load("Fog")));
    LogWatch log;
    for (const char* name : {"Broken", "Missing"})
        EXPECT_FALSE(Enter(world.scenes.Load(name))) << name;
    EXPECT_TRUE(log.Has("scenes/Broken") && log.Has("there is no scene \"Missing\""));
    EXPECT_TRUE(world.Find("Cloud"));
}

TEST_F(TemplatesTest, OnlyWhatIsNotInUseIsFreed) {
    const std::set<std::string> both{"templates/guard", "templates/bullet"};
    world.templates.FreeUnused({"templates/bullet"}, world);
    ASSERT_TRUE(world.templates.Holds("templates/bullet")) << "the guard names it";
    SceneObject& guard = world.Clone(world.templates.Get("guard"));
    // Only this copy of a part is left after the guard's end, yet it keeps the whole guard
    // template in use, and through it the bullet.
    SceneObject& head = world.Clone(*guard.Child("Head"));
    guard.DestroyNow();
    world.templates.FreeUnused(both, world);
    ASSERT_TRUE(world.templates.Holds("templates/guard") && world.templates.Holds("templates/bullet"));
    world.Clone(head).DestroyNow();
    head.DestroyNow();

    world.templates.readFile = [](const std::string&) { return R"({"children": []})"; };
    world.scenes.Load("Town");
    world.Step(0.02);
    world.templates.FreeUnused({"templates/guard", "templates/bullet", "scenes/Town"}, world);
    EXPECT_FALSE(world.templates.Holds("templates/guard") || world.templates.Holds("templates/bullet"));
    EXPECT_TRUE(world.templates.Holds("scenes/Town")) << "on its way in";
}

} // namespace
