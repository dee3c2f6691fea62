#pragma once

#include "engine/ui/objects/Object.h"

#include <map>

namespace ui {

/// Moves children on top of their places, as the file says.
class Transition : public Part {
public:
    float speed = 1;
    bool isInRealTime = false; ///< goes on while game time stands still, also where its window does not

    /// From the beginning; what was under way is dropped with its end action. The end action runs once, when
    /// the end is reached or Stop says so, and never after the window is gone.
    void Play(Action<> end = {});
    void PlayBackwards(Action<> end = {});
    void PlayAgain(int times, Action<> end = {}); ///< so many times in all; -1: without end
    void Stop(bool toEnd = true, bool runEnd = false);
    void Pause(bool isPaused) { isPaused_ = isPaused; }
    bool IsPlaying() const { return isPlaying_; }
    float Length() const; ///< seconds at a speed of 1

    /// Runs whenever the moment with this label is passed; replaces an earlier one.
    void SetHook(const std::string& label, Action<> action);
    /// Other values for the tracks with this label, before playing.
    void SetValues(std::string_view label, float from, float to);

protected:
    void Leave() override;

private:
    friend class Group;
    void Start(int times, bool isBackwards, Action<> end);
    void Advance();
    void Show(float time);
    static void Set(Object& child, ComponentFile::Property property, float value);
    void RunHooks(float from, float to);

    Group* group_ = nullptr;
    std::vector<ComponentFile::Track> tracks_;
    std::map<std::string, Action<>, std::less<>> hooks_;
    Action<> end_;
    float time_ = 0;
    int times_ = 1;
    int run_ = 0; ///< another number after every start
    bool isEndless_ = false, isPlaying_ = false, isPaused_ = false, isBackwards_ = false, opens_ = false;
};

} // namespace ui
