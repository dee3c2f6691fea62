// Browses the components of all windows, or draws them into PNGs: see Gallery.h.
#include "data/packing/Sources.h"
#include "engine/ui/gallery/Gallery.h"

#include <cstdio>
#include <cstdlib>
#include <exception>

int main(int count, char** words) {
    try {
        if (count > 2) // a picture needs no display
            setenv("SDL_VIDEODRIVER", "offscreen", 0);
        const std::filesystem::path content = SourcesFolder();
        ui::RunGallery(content, ui::ReadTextFiles({content / "tables/Language"}),
                       std::vector<std::string>(words + 1, words + count));
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
