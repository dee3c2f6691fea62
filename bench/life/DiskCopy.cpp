/*
 * Copies the home folder to a sibling ending in "-copy", puts it back on demand and deletes the
 * copy when destroyed.
 */
#include "life/DiskCopy.h"

#include <cstdlib>

namespace fs = std::filesystem;

DiskCopy::DiskCopy() : folder_(Home().string() + "-copy") {
    fs::copy(Home(), folder_, fs::copy_options::recursive);
}

DiskCopy::~DiskCopy() {
    std::error_code ignored;
    fs::remove_all(folder_, ignored);
}

fs::path DiskCopy::Home() { return std::getenv("STILL_AIR_HOME"); }

void DiskCopy::Restore() const {
    // Emptied first, or files made since the copy would stay.
    for (const auto& entry : fs::directory_iterator(Home()))
        fs::remove_all(entry);
    fs::copy(folder_, Home(), fs::copy_options::recursive | fs::copy_options::overwrite_existing);
}
