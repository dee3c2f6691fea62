#include "core/settings/TestNeed.h"

#include "host/UPlayerUtils.h"

namespace {
constexpr std::string_view unlockKey = "TestUnlockAllLevel";
}

FIELDS(TestNeed, testLevel, checkLevel, noGuid, loadByResource, specialMissionID, agentMissionID,
       photoMissionID, towerMissionID, racingMissionID, openGuidEquip, CloseGamePassWindow,
       showPhotoSliderValue, loadModel, uploadRankScoreEditor, JumpCuver, JumpAngle, RiseCuver, LandingIndex,
       showType, saveableKey, TestID)

bool TestNeed::TestUnlockAllLevel() { return UPlayerUtils::GetInt(unlockKey) == 1; }

void TestNeed::SetTestUnlockAllLevel(bool on) { UPlayerUtils::Save(unlockKey, on ? 1 : 0); }

void TestNeed::OnCreated() {
    if (TestUnlockAllLevel())
        testLevel = checkLevel = noGuid = true;
}
