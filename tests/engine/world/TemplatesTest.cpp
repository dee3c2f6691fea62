#include "engine/world/World.h"

#include <gtest/gtest.h>

namespace {

class Head : public Component {
public:
    int helmet = 0;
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
        world.templates.Load("bullet.json", R"({"name": "Bullet"})");
        world.templates.Load("guard.json", R"({
            "name": "Guard", "id": "guard", "tag": "Enemy", "layer": 8, "position": [1, 2, 3],
            "components": [{"type": "Body", "health": 100, "head": "@head", "friends": ["@dog", "@guard"],
                            "bullet": "bullet.json"}],
            "children": [{"name": "Head", "id": "head", "components": [{"type": "Head", "helmet": 3}]},
                         {"name": "Dog", "id": "dog", "active": false,
                          "components": [{"type": "Body", "friends": ["@guard", "@dog"]}]}]})");
    }
};

TEST_F(TemplatesTest, ACloneIsWholeAndPointsIntoItself) {
    SceneObject& guard = world.Clone(world.templates.Get("guard.json"));
    auto& body = *guard.Get<Body>();
    EXPECT_EQ(guard.tag, "Enemy");
    EXPECT_EQ(guard.place.position, glm::vec3(1, 2, 3));
    EXPECT_EQ(body.head->helmet, 3);
    EXPECT_TRUE(body.headWasReady) << "all are created before the first is enabled";
    EXPECT_EQ(&body.head->Object(), guard.Child("Head"));
    EXPECT_EQ(body.friends.at(0).Get(), guard.Child("Dog"));
    EXPECT_EQ(body.friends.at(1).Get(), &guard);
    EXPECT_EQ(body.bullet.Get(), &world.templates.Get("bullet.json")) << "what points outside stays";
    EXPECT_EQ(world.Clone(*body.bullet).name, "Bullet");
    EXPECT_THROW(body.bullet->SetActive(false), std::logic_error) << "a template takes no orders";
}

TEST_F(TemplatesTest, ACloneOfAUsedObjectIsAsGoodAsNew) {
    SceneObject& veteran = world.Clone(world.templates.Get("guard.json"));
    veteran.Get<Body>()->health = 1;
    veteran.Child("Head")->DestroyNow();
    SceneObject& recruit = world.Clone(veteran);
    EXPECT_EQ(recruit.Get<Body>()->health, 100);
    EXPECT_EQ(recruit.Get<Body>()->head->helmet, 3);

    SceneObject& dog = world.Clone(*veteran.Child("Dog"), &recruit);
    const auto& friends = dog.Get<Body>()->friends;
    EXPECT_EQ(friends.at(0).Get(), &world.templates.Get("guard.json"))
        << "a part alone leaves the rest behind";
    EXPECT_EQ(friends.at(1).Get(), &dog);
    EXPECT_THROW(world.Clone(world.Create("Made by hand")), std::logic_error);
}

TEST_F(TemplatesTest, MistakesNameFileObjectAndField) {
    const std::vector<std::array<std::string, 2>> cases{
        {R"({"name": "A", "color": 1})", "x.json: A: color: unknown field"},
        {R"({"name": "A", "children": [{"name": "B", "layer": "x"}]})",
         "x.json: A/B: layer: expected a whole number, found \"x\""},
        {R"({"name": "A", "components": [{"type": "Tail"}]})",
         "x.json: A: components: unknown type \"Tail\""},
        {R"({"name": "A", "components": [{"type": "Head", "helmet": "x"}]})",
         "x.json: A: Head: helmet: expected a whole number, found \"x\""},
        {R"({"name": "A", "components": [{"type": "Body", "friends": ["@b"]}]})",
         "x.json: A: Body: friends[0]: no object has the id @b"},
        {R"({"name": "A", "id": "a", "components": [{"type": "Body", "head": "@a"}]})",
         "x.json: A: Body: head: \"@a\" has no such component"},
        {R"({"name": "A", "id": "a", "children": [{"name": "B", "id": "a"}]})",
         "x.json: A/B: id: \"a\" stands there twice"},
        {R"({"name": "A", "components": [{"type": "Body", "bullet": "arrow.json"}]})",
         "x.json: A: Body: bullet: no template \"arrow.json\" is loaded"}};
    for (const auto& [text, error] : cases) {
        try {
            world.templates.Load("x.json", text);
            ADD_FAILURE() << "accepted " << text;
        } catch (const ContentError& caught) {
            EXPECT_EQ(caught.what(), error);
        }
    }
    EXPECT_THROW(world.templates.Get("x.json"), std::invalid_argument);
}

} // namespace
