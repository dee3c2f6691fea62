#pragma once

#include "engine/world/Component.h"

/// What lies so near that it would fill the scope is seen only while that is down.
class HiddenByScope : public Component {
public:
    void OnCreated() override;

private:
    void ScopeMoved(int isScope);
};
