#pragma once

#include "engine/ui/files/Texts.h"

#include <span>

namespace ui {

/// Shows every component and window of the packages as their files tell them, with the samples that stand
/// there, and all pictures with their names:
///     gallery                                    browse; the keys stand in content/ui/gallery.txt
///     gallery UI/ShopPanel                       from that one on
///     gallery UI/ShopPanel shop.png DE 2560x1440 one picture, or `all` and a folder for every component
/// `content` is the content folder. Throws std::invalid_argument for words that make no sense.
void RunGallery(const std::string& content, TextSource texts, std::span<const std::string> words);

} // namespace ui
