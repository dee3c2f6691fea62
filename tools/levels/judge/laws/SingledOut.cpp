/*
 * Finds passers-by who could be taken for the people that a level describes by what they do or
 * wear. WhoElseIsMeant runs a Trial and, at each look, holds whoever is in sight and not named in
 * the level against the level's words. Shows compares the animation being played. Wears picks the
 * faces of a garment from the drawn model by bone and height, then measures how far they reach or
 * asks IsCalled about the colour with the largest area. The first match ends it.
 */
#include "levels/writing/SingledOut.h"

#include "engine/animation/figures/Skeleton.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Laws.h"

namespace levels {

namespace {

// --- What he does

/// Just now, as anybody sees. Whatever he does on a bench, he sits there.
bool Shows(const NpcController& person, const std::string& word, const Vocabulary& vocabulary) {
    // The id has to begin with a number, or stoi throws; likewise at() below throws for a word
    // that the vocabulary lacks.
    const int shown = std::stoi(person.CurAnimId());
    const auto isSeated = [&](const auto& each) { return each.second.seated == shown; };
    const Doing& doing = vocabulary.doings.at(word);
    return shown == doing.animation || shown == doing.seated ||
           (word == "sit" && std::ranges::any_of(vocabulary.doings, isSeated));
}

// --- What he wears, as it is drawn

/// What a player calls so. Hues go round in 360 degrees; what is grey has hardly any strength.
struct Shade {
    std::string_view name;
    float fromHue, toHue, leastStrength, mostStrength, leastLight, mostLight;
};
// Ranges may overlap, as red and pink do from 345 to 355, since a colour is only ever held against
// one name.
constexpr Shade shades[]{
    {"red", 345, 372, 0.6f, 1, 0.6f, 1},         {"yellow", 38, 62, 0.45f, 1, 0.88f, 1},
    {"green", 62, 165, 0.3f, 1, 0.4f, 1},        {"blue", 195, 235, 0.2f, 1, 0.305f, 1},
    {"purple", 255, 330, 0.25f, 1, 0.4f, 1},     {"pink", 330, 355, 0.2f, 0.7f, 0.8f, 1},
    {"white", 0, 360, 0, 0.12f, 0.9f, 1},        {"black", 0, 360, 0, 1, 0, 0.3f},
    {"grey", 0, 360, 0, 0.18f, 0.35f, 0.88f},    {"brown", 14, 32, 0.45f, 1, 0.3f, 0.55f},
    {"sand", 30, 45, 0.15f, 0.45f, 0.65f, 0.9f},
};

// Parts of the colour go from 0 to 1. For (200, 60, 40) / 255 the light is 0.78, the strength 160
// / 200 = 0.8 and the hue 60 * 20 / 160 = 7.5. That is below the range of red, but 367.5 lies
// within 345 to 372, so it is called red.
bool IsCalled(glm::vec3 colour, const std::string& name) {
    const float light = std::max({colour.r, colour.g, colour.b}),
                range = light - std::min({colour.r, colour.g, colour.b});
    const float strength = light > 0 ? range / light : 0;
    // Grey is asked first, as it would divide by zero. Where red leads and blue is above green the
    // hue is negative, and the + 360 below brings it back into the circle.
    const float hue = range == 0          ? 0
                      : light == colour.r ? 60 * (colour.g - colour.b) / range
                      : light == colour.g ? 60 * (colour.b - colour.r) / range + 120
                                          : 60 * (colour.r - colour.g) / range + 240;
    const Shade& shade = *std::ranges::find(shades, name, &Shade::name);
    const auto isBetween = [](float value, float least, float most) {
        return least <= value && value <= most;
    };
    return isBetween(strength, shade.leastStrength, shade.mostStrength) &&
           isBetween(light, shade.leastLight, shade.mostLight) &&
           (isBetween(hue, shade.fromHue, shade.toHue) || isBetween(hue + 360, shade.fromHue, shade.toHue));
}

using Faces = std::vector<const models::Face*>;

/// Where that part is worn, on the model at rest.
Faces FacesOf(const models::Model& model, const std::string& part) {
    using enum animation::Limb;
    struct Region {
        std::string_view part;
        animation::Limb left, right;
        float low, high; // metres
    };
    constexpr Region regions[]{
        {"hat", Head, Head, 1.74f, 3},         {"hatColour", Head, Head, 1.74f, 3},
        {"jacket", Spine, Spine, 0.9f, 1.45f}, {"trousers", UpperLegLeft, UpperLegRight, 0, 1},
        {"shoes", FootLeft, FootRight, 0, 1},  {"hand", LowerArmLeft, LowerArmRight, 0, 0.89f},
        {"scarf", Spine, Spine, 1.48f, 3},
    };
    const Region& region = *std::ranges::find(regions, part, &Region::part);
    Faces faces;
    for (const models::Face& face : model.faces) {
        // Only the first bone of a face decides, and the height is the mean of its corners: 1.70,
        // 1.75 and 1.80 give 1.75, just above where a hat begins.
        const std::size_t bone = face.bones[0] % model.bones.size();
        const float height = (face.vertices[0].y + face.vertices[1].y + face.vertices[2].y) / 3;
        if ((bone == animation::Index(region.left) || bone == animation::Index(region.right)) &&
            region.low < height && height < region.high)
            faces.push_back(&face);
    }
    return faces;
}

/// That covers most of them.
glm::vec3 ColourOf(const Faces& faces) {
    // The cross product is twice the area of a face, which doesn't change which colour has most.
    // There must be at least one face, or there is no largest; Wears asks for that first.
    std::map<std::array<int, 3>, float> areas;
    for (const models::Face* face : faces)
        areas[{face->colour.r, face->colour.g, face->colour.b}] += glm::length(
            glm::cross(face->vertices[1] - face->vertices[0], face->vertices[2] - face->vertices[0]));
    const auto& [r, g, b] =
        std::ranges::max_element(areas, {}, [](const auto& area) { return area.second; })->first;
    return glm::vec3(r, g, b) / 255.f;
}

/// How far they reach to the side and to the front.
glm::vec3 BrimOf(const Faces& faces) {
    // Starts at 0, so without faces the brim is 0, which fails both tests for a hat in Wears.
    glm::vec3 brim(0);
    for (const models::Face* face : faces)
        for (const glm::vec3 corner : face->vertices)
            brim = glm::max(brim, corner);
    return brim;
}

bool Wears(const NpcController& person, const Dress& dress) {
    constexpr float hair = 0.135f, head = 0.16f, peak = 0.22f, straw = 0.23f; // metres
    const auto* const renderer = person.Model()->Object().Get<picture::ModelRenderer>();
    const Faces faces = renderer && renderer->Shown() ? FacesOf(*renderer->Shown(), dress.part) : Faces();
    const glm::vec3 brim = BrimOf(faces);
    // A hat is known by its shape alone: straw reaches far to the side, and any other look has to
    // be narrow there and long in front. For "hatColour" the width only has to pass that of hair
    // before the colour is compared.
    if (dress.part == "hat")
        return dress.look == "straw" ? brim.x > straw : brim.x < head && brim.z > peak;
    return !faces.empty() && (dress.part != "hatColour" || brim.x > hair) &&
           IsCalled(ColourOf(faces), dress.look);
}

/// Somebody who only passes by, and is taken for one of those whom the level speaks of.
std::string WhoElseIsMeant(const Case& played) {
    constexpr double longest = 30, step = 2; // seconds
    const SingledOut singledOut(played.level, played.vocabulary);
    if (singledOut.Doings().empty() && singledOut.Dresses().empty())
        return "";
    Trial trial(played, true);
    // The first look comes before the trial has run on, then one follows every 2 s until 30 s or
    // the end of the game.
    for (; !Trial::IsOver() && trial.Now() < longest; trial.Run(step))
        for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
            if (!npc || played.level.Find(npc->Name()) || !trial.IsSeen(Trial::ChestOf(*npc)))
                continue;
            for (const std::string& word : singledOut.Doings())
                if (Shows(*npc, word, played.vocabulary))
                    return npc->Name() + " is seen to " + word + ", by which the level tells its own people";
            for (const Dress& dress : singledOut.Dresses())
                if (Wears(*npc, dress))
                    return npc->Name() + " wears what the level tells its own people by: " + dress.said;
        }
    return "";
}

constexpr RuleOfCase singledOutRules[]{WhoElseIsMeant};

} // namespace

constinit const Law SingledOutLaw{.ofCase = singledOutRules};

} // namespace levels
