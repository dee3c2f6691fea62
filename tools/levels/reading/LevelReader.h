#pragma once

#include "levels/reading/Stock.h"

namespace levels {

/// The grammar of a level: head, settings, people, timetables and answers. The words themselves stand in the
/// lists of `writing/Words.h`. Reads one level.
class LevelReader {
public:
    explicit LevelReader(const Stock& stock) : stock_(stock) {}

    Level Read(const std::string& file, std::string_view text);

private:
    /// People who share a timetable.
    struct Team {
        std::vector<Person> people;
        std::vector<Step> steps;
        std::vector<Answer> answers;
        bool isSound = true;
    };

    void ReadHead(const std::vector<Line>& lines);
    void ReadLine(const Line& line);
    void ReadPeople(const Line& line);
    std::optional<Vehicle> ReadVehicle(const std::string& said, const Line& line) const;
    void AddVehicle(Person person);
    const Vehicle* Driven() const; ///< whose timetable is read; null: people have it
    Step ReadStep(const Line& line) const;
    void ReadDoing(Step& step, const std::string& said) const;
    bool ReadSpot(Step& step, const std::string& name) const;
    void Cast(const Team& team);
    void Accompany(Person& person, const Person& leader, int companion);
    void CastVehicle(Person& person);
    void ChooseSpots(Person& person);
    void TakeSeat(Step& step, std::map<std::string, Spot>& chosen);
    Spot SeatFor(const Step& step);
    void HurryHome(Person& person) const;
    void CheckPerson(const Person& person) const;

    const Stock& stock_;
    Level level_;
    Faults faults_;
    std::vector<Team> teams_;
    std::optional<std::size_t> answerIndent_; ///< of the `when` under which the next lines may stand
    std::map<std::string, int> counted_;      ///< people without names, by their figure
    std::set<std::string> taken_;             ///< spots that somebody has
};

} // namespace levels
