// What windows cost, in medians: one that stands still, building it, its texts, and the check of all.
#include "engine/input/Input.h"
#include "engine/picture/Target.h"
#include "engine/ui/Check.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"
#include "engine/window/Window.h"
#include "engine/world/World.h"

#include <epoxy/gl.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>

#include <cstdio>
#include <set>

namespace {

double Milliseconds(auto&& work) {
    const auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

// The middle of the sorted times, which a few disturbed runs do not move: of 51 runs it is the one
// with index 25. Needs at least one run.
double Median(int runs, auto&& work) {
    std::vector<double> times;
    for (int i = 0; i < runs; ++i)
        times.push_back(Milliseconds(work));
    std::ranges::sort(times);
    return times[times.size() / 2];
}

ui::TextSource Texts() { return ui::ReadTextFiles({CONTENT "/tables/Language"}); }

/// A world with a root, and the kit that it draws with.
struct Stage {
    // The order matters: input takes the world, and root takes both, so each must stand after what
    // it is built from.
    World world;
    input::Input input{world, input::Actions(CONTENT "/input.txt")};
    ui::Kit kit{CONTENT};
    ui::Root root{world, input};
};

/// 100 cards with an icon and a text.
std::string ThreeHundred() {
    std::string file = "this fill\n";
    for (int i = 0; i < 100; ++i) {
        const std::string number = std::to_string(i);
        // Ten cards to a row, 126 apart and 70 down. Card 37 is in column 7 of row 3 and starts at
        // 10 + 882 = 892 and 10 + 210 = 220. The last card ends at 1264 by 704, inside the window
        // of 1280 by 720.
        const auto place = [&](int x, int y) {
            return " l" + std::to_string(10 + i % 10 * 126 + x) + " t" + std::to_string(10 + i / 10 * 70 + y);
        };
        file += "card" + number + " panel-raised" + place(0, 0) + " w120 h64\n";
        file += "icon" + number + " coin" + place(8, 16) + " w32\n";
        file +=
            "text" + number + " text" + place(44, 16) + " w70 h32 bold \"" + std::to_string(i * 37) + "\"\n";
    }
    return file;
}

void MeasureWindow() {
    Stage stage;
    stage.root.BeginDrawing();
    const std::string text = ThreeHundred();
    // Defines the file anew each time, so that the time includes handing its text to the kit and
    // not just building from it.
    const auto build = [&]() -> ui::Group& {
        stage.kit.Define("Bench/test", text);
        ui::Group& window = stage.root.Add(ui::Build("Bench/test"));
        stage.root.Collect();
        return window;
    };
    // One build ahead of the measurement, so that costs of the first time stay out of the median.
    build().Free();
    const double built = Median(51, [&] { build().Free(); });
    ui::Group& window = build();
    const auto frame = [&] { stage.world.Step(1.0 / 60); };
    // A few frames for the new window to settle before it counts as standing still.
    for (int i = 0; i < 10; ++i)
        frame();
    std::vector<double> still;
    for (int i = 0; i < 201; ++i) {
        still.push_back(Milliseconds(frame));
        // Waits outside the timed part. Drawing left in the queue could otherwise hold up a later
        // frame that is being timed.
        glFinish(); // the pixels are the driver's
    }
    std::ranges::sort(still);
    // Read before anything moves, so that the number belongs to the window at rest.
    const int calls = stage.root.DrawCalls();
    float x = 0;
    // The position differs in each run, so Collect meets a real change every time. The child is
    // the icon of the first card.
    const double moving = Median(201, [&] {
        window.Children()[1]->SetX(x += 1);
        stage.root.Collect();
    });
    std::printf(
        "300 objects: a frame %.3f ms in %d draw calls; one moving %.3f ms; built from the file %.2f ms\n",
        still[100], calls, moving, built);
}

/// Sentences of all languages with 2,000 signs together.
std::vector<std::string> Sentences() {
    const ui::TextSource source = Texts();
    std::vector<std::string> texts;
    // The sum is tested only after a full round of the languages, so the texts may run past 2,000
    // signs by up to a round.
    for (std::size_t signs = 0; signs < 2000;)
        for (const std::string& language : source.languages) {
            // The running number keeps a language's sentence from being the same text again in the
            // next round.
            texts.push_back(*source.find("save_lost", language) + std::to_string(texts.size()));
            // Counts signs, not bytes: in UTF-8 each byte after the first of a sign starts with
            // the bits 10. An é is the bytes C3 A9 and counts once.
            signs += static_cast<std::size_t>(
                std::ranges::count_if(texts.back(), [](char byte) { return (byte & 0xC0) != 0x80; }));
        }
    return texts;
}

/// The least that any program has to do for these texts: shape each, draw every different sign once.
struct Bare {
    // Both libraries open the same font file, so the glyph numbers that HarfBuzz finds are valid
    // for FreeType.
    Bare() {
        FT_Init_FreeType(&library);
        FT_New_Face(library, FONT_FILE, 0, &face);
        font = hb_font_create(hb_face_create(hb_blob_create_from_file(FONT_FILE), 0));
    }
    void Run(const std::vector<std::string>& texts, float size) {
        // FreeType takes sizes in 64ths of a point, and at 72 dpi a point is a pixel: 18.25
        // becomes 1168. HarfBuzz keeps its default scale, so the size matters only for drawing.
        FT_Set_Char_Size(face, std::lround(size * 64), 0, 72, 72);
        // New for each run, since glyphs of another size have to be drawn again.
        std::set<unsigned> drawn;
        for (const std::string& text : texts) {
            hb_buffer_reset(buffer);
            hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), 0, -1);
            // Takes script and direction from the text in the buffer, so it has to stand between
            // adding and shaping.
            hb_buffer_guess_segment_properties(buffer);
            hb_shape(font, buffer, nullptr, 0);
            unsigned count = 0;
            const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
            // After shaping, codepoint holds the glyph's number in the font and no longer a
            // character.
            for (unsigned i = 0; i < count; ++i)
                if (drawn.insert(infos[i].codepoint).second)
                    FT_Load_Glyph(face, infos[i].codepoint, FT_LOAD_NO_HINTING | FT_LOAD_RENDER);
        }
    }
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    hb_font_t* font = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
};

void MeasureText() {
    const std::vector<std::string> sentences = Sentences();
    std::vector<std::string> texts = sentences;
    std::string file = "this fill\n";
    // 24 lines of 30 fill the height of 720. Text 24 starts again at the top, over text 0.
    for (std::size_t i = 0; i < texts.size(); ++i)
        file += "text" + std::to_string(i) + " text l0 r0 t" + std::to_string(i % 24 * 30) + "\n";
    Bare least;
    Stage stage;
    stage.kit.Define("Bench/texts", file);
    ui::Group& window = stage.root.Add(ui::Build("Bench/texts"));
    std::vector<double> bare, own;
    for (int run = 0; run < 41; ++run) { // every one with new sentences, and signs of a new size
        // From 18 in the first run to 28 in the last.
        const float size = 18 + 0.25f * static_cast<float>(run);
        for (std::size_t i = 0; i < texts.size(); ++i) {
            // Built from the untouched sentence, so that the numbers of earlier runs do not pile
            // up.
            texts[i] = sentences[i] + std::to_string(run);
            // Relies on child i being text i of the file; the cast throws if it is another kind of
            // object. The size is set outside the timed part.
            dynamic_cast<ui::Text&>(*window.Children()[i]).SetFontSize(size);
        }
        bare.push_back(Milliseconds([&] { least.Run(texts, size); }));
        own.push_back(Milliseconds([&] {
            for (std::size_t i = 0; i < texts.size(); ++i)
                window.Children()[i]->SetText(texts[i]);
            // Inside the timed part, so that work which SetText may put off is counted as well.
            stage.root.Collect();
        }));
    }
    std::ranges::sort(bare);
    std::ranges::sort(own);
    std::printf("2,000 signs: %.2f ms, %.2f x bare HarfBuzz and FreeType\n", own[20], own[20] / bare[20]);
}

void MeasureCheck() {
    int windows = 0;
    Stage stage;
    // What the check finds is dropped, so that writing it out does not add to the time.
    stage.kit.report = [](const std::string&) {};
    stage.kit.SetTextSource(Texts());
    const double time = Milliseconds([&] {
        for (const std::string& component : stage.kit.Components()) {
            // Only components with a Fill setting of their own count as windows; the others are
            // passed over.
            const auto own = stage.kit.File(component)->own;
            if (std::ranges::find(own, ui::Key::Fill, &ui::Setting::key) == own.end())
                continue;
            ui::CheckComponent(component);
            ++windows;
        }
    });
    // Scales the time up to 128 windows: 4000 ms for 64 of them would print as 8.0 s.
    std::printf("128 windows in %zu languages: checked in %.1f s (measured with %d)\n",
                stage.kit.Languages().size(), time / 1000 * 128 / windows, windows);
}

} // namespace

int main() {
    // Comes first because the glFinish in MeasureWindow needs a graphics context. The screen size
    // repeats the window's.
    const window::Window window("ui_bench", {1280, 720});
    picture::SetScreenSize({1280, 720});
    MeasureWindow();
    MeasureText();
    MeasureCheck();
}
