// How a group is made from its file, and how pages change it.
#include "engine/ui/files/Kit.h"
#include "engine/ui/objects/Bind.h"
#include "engine/ui/objects/Build.h"

namespace ui {

namespace {

bool IsPlace(Key key) { return key <= Key::Fill; }

/// Forgets what lines before said of a direction for which these say all: an edge and the length.
void Replace(Box& place, const ComponentFile::Settings& settings) {
    Box said;
    for (const Setting& setting : settings)
        if (setting.key < Key::Fill)
            said.Set(setting.key, setting.number);
    const auto isWhole = [](const Span& span) {
        return !std::isnan(span.length) &&
               !(std::isnan(span.near) && std::isnan(span.far) && std::isnan(span.middle));
    };
    if (isWhole(said.x))
        place.x = {};
    if (isWhole(said.y))
        place.y = {};
}

/// Of `look=danger` the name of the controller.
std::string_view ControllerOf(const Setting& setting) {
    return std::string_view(setting.text).substr(0, setting.text.find('='));
}

/// Whether one of them replaces the other.
bool IsSame(const Setting& a, const Setting& b) {
    const auto isWords = [](Key key) { return key == Key::Text || key == Key::TextId; };
    return a.key == Key::Page
               ? b.key == Key::Page && ControllerOf(a) == ControllerOf(b)
               : a.key == b.key || (IsPlace(a.key) && IsPlace(b.key)) || (isWords(a.key) && isWords(b.key));
}

/// What an object shows when no line says anything.
Setting DefaultOf(const Object& object, const Setting& changed) {
    switch (changed.key) {
    case Key::Page: return {Key::Page, 0, {}, std::string(ControllerOf(changed)) + '='};
    case Key::Colour: return {Key::Colour, 0, object.PlainColour()};
    case Key::Size: return {Key::Size, 20};
    case Key::Shown:
    case Key::Alpha:
    case Key::Scale:
    case Key::Share: return {changed.key, 1};
    default: return {changed.key};
    }
}

} // namespace

void Group::Read(std::shared_ptr<const ComponentFile> file) {
    file_ = std::move(file);
    name = file_->name.substr(file_->name.find('/') + 1);
    for (const auto& each : file_->controllers) {
        auto& controller = *controllers_.emplace_back(std::make_unique<Controller>());
        controller.name = each.name;
        controller.group_ = this;
        controller.file_ = &each;
    }
    for (const auto& each : file_->transitions) {
        auto& transition = *transitions_.emplace_back(std::make_unique<Transition>());
        transition.name = each.name;
        transition.group_ = this;
        transition.tracks_ = each.tracks;
        transition.isEndless_ = each.isEndless;
        transition.isInRealTime = each.isInRealTime;
        transition.opens_ = each.opens;
    }
    for (const Setting& setting : file_->own)
        Apply(setting);
    const auto take = [](float& length) { return std::isnan(length) ? 0 : std::exchange(length, Unset); };
    natural_ = {take(place_.x.length), take(place_.y.length)}; // lines that use it may say otherwise
    Make(file_->children, *this);
    for (const auto& controller : file_->controllers)
        Refresh(controller);
    Bind(*this, *this);
    try {
        OnBuilt();
    } catch (const std::exception& problem) {
        Report(problem.what());
    }
}

void Group::Open() {
    for (const auto& transition : transitions_)
        if (transition->opens_)
            transition->Play();
}

void Group::Make(const std::vector<ComponentFile::Child>& lines, Group& into) {
    for (const auto& line : lines) {
        if (line.kind == "inner") {
            ChangeInner(line);
            continue;
        }
        std::unique_ptr<Object> made = line.component.empty() ? MakeKind(line.kind) : Build(line.component);
        made->name = line.name;
        made->line_ = &line;
        Object& child = into.Add(std::move(made));
        for (const Setting& setting : line.settings)
            if (!child.Apply(setting))
                Report(line.name + ": a word of its line means nothing to it" +
                       (setting.text.empty() ? "" : ": '" + setting.text + "'"));
        auto* group = dynamic_cast<Group*>(&child);
        if (group && (line.component.empty() || !line.children.empty())) {
            group->isInline_ = line.kind != "button" && line.kind != "progress" && line.kind != "slider";
            Make(line.children, *group);
            if (line.component.empty())
                group->OnBuilt();
        } else if (!line.children.empty()) {
            Report(line.name + ": only groups and components have children");
        }
    }
}

/// `play.price shown "5"`
void Group::ChangeInner(const ComponentFile::Child& line) {
    Object* inner = Find(line.name);
    if (!inner)
        return Report(line.name + ": there is no such child");
    for (const Setting& setting : line.settings) {
        inner->Apply(setting);
        inner->said_.push_back(setting);
    }
}

bool Group::Apply(const Setting& setting) {
    Object* part = nullptr;
    switch (setting.key) {
    case Key::Row: isRow_ = true; return true;
    case Key::Grow: grows_ = true; return true;
    case Key::Zoom: isZoomed_ = true; return true;
    case Key::Fit: fit_ = static_cast<Fitting>(setting.number); return true;
    case Key::Clip: clips_ = true; return true;
    case Key::Hug: hug_ = setting.number; return true;
    case Key::Gap: gap_ = setting.number; return true;
    case Key::Align: align_ = setting.number; return true;
    case Key::Picture: part = Find("icon"); break;
    case Key::Text:
    case Key::TextId:
    case Key::Size:
    case Key::Colour:
    case Key::Markup:
    case Key::Bold: part = Find("title"); break;
    case Key::Page: {
        Controller* controller = FindController(ControllerOf(setting));
        const std::string_view page = std::string_view(setting.text).substr(setting.text.find('=') + 1);
        const int index = !controller ? -1 : page.empty() ? 0 : controller->Find(page);
        if (index < 0)
            return false;
        controller->Turn(index);
        return true;
    }
    default: return Object::Apply(setting);
    }
    return part && part->Apply(setting);
}

/// What the lines say of the child, and on top of it every controller's page, the later ones last.
void Group::Reset(Object& child, const Setting& changed) {
    if (IsPlace(changed.key))
        child.place_ = {};
    else
        child.Apply(DefaultOf(child, changed));
    const auto apply = [&](const ComponentFile::Settings& settings) {
        for (const Setting& setting : settings)
            if (IsSame(setting, changed))
                child.Apply(setting);
    };
    if (child.line_)
        apply(child.line_->settings);
    apply(child.said_);
    for (const auto& controller : controllers_)
        for (const auto& change : controller->file_->changes)
            if (change.page == static_cast<std::size_t>(controller->page_) && Find(change.child) == &child) {
                if (IsPlace(changed.key))
                    Replace(child.place_, change.settings);
                apply(change.settings);
            }
}

void Group::Refresh(const ComponentFile::Controller& changed) {
    for (const auto& change : changed.changes) {
        Object* child = Find(change.child);
        if (!child)
            Report(changed.name + ": there is no child '" + change.child + "'");
        for (const Setting& setting : change.settings)
            if (child)
                Reset(*child, setting);
    }
}

} // namespace ui
