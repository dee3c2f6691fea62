#pragma once

#include "engine/ui/drawing/Canvas.h"
#include "engine/ui/files/Changed.h"
#include "engine/ui/files/ComponentFile.h"
#include "engine/ui/objects/Touches.h"
#include "engine/ui/tween/Tween.h"

class SceneObject;

namespace ui {

class Group;

/// What a component file gives a name: children, controllers and transitions.
class Part : public Moving {
public:
    std::string name;
    std::string Describe() const override { return name; }

protected:
    friend class Group;
    virtual void Leave() { Retire(); } ///< nothing finds it any more; the memory stays until the frame ends
};

/// Anything on the screen. Lengths are points: the screen is 1280 x 720 of them, or more at its edges. Places
/// count from the upper left of the parent.
class Object : public Part {
public:
    Object();
    ~Object() override;
    std::string Describe() const override; ///< its file and its way in it

    // --- Its place. Asking lays out what has changed.
    glm::vec2 Position() const;
    glm::vec2 Size() const;
    glm::vec2 ActualSize() const { return Size() * pose_.scale; }
    void SetPosition(glm::vec2 position);
    void SetX(float x) { SetPosition({x, Position().y}); }
    void SetY(float y) { SetPosition({Position().x, y}); }
    void SetSize(glm::vec2 size);
    void Fill(); ///< covers all of its parent from now on
    /// The point that stays when it is scaled or turned, in shares of its size; the middle when not told. As
    /// an anchor it is also what `Position` means.
    void SetPivot(glm::vec2 share, bool isAnchor = false);

    // --- How it looks
    bool IsVisible() const { return isVisible_; } ///< whatever stands above
    void SetVisible(bool isVisible);
    bool IsOnScreen() const; ///< visible with all above it, and part of the root
    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha);
    glm::vec2 Scale() const { return pose_.scale; }
    void SetScale(glm::vec2 scale);
    void SetScale(float scale) { SetScale(glm::vec2(scale)); }
    float Turn() const { return pose_.turn; }
    void SetTurn(float degrees); ///< to the right
    float Flip() const { return pose_.flip; }
    void SetFlip(float degrees); ///< about the upright axis, like a card; seen from behind from 90 on
    bool IsGreyed() const { return isGrey_; }
    void SetGreyed(bool isGrey); ///< and still to be pressed

    // --- Words and pictures; of a component those of its `title` and `icon`
    void SetText(const std::string& text) { Take({Key::Text, 0, {}, text}); }
    void SetText(std::integral auto number) { SetText(std::to_string(number)); }
    void SetTextId(const std::string& textId); ///< follows the language from now on
    void SetIcon(const std::string& address) { Take({Key::Picture, 0, {}, address}); }
    void SetColour(Colour colour) { Take({Key::Colour, 0, colour}); }
    virtual std::string GetText() const { return {}; }
    virtual std::string GetIcon() const { return {}; }

    // --- Touches. Off: they fall through this and all inside. Places without anything let them through, too,
    // unless the object is opaque. An alpha of 0 still takes them.
    bool IsTouchable() const { return isTouchable_; }
    void SetTouchable(bool isTouchable) { isTouchable_ = isTouchable; }
    void SetOpaque(bool isOpaque) { isOpaque_ = isOpaque; }
    virtual bool IsEnabled() const { return isTouchable_; }
    virtual void SetEnabled(bool isEnabled) { SetTouchable(isEnabled); }
    Signal<Object&> clicked;
    Signal<const Touch&> touchBegan, touchMoved, touchEnded; ///< whatever began here ends here
    SwipeGesture& Swipe();
    LongPressGesture& LongPress();

    // --- Its place among the others
    Group* Parent() const { return parent_; }
    int Order() const { return order_; }
    void SetOrder(int order); ///< higher ones stand above lower ones, and late ones above earlier ones
    void ToFront();           ///< of those with the same order
    /// Leaves the screen at once; the memory stays until the frame ends. Safe from its own handlers, and
    /// twice.
    void Free();
    bool IsFreed() const { return isFreed_; }

    // --- Points elsewhere. The root counts in points, the screen in pixels; both from the upper left.
    Rect InRoot() const; ///< what it covers
    glm::vec2 ToRoot(glm::vec2 point = {0, 0}) const;
    glm::vec2 FromRoot(glm::vec2 point) const;
    glm::vec2 ToScreen(glm::vec2 point = {0, 0}) const { return OnScreen().ToScreen(point); }
    glm::vec2 FromScreen(glm::vec2 pixel) const { return OnScreen().FromScreen(pixel); }
    glm::vec2 To(const Object& other, glm::vec2 point = {0, 0}) const {
        return other.FromScreen(ToScreen(point));
    }

    /// Its line or one above says `realtime`: its tweens and transitions go on while game time stands still.
    bool IsInRealTime() const override;

    // --- Tweens of this object; they end with it
    Tween& MoveTo(glm::vec2 position, float seconds);
    Tween& ScaleTo(glm::vec2 scale, float seconds);
    Tween& TurnTo(float degrees, float seconds);
    Tween& FadeTo(float alpha, float seconds);

    /// Its scene object, made when first asked for: components can be attached to it, and its hooks follow
    /// its being shown. It ends with this.
    SceneObject& Scene();

    // --- For the toolkit
    /// One word of a component file. False: the word means nothing to this object.
    virtual bool Apply(const Setting& setting);
    virtual void Arrange(glm::vec2 room);
    /// Whether this, or something in it, is opaque and fills the screen. From the topmost such object on the
    /// next `Draw` begins.
    virtual bool FindGround(const Frame& /*outside*/) { return false; }
    virtual void Draw(Canvas& canvas, const Frame& outside);
    virtual Object* Hit(glm::vec2 pixel, const Frame& outside);
    Frame OnScreen() const;
    const Box& Place() const { return place_; }
    virtual Colour PlainColour() const { return {}; } ///< when no line says another

protected:
    friend class ButtonRow;
    friend class Group;
    friend class List;
    friend class Root;
    friend class Scroll;
    friend class Slider;
    friend class Transition;

    void Take(const Setting& setting); ///< reports what means nothing here
    virtual glm::vec2 Natural() const { return {0, 0}; }
    virtual bool TakesRoom() const { return isVisible_ && rect_.size.x > 0; } ///< in a row
    virtual bool GivesWay() const { return false; } ///< grows narrower where a row is too long
    virtual void DrawOwn(Canvas& /*canvas*/, const Frame& /*frame*/) {}
    virtual float Zoom() const { return 1; }
    void Leave() override;
    Frame Inside(const Frame& outside) const;
    void Settle() const; ///< lays out everything that has changed
    bool Covers(const Frame& frame, glm::vec2 pixel) const;

    Group* parent_ = nullptr;
    const ComponentFile::Child* line_ = nullptr; ///< that made it
    ComponentFile::Settings said_;               ///< of it by the files of components around
    Box place_;
    Rect rect_;
    Pose pose_;
    glm::vec2 offset_{0}; ///< on top of its place, for transitions
    float alpha_ = 1;
    float growth_ = 0; ///< height that its text needs beyond its place
    int order_ = 0;
    bool isVisible_ = true, isTouchable_ = true, isOpaque_ = false, isGrey_ = false, isAnchored_ = false;
    bool isFreed_ = false, isRoot_ = false, isInRealTime_ = false;

private:
    template <class T> void Change(T& value, const T& next);
    void MoveScene(); ///< after the parent has changed

    void BeginGestures();
    void MoveGestures(glm::vec2 way, float seconds);
    void HoldGestures(float seconds);
    void EndGestures();

    struct Gestures;
    std::uint64_t settled_ = 0; ///< `changes` when this was laid out, where it is the top
    Ref<SceneObject> scene_;
    std::unique_ptr<Gestures> gestures_;
};

/// What left the screen in this frame. The root frees it when the frame ends.
inline std::vector<std::unique_ptr<Object>> gone;
/// Size of the root in points.
inline glm::vec2 rootSize{1280, 720};
/// From points of the root to pixels.
inline Frame screenFrame;
inline Signal<> screenResized;

} // namespace ui
