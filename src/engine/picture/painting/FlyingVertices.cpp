/*
 * Turns particle effects and trails into triangles, added to a mesh that the caller owns. No
 * particle is stored: Flight works out from the time which ones are alive, seeds a Chance for
 * each, and computes its place, size and colour directly from its age. Frames may therefore be
 * skipped without changing a flight. A trail becomes a ribbon through its recorded points,
 * narrowing and fading with their age.
 */
#include "engine/picture/painting/FlyingVertices.h"

#include "engine/models/ModelLibrary.h"
#include "engine/picture/things/Effect.h"
#include "engine/picture/things/Particles.h"
#include "engine/picture/things/Trail.h"
#include "engine/world/SmoothMotion.h"

#include <glm/gtc/matrix_transform.hpp>

namespace picture {

namespace {

/// The same numbers for the same particle in every frame.
class Chance {
public:
    explicit Chance(std::uint32_t seed) : state_(seed) {}
    // Scrambles the state and gives its upper 24 bits as 0 to 1, both included; a float holds 24
    // bits exactly.
    float Share() {
        state_ = (state_ ^ 61) ^ (state_ >> 16);
        state_ *= 9;
        state_ = (state_ ^ (state_ >> 4)) * 0x27d4eb2d;
        state_ ^= state_ >> 15;
        return static_cast<float>(state_ >> 8) / 0xFFFFFF;
    }
    float Between(float least, float most) { return least + (most - least) * Share(); }

private:
    std::uint32_t state_;
};

glm::vec3 Direction(Chance& chance, float spread) {
    // Drawing the cosine evenly, not the angle, spreads directions evenly over the cone around +z.
    // A spread of 0 gives straight ahead, 90 half the sphere, 180 all of it.
    const float least = std::cos(glm::radians(std::min(spread, 180.f)));
    const float along = chance.Between(least, 1), around = chance.Between(0, glm::two_pi<float>());
    const float aside = std::sqrt(std::max(0.f, 1 - along * along));
    return {aside * std::cos(around), aside * std::sin(around), along};
}

/// How far one metre per second carries it.
float Carried(float age, float drag) { return drag > 0 ? (1 - std::exp(-drag * age)) / drag : age; }

// Drag limits the speed of the fall to gravity / drag. With gravity 10 at age 2 it has fallen 20
// without drag, but about 11.35 with a drag of 1.
float Fallen(float age, const EffectPart& part) {
    return part.drag > 0 ? part.gravity / part.drag * (age - Carried(age, part.drag))
                         : part.gravity * age * age / 2;
}

class Flight {
public:
    Flight(const Particles& particles, double now, SolidMesh& mesh)
        : particles_(particles), now_(now), own_(SmoothMotion::Shown(particles.Object())), mesh_(mesh) {}

    void Append(const EffectPart& part, std::uint32_t salt) {
        // The particles must have an effect to show; this is not tested here.
        const Effect& effect = *particles_.Shown();
        const double since = now_ - particles_.Began() - part.delay;
        const int rounds = particles_.Loops() ? static_cast<int>(since / effect.duration) : 0;
        // Earlier rounds whose particles may still fly: a life of 2.5 in rounds of 1 second gives
        // 3, so round 10 also draws 7, 8 and 9.
        const int lasting = particles_.Loops() ? static_cast<int>(part.lifeMost / effect.duration) + 1 : 0;
        model_ = &models::ModelLibrary::Packed().Get(part.model, part.settings);
        for (int round = std::max(0, rounds - lasting); round <= rounds && since >= 0; ++round) {
            const double begin = particles_.Began() + part.delay + round * double{effect.duration};
            const int flowing = static_cast<int>(part.rate * effect.duration);
            for (int i = 0; i < part.burst + flowing; ++i) {
                // The burst starts at once, the rest in even steps. With a burst of 5 and a rate
                // of 20, number 7 starts 2 / 20 = 0.1 seconds into the round. A rate of 0 leaves
                // nothing flowing, so it never divides.
                const double start = i < part.burst ? begin : begin + (i - part.burst) / double{part.rate};
                // Part, round and number all enter the seed, so a particle finds its own numbers
                // again in the next frame. Overflow just wraps around.
                const std::uint32_t seed = particles_.Seed() + salt * 7919u +
                                           static_cast<std::uint32_t>(round) * 104729u +
                                           static_cast<std::uint32_t>(i) * 1299709u;
                AppendOne(part, start, Chance(seed));
            }
        }
    }

private:
    void AppendOne(const EffectPart& part, double start, Chance chance) {
        const auto age = static_cast<float>(now_ - start);
        // Each draw moves the chance on, so a draw added or moved here changes the values of those
        // after it.
        const float life = chance.Between(part.lifeLeast, part.lifeMost);
        // The end only stops new starts; what already flies lives out its life.
        if (age < 0 || age >= life || start >= particles_.Ended())
            return;
        const float share = age / life, scale = particles_.scales ? own_.scale.x : 1;
        const glm::vec3 aside(chance.Between(-0.5f, 0.5f), chance.Between(-0.5f, 0.5f),
                              chance.Between(-0.5f, 0.5f));
        const glm::vec3 way =
            own_.rotation * Direction(chance, part.spread) * chance.Between(part.speedLeast, part.speedMost);
        // Travelling parts move along with the object; others stay with the place it had when they
        // started.
        const glm::vec3 origin = part.travels ? own_.position : particles_.PlaceAt(start);
        glm::vec3 at = own_.rotation * (part.area * aside) + way * Carried(age, part.drag);
        // The floor is a height relative to the origin and is applied before scaling, not a height
        // in the world.
        at.y = std::max(at.y - Fallen(age, part), part.floor);

        const float size = glm::mix(part.sizeBegin, part.sizeEnd, share) *
                           (1 + part.sizeVaries * chance.Between(-1, 1)) * scale;
        const glm::vec3 speed = way * std::exp(-part.drag * age) - glm::vec3(0, part.gravity * age, 0);
        glm::mat4 where = glm::translate(glm::mat4(1), origin + at * scale);
        where *= glm::mat4_cast(part.stretch > 0 ? Along(speed)
                                : part.steady    ? own_.rotation
                                                 : Spun(part.spin * age, chance));
        where = glm::scale(where, size * glm::vec3(1, 1, 1 + part.stretch * glm::length(speed)));
        Tint tint;
        tint.colour = particles_.Colour();
        tint.colour.a *= glm::mix(part.alphaBegin, part.alphaEnd, share);
        // Skips what is nearly invisible, and sizes of 0 or less, which a sizeVaries above 1 can
        // bring about.
        if (tint.colour.a > 0.01f && size > 0)
            AppendModel(*model_, where, nullptr, tint, mesh_);
    }

    static glm::quat Along(glm::vec3 way) { return Transform::Looking(way).value_or(glm::quat(1, 0, 0, 0)); }

    static glm::quat Spun(float degrees, Chance& chance) {
        const glm::vec3 begin(chance.Between(0, 360), chance.Between(0, 360), chance.Between(0, 360));
        // The draw picks direction and speed: 90 degrees a second at age 2 with a draw of -0.5
        // turns it by -90 degrees.
        const float turn = glm::radians(degrees * chance.Between(-1, 1));
        return glm::angleAxis(turn, glm::normalize(glm::vec3(0.6f, 1, 0.3f))) * Transform::FromAngles(begin);
    }

    const Particles& particles_;
    double now_;
    Transform own_;
    const models::Model* model_ = nullptr;
    SolidMesh& mesh_;
};

} // namespace

void AppendFlying(const Particles& particles, double now, SolidMesh& mesh) {
    Flight flight(particles, now, mesh);
    // Tells the parts of one effect apart, which would otherwise draw the same numbers.
    std::uint32_t salt = 0;
    for (const EffectPart& part : particles.Shown()->parts)
        flight.Append(part, ++salt);
}

/// Its flat side turns to the eye, so from behind it is no more than a line.
void AppendFlying(const Trail& trail, glm::vec3 eye, double now, SolidMesh& mesh) {
    const auto& points = trail.Points();
    const glm::vec4 tint = trail.Colour() * glm::vec4(trail.colour, 1);
    // The way runs from the point before to the point after, or from the point itself at either
    // end; the side is square to it and to the line of sight.
    const auto sideOf = [&](std::size_t i) {
        const glm::vec3 way =
            points[std::min(i + 1, points.size() - 1)].place - points[i > 0 ? i - 1 : 0].place;
        return Normal(glm::cross(way, eye - points[i].place));
    };
    const auto vertex = [&](std::size_t i, float side) {
        // From 1 for a new point down to 0: with a time of 0.5, a point 0.1 seconds old has 0.8
        // left. It scales both width and alpha.
        const float left = std::clamp(1 - static_cast<float>(now - points[i].time) / trail.time, 0.f, 1.f);
        const glm::vec4 colour = glm::clamp(tint * glm::vec4(1, 1, 1, left) * 255.f, 0.f, 255.f);
        mesh.indices.push_back(static_cast<std::uint32_t>(mesh.vertices.size()));
        mesh.vertices.push_back({points[i].place + sideOf(i) * (side * trail.width / 2 * left),
                                 {0, 127, 0, 127},
                                 glm::u8vec4(colour)});
    };
    for (std::size_t i = 1; i < points.size(); ++i)
        for (const float face : {1.f, -1.f}) {
            // The second face swaps the sides and so winds the other way, which keeps the ribbon
            // visible from both sides under culling.
            vertex(i - 1, -face), vertex(i, -face), vertex(i, face);
            vertex(i - 1, -face), vertex(i, face), vertex(i - 1, face);
        }
}

} // namespace picture
