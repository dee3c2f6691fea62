/*
 * Fills a world with the scenery whose picture is timed: houses around a square, sixty people and
 * a player's eye on a roof. The constructor builds it once, in the order houses, people, cameras;
 * afterwards Show switches between the looks and MovePeople shifts the walkers before a frame.
 * Three cameras hang on the same eye and share out the world by layers, so an object is seen only
 * if its layer is in one of their masks. The square keeps a reference to the world, which has to
 * outlive it.
 */
#include "BusySquare.h"

#include "engine/physics/ModelColliders.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/picture/things/Outline.h"

namespace {

constexpr int sceneLayer = 15, npcLayer = 8, weaponLayer = 9, skyLayer = 19;
constexpr glm::vec3 roof{3, 14.6f, -58};

SceneObject& AddModel(World& world, SceneObject* parent, const std::string& model,
                      const std::string& settings, int layer) {
    SceneObject& object = world.Create(model, parent);
    object.SetLayer(layer);
    object.Add<picture::ModelRenderer>().SetModel(model, settings);
    return object;
}

} // namespace

BusySquare::BusySquare(World& world)
    : world_(world), people_(&world.Create("People")), eye_(&world.Create("Eye")) {
    AddHouses();
    AddPeople();
    AddCameras();
}

void BusySquare::AddHouses() {
    // Brings 20 houses along.
    AddModel(world_, nullptr, "land/square", "", sceneLayer).Add<physics::ModelColliders>();
    for (int i = 0; i < 20; ++i) {
        // Two to four floors, and a seed of its own for each house.
        SceneObject& house =
            AddModel(world_, nullptr, "houses/house",
                     "floors=" + std::to_string(2 + i % 3) + " seed=" + std::to_string(i), sceneLayer);
        // Even houses stand on the left, odd ones on the right, both facing the middle. Each pair
        // is 13 m further along, and after four pairs the row steps back by 14 m: house 9 is at x
        // = 96, z = 22.
        house.place.SetPosition({i % 2 ? 82 + i / 8 * 14 : -82 - i / 8 * 14, 0, -30 + i / 2 * 13});
        house.place.SetAngles({0, i % 2 ? -90 : 90, 0});
    }
    AddModel(world_, nullptr, "street/van", "", 13).place.SetPosition({7, -0.1f, -38});
}

void BusySquare::AddPeople() {
    const char* const who[] = {"Banker", "Tourist", "Dancer", "Docker", "Waiter", "Reader", "Courier"};
    const char* const what[] = {"walk", "talking", "stroll", "phoning", "brisk", "crossed"};
    for (int i = 0; i < 60; ++i) {
        // Writes a small template for each person, under a name of his own. Seven figures and six
        // clips give 42 different pairs; person 8 is a Tourist with "stroll".
        const std::string text = std::string(R"({"use": "people/)") + who[i % 7] +
                                 R"(", "components": [{"type": "Animator", "clip": ")" + what[i % 6] +
                                 "\"}]}";
        SceneObject& person =
            world_.Clone(world_.templates.Load("person" + std::to_string(i), text), people_);
        // Rows of ten, each shifted by 1 m against the one before: person 23 stands at x = -5, z =
        // -8.
        person.place.SetPosition({i % 10 * 5 - 22 + i / 10, 0, i / 10 * 6 - 20});
        person.place.SetAngles({0, i * 47 % 360, 0});
    }
    // One outlined person gives the OutlineView of the player's camera something to draw.
    people_->Child(std::size_t{6})->Add<picture::Outline>().Show(true);
}

void BusySquare::AddCameras() {
    eye_->place.SetPosition(roof);
    eye_->place.LookAt({0, 1, 0});
    const auto add = [this](const char* name, float depth, std::uint32_t mask, picture::Clear clear) {
        auto& camera = world_.Create(name, eye_).Add<picture::Camera>();
        camera.depth = depth;
        camera.mask = mask;
        camera.clear = clear;
        return &camera;
    };
    sky_ = add("Sky", 0, 1u << skyLayer, picture::Clear::Sky);
    // The weapon's layer is left out, so the rifle is not drawn twice. Clearing depth alone keeps
    // the sky that is already there, and for the weapon camera it keeps walls from covering the
    // rifle.
    player_ =
        add("Player", 1, 1u << sceneLayer | 1u << npcLayer | 1u << 13 | 1u << 18, picture::Clear::Depth);
    weapon_ = add("Weapon", 2, 1u << weaponLayer, picture::Clear::Depth);
    player_->Object().Add<picture::OutlineView>();
    player_->Object().Add<picture::Scope>().SetEnabled(false);
    SceneObject& rifle = AddModel(world_, &weapon_->Object(), "weapons/wagtail", "", weaponLayer);
    rifle.place.SetLocalPosition({0.245f, -0.290f, 0.62f});
    rifle.place.SetLocalAngles({-6, -12, 0});
}

void BusySquare::Show(Look look) {
    weapon_->SetEnabled(look == Look::Hip);
    player_->Object().Get<picture::Scope>()->SetEnabled(look == Look::Scope);
    // The sky has to zoom with the scene or the two would not fit together. From 45 to 10 degrees
    // things grow about 4.7 times.
    player_->fieldOfView = sky_->fieldOfView = look == Look::Scope ? 10 : 45;
}

void BusySquare::MovePeople() {
    // Every second child, because the clips at even places, "walk", "stroll" and "brisk", are
    // those that walk; the others talk, phone or stand where they are.
    for (std::size_t i = 0; i < people_->ChildCount(); i += 2)
        people_->Child(i)->place.Move({0, 0, 1.1f * world_.clock.delta});
}
