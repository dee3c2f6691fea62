/*
 * Looks words up in the language table, in the player's language, for code and for component
 * files. Code calls Say, which asks the table each time. Component files ask through a source that
 * GiveToWindows hands to the Kit, and which keeps the texts it has found.
 */
#include "app/ui/Texts.h"

#include "app/GameManager.h"
#include "app/Languages.h"
#include "core/DebugUtil.h"
#include "data/tables/ConfigManager.h"
#include "engine/ui/files/Kit.h"

namespace {

const SpokenLanguage& Chosen() {
    // A language without a place in the list falls back to the first one.
    return Languages[PlaceOfLanguage(GameManager::Instance()->Language()).value_or(0)];
}

std::string WithLineBreaks(std::string text) {
    std::ranges::replace(text, '&', '\n');
    return text;
}

} // namespace

std::string Texts::Say(std::string_view id) {
    if (id.empty())
        return {};
    if (const LanguageEntity* row = ConfigManager::Instance()->GetLanguageEntity(id))
        return WithLineBreaks(row->*Chosen().text);
    DebugUtil::LogError("翻译 id 未找到：" + std::string(id));
    return std::string(id);
}

std::string Texts::Say(std::string_view id, std::initializer_list<std::string> values) {
    std::string text = Say(id);
    int number = 0;
    for (const std::string& value : values) {
        const std::string mark = "{" + std::to_string(number++) + "}";
        // Goes on behind the inserted value, so a value that itself holds "{0}" is not replaced
        // without end.
        for (std::size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += value.size())
            text.replace(at, mark.size(), value);
    }
    return text;
}

void Texts::GiveToWindows() {
    using Said = std::map<std::pair<std::string, std::string>, std::string>;
    ui::TextSource source;
    for (const SpokenLanguage& language : Languages)
        source.languages.emplace_back(language.column);
    // The map's entries stay where they are when it grows, so pointers handed out earlier remain
    // valid.
    source.find = [said = std::make_shared<Said>()](std::string_view id,
                                                    std::string_view column) -> const std::string* {
        const auto [text, isNew] = said->try_emplace({std::string(id), std::string(column)});
        if (isNew) {
            const LanguageEntity* row = ConfigManager::Instance()->GetLanguageEntity(id);
            // An unknown id leaves no entry behind, so the next call asks the table again.
            if (!row)
                return said->erase(text), nullptr;
            const auto language = std::ranges::find(Languages, column, &SpokenLanguage::column);
            text->second = WithLineBreaks(row->*language->text);
        }
        return &text->second;
    };
    ui::Kit::Current().SetTextSource(std::move(source));
    ui::Kit::Current().SetLanguage(std::string(Chosen().column));
}
