#include "engine/ui/Stage.h"

#include "engine/world/World.h"

#include <glm/geometric.hpp>

namespace ui {

namespace {

constexpr float DragBegins = 10; ///< points a finger may shake within a click

template <class T> T* Above(Object* object) {
    for (; object; object = object->Parent())
        if (T* found = dynamic_cast<T*>(object))
            return found;
    return nullptr;
}

Button* FindMain(const Group& group) {
    for (const auto& child : group.Children()) {
        auto* button = dynamic_cast<Button*>(child.get());
        if (button && button->IsMain())
            return button;
        if (auto* inner = dynamic_cast<Group*>(child.get()))
            if (Button* found = FindMain(*inner))
                return found;
    }
    return nullptr;
}

} // namespace

Stage::Stage(World& world, Kit& kit, glm::ivec2 pixels) : world_(world), kit_(kit) {
    Resize(pixels);
    world_.draw.Add({this, &Stage::FreeGone});
}

Stage::~Stage() { FreeGone(); }

void Stage::Resize(glm::ivec2 pixels) {
    pixels_ = pixels;
    scale_ = std::min(static_cast<float>(pixels.x) / 1280, static_cast<float>(pixels.y) / 720);
    Changed();
}

Group& Stage::Show(std::unique_ptr<Group> window, int layer) {
    std::erase_if(layers_,
                  [](const auto& each) { return !each.second; }); // now as long as the children of the root
    const auto place =
        std::ranges::upper_bound(layers_, layer, {}, [](const auto& each) { return each.first; });
    Group& shown = root_.Add(std::move(window), static_cast<std::size_t>(place - layers_.begin()));
    layers_.insert(place, {layer, &shown});
    return shown;
}

void Stage::Arrange() {
    if (drawn_ == changes)
        return;
    const glm::vec2 size = Size();
    root_.place = {{0, Unset, Unset, size.x}, {0, Unset, Unset, size.y}};
    root_.Arrange(size);
    const Frame screen{{scale_, 0}, {0, scale_}, {0, 0}, scale_, 1};
    for (int tries = 0; tries < 3; ++tries) { // a full atlas begins anew, and the frame with it
        const int generation = kit_.GetAtlas().Generation();
        canvas_.Begin(pixels_);
        root_.Draw(canvas_, screen);
        if (generation == kit_.GetAtlas().Generation())
            break;
        if (tries == 2)
            kit_.report("the pictures of one screen do not fit into the atlas");
    }
    drawn_ = changes;
}

void Stage::Click(Object& object) {
    const Ref<List> list = Above<List>(&object);
    int cell = -1;
    for (Object* each = &object; list && each != list.Get(); each = each->Parent())
        if (each->Parent() == list.Get())
            cell = static_cast<int>(std::ranges::find(list->Children(), each, &std::unique_ptr<Object>::get) -
                                    list->Children().begin());
    auto* button = dynamic_cast<Button*>(&object);
    world_.Try(object, [&] { button ? button->Click() : object.clicked.Raise(); });
    if (list && cell >= 0)
        world_.Try(*list, [&] { list->pressed.Raise(cell); });
}

void Stage::Feel(std::size_t index, Touch what, glm::vec2 pixel) {
    Arrange();
    Finger& finger = fingers_.at(index);
    if (what == Touch::Begin) {
        finger = {root_.Hit(pixel), nullptr, pixel, pixel};
        if (auto* button = Above<Button>(finger.held.Get()))
            button->Press(true);
        return;
    }
    Object* held = finger.held.Get();
    auto* button = Above<Button>(held);
    if (!finger.scrolls && glm::distance(pixel, finger.begin) > DragBegins * scale_)
        if (auto* list = Above<List>(held); list && list->Scroll(0)) {
            finger.scrolls = list;
            if (button)
                button->Press(false);
        }
    if (finger.scrolls) {
        finger.scrolls->Scroll((finger.last.y - pixel.y) / scale_);
        finger.last = pixel;
    }
    if (what == Touch::Move)
        return;
    const bool clicks = held && !finger.scrolls && root_.Hit(pixel) == held;
    finger = {};
    if (button)
        button->Press(false);
    if (clicks && (!button || button->IsEnabled()))
        Click(button ? *button : *held);
}

Group* Stage::Top() const {
    for (std::size_t i = root_.Children().size(); i-- > 0;)
        if (Object* window = root_.Children()[i].get(); window->shown && window->touchable)
            return static_cast<Group*>(window);
    return nullptr;
}

void Stage::Escape() {
    if (const Group* top = Top())
        for (const char* name : {"back", "close"})
            if (Object* way = top->Find(name))
                return Click(*way);
}

void Stage::Enter() {
    if (const Group* top = Top())
        if (Button* main = FindMain(*top); main && main->IsEnabled())
            Click(*main);
}

} // namespace ui
