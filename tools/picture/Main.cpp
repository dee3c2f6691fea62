// Draws a scene, a template or a model into a PNG, with or without a display.
#include "Order.h"

#include "core/EventsManager.h"
#include "core/settings/TestNeed.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/models/Model.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/picture/things/Outline.h"
#include "engine/ui/Ui.h"
#include "engine/window/Window.h"
#include "main/Game.h"

#include <cstdio>
#include <cstdlib>

namespace {

/// What is to be seen, and the ball around it.
struct Subject {
    glm::vec3 middle{0};
    float radius = 0;
};

SceneObject& ShowModel(World& world, const Order& order) {
    SceneObject& object = world.Create(order.name);
    object.Add<picture::ModelRenderer>().SetModel(order.name, order.settings);
    return object;
}

Subject Around(const SceneObject& object) {
    glm::vec3 low(1e9f), high(-1e9f);
    for (const auto* renderer : object.GetAll<picture::ModelRenderer>()) {
        if (!renderer->Shown())
            continue;
        for (const models::Point& point : renderer->Shown()->points) {
            const glm::vec3 at = renderer->GetPlace().World().ToWorld(point.place);
            low = glm::min(low, at);
            high = glm::max(high, at);
        }
    }
    return low.x > high.x ? Subject{object.place.Position(), 2.5f}
                          : Subject{(low + high) / 2.f, glm::distance(low, high) / 2};
}

Subject Show(World& world, const Order& order) {
    if (order.kind == "scene")
        return {glm::vec3(0), 24}; // places are built around their origin
    SceneObject& object =
        order.kind == "model" ? ShowModel(world, order) : world.Clone(world.templates.Get(order.name));
    if (!order.from) // the sun stands behind us, so it has to turn its face
        object.place.Turn({0, 180, 0}, Space::World);
    return Around(object);
}

void AddCamera(World& world, const Order& order, const Subject& subject) {
    SceneObject& object = world.Create("Picture");
    auto& camera = object.Add<picture::Camera>();
    camera.fieldOfView = order.lens;
    camera.depth = 1000; // over all others
    const float away = std::max(subject.radius, 0.1f) / std::sin(glm::radians(order.lens) / 2);
    const glm::vec3 to = order.to.value_or(subject.middle);
    object.place.SetPosition(order.from.value_or(to + glm::normalize(glm::vec3(-0.5f, 0.35f, -1)) * away));
    object.place.LookAt(to);
    if (order.scope)
        object.Add<picture::Scope>();
    object.Add<picture::OutlineView>();
}

void ShowWindow(Game& game, const Order& order) {
    if (!game.kit.HasComponent(order.window))
        throw std::runtime_error("there is no window '" + order.window + "'");
    if (!order.language.empty())
        game.kit.SetLanguage(order.language);
    game.root.Add(ui::Build(order.window));
}

/// People take their bodies from them.
void LoadTables() {
    ConfigManager::Instance()->Load();
    TestNeed::Instance()->loadByResource = true;
}

/// In the whole game, with a save that is kept nowhere.
void Draw(const Order& order) {
    const Preferences preferences;
    window::Window window("picture", order.size);
    picture::SetScreenSize(order.size);
    const std::string scene = order.kind == "scene" ? order.name : "Empty";
    Game game(1, scene);
    World& world = game.world;
    LoadTables();
    game.kit.SetTextSource(ui::ReadTextFiles({CONTENT "/tables/Language"}));
    picture::Quality quality = picture::Quality::Levels().back();
    quality.softwarePixels = 0;
    picture::Renderer renderer(world, quality);
    game.root.BeginDrawing();
    if (!world.RunUntil([&] { return world.scenes.IsLoaded(scene); }, 1))
        throw std::runtime_error("the scene '" + scene + "' could not be loaded");

    const Subject subject = Show(world, order);
    if (!order.time.empty())
        world.Create("Light").Add<picture::SceneLight>().SetTime(order.time);
    world.Run(0.1);
    if (order.kind != "scene" || order.from || world.FindAll<picture::Camera>().empty())
        AddCamera(world, order, subject);
    if (!order.window.empty())
        ShowWindow(game, order);
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart); // and they walk
    world.Run(std::max(order.after, 0.02f));

    const std::vector<std::uint8_t> png = picture::ReadScreen().Png();
    WriteFile(order.file, {reinterpret_cast<const char*>(png.data()), png.size()});
    std::printf("%s: %d draw calls, %zu triangles\n", order.file.c_str(), renderer.DrawCalls(),
                renderer.Triangles());
}

} // namespace

int main(int argc, char** argv) try {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    const LogWatch log;
    Draw(Order::Read({argv + 1, argv + argc}));
    return log.Errors().empty() ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
