#pragma once

#include <filesystem>
#include <vector>

/// All content as text: what people write into content/, and over it what the build generates. It lies
/// beside the packed content and is what the packer, the content check and the tests of tables read.
std::filesystem::path SourcesFolder(const std::filesystem::path& packed);
std::filesystem::path SourcesFolder(); ///< of the content that this program finds

/// Makes `sources` a tree of links to the files of all layers, and to no others. Of two files with the same
/// path the one of the later layer counts. A layer that does not exist is empty.
void LayOver(const std::vector<std::filesystem::path>& layers, const std::filesystem::path& sources);
