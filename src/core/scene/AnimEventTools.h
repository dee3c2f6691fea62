#pragma once

#include "engine/world/Component.h"

/// Hears, in cutscenes, what the clips of fighters call out, and does nothing about it.
class AnimEventTools : public Component {
public:
    bool OnMessage(std::string_view name, std::string_view value) override;
};
