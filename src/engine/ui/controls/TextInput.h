#pragma once

#include "engine/input/Typing.h"
#include "engine/ui/contents/Text.h"

namespace ui {

/// A line that the player writes, with the system's input method. A touch begins it; Return, Escape or a
/// touch elsewhere ends it.
class TextInput : public Text {
public:
    TextInput() { isOpaque_ = true; }

    bool IsWriting() const { return writing.Get() == this; }
    void Begin();
    void End();
    void ChooseAll();  ///< what is written next takes its place
    Signal<> changed;  ///< by the player
    Signal<> finished; ///< with Return

    std::string GetText() const override { return words_; } ///< without what is being composed
    bool Apply(const Setting& setting) override;

protected:
    void DrawOwn(Canvas& canvas, const Frame& frame) override;
    void Leave() override;

private:
    friend class Root;
    void Type(const input::Typing& typing);
    void PressKey(std::string_view key);
    bool EraseChosen();
    void Put(std::string_view text);
    void Erase(std::size_t from, std::size_t to);
    std::size_t Next(std::size_t byte, int way) const; ///< one sign on or back
    void ShowWords();
    glm::vec2 Caret() const; ///< in its own points
    void TellCaret() const;  ///< to the system's input method, which writes beside it

    inline static Ref<TextInput> writing;
    std::string words_, composing_;
    std::size_t caret_ = 0; ///< bytes before it
    bool isAllChosen_ = false;
    int most_ = 0; ///< signs; 0: no limit
};

} // namespace ui
