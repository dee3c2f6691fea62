#include "screens/frontend/home/UpgradeHand.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/frontend/guide/GuidManager.h"

#include <set>

namespace {

struct UpgradeLesson {
    int afterLevel; ///< of the first chapter
    const char* tip;
};
constexpr std::array UpgradeLessons{UpgradeLesson{4, "tip005"}, UpgradeLesson{5, "tip007"}};

struct LessonsOfTheRun : TSingleton<LessonsOfTheRun> {
    std::set<int> pointedAt;
};

} // namespace

bool PointAtUpgrade(const Ref<ui::Object>& button) {
    bool isDue = false;
    for (const auto& [level, tip] : UpgradeLessons) // one visit teaches both
        if (MissionsManager::Instance()->CheckMissionPass(1, level) &&
            VariousTimesManager::Instance()->GetGameTipTimes(tip) == 0)
            isDue |= LessonsOfTheRun::Instance()->pointedAt.insert(level).second;
    if (isDue)
        GuidManager::Instance()->ShowGuidPanel_New(button);
    return isDue;
}

void OpenUpgrade(TiaoZhuanType reason) {
    GuidManager& guide = *GuidManager::Instance();
    const bool isLesson = guide.Target();
    guide.HideGuidPanel_New();
    FairyUIManager::Instance()->GoTo(PanelName::ShengjiPanel, isLesson ? TiaoZhuanType::None : reason);
}
