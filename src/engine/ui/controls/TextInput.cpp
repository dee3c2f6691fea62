#include "engine/ui/controls/TextInput.h"

#include "engine/input/Input.h"
#include "engine/ui/files/Kit.h"

namespace ui {

namespace {

bool BeginsSign(char byte) { return (byte & 0xC0) != 0x80; }

} // namespace

bool TextInput::Apply(const Setting& setting) {
    if (setting.key == Key::Most) {
        most_ = static_cast<int>(setting.number);
        return true;
    }
    if (setting.key != Key::Text && setting.key != Key::TextId)
        return Text::Apply(setting);
    words_ = setting.key == Key::TextId ? Kit::Current().Say(setting.text) : setting.text;
    caret_ = words_.size();
    composing_.clear();
    isAllChosen_ = false;
    ShowWords();
    return true;
}

void TextInput::ShowWords() {
    std::string shown = words_;
    Text::Apply({Key::Text, 0, {}, shown.insert(caret_, composing_)});
}

void TextInput::Begin() {
    if (writing.Get() == this || !IsEnabled())
        return;
    if (writing)
        writing->End();
    writing = this;
    TellCaret();
    Changed();
}

void TextInput::TellCaret() const {
    Settle(); // the words as they are now
    glm::vec2 caret = ToScreen(Caret());
    caret.y = screenFrame.ToScreen(rootSize).y - caret.y; // the system counts from below
    input::Input::Current().BeginText(caret);
}

void TextInput::End() {
    if (writing.Get() != this)
        return;
    writing = nullptr;
    composing_.clear();
    isAllChosen_ = false;
    ShowWords();
    input::Input::Current().EndText();
}

void TextInput::ChooseAll() {
    isAllChosen_ = !words_.empty();
    Changed();
}

bool TextInput::EraseChosen() {
    const bool isChosen = std::exchange(isAllChosen_, false);
    if (isChosen)
        Erase(0, words_.size());
    return isChosen;
}

void TextInput::Leave() {
    if (writing.Get() == this)
        End();
    Text::Leave();
}

void TextInput::Type(const input::Typing& typing) {
    using enum input::Typing::Kind;
    switch (typing.kind) {
    case Text: Put(typing.text); break;
    case Composing:
        if (!typing.text.empty()) // an empty one comes by itself, too
            EraseChosen();
        composing_ = typing.text;
        ShowWords();
        break;
    case Key: PressKey(typing.text); break;
    }
    if (IsWriting())
        TellCaret();
}

std::size_t TextInput::Next(std::size_t byte, int way) const {
    do
        byte += static_cast<std::size_t>(way);
    while (byte > 0 && byte < words_.size() && !BeginsSign(words_[byte]));
    return std::min(byte, words_.size());
}

void TextInput::PressKey(std::string_view key) {
    const bool isDone = key == "Return" || key == "KeypadEnter";
    if (key == "All")
        return ChooseAll();
    if ((key == "Backspace" || key == "Delete") && EraseChosen())
        return;
    isAllChosen_ = false;
    if (key == "Backspace" && caret_ > 0)
        return Erase(Next(caret_, -1), caret_);
    if (key == "Delete" && caret_ < words_.size())
        return Erase(caret_, Next(caret_, 1));
    if (key == "Left" && caret_ > 0)
        caret_ = Next(caret_, -1);
    else if (key == "Right" && caret_ < words_.size())
        caret_ = Next(caret_, 1);
    else if (key == "Home")
        caret_ = 0;
    else if (key == "End")
        caret_ = words_.size();
    else if (isDone || key == "Escape")
        End();
    if (isDone)
        finished.Raise();
    Changed();
}

void TextInput::Put(std::string_view text) {
    EraseChosen();
    composing_.clear();
    std::string clean;
    for (const char byte : text)
        if (static_cast<unsigned char>(byte) >= ' ')
            clean += byte;
    const auto count = [](const std::string& words) { return std::ranges::count_if(words, BeginsSign); };
    while (most_ > 0 && !clean.empty() && count(words_) + count(clean) > most_) {
        while (!BeginsSign(clean.back()))
            clean.pop_back();
        clean.pop_back();
    }
    words_.insert(caret_, clean);
    caret_ += clean.size();
    ShowWords();
    if (!clean.empty())
        changed.Raise();
}

void TextInput::Erase(std::size_t from, std::size_t to) {
    words_.erase(from, to - from);
    caret_ = from;
    ShowWords();
    changed.Raise();
}

glm::vec2 TextInput::Caret() const {
    if (!Shaped() || Fitted().lines.empty())
        return {0, 0};
    const auto& signs = Shaped()->signs;
    const auto after = std::ranges::find_if(
        signs, [&](const auto& sign) { return sign.byte >= caret_ + composing_.size(); });
    const float x = after == signs.end() ? Shaped()->width : after->x;
    return PlaceOf(Fitted().lines.front(), 0) + glm::vec2(x * Fitted().size, 0);
}

void TextInput::DrawOwn(Canvas& canvas, const Frame& frame) {
    const auto mark = [&](glm::vec2 from, float width, Colour colour) {
        canvas.Add(frame, Rect{from - glm::vec2(0, FontSize()), {width, FontSize() * 1.2f}},
                   Kit::Current().atlas.White(), colour);
    };
    Colour chosen = GetColour();
    chosen.a /= 3;
    if (isAllChosen_ && Shaped() && !Fitted().lines.empty())
        mark(PlaceOf(Fitted().lines.front(), 0), Shaped()->width * Fitted().size, chosen);
    Text::DrawOwn(canvas, frame);
    if (IsWriting())
        mark(Caret(), 2, GetColour());
}

} // namespace ui
