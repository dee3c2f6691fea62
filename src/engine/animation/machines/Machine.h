#pragma once

#include "engine/animation/machines/Clips.h"

namespace animation {

/// What somebody or something does and when it changes to something else: content, shared by all that behave
/// so. content/clips/README.md describes the file. Throws models::FormatError.
class Machine {
public:
    Machine(const std::string& folder, const std::string& file, const Clips& clips);
    /// The clips that `<name>.machine` wants: its first line may say `clips people`, or they are called as
    /// it.
    static std::string ClipsOf(const std::string& folder, const std::string& name);

    const Clips& GetClips() const { return clips_; }
    std::vector<int> Reports() const; ///< numbers of the states that tell when they begin and end

private:
    friend class Playback;
    enum class Kind { Number, Flag, Trigger };
    struct Parameter {
        std::string name;
        Kind kind;
    };
    struct Condition {
        int parameter; ///< -1: the clip has come to its end
        char sign;     ///< one of < > = !
        float value;
    };
    struct Change {
        std::size_t to;
        std::vector<Condition> conditions;
        float blend = 0.2f; ///< seconds
        int except = -1;    ///< a state that `any` leaves out
    };
    struct State {
        std::string name;
        std::map<int, const Clip*> clips{}; ///< by their number
        int variant = -1, rate = -1;        ///< parameters: the number of the clip, and times its speed
        float base = 0, step = 1;           ///< added to that number, and multiplied with it before
        bool follows = false;               ///< goes on with the way that its object makes
        bool lasts = false;                 ///< that parameter says its seconds instead; 0: as authored
        int report = -1;                    ///< -1: tells nobody
        std::vector<Change> changes{};
    };

    void ReadNames(const std::vector<std::string>& words);
    void ReadState(const std::vector<std::string>& words);
    void ReadPace(State& state, const std::string& word) const;
    void ReadVariant(const std::vector<std::string>& words);
    Change ReadAny(const std::vector<std::string>& words) const;
    Change ReadChange(const std::vector<std::string>& words, std::size_t first) const;
    int IndexOfParameter(std::string_view name) const;
    std::size_t IndexOfState(const std::string& name) const;

    const Clips& clips_;
    std::vector<Parameter> parameters_;
    std::vector<State> states_;
    std::vector<Change> anywhere_;
    std::size_t open_ = 0;  ///< while it reads: the state that variants belong to,
    bool replaces_ = false; ///< and whether that is one of the other machine
};

} // namespace animation
