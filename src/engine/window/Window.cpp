#include "engine/window/Window.h"

#include "engine/base/Process.h"
#include "engine/input/Input.h"
#include "engine/picture/driver/Passes.h"

#include <SDL.h>
#include <malloc.h>

namespace window {
namespace {

[[noreturn]] void Fail(const std::string& what) {
    throw std::runtime_error(what + " (" + SDL_GetError() + ")");
}

/// The library also draws where nobody sees it, and does so unasked when there is no display.
int FindDisplay() {
    if (const int problem = SDL_InitSubSystem(SDL_INIT_VIDEO); problem != 0)
        return problem;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (SDL_GetHint(SDL_HINT_VIDEODRIVER) || (driver != "offscreen" && driver != "dummy"))
        return 0;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return SDL_SetError("neither X11 nor Wayland answers");
}

} // namespace

Window::Library::Library() {
    // A driver that draws without a graphics card takes and frees much memory in every frame: let the process
    // keep it.
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TOP_PAD, 64 << 20);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a finger is no mouse,
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"); // and the mouse no finger
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, "0");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (FindDisplay() != 0)
        Fail("No display to open a window on");
    SDL_StopTextInput(); // runs from the start; the game says when it wants text
}

Window::Library::~Library() { SDL_QuitSubSystem(SDL_INIT_VIDEO); }

Window::Window(const std::string& title, glm::ivec2 size) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
    if (!context_) {
        const std::string reason = SDL_GetError();
        SDL_DestroyWindow(window_);
        throw std::runtime_error(
            "The game needs OpenGL 3.3: install the driver of your graphics card, or the "
            "package libgl1-mesa-dri, which draws without one (" +
            reason + ")");
    }
    passes_ = std::make_unique<picture::Passes>();
    SDL_SetWindowMinimumSize(window_, 640, 360);
    if (SDL_GL_SetSwapInterval(-1) != 0)
        SDL_GL_SetSwapInterval(1);
}

Window::~Window() {
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
}

void Window::SetSize(glm::ivec2 size) { SDL_SetWindowSize(window_, size.x, size.y); }

glm::ivec2 Window::Pixels() const {
    glm::ivec2 pixels;
    SDL_GL_GetDrawableSize(window_, &pixels.x, &pixels.y);
    return pixels;
}

bool Window::IsFullScreen() const { return (SDL_GetWindowFlags(window_) & SDL_WINDOW_FULLSCREEN) != 0; }

void Window::SetFullScreen(bool isFull) {
    SDL_SetWindowFullscreen(window_, isFull ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

float Window::DotsPerInch() {
    float dots = 96;
    SDL_GetDisplayDPI(0, &dots, nullptr, nullptr);
    return dots;
}

void Window::WaitForEvent() const { SDL_WaitEventTimeout(nullptr, 100); }

void Window::Listen(input::Input& input) {
    if (process::EndSignals::HaveCome())
        Close();
    glm::ivec2 size;
    SDL_GetWindowSize(window_, &size.x, &size.y);
    reporter_.Serve(input, size, Pixels());
    for (SDL_Event event; SDL_PollEvent(&event) != 0;)
        if (!TakesForItself(event))
            reporter_.Report(event, input);
}

bool Window::TakesForItself(const SDL_Event& event) {
    if (event.type == SDL_QUIT)
        isOpen_ = false;
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_MINIMIZED)
        isMinimised_ = true;
    if (event.type == SDL_WINDOWEVENT &&
        (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_MAXIMIZED))
        isMinimised_ = false;
    if (event.type != SDL_KEYDOWN)
        return false;
    const SDL_Keysym& key = event.key.keysym;
    const bool isSwitch = key.scancode == SDL_SCANCODE_F11 ||
                          (key.scancode == SDL_SCANCODE_RETURN && (key.mod & KMOD_ALT) != 0);
    if (isSwitch && event.key.repeat == 0)
        SetFullScreen(!IsFullScreen());
    return isSwitch;
}

void Window::Show() {
    SDL_GL_SwapWindow(window_);
    picture::EndPass();
}

void Window::Tell(const std::string& title, const std::string& message) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), message.c_str(), nullptr);
}

} // namespace window
