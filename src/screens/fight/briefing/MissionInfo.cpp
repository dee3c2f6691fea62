#include "screens/fight/briefing/MissionInfo.h"

#include "app/ui/Texts.h"
#include "data/tables/ConfigManager.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/story/MainController.h"

void ShowMissionInfo(ui::Group& info) {
    const MainController* story = MainController::Instance.Get();
    const LevelEntity* level = story ? story->levelEntity : nullptr;
    info.SetVisible(level != nullptr);
    if (!level)
        return;
    info.Get<ui::Text>("text_title").SetText(Texts::Say(level->id + "_name"));
    info.Get<ui::Text>("text_desc").SetText(Texts::Say(level->id + "_desc"));
    const WantedManEntity* wanted = ConfigManager::Instance()->GetWantedManEntity(level->wantedManId);
    auto& photo = info.Get<ui::Group>("lab_com");
    photo.SetVisible(wanted && !wanted->npcphoto.empty());
    if (!photo.IsVisible())
        return;
    photo.SetIcon(wanted->npcphoto);
    photo.SetText(Texts::Say(wanted->name));
}
