#pragma once

#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/SceneObject.h"

/// "office sailor ..": the series of each piece that a figure wears.
inline std::string OutfitOf(const SceneObject& figure) {
    std::string outfit;
    for (const SceneObject* child : figure.Children())
        if (child->name == "Worn") {
            const std::string& settings = child->Get<picture::ModelRenderer>()->settings;
            outfit += settings.substr(7, settings.find(' ') - 6);
        }
    return outfit;
}
