/*
 * Sets up a world that can clone people from the content's templates, with the component types
 * registered and the layer rules read beforehand.
 */
#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/Register.h"
#include "engine/files/Resources.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/Register.h"
#include "engine/picture/Register.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

/// A world with the people of the content.
struct PeopleTest : testing::Test {
    Resources packed{CONTENT};
    World world;

    PeopleTest() {
        animation::Register();
        physics::Register();
        picture::Register();
        physics::ReadLayerRules(*packed.Read("layers"), "layers.txt");
        // Packed files are looked up without their ending, so it is cut off here.
        world.templates.readFile = [this](const std::string& file) {
            return packed.Read(file.substr(0, file.rfind('.')));
        };
    }
    SceneObject& Clone(const std::string& name) { return world.Clone(world.templates.Get("people/" + name)); }
};
