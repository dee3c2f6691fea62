#include "engine/ui/controls/Register.h"

#include "engine/ui/contents/Holder.h"
#include "engine/ui/contents/Loader.h"
#include "engine/ui/contents/Picture.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ButtonRow.h"
#include "engine/ui/controls/List.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/files/Kinds.h"

namespace ui {

namespace {

template <class T> std::unique_ptr<Object> Make() { return std::make_unique<T>(); }

std::unique_ptr<Object> MakeRow() {
    std::unique_ptr<Object> made = Make<Group>();
    made->Apply({Key::Row, 1});
    return made;
}

/// Shows nothing until it is told what.
std::unique_ptr<Object> MakePicture() {
    std::unique_ptr<Object> made = Make<Picture>();
    made->Apply({Key::Picture});
    return made;
}

template <class T> std::unique_ptr<Object> MakeText() {
    std::unique_ptr<Object> made = Make<T>();
    made->Apply({Key::Colour, 0, made->PlainColour()});
    return made;
}

} // namespace

void RegisterKinds() {
    kinds = {{"group", Make<Group>},         {"row", MakeRow},         {"text", MakeText<Text>},
             {"input", MakeText<TextInput>}, {"flat", Make<Picture>},  {"picture", MakePicture},
             {"loader", Make<Loader>},       {"holder", Make<Holder>}, {"button", Make<Button>},
             {"buttons", Make<ButtonRow>},   {"slider", Make<Slider>}, {"progress", Make<ProgressBar>},
             {"scroll", Make<Scroll>},       {"list", Make<List>}};
}

} // namespace ui
