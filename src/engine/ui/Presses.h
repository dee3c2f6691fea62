#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

class Button;
class Root;

/// Tells which presses are meant. People press twice, and press on to hurry something along, and mean nothing
/// that has come meanwhile. So what is new takes no press until it has been there for half a second, and
/// nobody has tried in that time. After three seconds in sight it takes any. Where it `waits`, it never takes
/// one of somebody who presses on, wherever that is.
///
/// New is what comes by `Came`; and what lies under the last press in place of what that has hit, for whoever
/// presses in the same way again. Who only goes back may do so at once. A film that comes there, or a way to
/// another screen, waits until it has been in sight for those three seconds, and looks disabled as long.
class Presses {
public:
    enum class By { Finger, Enter, Escape }; ///< the mouse is a finger, too
    struct One {
        By by = By::Finger;
        double began = -100; ///< real time of the world
        glm::vec2 place{0};  ///< in points
    };

    void Came(Object& what, double now, bool waits); ///< with all that stands in it
    void Renew(const Object& button, double now); ///< new to who has pressed it, for it means something else
    bool IsMeant(const Object& hit, const One& press) const;
    void Add(const One& press, Object* hit, bool isMeant); ///< null: it has hit nothing
    /// All presses of a hand that rests and presses on have one number, however often they were in vain. It
    /// has looked at what it pressed first, and perhaps at nothing since.
    struct Rest {
        int number = 0;
        int presses = 0; ///< up to the last one
        int inVain = 0;  ///< of all that this hand has ever done, those that met nothing to press
    };
    Rest RestOfLast() { return HandOf(last_.by).rest; }
    void Follow(const Root& root, double now); ///< what lies under the last one
    void Choose();                             ///< with the arrow keys: then he knows what Enter means
    void Scroll(const Root& root); ///< with the wheel: then he knows what has come under his mouse
    void Forget();                 ///< the next one has nothing to do with the last
    /// That has come under the last press, and takes none yet; null: there is none.
    Button* Unseen(double now) const;

private:
    struct Newcomer {
        Ref<Object> what;
        double came = -100, tried = -100; ///< real times; the second of the last press in vain
        bool waits = false;
    };
    struct Hand {
        One last;
        Rest rest;
    };
    bool IsTooEarly(const One& press, const Newcomer& newcomer) const;
    Hand& HandOf(By by) { return hands_.at(static_cast<std::size_t>(by)); }
    void CountRest(const One& press, bool isInVain);

    std::vector<Newcomer> newcomers_;
    One last_;
    Newcomer under_;            ///< the last one
    std::array<Hand, 3> hands_; ///< for each way to press
    int rests_ = 0;
};

} // namespace ui
