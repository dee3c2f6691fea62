#include "Checks.h"

#include "engine/ui/Check.h"

Faults CheckInterface(const Resources& content) {
    const std::vector<std::string> faults = ui::CheckComponents(content.Folder().string());
    return {faults.begin(), faults.end()};
}
