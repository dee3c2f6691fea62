#pragma once

/// Names the windows that offer one thing for one film.
void RegisterFilmOffers();
