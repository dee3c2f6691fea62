#pragma once

#include "host/AabResControler.h"
#include "main/TestPackage.h"

/// What lies in a bundle is nowhere else in the package, but for what the pictures of weapons are drawn from.
struct RunsFromBundles : TestPackage {
    RunsFromBundles()
        : TestPackage{"templates/Bundles/MissionPrefabs",
                      "templates/Bundles/Racing",
                      "templates/Bundles/Weapons/Game",
                      "templates/Bundles/Weapons/Shop",
                      "templates/people/",
                      "templates/cutscenes/",
                      "scenes/Chapter"} {
        const std::string game = R"("type": "GameController")";
        std::string start = Read("scenes/Start.json");
        Replace("scenes/Start.json",
                start.replace(start.find(game), game.size(), game + R"(, "applyAB": true)"));
        AabResControler::Forget();
    }
};
