/*
 * Clones people from the templates of the content and checks that they can be hit, fall, take new
 * shapes and change clothes. The templates are found by listing the folder, so a new person is
 * covered without a change here. Bones are addressed by number, and the tests pin down which
 * number means which bone.
 */
#include "engine/people/People.h"

#include "engine/people/PeopleFixture.h"

#include "engine/animation/Body.h"
#include "engine/base/Log.h"
#include "engine/models/Model.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/Ragdoll.h"
#include "engine/picture/things/ModelRenderer.h"

namespace {

TEST_F(PeopleTest, EveryTemplateIsAPersonWhoCanBeHitAndFalls) {
    LogWatch log;
    for (const std::string& name : packed.Below("templates/people")) {
        const std::string person = name.substr(std::string("templates/people/").size());
        // Gear is no person, and the three names are left out of the check as well.
        if (person.starts_with("gear/") || person == "Figure" || person == "Driver" || person == "Duellist")
            continue;
        SceneObject& object = Clone(person);
        world.Run(0.2);
        const std::vector<physics::Collider*> colliders = object.GetAll<physics::Collider>();
        // An assertion, since the loop below indexes the list. The body's own colliders must come
        // first and in the order of BoneNames.
        ASSERT_GE(colliders.size(), animation::Body::colliderCount) << person;
        for (std::size_t i = 0; i < animation::Body::colliderCount; ++i) {
            EXPECT_EQ(colliders[i]->Object().name, animation::Body::BoneNames[i]) << person;
            EXPECT_EQ(colliders[i]->Object().tag, i == 10 ? "Tag_NpcHead" : "Tag_NpcBody") << person;
        }
        object.Get<physics::Ragdoll>()->Fall();
        world.Run(0.5);
        // Bone 10 is the head; half a second after the fall begins it must have come below 1.5.
        EXPECT_LT(object.Get<animation::Body>()->BoneObject(10)->place.Position().y, 1.5f) << person;
        object.DestroyNow();
    }
    EXPECT_EQ(log.Errors(), std::vector<std::string>{});
}

// The number picks the bone and with it the kind of collider: a box for the hips (0), a capsule
// for the lower leg (3), a sphere for the head (10). The fields given must suit that kind.
TEST_F(PeopleTest, ShapesComeFromNumbers) {
    SceneObject& person = Clone("Courier");
    people::SetShape(person, 0, {.centre = {0, 0.1f, 0}, .size = {0.5f, 0.2f, 0.3f}});
    people::SetShape(person, 3, {.centre = {0, -0.2f, 0}, .radius = 0.07f, .height = 0.4f});
    people::SetShape(person, 10, {.centre = {0, 0.2f, 0}, .radius = 0.2f});
    EXPECT_EQ(person.Child("hips")->Get<physics::BoxCollider>()->Size(), glm::vec3(0.5f, 0.2f, 0.3f));
    EXPECT_EQ(person.Child("lowerLegLeft")->Get<physics::CapsuleCollider>()->Height(), 0.4f);
    EXPECT_EQ(person.Child("head")->Get<physics::SphereCollider>()->Radius(), 0.2f);
}

TEST_F(PeopleTest, AFigureChangesItsClothesOnOneSkeleton) {
    SceneObject& figure = Clone("Figure");
    // One piece for each of four slots: suit 4 wears gear_4, gear_104, gear_204 and gear_304.
    const auto wear = [&](int suit) {
        std::vector<const SceneObject*> pieces;
        for (const int slot : {0, 100, 200, 300})
            pieces.push_back(&world.templates.Get("people/gear/gear_" + std::to_string(slot + suit)));
        people::Dress(figure, pieces);
    };
    wear(3);
    wear(4);
    world.Run(0.1);
    const auto worn = figure.GetAll<picture::ModelRenderer>();
    // The second suit must replace the first; if it were only added there would be eight.
    ASSERT_EQ(worn.size(), 4);
    for (const picture::ModelRenderer* piece : worn) {
        EXPECT_EQ(piece->FollowedBones(), figure.Get<animation::Body>());
        EXPECT_FALSE(piece->Shown()->faces.empty());
    }
}

} // namespace
