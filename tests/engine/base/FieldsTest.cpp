/*
 * Turns structs into JSON and back through their lists of fields, then checks the message for each
 * kind of bad input. The FIELDS macros define the Fields functions that the structs declare, and
 * FIELDS_AFTER puts a derived struct's own fields behind those of its base.
 */
#include "engine/base/Json.h"

#include <gtest/gtest.h>

namespace {

enum class Weather { Sunny, Rain, Fog };
// Found by the type of its argument, whose value is not used. The names must stand in the order of
// the enumerators.
constexpr auto NamesOf(Weather) { return std::to_array<std::string_view>({"Sunny", "Rain", "Fog"}); }

struct Prize {
    int item = 0;
    short amount = 1;
    const FieldList& Fields() const;
};
FIELDS(Prize, item, amount)

struct MissionRow {
    long long id = 0;
    std::string title;
    bool night = false;
    float wind = 0;
    Weather weather = Weather::Sunny;
    std::vector<int> targets;
    std::vector<Prize> prizes;
    Prize bonus;
    glm::vec3 start{0};
    const FieldList& Fields() const;
};
FIELDS(MissionRow, id, title, night, wind, weather, targets, prizes, bonus, start)

struct RaceRow : MissionRow {
    int laps = 3;
    const FieldList& Fields() const;
};
FIELDS_AFTER(MissionRow, RaceRow, laps)

TEST(Fields, GoThroughJsonAndBack) {
    RaceRow row;
    const ContentPlace place{"races.txt", "row 3"};
    // The id is 2^53 + 1, which a double cannot hold, so it survives just if it is read as a whole
    // number. Fields left out, such as the bonus and the first prize's amount, keep their
    // defaults.
    ReadJson(row, R"({"id": 9007199254740993, "title": "Over the roofs", "night": true, "wind": 0.1,
                      "weather": "Fog", "targets": [1, 2, -3], "prizes": [{"item": 5}, {"item": 6, "amount": 2}],
                      "start": [1, 2.5, 3], "laps": 4})",
             place);

    const std::string saved = WriteJson(row);
    RaceRow loaded;
    ReadJson(loaded, saved, place);
    EXPECT_EQ(WriteJson(loaded), saved);
    EXPECT_EQ(loaded.id, 9007199254740993);
    EXPECT_EQ(loaded.prizes.at(1).amount, 2);
    EXPECT_EQ(loaded.start, glm::vec3(1, 2.5f, 3));
    EXPECT_EQ(loaded.laps, 4);
    // The shortest text that gives the same float again, not the digits of the nearest double,
    // such as 0.10000000149.
    EXPECT_NE(saved.find(R"("wind":0.1)"), std::string::npos) << saved;
    EXPECT_NE(saved.find(R"("weather":"Fog")"), std::string::npos) << saved;
}

// Only content errors become text; anything else passes through and fails the test.
template <class Call> std::string ErrorOf(Call call) {
    try {
        call();
    } catch (const ContentError& error) {
        return error.what();
    }
    return "no error";
}

TEST(Fields, ErrorsNameFileObjectAndField) {
    // Each message names file, object and the path to the field, down to the index in a list. The
    // numbers lie just outside their types: 2^64 - 1 for a signed 64-bit id, 40000 for a short,
    // 1e39 for a float, which ends near 3.4e38.
    const std::vector<std::array<std::string, 2>> jsons{
        {R"({"titel": "x"})", "m.json: 7: titel: unknown field"},
        {R"({"id": 1, "id": 2})", "m.json: 7: id: stands there twice"},
        {R"({"id": 1.5})", "m.json: 7: id: expected a whole number, found 1.5"},
        {R"({"id": 18446744073709551615})",
         "m.json: 7: id: 18446744073709551615 is not between -9223372036854775808 and 9223372036854775807"},
        {R"({"bonus": {"amount": 40000}})", "m.json: 7: bonus.amount: 40000 is not between -32768 and 32767"},
        {R"({"prizes": [{}, {"item": "x"}]})",
         "m.json: 7: prizes[1].item: expected a whole number, found \"x\""},
        {R"({"weather": "Snow"})", "m.json: 7: weather: unknown name \"Snow\""},
        {R"({"start": [1, 2]})", "m.json: 7: start: expected 3 numbers"},
        {R"({"wind": 1e39})", "m.json: 7: wind: the number is too large"},
        {R"({"title": ["x"]})", "m.json: 7: title: expected a text, found array"},
        {R"({"night": null})", "m.json: 7: night: expected true or false, found null"}};
    for (const auto& each : jsons) {
        MissionRow row;
        EXPECT_EQ(ErrorOf([&] { ReadJson(row, each[0], {"m.json", "7"}); }), each[1]);
    }
}

} // namespace
