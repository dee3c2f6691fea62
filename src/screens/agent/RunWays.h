#pragma once

/// The ways on from a lost fight of a run, and out of the run. Several windows offer them.
namespace RunWays {

constexpr int MostRevivals = 3, RevivalFilm = -13;

int RevivalsLeft();
int RevivalPrice(); ///< diamonds, for the next one
void Revive();      ///< for who has paid: the fight goes on

/// Out of the run, with all that it has brought in.
void Leave();

} // namespace RunWays
