#include "engine/world/ComponentType.h"

std::map<std::string, const ComponentType*, std::less<>>& ComponentTypes() {
    static std::map<std::string, const ComponentType*, std::less<>> types;
    return types;
}
