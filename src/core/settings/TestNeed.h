#pragma once

#include "core/TSingleton.h"
#include "engine/base/Curve.h"

/// What developers set, and the whole game reads. Stands in the start scene with its values; a world without
/// one gets them all off, and then nothing is loaded.
class TestNeed : public TSingleton<TestNeed> {
public:
    bool testLevel = false;      ///< every mission counts as passed
    bool checkLevel = false;     ///< no look at weapon and gear before a level
    bool noGuid = false;         ///< no guide, no tips
    bool loadByResource = false; ///< content comes from the packaged files while there are no bundles
    std::string specialMissionID;
    std::string agentMissionID; ///< the only level of every agent run
    std::string photoMissionID;
    std::string towerMissionID;
    std::string racingMissionID;
    bool openGuidEquip = false;
    bool CloseGamePassWindow = false; ///< the home screen does not offer the pass by itself
    bool showPhotoSliderValue = false;
    bool loadModel = true; ///< windows show weapons and people in three dimensions
    bool uploadRankScoreEditor = false;

    // How the racing car jumps.
    Curve JumpCuver;
    float JumpAngle = 0;
    Curve RiseCuver;
    int LandingIndex = 2;

    int showType = 1;           ///< how the choice of cards turns over when a developer opens it
    std::string saveableKey;    ///< that a developer wants forgotten
    std::string TestID = "102"; ///< a weapon whose model a developer wants to see

    /// Everything open from now on: the first three switches, at every later start too.
    static bool TestUnlockAllLevel();
    static void SetTestUnlockAllLevel(bool on);

    void OnCreated() override;
    const FieldList& Fields() const override;
};
