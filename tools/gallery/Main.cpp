// Browses the components of all windows, or draws them into PNGs: see Gallery.h.
#include "engine/ui/gallery/Gallery.h"

#include <cstdio>
#include <exception>
#include <vector>

int main(int count, char** words) {
    try {
        return ui::RunGallery(CONTENT, std::vector<std::string>(words + 1, words + count));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
