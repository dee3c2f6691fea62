/*
 * Gives physics tests a world with the layer rules of the content, short ways to make objects, and
 * a component that records contacts. Problems the world reports are collected rather than lost, so
 * a test can look at them. PhysicsScene does not depend on the test framework; PhysicsTest joins
 * the two.
 */
#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

namespace physics {

/// Counts what its object is told.
struct Listener : Component {
    void OnContact(const Contact& contact) override {
        (contact.solid ? collisions : triggers) += 1;
        others.push_back(contact.collider.Object().name);
        if (onContact)
            onContact(contact);
    }
    int triggers = 0, collisions = 0;
    std::vector<std::string> others;
    // May stay empty; lets a test act in the middle of a contact.
    std::function<void(const Contact&)> onContact;
};

/// A small world with the layers of the game.
struct PhysicsScene {
    PhysicsScene() {
        std::ostringstream text;
        text << std::ifstream(CONTENT "/layers.txt").rdbuf();
        ReadLayerRules(text.str(), "layers.txt");
        // Refers to this scene, so it must stay where it was built.
        world.report = [this](const std::string& problem) { problems.push_back(problem); };
    }
    SceneObject& Make(const std::string& name, const std::string& layer, glm::vec3 position = glm::vec3(0),
                      SceneObject* parent = nullptr) {
        SceneObject& object = world.Create(name, parent);
        object.SetLayer(layers::Find(layer));
        // Relative to the parent, if there is one.
        object.place.SetLocalPosition(position);
        return object;
    }
    SceneObject& MakeGround(const std::string& layer = "Layer_Ground") {
        // Half its thickness below zero, which puts the top of the ground at y = 0.
        SceneObject& ground = Make("ground", layer, {0, -0.5f, 0});
        ground.Add<BoxCollider>().SetSize({100, 1, 100});
        return ground;
    }

    World world;
    std::vector<std::string> problems;
};

struct PhysicsTest : testing::Test, PhysicsScene {};

} // namespace physics
