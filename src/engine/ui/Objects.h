#pragma once

#include "engine/base/Event.h"
#include "engine/base/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ComponentFile.h"
#include "engine/ui/Font.h"

#include <glm/vec3.hpp>

#include <concepts>
#include <map>
#include <optional>

namespace ui {

class Button;
class Group;
class Kit;
struct Piece;

/// Tells that something on the screen looks different from now on.
inline std::uint64_t changes = 0;
inline void Changed() { ++changes; }

/// A value whose change shows: `icon->alpha = 0.5f;`
template <class T> class Live {
public:
    Live(T value = {}) : value_(std::move(value)) {}
    Live& operator=(T value) {
        if (value_ != value) {
            value_ = std::move(value);
            Changed();
        }
        return *this;
    }
    operator const T&() const { return value_; }
    const T& operator*() const { return value_; }
    const T* operator->() const { return &value_; }

private:
    T value_;
};

/// What a component file gives a name: children, pages and motions.
class Part : public Referable {
public:
    std::string name;
    std::string Describe() const override { return name; }

protected:
    friend class Group;
    virtual void Leave() { Retire(); } ///< nothing finds it any more
};

/// Anything on the screen.
class Object : public Part {
public:
    /// What left the screen in this frame. The stage frees it when the frame ends.
    inline static std::vector<std::unique_ptr<Object>> gone;

    Box place; ///< as authored; call Changed() after a change
    // On top of its place: what motions play with.
    Live<glm::vec2> offset{glm::vec2(0)};
    Live<float> scale{1.f}, turn{0.f}, alpha{1.f};
    Live<bool> shown{true};

    bool touchable = true; ///< off: touches fall through this and all inside
    bool opaque = false;   ///< catches touches where nothing stands in it
    Event<> clicked;

    /// The words of a text, or of the `title` of a component; a picture, or its `icon`.
    void Write(const std::string& text) { Take({Key::Text, 0, {}, text}); }
    void Say(const std::string& textId) { Take({Key::TextId, 0, {}, textId}); }
    void Show(const std::string& picture) { Take({Key::Picture, 0, {}, picture}); }
    virtual void Enable(bool enabled) { touchable = enabled; }

    /// Throws when this is of another class, for example because that was not registered.
    template <class T> T& As() {
        if (T* same = dynamic_cast<T*>(this))
            return *same;
        throw std::logic_error(name + " is of another class");
    }

    Group* Parent() const { return parent_; }
    glm::vec2 Size() const { return rect_.size; }
    const Frame& OnScreen() const { return frame_; }
    /// Leaves the screen at once; the memory stays until the frame ends. Safe from its own handlers.
    void Free();

    /// One word of its line. False: the word means nothing to this object.
    virtual bool Apply(const Setting& setting);
    virtual void Arrange(glm::vec2 room);
    virtual void Draw(Canvas& canvas, const Frame& outside);
    virtual Object* Hit(glm::vec2 pixel);

protected:
    friend class Group;
    friend class List;
    void Take(const Setting& setting); ///< reports what means nothing here
    virtual glm::vec2 Natural() const { return {0, 0}; }
    virtual bool TakesRoom() const { return shown && rect_.size.x > 0; } ///< in a row
    virtual void DrawOwn(Canvas& /*canvas*/, const Frame& /*frame*/) {}
    virtual float Zoom() const { return 1; }

    Kit* kit_ = nullptr;
    Group* parent_ = nullptr;
    Rect rect_;
    Frame frame_;
    float growth_ = 0; ///< height that its text needs beyond its place
};

class Picture : public Object {
public:
    Live<Colour> colour;
    Live<float> share{1.f}; ///< of its width, for bars
    bool Apply(const Setting& setting) override;

protected:
    glm::vec2 Natural() const override;
    void DrawOwn(Canvas& canvas, const Frame& frame) override;
    bool TakesRoom() const override { return shown && !picture_.empty(); }

private:
    std::string picture_; ///< empty: a plane of one colour
    const Piece* piece_ = nullptr;
    bool pressed_ = false;
};

class Text : public Object {
public:
    Live<Colour> colour;
    const std::string& Words() const;
    const FittedText& Fitted() const { return fitted_; }
    bool LacksSigns() const { return shaped_ && shaped_->missing; }
    Rect Ink() const; ///< what its signs cover, in its own points

    bool Apply(const Setting& setting) override;
    void Arrange(glm::vec2 room) override;

protected:
    void DrawOwn(Canvas& canvas, const Frame& frame) override;

private:
    std::string text_;
    bool isId_ = false, bold_ = false, sentence_ = false, grow_ = false;
    float size_ = 20, align_ = 0, spacing_ = 0;
    std::shared_ptr<const ShapedText> shaped_;
    std::string shapedText_;
    FittedText fitted_;
    glm::vec3 fittedFor_{0}; ///< room and size
};

/// Shows one of its pages: children look as this page says.
class Pages : public Part {
public:
    Pages(Group& group, const ComponentFile::Pages& file) : group_(group), file_(file) { name = file.name; }
    Event<> changed;
    void Turn(std::size_t page);
    void Turn(std::string_view page); ///< throws std::invalid_argument when there is none
    std::size_t Page() const { return page_; }
    std::size_t Count() const { return file_.names.size(); }
    bool Has(std::string_view page) const {
        return std::ranges::find(file_.names, page) != file_.names.end();
    }
    void Link(std::string_view page, Button& button);

private:
    friend class Group;
    Group& group_;
    const ComponentFile::Pages& file_;
    std::size_t page_ = 0;
    std::vector<std::pair<std::size_t, Ref<Button>>>
        buttons_; ///< that turn to a page, `chosen` while it shows
};

/// Moves children on top of their places.
class Motion : public Part {
public:
    Motion(Group& group, const ComponentFile::Motion& file) : group_(group), file_(file) { name = file.name; }
    float speed = 1;       ///< below 0: backwards
    bool realTime = false; ///< goes on while game time stands still
    /// The end action runs once, at the end or when Stop says so, and never after its receiver or this is
    /// gone.
    void Play(std::optional<Handler<>> end = {});
    void Stop(bool runEnd = false);

private:
    void OnAnimate();
    void Set(float time);
    float Length() const;

    Group& group_;
    const ComponentFile::Motion& file_;
    std::optional<Handler<>> end_;
    float time_ = 0;
    bool playing_ = false;
};

/// A component: children out of a file. Windows and list items derive from it.
class Group : public Object {
public:
    /// The members that a class binds to the parts of its file, listed once: `FIELDS(ShopWindow, buy, tab)`.
    virtual const FieldList& Fields() const;
    virtual void OnBuilt() {} ///< all parts exist

    Object* Find(std::string_view name) const;
    Part* FindPart(std::string_view name) const; ///< also pages and motions
    void Turn(std::string_view pages, std::string_view page);
    /// Above the others, or below all from `index` on.
    template <std::derived_from<Object> T>
    T& Add(std::unique_ptr<T> child, std::size_t index = ~std::size_t{0}) {
        T& added = *child;
        Attach(std::move(child), index);
        return added;
    }
    bool IsInSight(const Object& child) const; ///< shown, and not scrolled away
    const std::vector<std::unique_ptr<Object>>& Children() const { return children_; }
    const std::vector<std::unique_ptr<Pages>>& AllPages() const { return pages_; }

    bool Apply(const Setting& setting) override;
    void Arrange(glm::vec2 room) override;
    void Draw(Canvas& canvas, const Frame& outside) override;
    Object* Hit(glm::vec2 pixel) override;

    /// Makes the parts of the file; Kit::Build calls it.
    void Read(Kit& kit, const ComponentFile& file);
    void Refresh(const ComponentFile::Pages& changed);

protected:
    virtual void ArrangeChildren(glm::vec2 room);
    glm::vec2 Natural() const override;
    float Zoom() const override;
    void Leave() override;

    bool clip_ = false; ///< hides what stands outside

private:
    friend class Object;
    void Attach(std::unique_ptr<Object> child, std::size_t index);
    void Make(const std::vector<ComponentFile::Child>& lines, Group& into);
    std::unique_ptr<Object> MakeObject(const ComponentFile::Child& line);
    void Reset(Object& child, std::string_view name, const Setting& changed);
    bool Link(Object& child, std::string_view page);
    void Bind();
    void ArrangeRow(glm::vec2 room);

    const ComponentFile* file_ = nullptr;
    glm::vec2 natural_{0};
    float gap_ = 0, align_ = 0, hug_ = 0;
    bool row_ = false, zoom_ = false, grow_ = false;
    std::vector<std::unique_ptr<Object>> children_;
    std::map<std::string, Ref<Object>, std::less<>> named_; ///< of the whole file, also inside its groups
    std::vector<std::unique_ptr<Pages>> pages_;
    std::vector<std::unique_ptr<Motion>> motions_;
};

/// Every component with the pages `touch up down off offDown`.
class Button : public Group {
public:
    Button() { opaque = true; }
    void Press(bool down);
    void Enable(bool enabled) override;
    bool IsEnabled() const { return enabled_; }
    bool IsMain() const { return main_; }
    void Click(); ///< as a finger or a key does
    bool Apply(const Setting& setting) override;

private:
    void ShowState();
    friend class Pages;
    bool enabled_ = true, down_ = false, main_ = false;
    Ref<Pages> turns_;
    std::size_t page_ = 0;
};

/// Cells of one component, in columns spread over the width, dragged up and down where they need more room.
class List : public Group {
public:
    List() { opaque = true; }
    /// Fills a cell. Called for every cell, in order, exactly once for every call of Fill.
    using Renderer = Handler<Group&, int>;
    void Fill(int count, const Renderer& renderer);
    Event<int> pressed; ///< a button in this cell, or the cell itself
    /// Moves by so many points and stays within its ends. False: there is nothing to scroll.
    bool Scroll(float points);

    bool Apply(const Setting& setting) override;

protected:
    void ArrangeChildren(glm::vec2 room) override;

private:
    void SetCount(int count);
    std::string item_;
    int columns_ = 1;
    float cellGap_ = 0, scroll_ = 0, most_ = 0;
};

/// Gives the members of a class the parts that their names mean.
class Binder : public FieldVisitor {
public:
    explicit Binder(Part* part) : part_(part) {}
    template <class T> T* Take() {
        T* found = dynamic_cast<T*>(part_);
        fits = found != nullptr;
        return found;
    }
    bool fits = false;

private:
    Part* part_;
};

} // namespace ui

template <std::derived_from<ui::Part> T> void VisitValue(FieldVisitor& visitor, Ref<T>& member) {
    if (auto* binder = dynamic_cast<ui::Binder*>(&visitor))
        member = binder->Take<T>();
}
