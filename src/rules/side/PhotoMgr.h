#pragma once

#include "core/TSingleton.h"
#include "data/records/PlayerRecords.h"
#include "data/saves/ISaveAble.h"

/// The small photo jobs: a list for each day, which of them were done, and what the player has learnt of the
/// camera. The first list stays until he has taken a picture; later ones come with the game's clock.
class PhotoMgr : public TSingleton<PhotoMgr>, public ISaveAble<PhotoDatas> {
public:
    /// The jobs of the list with that number. Days without one draw three.
    struct Preset {
        int day = 0;
        std::vector<std::string> missionIDList;
        const FieldList& Fields() const;
    };
    std::vector<Preset> presetList; ///< authored

    const std::vector<PhotoData>& GetPhotoDataList() const { return data_.lstPhotoData; }
    bool CheckPass(std::string_view mission) const; ///< done, and in the list of now
    void RegisterPass(std::string_view mission);    ///< one that is not in the list changes nothing
    void RegisterPassTimes();                       ///< counts every win
    int PassTimes() const { return data_.passTimes; }

    bool HasPhotographed() const { return data_.tourist; } ///< has taken a first picture
    void RegisterTouristComplete();
    bool KnowsSeveralPictures() const {
        return data_.tourist2;
    } ///< was told of levels that want more than one
    void RegisterTouristComplete2();

    static int GetReward(); ///< coins of a job, before any bonus

    PhotoDatas Save() const override { return data_; }
    void Load(const PhotoDatas* stored) override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

private:
    void GotServerTimeCallback();
    void BeginDay();
    std::vector<std::string> ChooseMissions() const;
    PhotoData* Find(std::string_view mission);
    std::string Account() const;

    PhotoDatas data_;
};
