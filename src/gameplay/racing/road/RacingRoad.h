#pragma once

#include "engine/world/SceneObject.h"

class RacingCarCtrl;
class RacingTrackCtrl;

enum class RacingStageLevel { Level_1, Level_2, Level_3 };
constexpr auto NamesOf(RacingStageLevel) {
    return std::to_array<std::string_view>({"Level_1", "Level_2", "Level_3"});
}

/// Blocks that may come from a certain one on.
struct RacingStageElement {
    int index = 1;                                           ///< number of that block, from 1
    RacingStageLevel stageLevel = RacingStageLevel::Level_1; ///< a note for authors
    std::vector<Ref<SceneObject>> stageList;                 ///< templates

    const FieldList& Fields() const;
};

/// Lays the road of a race along +z, block by block, and takes it up behind the car. Stands beside the
/// RacingCtrl, under whose object everything comes to stand. A block is a template that holds figures,
/// obstacles and effects, as deep inside as authors like; it gets a piece of road of its own. What else it
/// holds is not laid. A stage lays the blocks of its first list in order and then ends; the endless run draws
/// from the list that fits the number of the block.
class RacingRoad : public Component {
public:
    std::vector<RacingStageElement> stageElements; ///< authored; the first list of a stage needs two blocks

    bool LoadScene(); ///< the first two blocks; false when there is no road at all
    void WakeUp();    ///< switches on what the car will soon reach; before that things cost nothing
    void RemoveTrack(RacingTrackCtrl& piece); ///< and lays the next block

    int StageCount() const { return stageCount_; }                                 ///< blocks laid so far
    const std::vector<Ref<RacingTrackCtrl>>& Tracks() const { return trackList_; } ///< the oldest first

    static RacingCarCtrl* Car(); ///< of the running race, or null
    /// Whether the car has left it so far behind, while the race runs.
    static bool IsBehind(const Component& thing, float metres = 100);

    const FieldList& Fields() const override;

private:
    const RacingStageElement& ElementOf(int number) const; ///< of a block of the endless run
    const SceneObject* GetRacingStageObj() const;          ///< null at the end of the road
    bool AddStage();
    void AddContents(const SceneObject& stage, glm::vec3 start);
    RacingTrackCtrl* AddTrack(glm::vec3 start);
    void TakeOver(SceneObject& thing, bool waits);

    int stageCount_ = 0;
    std::vector<Ref<RacingTrackCtrl>> trackList_;
    std::vector<Ref<SceneObject>> asleep_;
};
