/*
 * Keeps one small place as words in memory, so that a test can read levels against it without a
 * file for the place. Construction parses the words and puts the place into the stock as "court";
 * Read then sets a heading above a level's body and hands both to that stock. Faults in the
 * place's own words go to the same object that the stock was built with.
 */
#pragma once

#include "levels/reading/Stock.h"

/// The game's words and figures, with a small place of its own.
struct Court {
    static constexpr const char* Words = R"(
model land/court
scene Court noon
roof attic 0 14 -40 looks 0 1 6
roof spire 0 30 -90 looks 0 1 6
roof eaves 12 14 -40 looks 0 1 6
street -8 -8 18 8
figures tourist, shopper, reader, gardener
spot middle 0 6
spot left -8 -2 facing 90
spot right 8 -2
spot west 1 12
spot east 7 12
spot deck 14 2.4 21 facing 270
spot bench -4.4 14 sit
spot cloud 0 9 0
spot cover -14 11
row line 1 to 3  -5 -5  -3 -5  -1 -5
door shed -9 6 in -14 6
exit gate 21 6 to 26 6
pot flowers -13 4.2 1.7 falls 0 -1.2
drum -6 -3 reach 3
drum far -3.5 -3 reach 3
gas leak -8 2 reach 3
bottle 15.5 2.4 20
radio 10 -2
barrier 2 -4 at 0 -4
manhole 4 -6 at 4 -6
ladder 10.8 0 20 facing 90 at 10.4 0 20 to 11.6 2.4 20 throws -1 0
railing 6 -9 facing 180 at 6 -8.3 throws 0 -1
board plank 6 0.04 2 at 3.4 2 to 8.6 2
spot edge 16.6 2.4 20 facing 270 beyond 18.5 0 20
spot ditch 6 -6 beyond 10 -6
)";

    Court() { stock.places["court"] = levels::Place::Read("court", levels::LinesOf(Words, "court"), faults); }

    /// Its first line is line 4 of the file "Main_01_04".
    levels::Level Read(const std::string& body, const std::string& where = "court, noon, from attic") const {
        return stock.Read("Main_01_04", "Title\n" + where + "\nBriefing.\n" + body);
    }

    // Has to stay above the stock, which is built with it: members are constructed in the order of
    // their declaration.
    levels::Faults faults;
    levels::Stock stock{CONTENT, faults};
};
