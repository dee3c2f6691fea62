#include "engine/sound/synth/recipes/RecipeReader.h"

#include "engine/base/Words.h"
#include "engine/sound/synth/recipes/Arranger.h"
#include "engine/sound/synth/recipes/RecipeWords.h"
#include "engine/sound/synth/voices/Struck.h"
#include "engine/sound/synth/voices/Wave.h"

#include <fstream>
#include <set>
#include <stdexcept>
#include <utility>

namespace sound {
namespace {

struct Line {
    std::string place; ///< "hits.txt:7"
    std::vector<std::string> words;
};

/// A recipe as written: its heading and the lines below.
struct Block {
    std::vector<Line> lines;
    std::string text;
    bool isRead = false;
};

class RecipeReader {
public:
    explicit RecipeReader(const std::filesystem::path& folder) {
        std::set<std::filesystem::path> files; // in the order of their names
        for (const auto& entry : std::filesystem::directory_iterator(folder))
            if (entry.path().extension() == ".txt")
                files.insert(entry.path());
        for (const auto& file : files)
            Collect(file);
    }

    Recipes Read() {
        for (const auto& [name, block] : instruments_) {
            ReadSound(recipes_.instruments[name], block, 2);
            band_ += block.text;
        }
        for (auto& [name, block] : sounds_)
            ReadSound(name, block);
        for (const auto& [name, block] : pieces_)
            ReadPiece(recipes_.pieces[name], block);
        return std::move(recipes_);
    }

private:
    using Blocks = std::map<std::string, Block>;

    void Collect(const std::filesystem::path& file) {
        std::ifstream in(file);
        Block* block = nullptr;
        int count = 0;
        for (std::string text; std::getline(in, text);) {
            const Line line{file.filename().string() + ":" + std::to_string(++count),
                            WordsOf(text.starts_with('#') ? "" : text.substr(0, text.find(" # ")))};
            if (line.words.empty())
                continue;
            At(line, [&] {
                if (Blocks* kind = Find(line.words[0]))
                    block = &Begin(*kind, line);
                if (!block)
                    throw std::invalid_argument("unknown word '" + line.words[0] + "'");
            });
            block->lines.push_back(line);
            block->text += text + '\n';
        }
    }

    Blocks* Find(const std::string& word) {
        return word == "sound"        ? &sounds_
               : word == "instrument" ? &instruments_
               : word == "music"      ? &pieces_
                                      : nullptr;
    }

    static Block& Begin(Blocks& kind, const Line& line) {
        if (line.words.size() < 2)
            throw std::invalid_argument("'" + line.words[0] + "' needs a name");
        const auto [entry, isNew] = kind.try_emplace(line.words[1]);
        if (!isNew)
            throw std::invalid_argument("a second '" + line.words[1] + "'");
        return entry->second;
    }

    /// What is thrown gets the place of the line.
    template <class Call> static void At(const Line& line, Call&& call) {
        try {
            call();
        } catch (const std::logic_error& error) {
            throw std::runtime_error(line.place + ": " + error.what());
        }
    }

    /// `sound shot_far like shot distance 200` begins as a copy, changes it, and may add layers.
    void ReadSound(const std::string& name, Block& block) {
        if (std::exchange(block.isRead, true))
            return;
        const std::vector<std::string>& head = block.lines[0].words;
        const bool isCopy = head.size() > 3 && head[2] == "like";
        SoundRecipe sound;
        if (isCopy)
            At(block.lines[0], [&] {
                const auto base = sounds_.find(head[3]);
                if (base == sounds_.end())
                    throw std::invalid_argument("no sound is called '" + head[3] + "'");
                ReadSound(base->first, base->second);
                sound = recipes_.sounds[base->first];
            });
        ReadSound(sound, block, isCopy ? 4 : 2);
        recipes_.sounds[name] = std::move(sound);
    }

    static void ReadSound(SoundRecipe& sound, const Block& block, std::size_t headWords) {
        sound.text += block.text;
        At(block.lines[0], [&] { ReadWords(sound, std::span(block.lines[0].words).subspan(headWords)); });
        for (const Line& line : std::span(block.lines).subspan(1))
            At(line, [&] {
                if (!Wave::Exists(line.words[0]) && !IsStruck(line.words[0]))
                    throw std::invalid_argument("unknown word '" + line.words[0] + "'");
                sound.layers.push_back(ReadLayer(line.words, sound.loop));
            });
    }

    void ReadPiece(Piece& piece, const Block& block) const {
        piece.text = band_ + block.text;
        At(block.lines[0], [&] { ReadWords(piece, std::span(block.lines[0].words).subspan(2)); });
        Piece::Section* section = nullptr;
        std::set<std::string> begun; // parts that this section wrote itself
        for (const Line& line : std::span(block.lines).subspan(1))
            At(line, [&] {
                if (line.words[0] == "form")
                    piece.form.assign(line.words.begin() + 1, line.words.end());
                else if (line.words[0] == "section") {
                    section = &BeginSection(piece, line.words);
                    begun.clear();
                } else
                    ReadPart(section, line.words, begun);
            });
        At(block.lines[0], [&] { Arrange(piece, recipes_); });
    }

    /// `section B from A` starts as a copy.
    static Piece::Section& BeginSection(Piece& piece, const std::vector<std::string>& words) {
        Piece::Section& section = piece.sections[words.at(1)];
        if (words.size() == 4)
            section = piece.sections.at(words[3]);
        return section;
    }

    void ReadPart(Piece::Section* section, const std::vector<std::string>& words,
                  std::set<std::string>& begun) const {
        if (!section || (words[0] != "chords" && !recipes_.instruments.contains(words[0])))
            throw std::invalid_argument("unknown word '" + words[0] + "'");
        std::vector<Piece::Bar>& bars = (*section)[words[0]];
        if (begun.insert(words[0]).second)
            bars.clear();
        bars.emplace_back();
        for (const std::string& word : std::span(words).subspan(1)) {
            if (word == "|")
                bars.emplace_back();
            else
                bars.back().push_back(word);
        }
    }

    Blocks sounds_, instruments_, pieces_;
    std::string band_; ///< the text of all instruments
    Recipes recipes_;
};

} // namespace

Recipes ReadRecipes(const std::filesystem::path& folder) { return RecipeReader(folder).Read(); }

} // namespace sound
