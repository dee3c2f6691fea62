/*
 * Flips an on/off status when the prop gives way and passes it to the animator; the base lets that
 * happen once.
 */
#include "gameplay/actors/props/kinds/SceneSwitchPropController.h"

FIELDS_AFTER(ScenePropController, SceneSwitchPropController, curStatus)

void SceneSwitchPropController::Init() {
    ScenePropController::Init();
    // Only the id `600` is a radio; others still switch, but cause no panic and show no outline.
    type = TypeOfId(600, Type::Radio, Type::Radio);
    ShowStatus();
}

void SceneSwitchPropController::DoLogic() {
    ScenePropController::DoLogic();
    curStatus = curStatus == Status::ON ? Status::OFF : Status::ON;
    ShowStatus();
    if (type == Type::Radio)
        SpreadPanic();
}

void SceneSwitchPropController::ShowTips(PropTipsType kind) {
    if (showTips && type == Type::Radio && !PiecesToMark(kind).empty())
        ShowOutline();
}
