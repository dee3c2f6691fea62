#pragma once

#include "engine/base/Fields.h"
#include "engine/ui/objects/Controller.h"
#include "engine/ui/objects/Transition.h"

namespace ui {

/// A component: children out of a file. List items and other classes of components derive from it.
class Group : public Object {
public:
    Group();
    ~Group() override;

    /// The members that a class binds to the parts of its file, see Bind.h.
    virtual const FieldList& Fields() const;
    virtual void OnBuilt() {} ///< its children exist and its members are bound

    /// A child, controller or transition by name, also inside its inner groups; with a dot inside another
    /// component: `com_info.text_title`. Never fails: a missing one is reported, and the answer is one that
    /// nobody sees.
    ///     cell.Get<ui::Text>("text_count").SetText(3);
    template <class T> T& Get(std::string_view path);
    Object* Find(std::string_view path) const; ///< null when there is none
    Controller* FindController(std::string_view name) const;
    Transition* FindTransition(std::string_view name) const;
    void Open(); ///< plays the transitions that its file marks with `opens`

    /// Above the others of its order.
    template <std::derived_from<Object> T> T& Add(std::unique_ptr<T> child) {
        T& added = *child;
        Attach(std::move(child));
        return added;
    }
    template <std::derived_from<Object> T> T& Add(const std::string& childName = {}) {
        T& added = Add(std::make_unique<T>());
        added.name = childName;
        return added;
    }
    /// Moves a child here from where it stands.
    void Adopt(Object& child);
    const std::vector<std::unique_ptr<Object>>& Children() const { return children_; }
    int IndexOf(const Object& child) const; ///< -1 when it is none
    void Clear();                           ///< frees all children

    std::string GetText() const override;
    std::string GetIcon() const override;

    // --- For the toolkit
    bool Apply(const Setting& setting) override;
    void Arrange(glm::vec2 room) override;
    bool FindGround(const Frame& outside) override;
    void Draw(Canvas& canvas, const Frame& outside) override;
    Object* Hit(glm::vec2 pixel, const Frame& outside) override;
    void Read(std::shared_ptr<const ComponentFile> file); ///< makes the parts of the file
    bool IsInSight(const Object& child) const;            ///< shown, and not scrolled away
    const std::vector<std::unique_ptr<Controller>>& Controllers() const { return controllers_; }
    const ComponentFile* File() const { return file_.get(); }

protected:
    friend class Controller;
    friend class Loader;
    virtual void ArrangeChildren(glm::vec2 room);
    glm::vec2 Natural() const override;
    float Zoom() const override;
    void Leave() override;
    std::unique_ptr<Object> Release(Object& child); ///< its parent stays as it was told

    bool clips_ = false;    ///< hides what stands outside
    bool isInline_ = false; ///< names inside are found through it

private:
    friend class Object;
    void Attach(std::unique_ptr<Object> child);
    void Make(const std::vector<ComponentFile::Child>& lines, Group& into);
    void ChangeInner(const ComponentFile::Child& line);
    void Reset(Object& child, const Setting& changed);
    void Refresh(const ComponentFile::Controller& changed);
    void ArrangeRow(glm::vec2 room);
    Part& Missing(std::string_view path, std::unique_ptr<Part> substitute, bool isOfOtherKind);
    void Report(const std::string& problem) const;
    template <class T, class Own> T* FindOwn(std::string_view path, Own own) const;

    std::shared_ptr<const ComponentFile> file_;
    glm::vec2 natural_{0};
    float gap_ = 0, align_ = 0, hug_ = 0;
    bool isRow_ = false, isZoomed_ = false, grows_ = false;
    Fitting fit_ = Fitting::Stretched;
    std::vector<std::unique_ptr<Object>> children_;
    std::size_t ground_ = 0; ///< the first child that can be seen
    std::vector<std::unique_ptr<Controller>> controllers_;
    std::vector<std::unique_ptr<Transition>> transitions_;
    std::vector<std::unique_ptr<Part>> missing_; ///< what the file lacks and code uses all the same
};

template <class T> T& Group::Get(std::string_view path) {
    Part* found = nullptr;
    if constexpr (std::is_same_v<T, Controller>)
        found = FindController(path);
    else if constexpr (std::is_same_v<T, Transition>)
        found = FindTransition(path);
    else
        found = Find(path);
    if (T* fits = dynamic_cast<T*>(found))
        return *fits;
    return static_cast<T&>(Missing(path, std::make_unique<T>(), found != nullptr));
}

} // namespace ui
