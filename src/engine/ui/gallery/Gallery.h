#pragma once

#include <glm/vec2.hpp>

#include <span>
#include <string>

namespace ui {

/// Shows every component and window of the packages as their files tell them, with the samples that stand
/// there:
///     gallery                                  browse: left and right, up and down for the language, 1 to 4
///     for the size gallery UI/ShopPanel shop.png DE 2560x1440   one picture; `all` and a folder draws every
///     component
/// Answers the exit code of the program. `content` is the content folder.
int RunGallery(const std::string& content, std::span<const std::string> words);

} // namespace ui
