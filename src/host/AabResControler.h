#pragma once

#include <string>

/// The host's side of content that comes after the installation: packs, one for each bundle. This one
/// delivers out of the folder of packed content, in steps, and remembers until the program ends.
namespace AabResControler {

/// Reports go to this object as the message `method`, each a text such as
/// `{"packName": "harbour", "code": 2, "msg": "0.5"}`.
void init(const std::string& receiver, const std::string& method);
void downloadAssets(const std::string& pack);
/// `{"path": ..., "offset": 0, "size": ...}`, or an empty text while the pack isn't here.
std::string getAssetsPath(const std::string& pack, const std::string& asset);

/// For tests: nothing is here any more, and nobody listens.
void Forget();

} // namespace AabResControler
