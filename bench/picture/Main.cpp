// Times the picture of a busy square in a fight at some levels of quality, 0 to 5, and writes it down if a
// folder is named. In a quiet moment:
//     LP_NUM_THREADS=8 build/release/bench/picture_bench [LEVEL..] [FOLDER]
#include "BusySquare.h"

#include "engine/animation/Register.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/input/Input.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/Register.h"
#include "engine/picture/Register.h"
#include "engine/picture/Renderer.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"
#include "engine/window/Window.h"

#include <cstdio>
#include <epoxy/gl.h>
#include <filesystem>
#include <fstream>
#include <span>

namespace {

// Also the divisor for the work per frame in Measure, so Run has to go through exactly this many.
constexpr int frames = 100;

double Now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch())
        .count();
}

/// Of all threads, in milliseconds: says more than the clock while others compute, too.
double Worked() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

struct Times {
    std::vector<double> all;
    // Sorts in place, so the order of the frames is lost. `share` runs from 0 to 1: of 100 times
    // 0.5 gives index 49 and 0.99 gives 98, the second longest. An empty list is not allowed.
    double At(double share) {
        std::ranges::sort(all);
        return all[static_cast<std::size_t>(share * static_cast<double>(all.size() - 1))];
    }
};

// The word after "VmRSS:" is the resident memory in kB: 204800 gives 200. Without such a line the
// answer is 0.
int Megabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == "VmRSS:" && status >> word)
            return std::stoi(word) / 1024;
    return 0;
}

/// The same triangles with one plain call and the cheapest shader: what the driver takes for itself.
class Bare {
public:
    // Calls OpenGL at once, so a window with its context must exist by then.
    Bare() {
        const char* texts[] = {"#version 330 core\nlayout(location = 0) in vec3 at;\n"
                               "void main() { gl_Position = vec4(at, 1); }",
                               "#version 330 core\nout vec4 c; void main() { c = vec4(0.5); }"};
        program_ = glCreateProgram();
        for (int i = 0; i < 2; ++i) {
            const GLuint shader = glCreateShader(i ? GL_FRAGMENT_SHADER : GL_VERTEX_SHADER);
            glShaderSource(shader, 1, &texts[i], nullptr);
            glCompileShader(shader);
            glAttachShader(program_, shader);
        }
        glLinkProgram(program_);
        glGenVertexArrays(1, &array_);
        glGenBuffers(1, &buffer_);
    }

    double Draw(std::size_t triangles) const {
        std::vector<glm::vec3> vertices(triangles * 3);
        for (std::size_t i = 0; i < vertices.size(); ++i) {
            const auto place = static_cast<float>(i / 3);
            // Vertices 3n to 3n + 2 form triangle n, a right angle with sides of 0.02. The two
            // remainders spread the triangles over the screen: number 100 has its corner at about
            // x = 0.35, y = -0.88.
            vertices[i] = {std::fmod(place * 0.013f, 1.9f) - 0.95f + (i % 3 == 1 ? 0.02f : 0),
                           std::fmod(place * 0.00071f, 1.9f) - 0.95f + (i % 3 == 2 ? 0.02f : 0), 0.5f};
        }
        glBindVertexArray(array_);
        glBindBuffer(GL_ARRAY_BUFFER, buffer_);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(glm::vec3)),
                     vertices.data(), GL_STATIC_DRAW);
        glEnableVertexAttribArray(0);
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, 0, nullptr);
        Times times;
        // The buffer is filled before, so a round holds the clearing, the call and the wait for
        // its end.
        for (int i = 0; i < 50; ++i) {
            const double start = Now();
            glUseProgram(program_);
            glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
            glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(vertices.size()));
            glFinish();
            times.all.push_back(Now() - start);
        }
        return times.At(0.5);
    }

private:
    GLuint program_, array_, buffer_;
};

/// What a player sees in a fight, and what it costs.
class Fight {
public:
    explicit Fight(std::string folder) : folder_(std::move(folder)) {
        if (!folder_.empty())
            std::filesystem::create_directories(folder_);
        // Comes before any panel is built, so that its texts can be found.
        kit_.SetTextSource(ui::ReadTextFiles({CONTENT "/tables/Language"}));
        root_.BeginDrawing();
        square_.Show(BusySquare::Look::Plain);
        // One whole frame, finished by glFinish, so that the time main prints for the first
        // picture really includes one.
        world_.Step(1 / 60.0);
        glFinish();
    }

    void SetQuality(std::size_t level) {
        // `at` throws for a level that does not exist. The name is kept for the file names of the
        // pictures.
        level_ = picture::Quality::Levels().at(level).name;
        renderer_->SetQuality(picture::Quality::Levels().at(level));
        std::printf("-- %s, %d MB\n", level_.c_str(), Megabytes());
    }

    void Measure(const char* name, BusySquare::Look look) {
        square_.Show(look);
        // Takes away the panel of the look before; otherwise the hip and the scope would stack two
        // of them.
        root_.Clear();
        if (look != BusySquare::Look::Plain)
            root_.Add(ui::Build("Fight/FightingPanel"));
        const double worked = Worked();
        Times picture = Run();
        // Includes moving the people and showing the window, which the frame times leave out. With
        // several threads at work it can be larger than the median.
        const double work = (Worked() - worked) / frames;
        // As many triangles as the renderer reports, so that the ratio compares equal loads.
        const double plain = bare_.Draw(renderer_->Triangles());
        std::printf(
            "%-6s median %5.1f ms, 99%% below %5.1f ms; work %5.1f ms; %d + %d draw calls, %zu triangles; "
            "bare loop %.1f ms, ratio %.1f\n",
            name, picture.At(0.5), picture.At(0.99), work, renderer_->DrawCalls(), root_.DrawCalls(),
            renderer_->Triangles(), plain, picture.At(0.5) / plain);
        if (!folder_.empty()) {
            // The bare loop has painted over the screen, so the scene is drawn once more before it
            // is read.
            world_.Step(1 / 60.0);
            const auto png = picture::ReadScreen().Png();
            WriteFile(folder_ + "/" + level_ + "-" + name + ".png",
                      {reinterpret_cast<const char*>(png.data()), png.size()});
        }
    }

    /// The last measurement: nothing is drawn any more.
    void MeasureLogic() {
        // Leaves the optional empty. SetQuality and Measure reach through it and must not be
        // called after this.
        renderer_.reset();
        root_.Clear();
        Times logic = Run();
        std::printf("logic  median %5.2f ms, 99%% below %5.2f ms\n", logic.At(0.5), logic.At(0.99));
    }

private:
    Times Run() {
        Times times;
        for (int i = 0; i < frames; ++i) {
            square_.MovePeople();
            const double start = Now();
            world_.Step(1 / 60.0);
            // OpenGL only queues its work; without this wait the clock would stop before the
            // picture is done.
            glFinish();
            times.all.push_back(Now() - start);
            window_.Show();
        }
        return times;
    }
    // Runs inside the initializer of `input_`, the first place after both the world and its
    // content exist, so the reader, the component kinds and the layer rules are ready for the
    // members below. The reader keeps a reference to `content`.
    static World& Prepare(World& world, const Resources& content) {
        world.templates.readFile = [&content](const std::string& file) {
            return content.Read(file.substr(0, file.rfind('.')));
        };
        animation::Register();
        physics::Register();
        picture::Register();
        physics::ReadLayerRules(content.Read("layers").value_or(""), "layers.txt");
        return world;
    }

    std::string folder_, level_;
    // The order of these members is the order of the start. The content outlives the world that
    // reads from it, the window brings the OpenGL context that the renderer and `bare_` need, and
    // the square wants a prepared world.
    const Resources content_{CONTENT};
    World world_;
    input::Input input_{Prepare(world_, content_), input::Actions(content_.FileOf("input"))};
    window::Window window_{"bench", {960, 540}};
    std::optional<picture::Renderer> renderer_{std::in_place, world_, picture::Quality::Levels().back(),
                                               [this] { return window_.Pixels(); }};
    ui::Kit kit_{content_.Folder()};
    ui::Root root_{world_, input_};
    BusySquare square_{world_};
    Bare bare_;
};

} // namespace

int main(int argc, char** argv) {
    const double start = Now();
    // The 0 lets a driver that is already set in the environment win. It has to happen before
    // Fight opens its window.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    std::vector<std::size_t> levels;
    std::string folder;
    // A single digit from 0 to 5 is a level; any other word is the folder, and the last such word
    // counts. "7" would thus be a folder. Levels are measured in the order given, repeated ones
    // again.
    for (const std::string word : std::span(argv + 1, argv + argc)) {
        if (word.size() == 1 && word[0] >= '0' && word[0] <= '5')
            levels.push_back(static_cast<std::size_t>(word[0] - '0'));
        else
            folder = word;
    }
    if (levels.empty())
        levels = {5, 2, 0}; // those that the game chooses from
    Fight fight(folder);
    std::printf("first picture after %.0f ms, %d MB\n", Now() - start, Megabytes());
    for (const std::size_t level : levels) {
        fight.SetQuality(level);
        fight.Measure("plain", BusySquare::Look::Plain);
        fight.Measure("hip", BusySquare::Look::Hip);
        fight.Measure("scope", BusySquare::Look::Scope);
    }
    fight.MeasureLogic();
    return 0;
}
