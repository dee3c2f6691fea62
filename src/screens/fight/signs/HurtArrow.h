#pragma once

class SceneObject;
namespace ui {
class Group;
}

/// An arrow in the middle of the node, turned towards whoever has hit the player.
void ShowHurtArrow(ui::Group& node, const SceneObject& attacker);
