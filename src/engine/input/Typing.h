#pragma once

#include <string>

namespace input {

/// One step of writing text. UTF-8.
struct Typing {
    enum class Kind : char {
        Text,      ///< goes in at the caret, in place of what is being composed
        Composing, ///< from the system's input method: replaces what was being composed before; may be empty
        Key        ///< `Backspace`, `Delete`, `Left`, `Right`, `Home`, `End`, `Return`, `Escape` or `All`
    };
    Kind kind = Kind::Text;
    std::string text;
};

} // namespace input
