#pragma once

#include "Subject.h"
#include "core/PanelName.h"
#include "support/ScriptedPlayer.h"

/// One game, played up to one picture.
struct Sitting {
    Sitting(const Order& wanted, const std::string& language);
    void Play();

    const Order& order;
    ScriptedPlayer player;
    PanelName window = PanelName::StartPanel; ///< named last
    std::optional<Subject> subject;           ///< of a scene, template or model
};

/// The first word of a step.
struct Verb {
    void (*play)(Sitting& sitting, const std::string& what);
    bool takesWord = true;

    static const Verb* Find(std::string_view word); ///< null when it is none
};
