#pragma once

#include "Court.h"
#include "gameplay/actors/NpcController.h"
#include "levels/judge/Trial.h"

#include <gtest/gtest.h>

/// A level of the court without passers-by, at the first moment of its fight.
struct Played {
    explicit Played(const std::string& body, const std::string& mission = "Main_01_04", bool isMuffled = true)
        : level(court.stock.Read(mission, "Title\ncourt, noon, from attic\nBriefing.\ncrowd 0\n" + body)),
          trial(played, isMuffled) {}

    static glm::vec3 Where(const char* name) { return ScriptedPlayer::Person(name).GetPlace().Position(); }
    bool Does(const char* name, const char* word) const {
        return trial.Person(name).CurAnimId() ==
               std::to_string(court.stock.vocabulary.doings.at(word).animation);
    }
    void Await(const char* name, const char* word) {
        trial.Wait(std::string(name) + " to " + word, [&] { return Does(name, word); });
    }
    void ExpectAt(const char* name, glm::vec3 at, float facing) {
        EXPECT_LT(glm::distance(Where(name), at), 0.15f) << name;
        EXPECT_GT(glm::dot(trial.Person(name).GetPlace().Forward(), levels::Ahead(facing)), 0.97f) << name;
    }

    Court court;
    levels::Level level;
    levels::Case played{level, court.stock.SiteOf(*level.place), court.stock.vocabulary,
                        levels::TemplateOf(level, court.stock), level.id};
    levels::Trial trial;
};
