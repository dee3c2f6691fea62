#pragma once

#include "data/packing/Sources.h"
#include "data/packing/TablePacker.h"
#include "data/packing/TextTable.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"

#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <unistd.h>

/// The text of a table of the game, all its files joined.
inline std::string TextOf(const std::string& name) {
    TextTable table = TextTable::Read(SourcesFolder() / "tables", name);
    table.rows.insert(table.rows.begin(), table.columns);
    std::string text;
    for (const auto& row : table.rows) {
        for (const std::string& cell : row)
            text += cell + '\t';
        text.back() = '\n';
    }
    return text;
}

/// A folder with the text tables of the game, some of them replaced, that goes away with this:
///     TextTables tables{{"Emoji", "id\tname\tmaterial\ticon\n1\tnote\tNote\t\n"}};
/// A name such as "Emoji/more" adds a file to its table.
class TextTables {
public:
    TextTables(std::initializer_list<std::pair<const std::string, std::string>> replaced) {
        std::string pattern = std::filesystem::temp_directory_path() / "tables-XXXXXX";
        folder_ = mkdtemp(pattern.data());
        std::filesystem::copy(SourcesFolder() / "tables", folder_, std::filesystem::copy_options::recursive);
        for (const auto& [name, text] : replaced) {
            std::filesystem::remove_all(folder_ / name);
            std::filesystem::create_directories((folder_ / name).parent_path());
            std::ofstream(folder_ / (name + ".tsv")) << text;
        }
    }
    ~TextTables() { std::filesystem::remove_all(folder_); }
    TextTables(const TextTables&) = delete;
    TextTables& operator=(const TextTables&) = delete;

    const std::filesystem::path& Folder() const { return folder_; }

private:
    std::filesystem::path folder_;
};

/// While it lives, the game finds the packed tables, some of them replaced, and no other content. Without
/// replacements it costs little from the second time on.
class PackedTables {
public:
    explicit PackedTables(std::initializer_list<std::pair<const std::string, std::string>> replaced = {})
        : texts_(replaced.size() ? std::make_unique<TextTables>(replaced) : nullptr),
          resources_(texts_ ? Pack(*texts_) : Originals()) {}

    std::filesystem::path FileOf(const std::string& table) const {
        return resources_.Folder() / "ConfigDatas" / (table + ".data");
    }

private:
    static std::filesystem::path Pack(const TextTables& texts) {
        PackTables(texts.Folder(), texts.Folder() / "packed" / "ConfigDatas");
        return texts.Folder() / "packed";
    }
    static const std::filesystem::path& Originals() {
        static const TextTables texts{};
        static const std::filesystem::path packed = Pack(texts);
        return packed;
    }

    std::unique_ptr<TextTables> texts_;
    Resources resources_;
};
