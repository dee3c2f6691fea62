/*
 * Checks model building from the bottom up: the basic bodies, the reader of model files, and at
 * last the models of the content. The bodies are judged by two measures, whether their edges match
 * up and whether their signed volume is right. The reader tests write small texts into a temporary
 * folder and load them through a new ModelLibrary, then look at the faces, spots, shared vertices
 * and simpler far versions that come out. Wrong texts must fail with a message that starts with
 * the file and line or the missing file.
 */
#include "engine/animation/machines/Clips.h"
#include "engine/models/Bodies.h"
#include "engine/models/ModelLibrary.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

using namespace models;

namespace {

namespace fs = std::filesystem;

/// Every edge of a closed body is used by exactly two triangles, once in each direction.
/// A hole, a cap that is the wrong way round or a bad cut of an outline breaks this.
bool IsClosed(const Body& body) {
    std::map<std::array<int, 6>, int> edges;
    // Corners are rounded to a grid of 1/10000, so that the same corner reached by different sums
    // still gives the same key.
    const auto key = [](glm::vec3 a, glm::vec3 b) {
        const glm::ivec3 p(glm::round(a * 1e4f)), q(glm::round(b * 1e4f));
        return std::array{p.x, p.y, p.z, q.x, q.y, q.z};
    };
    for (const auto& t : body) {
        for (std::size_t i = 0; i < 3; ++i) {
            // An edge adds one in its own direction and takes one from the other. The neighbour
            // runs along it the other way round and brings both back to zero.
            ++edges[key(t[i], t[(i + 1) % 3])];
            --edges[key(t[(i + 1) % 3], t[i])];
        }
    }
    return std::ranges::all_of(edges, [](const auto& edge) { return edge.second == 0; });
}

// Adds the signed volumes of the tetrahedra between the origin and the triangles. This needs
// Outwards to be as long as twice the triangle's area. A body turned inside out comes out
// negative, so the sum also checks which side is shown.
float Volume(const Body& body) {
    float sum = 0;
    for (const auto& t : body)
        sum += glm::dot(t[0], Outwards(t)) / 6;
    return sum;
}

TEST(Bodies, AreClosedAndShowTheirOutside) {
    // A U whose area is 4*3 - 2*2 = 8, which at a depth of 2 gives the volume 16. Its notch
    // catches a cut that only works for convex outlines.
    const std::vector<glm::vec2> hollow{{0, 0}, {4, 0}, {4, 3}, {3, 3}, {3, 1}, {1, 1}, {1, 3}, {0, 3}};
    // The same points the other way round must give the same positive volume, so callers need not
    // care about the direction of an outline.
    const std::vector<glm::vec2> backwards(hollow.rbegin(), hollow.rend());
    struct Case {
        const char* name;
        Body body;
        float volume;
    };
    // With four sides a lathe of radius r has a square of 4r² as its section. From radius 1 to 2
    // over a height of 1 that makes 28/3, and the profile has two such halves.
    const Case cases[] = {{"box", Box({2, 3, 4}), 24},
                          {"wedge", Wedge({2, 3, 4}), 12},
                          {"cylinder", Cylinder({2, 1, 2}, 4), 4},
                          {"outline", Outline(hollow, 2), 16},
                          {"backwards", Outline(backwards, 2), 16},
                          {"lathe", Lathe({{1, 0}, {2, 1}, {1, 2}}, 4), 56 / 3.f}};
    for (const Case& c : cases) {
        EXPECT_TRUE(IsClosed(c.body)) << c.name;
        EXPECT_NEAR(Volume(c.body), c.volume, 1e-3) << c.name;
    }
}

class Reader : public testing::Test {
protected:
    // The folder is already set here, since members are initialised before the body of the
    // constructor runs. Paint in red is wood and paint in lamp glows, which later tests rely on.
    Reader() {
        fs::create_directories(folder);
        std::ofstream(folder / "colours.txt") << "red FF0000 wood\nlamp FFEE00 glows\n";
    }
    ~Reader() override { fs::remove_all(folder); }

    // Builds a new library every time, so nothing of an earlier text is remembered. The model
    // belongs to that library: use the reference only until the next Read.
    const Model& Read(const std::string& text, const std::string& settings = "") {
        std::ofstream(folder / "it.model") << text;
        library = std::make_unique<ModelLibrary>(folder);
        return library->Get("it", settings);
    }

    // The number of the process keeps test runs at the same time out of each other's folder.
    fs::path folder = fs::temp_directory_path() / ("models-" + std::to_string(::getpid()));
    std::unique_ptr<ModelLibrary> library;
};

TEST_F(Reader, NamesFileLineAndReason) {
    // Only the start of a message is compared, as some go on with the path of the folder. The
    // misspelt 'att' is no keyword and so counts as a value: 3 + 1 + 3 = 7.
    const std::pair<const char*, const char*> cases[] = {
        {"\nbox 1 1 colour red", "it.model:2: 'box' takes 3 values, not 2"},
        {"box 1 1 1 colour rde", "it.model:1: there is no colour 'rde'"},
        {"box 1 1 1", "it.model:1: the body has no colour"},
        {"box 1 1 1 att 0 0 0 colour red", "it.model:1: 'box' takes 3 values, not 7"},
        {"box 1 widht 1 colour red", "it.model:1: 'widht' is neither a number nor a parameter"},
        {"repeat i 3\nbox 1 1 1 colour red", "it.model:1: 'repeat' has no 'end'"},
        {"bone arm chest at 0 1 0", "it.model:1: there is no bone 'chest' above this line"},
        {"use nothing", "there is no file nothing.model in "},
        {"use it", "it.model:1: the models use each other in a circle"},
        {"# nothing", "it.model is empty"},
        {"set wide 3", "it.model:1: 'wide' already means something else"},
    };
    for (const auto& [text, message] : cases) {
        try {
            Read(text);
            ADD_FAILURE() << "accepted: " << text;
        } catch (const FormatError& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with(message)) << error.what();
        }
    }
}

TEST_F(Reader, ParametersRepeatAndMirrorPlaceBodies) {
    // The settings win over the set lines: three floors instead of two, and lamp instead of red.
    const Model& model =
        Read("set floors 2\nset paint red\nrepeat i floors\n  box 1 1 1 at 2 i*3 0 colour paint mirror\nend",
             "floors=3 paint=lamp");
    float top = 0, left = 0;
    for (const Face& face : model.faces) {
        top = std::max(top, face.vertices[0].y);
        left = std::min(left, face.vertices[0].x);
        EXPECT_EQ(face.surface, Surface::Glowing);
        // The normal must point away from the middle of its own box, also in the mirrored half,
        // where the winding has to be turned round. For a vertex at y = 7 the middle is
        // floor(7/3)*3 + 0.5 = 6.5.
        EXPECT_GT(glm::dot(face.normal,
                           face.vertices[0] - glm::vec3(face.vertices[0].x > 0 ? 2 : -2,
                                                        std::floor(face.vertices[0].y / 3) * 3 + 0.5f, 0)),
                  0);
    }
    // The last box stands at 2*3 = 6 and is 1 high.
    EXPECT_EQ(top, 7);
    // The mirrored box has its middle at -2 and reaches half a unit further.
    EXPECT_EQ(left, -2.5f);
}

// cuff names skin before skin is set, so the name must be followed only when the colour is needed.
// A setting for cuff itself still wins. Green tells the two colours apart: 0 for red, 0xEE for
// lamp.
TEST_F(Reader, AParameterCanHaveTheColourOfAnother) {
    const std::string text = "set cuff skin\nset skin red\nbox 1 1 1 colour cuff";
    const auto greenOf = [&](const std::string& settings) { return Read(text, settings).faces[0].colour.g; };
    EXPECT_EQ(greenOf(""), 0);
    EXPECT_EQ(greenOf("skin=lamp"), 0xEE);
    EXPECT_EQ(greenOf("skin=lamp cuff=red"), 0);
}

TEST_F(Reader, WhatStandsOnTheOriginIsClosedFromBelowToo) {
    const Model& model =
        Read("box 1 1 1 colour red\nlathe 0.01,0 0.016,0.04 0.01,0.1 at 4 0 0 turn 0 90 colour red");
    Body body;
    for (const Face& face : model.faces) {
        body.push_back({face.vertices[0], face.vertices[1], face.vertices[2]});
        EXPECT_EQ(face.matter, Matter::Wood);
    }
    // Both bodies can be checked in one go because they lie apart and have no edge in common.
    EXPECT_TRUE(IsClosed(body));
}

TEST_F(Reader, SpotsKeepTheirPlaceInModelsThatUseOthers) {
    Read("box 1 1 1 colour red\nspot bench at 0 0 1 turn 20");
    // Written after Read, which replaces the library; Get then loads the street and the model it
    // uses from the same folder.
    std::ofstream(folder / "street.model") << "use it at 5 0 0 turn 90 scale 2";
    const std::vector<Spot>& spots = library->Get("street").spots;
    ASSERT_EQ(spots.size(), 1u);
    EXPECT_EQ(spots[0].clip, "bench");
    // The spot's (0,0,1) becomes (0,0,2) by the scale, (2,0,0) by the turn of 90 degrees, and
    // (7,0,0) by the move. The turns add up to 110 degrees.
    EXPECT_LT(glm::distance(spots[0].where.position, glm::vec3(7, 0, 0)), 1e-4f);
    EXPECT_LT(
        glm::distance(spots[0].where.rotation * glm::vec3(0, 0, 1), Turned({0, 110, 0}) * glm::vec3(0, 0, 1)),
        1e-4f);
}

/// Triangles share vertices, and each keeps its shape and takes its look from its last one.
void ExpectSameFaces(const Model& model) {
    ASSERT_EQ(model.triangles.size(), model.faces.size());
    // Without sharing there would be three vertices to a face.
    EXPECT_LT(model.vertices.size(), model.faces.size() * 2);
    for (std::size_t i = 0; i < model.faces.size(); ++i) {
        const Face& face = model.faces[i];
        const auto& triangle = model.triangles[i];
        glm::vec3 at[3];
        for (std::size_t c = 0; c < 3; ++c)
            at[c] = model.points[model.vertices[triangle[c]].point].place;
        EXPECT_GT(glm::dot(glm::normalize(Outwards({at[0], at[1], at[2]})), face.normal), 0.999f);
        // The sum of the corners does not depend on which comes first, so a triangle may be
        // rotated to put the vertex with the right look last.
        EXPECT_LT(
            glm::distance(at[0] + at[1] + at[2], face.vertices[0] + face.vertices[1] + face.vertices[2]),
            1e-4f);
        // This may be another face than the one at i, as long as colour, surface and normal agree.
        const Face& look = model.faces[model.vertices[triangle[2]].face];
        EXPECT_EQ(look.colour, face.colour);
        EXPECT_EQ(look.surface, face.surface);
        EXPECT_GT(glm::dot(look.normal, face.normal), 0.999f);
    }
}

TEST_F(Reader, TrianglesShareVerticesAndKeepTheirLook) {
    ExpectSameFaces(Read("box 1 1 1 colour red\nbox 1 1 1 at 0 1 0 colour lamp\n"
                         "lathe 1,0 2,1 1,2 at 4 0 0 colour red 0.5 shine lamp mirror"));
}

/// In its place on the way to the eye: fewer faces the farther away it is.
TEST_F(Reader, FarVersionsGetSimpler) {
    // far counts up from 0 with each version, so the lathe gets 12, 8 and then 4 sides, and the
    // box is there only in the nearest. The chain must end after the second far version.
    const Model& model = Read("set far 0\nlathe 1,0 1.02,1 1,2 sides 12-far*4 colour red\n"
                              "if far==0\n  box 1 1 1 colour lamp\nend");
    ASSERT_TRUE(model.far && model.far->far);
    EXPECT_LT(model.far->faces.size(), model.faces.size());
    EXPECT_LT(model.far->far->faces.size(), model.far->faces.size() / 2);
    EXPECT_FALSE(model.far->far->far);
}

TEST(Content, EveryModelCanBeBuiltAndItsSpotsHaveClips) {
    const std::string folder = CONTENT "/models";
    ModelLibrary library(folder);
    const animation::Clips clips(CONTENT "/clips", "people.clips");
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".model")
            continue;
        const std::string name = fs::relative(entry.path(), folder).replace_extension().string();
        const Model& model = library.Get(name);
        // A model without faces is fine if it has lamps.
        EXPECT_FALSE(model.faces.empty() && model.lamps.empty()) << name;
        for (const Spot& spot : model.spots)
            EXPECT_TRUE(spot.clip == "parapet" || clips.Find(spot.clip)) << name << " " << spot.clip;
        if (name.starts_with("people/")) {
            // Animation moves people by bone number, so the count must match exactly.
            EXPECT_EQ(model.bones.size(), animation::boneCount) << name;
        }
    }
}

} // namespace
