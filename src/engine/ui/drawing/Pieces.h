#pragma once

#include "engine/ui/drawing/Tokens.h"

#include <glm/vec4.hpp>

#include <vector>

namespace ui {

/// A picture as it was drawn, with the edges that keep their width when it is stretched.
struct Piece {
    std::string file;        ///< below the content folder
    glm::vec2 size{64};      ///< in points
    glm::vec4 insets{0};     ///< left, top, right, bottom; all 0: the piece is never stretched
    bool keepHeight = false; ///< stretches only in width
    bool takesColour = false;
    std::string pressed{}; ///< the piece that shows it pressed, or empty
};

/// The pictures below `content/art`. Those in its folders `kit` and `icons` go by their bare names (`panel`,
/// `coin`), all others by their way (`GunImage/105`).
class Pieces {
public:
    Pieces(std::string contentFolder, const Tokens& tokens);

    const Piece* Find(std::string_view name) const;
    std::vector<std::string> Names() const;
    std::string Read(const std::string& file) const; ///< empty when missing

    /// Premultiplied BGRA. Colours marked with a tone follow the tokens: `fill="#284C72" fill-tone="rare 66
    /// night"`. A broken file is reported once and stays invisible.
    std::vector<std::uint32_t> Draw(const Piece& piece, int width, int height) const;

private:
    void ReadFolder(const std::string& folder);
    void ReadInsets();

    std::string folder_;
    const Tokens& tokens_;
    std::map<std::string, Piece, std::less<>> pieces_;
};

} // namespace ui
