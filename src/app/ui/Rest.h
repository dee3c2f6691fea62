#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"

#include <glm/vec2.hpp>

namespace ui {
class Group;
class Object;
struct Touch;
} // namespace ui

/// The moment in which a press counts for nothing. People press twice, and press on to hurry something along:
/// such a press is not meant for what the one before has brought.
///
/// When a window comes or goes, or its buttons change, what then lies under the finger takes no press for
/// half a second, and each press in that time begins it anew. Elsewhere a finger may press at once. So may
/// who only goes back, which costs nothing, and whoever goes on within a fight. Enter has no place, so it
/// rests when it means something else than before, unless the arrow keys have chosen that.
///
/// What comes by itself, such as a result, rests for longer when somebody presses on evenly: who hurries a
/// film along twice a second still wants to see what he has won.
///
/// A shot is meant for no window at all. Whatever comes over a fight takes no press, wherever it lies, until
/// nobody has fired for half a second.
///
/// Whatever has been in sight for three seconds has been seen: then it takes a press, though somebody fires
/// or presses on and on.
class Rest : public TSingleton<Rest> {
public:
    /// A new window takes no press at all for half a second.
    void CoverNew(ui::Group& window);
    /// The same for one that may come while somebody fires, however often it has come before. When it is not
    /// new and the player has called it himself, keys answer at once.
    void CoverOverFight(ui::Group& window, bool isNew);
    /// For a press whose button means something else now, such as the next price.
    void AfterTrade() { BeginNew(); }

    void OnCreated() override;
    void OnFrame() override;
    void OnAfterFrame() override;

private:
    class Cover;
    Cover& Add(ui::Group& around, double seconds);
    void FreeAfter(double seconds, const Ref<Cover>& cover);
    void PressedInVain(const ui::Touch& touch);
    void Pressed(ui::Object& object, glm::vec2 place);
    void EnterLoadingCallback(LoadType type);
    void FollowKeys();
    double EndAfter(double press) const;
    void BeginNew();
    void Begin(double seconds);
    void CoverPlace(double seconds);

    glm::vec2 place_{0}; ///< of the last press, in points
    bool isByEnter_ = false;
    double pressed_ = -100; ///< its real time
    double came_ = -100;    ///< the same of what came last and was new to him
    double fired_ = -100;   ///< the same of the last shot, whether it was one or fell into a window
    double last_ = -100;    ///< the same of the last press of any kind
    double pause_ = 0.5;    ///< seconds without a press after that one, until the next is meant for what came
    double meant_ = -100;   ///< real time of the last press that has reached something
    Ref<ui::Object> under_; ///< what takes presses there
    bool hasUnder_ = false, isOfMenus_ = false, wasCovered_ = false;
};
