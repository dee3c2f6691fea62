#pragma once

#include "engine/ui/files/Changed.h"
#include "engine/ui/files/Setting.h"
#include "engine/ui/files/Texts.h"
#include "engine/ui/text/Font.h"

#include <set>

namespace ui {

class ComponentFile;

/// What all windows share: the words of component files, tokens, pictures, texts, the font and the files
/// themselves. Needs no graphics card. One at a time.
class Kit {
public:
    explicit Kit(std::string contentFolder);
    ~Kit();
    Kit(const Kit&) = delete;
    Kit& operator=(const Kit&) = delete;
    static Kit& Current(); ///< throws when there is none

    /// Hears of every fault in content, with file and object. Nothing throws: the window opens as well as it
    /// can. The default writes to the log.
    std::function<void(const std::string&)> report;

private:
    std::string folder_; // first, because the others read from it

public:
    const Tokens tokens;
    const Pieces pieces;
    Atlas atlas;
    Font font;

    // --- Texts. Whoever makes the kit says where they come from.
    void SetTextSource(TextSource source);
    const std::vector<std::string>& Languages() const { return texts_.languages; }
    const std::string& Language() const { return language_; }
    void SetLanguage(const std::string& language);
    bool HasText(std::string_view id) const;
    std::string Say(std::string_view id) const; ///< the id itself when there is no text

    // --- Component files, as `Package/Component`
    bool HasComponent(std::string_view name) const { return components_.contains(name); }
    std::vector<std::string> Components() const { return {components_.begin(), components_.end()}; }
    std::shared_ptr<const ComponentFile> File(const std::string& name);
    void Define(const std::string& name, std::string_view text); ///< a component without a file
    /// Forgets the files of a package; what was made from them stays as it is.
    void Forget(std::string_view package);

    /// What an address means: `ui://Package/Item` or `ui://` and a fixed short id, which `content/ui/ids.txt`
    /// maps. The answer is the name of a component or of a picture, or empty.
    std::string Resolve(std::string_view address) const;

    const Setting* Word(std::string_view word) const; ///< null when no token, picture or flag has this name
    std::string Suggest(std::string_view unknown) const;

private:
    void ReadWords();
    void ReadIds();

    std::map<std::string, Setting, std::less<>> words_;
    std::set<std::string, std::less<>> components_;
    std::map<std::string, std::string, std::less<>> ids_;
    std::map<std::string, std::shared_ptr<const ComponentFile>, std::less<>> files_;
    TextSource texts_;
    std::string language_;
};

} // namespace ui
