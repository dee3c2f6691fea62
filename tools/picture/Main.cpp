// Draws a scene, a template or a model into a PNG, with or without a display.
#include "Order.h"

#include "engine/animation/Register.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/models/ModelLibrary.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/Register.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ModelRenderer.h"
#include "engine/picture/Outline.h"
#include "engine/picture/Register.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/SceneLight.h"
#include "engine/picture/Scope.h"
#include "engine/window/Window.h"
#include "engine/world/World.h"

#include <malloc.h>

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

void ShowScene(World& world, const Order& order) {
    const Ref<SceneLoad> load = world.scenes.Load(order.name);
    if (!world.RunUntil([&] { return !load || load->IsDone(); }) || !load || load->HasFailed())
        throw std::runtime_error("the scene '" + order.name + "' could not be loaded");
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
    return low.x > high.x ? Subject{} : Subject{(low + high) / 2.f, glm::distance(low, high) / 2};
}

Subject Show(World& world, const Order& order) {
    if (order.kind == "scene") {
        ShowScene(world, order);
        return {};
    }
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

void Draw(const Order& order) {
    const Resources content(order.content.empty() ? CONTENT : order.content);
    World world;
    world.templates.readFile = [&](const std::string& file) {
        return content.Read(file.substr(0, file.rfind('.')));
    };
    picture::Register();
    animation::Register();
    physics::Register();
    physics::ReadLayerRules(content.Read("layers").value_or(""), "layers.txt");
    window::Window window("picture", order.size);
    picture::SetScreenSize(order.size);
    picture::Renderer renderer(world, picture::Quality::Levels().back());
    const Subject subject = Show(world, order);
    if (!order.time.empty())
        world.Create("Light").Add<picture::SceneLight>().SetTime(order.time);
    if (order.kind != "scene" || order.from)
        AddCamera(world, order, subject);
    world.Run(order.after);

    picture::Target target(order.size);
    std::vector<const picture::Camera*> cameras;
    for (const auto* camera : world.FindAll<picture::Camera>())
        if (camera->IsActive())
            cameras.push_back(camera);
    target.Draw(cameras);
    const std::vector<std::uint8_t> png = target.Read().Png();
    WriteFile(order.file, {reinterpret_cast<const char*>(png.data()), png.size()});
    std::printf("%s: %d draw calls, %zu triangles\n", order.file.c_str(), renderer.DrawCalls(),
                renderer.Triangles());
}

} // namespace

int main(int argc, char** argv) try {
    // The software driver takes and gives back much memory in every frame; let the process keep it.
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Draw(Order::Read({argv + 1, argv + argc}));
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
