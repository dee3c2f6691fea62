/*
 * Registers the component under its name and the view by its type.
 */
#include "screens/common/film/Register.h"

#include "screens/common/film/NewsreelScreen.h"

void RegisterFilm() {
    RegisterComponent<NewsreelScreen>("NewsreelScreen");
    ui::RegisterView<Newsreel>();
}
