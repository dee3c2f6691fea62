#pragma once

#include "Court.h"
#include "levels/judge/Verdict.h"

#include <gtest/gtest.h>

/// A tiny level of the court that shows how a rule can fail. Each topic has a list of them.
struct Unfair {
    const char* name;
    std::string body;
    std::string complaint; ///< the first one; empty: it is fair
    std::string roof = "attic", mission = "Main_01_04";
    std::string more =
        "\nspot aside 0.5 18\nLotte, postman\n  aside: sweep"; ///< since something has to be going on

    void Expect() const {
        Court court;
        const levels::Level level =
            court.stock.Read(mission, "Title\ncourt, noon, from " + roof + "\nBriefing.\n" + body + more);
        const levels::Verdict verdict(level, court.stock, level.id);
        const std::string said = levels::Join(verdict.unfair, "; ");
        EXPECT_TRUE(said.starts_with(complaint) && said.empty() == complaint.empty()) << said << "\n"
                                                                                      << verdict.account;
    }
    static std::string NameOf(const testing::TestParamInfo<Unfair>& one) { return one.param.name; }
};
inline void PrintTo(const Unfair& level, std::ostream* out) { *out << level.name; }
