// Browses the components of all windows, or draws them into PNGs: see Gallery.h.
#include "engine/ui/gallery/Gallery.h"

#include <cstdio>
#include <exception>

int main(int count, char** words) {
    try {
        ui::RunGallery(CONTENT,
                       ui::ReadTextFiles({CONTENT "/tables/Language", CONTENT "/ui/Samples/texts.tsv"}),
                       std::vector<std::string>(words + 1, words + count));
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
