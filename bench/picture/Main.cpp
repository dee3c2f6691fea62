// Times the picture of a busy square, and writes it down if a folder is named.
#include "BusySquare.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Body.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/picture/Register.h"
#include "engine/picture/Renderer.h"
#include "engine/window/Window.h"

#include <epoxy/gl.h>
#include <malloc.h>

#include <cstdio>
#include <fstream>

namespace {

constexpr int frames = 100;

double Now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

/// Of all threads, in milliseconds: says more than the clock while others compute, too.
double Worked() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

struct Times {
    std::vector<double> all;
    double At(double share) {
        std::ranges::sort(all);
        return all[static_cast<std::size_t>(share * static_cast<double>(all.size() - 1))];
    }
};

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
        std::vector<glm::vec3> corners(triangles * 3);
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const auto place = static_cast<float>(i / 3);
            corners[i] = {std::fmod(place * 0.013f, 1.9f) - 0.95f + (i % 3 == 1 ? 0.02f : 0),
                          std::fmod(place * 0.00071f, 1.9f) - 0.95f + (i % 3 == 2 ? 0.02f : 0), 0.5f};
        }
        glBindVertexArray(array_);
        glBindBuffer(GL_ARRAY_BUFFER, buffer_);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(glm::vec3)), corners.data(),
                     GL_STATIC_DRAW);
        glEnableVertexAttribArray(0);
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, 0, nullptr);
        Times times;
        for (int i = 0; i < 50; ++i) {
            const double start = Now();
            glUseProgram(program_);
            glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
            glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(corners.size()));
            glFinish();
            times.all.push_back(Now() - start);
        }
        return times.At(0.5);
    }

private:
    GLuint program_, array_, buffer_;
};

void Measure(World& world, BusySquare& square, picture::Renderer& renderer, window::Window& window, const Bare& bare,
             const char* name, BusySquare::Look look, const std::string& folder) {
    square.Show(look);
    Times picture;
    const double worked = Worked();
    for (int i = 0; i < frames; ++i) {
        square.MovePeople();
        const double start = Now();
        world.Step(1 / 60.0);
        glFinish();
        const double end = Now();
        window.Show();
        picture.all.push_back(end - start);
    }
    const double work = (Worked() - worked) / frames;
    const double plain = bare.Draw(renderer.Triangles());
    std::printf("%-7s median %5.2f ms, 99%% below %5.2f ms; work %5.1f ms; %d draw calls, %zu triangles; bare loop %.2f ms, ratio %.1f\n",
                name, picture.At(0.5), picture.At(0.99), work, renderer.DrawCalls(), renderer.Triangles(), plain,
                picture.At(0.5) / plain);
    if (folder.empty())
        return;
    picture::Target target(picture::ScreenSize());
    std::vector<const picture::Camera*> cameras;
    for (const auto* camera : world.FindAll<picture::Camera>())
        if (camera->IsActive())
            cameras.push_back(camera);
    target.Draw(cameras);
    const auto png = target.Read().Png();
    WriteFile(folder + "/" + name + ".png", {reinterpret_cast<const char*>(png.data()), png.size()});
}

} // namespace

int main(int argc, char** argv) {
    const double start = Now();
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TOP_PAD, 64 << 20);
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    const Resources content(CONTENT);
    picture::Register();
    RegisterComponent<animation::Body>("Body");
    RegisterComponent<animation::Animator>("Animator");
    World world;
    window::Window window("bench", {960, 540});
    picture::Renderer renderer(world, picture::Quality::Levels().at(4), [&] { return window.Pixels(); });
    BusySquare square(world);
    square.Show(BusySquare::Look::Plain);
    world.Step(1 / 60.0);
    glFinish();
    std::printf("first picture after %.0f ms, %d MB\n", Now() - start, Megabytes());
    const Bare bare;
    const std::string folder = argc > 1 ? argv[1] : "";
    for (std::size_t level : {4u, 2u, 0u}) {
        renderer.SetQuality(picture::Quality::Levels().at(level));
        std::printf("-- %s\n", picture::Quality::Levels().at(level).name.c_str());
        Measure(world, square, renderer, window, bare, "plain", BusySquare::Look::Plain, level == 4 ? folder : "");
        Measure(world, square, renderer, window, bare, "hip", BusySquare::Look::Hip, level == 4 ? folder : "");
        Measure(world, square, renderer, window, bare, "scope", BusySquare::Look::Scope, level == 4 ? folder : "");
    }
    std::printf("%d MB\n", Megabytes());
    return 0;
}
