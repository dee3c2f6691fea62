#pragma once

#include "engine/animation/Clips.h"

namespace animation {

/// What a person does and when it changes to something else: content, shared by all who behave so.
/// world.md describes the file. Throws FormatError.
class Machine {
public:
    Machine(const std::string& folder, const std::string& file, const Clips& clips);

private:
    friend class Animator;
    enum class Kind { Number, Flag, Trigger };
    struct Parameter {
        std::string name;
        Kind kind;
    };
    struct Condition {
        int parameter; ///< -1: the clip has come to its end.
        char sign;     ///< One of < > = !
        float value;
    };
    struct Change {
        std::size_t to;
        std::vector<Condition> conditions;
        float blend = 0.2f; ///< Seconds.
    };
    struct State {
        std::string name;
        std::vector<const Clip*> clips; ///< Null where there is none of that name.
        int variant = -1, pace = -1;    ///< Parameters: which clip, counted from 1, and metres a second.
        std::vector<Change> changes;
    };

    void ReadState(const std::vector<std::string>& words, const Clips& clips);
    Change ReadChange(const std::vector<std::string>& words, std::size_t first) const;
    int IndexOfParameter(std::string_view name) const;
    std::size_t IndexOfState(const std::string& name) const;

    std::vector<Parameter> parameters_;
    std::vector<State> states_;
    std::vector<Change> anywhere_;
};

} // namespace animation
