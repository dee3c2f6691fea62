#include "app/GameController.h"
#include "core/EngineNotifications.h"
#include "core/Layers.h"
#include "core/settings/TestNeed.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Register.h"
#include "engine/files/Preferences.h"
#include "engine/files/Resources.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/physics/Register.h"
#include "engine/picture/Register.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace {

using animation::Limb;
using Type = EventsManager::EventType;

/// Whoever is called "Target" must be killed.
struct Mission : MissionCtrl {
    std::string GetMissionID() const override { return "Main_01_01"; }
    bool CheckKillTarget(const NpcController& npc) const override { return npc.Name() == "Target"; }
    bool CheckTarget(const NpcController& npc) const override { return npc.Name() == "Target"; }
};

struct Ear : Component {
    std::vector<std::string> heard;
    void OnCreated() override { EventsManager::Instance()->NotifEvent.Add({this, &Ear::Hear}); }
    void Hear(const EventsManager::Thrown& event) {
        heard.push_back(std::string(NameOf(event->eventType)) + " " + event->sender->name +
                        (event->parameters.empty() ? "" : " " + event->parameters[0]));
    }
    long Count(std::string_view line) const { return std::ranges::count(heard, line); }
};

struct Bar : Component, HpBar {
    float now = 0;
    void Hurt(float, float, float left) override { now = left; }
};

class NpcTest : public testing::Test {
protected:
    NpcTest() {
        EngineNotifications::ClearKillShow();
        ConfigManager::Instance()->Load();
        picture::Register();
        animation::Register();
        physics::Register();
        physics::ReadLayerRules(Resources::Packed().Read("layers").value(), "layers.txt");
        world.templates.readFile = [](const std::string& file) { return Resources::Packed().Read(file); };
        TestNeed::Instance()->loadByResource = true;
        mission = &world.Create("Level").Add<Mission>();
        mission->SetCurMissionState(MissionState::Sniping);
        SceneObject& ground = world.Create("Ground");
        ground.tag = NameOf(TagType::Tag_Ground);
        ground.SetLayer(static_cast<int>(LayerType::Layer_Ground));
        ground.Add<physics::BoxCollider>().SetSize({200, 2, 200});
        ground.place.SetPosition({0, -1, 0});
        ear = &world.Create("Ear").Add<Ear>();
    }
    ~NpcTest() override {
        FightSigns::showBar = [](auto...) { return Ref<HpBar>(); };
    }

    /// Joins the mission with the next frame.
    NpcController& Make(const std::string& name, glm::vec3 place = {}) {
        SceneObject& object = world.Create(name, &mission->Object());
        object.place.SetPosition(place);
        return object.Add<NpcController>();
    }
    static void Hit(NpcController& npc, float damage, HitType type = HitType::Bullet,
                    Limb limb = Limb::Spine) {
        NpcCollider& bone = *npc.Model()->GetBodyColliderByBone(limb);
        bone.OnHit(damage, bone.GetPlace().Position(), bone.CurCollider(), 4, {0, 0, 1}, bone.GetHitPos(),
                   type);
    }
    static int LayerOf(const NpcController& npc) { return npc.Model()->bodyColliders[0]->Object().Layer(); }

    Preferences preferences;
    World world;
    Ref<Mission> mission;
    Ear* ear = nullptr;
};


TEST_F(NpcTest, Probe) {
    for (float force : {35.f, 80.f}) for (Limb limb : {Limb::Head, Limb::Spine, Limb::Hips, Limb::UpperArmLeft, Limb::LowerLegRight, Limb::UpperLegLeft}) {
        NpcController& npc = Make("Ann", {0, 0, 0});
        world.Run(0.5);
        NpcCollider& bone = *npc.Model()->GetBodyColliderByBone(limb);
        bone.OnHit(1000, bone.GetPlace().Position(), bone.CurCollider(), force, glm::normalize(glm::vec3{0, -0.15, 1}), bone.GetHitPos(), HitType::Bullet);
        float t = 0, high = 0, head = 0;
        auto* rag = npc.Model()->Object().Get<physics::Ragdoll>();
        while (!rag->Rests() && t < 8) { world.Step(0.02); t += 0.02; high = std::max(high, npc.Model()->GetBodyColliderByBone(Limb::Hips)->GetPlace().Position().y);
          head = std::max(head, npc.Model()->GetBodyColliderByBone(Limb::LowerLegLeft)->GetPlace().Position().y); }
        auto p = npc.Model()->GetBodyColliderByBone(Limb::Hips)->GetPlace().Position();
        std::printf("force %.0f limb %d: hips at z %.2f, hips high %.2f, shin high %.2f, rest %.1f s, stretch %.2f\n", force, (int)limb, p.z, high, head, t, rag->Stretch());
        npc.Object().DestroyNow();
    }
}
}
