#pragma once
#include <string>
#include <string_view>

#include "engine/scene/object.h"

class Label;
class Sprite;

namespace CommonMethod {

// A path like "folder/atlas/name" also sets the sprite's atlas. A plain name is one of its present atlas.
void SetSprite(Ref<Sprite> sprite, std::string_view path);
std::string_view GetPathAtlasName(std::string_view path);
std::string_view GetPathSpriteName(std::string_view path);
std::string_view GetButtonSpriteName(bool active);
// Fills the children "SpriteReward" and "LabelReward". 1 stands for stat points, 2 for skill points.
void SetStatusSkillRewardIcon(const SceneObject& object, int rewardType);
void PlayUITween(const SceneObject& target, bool reverse);
// Plays the effect of that name on the object. If the object has the effect already, restarts it.
Ref<SceneObject> AttachEffect(Ref<SceneObject> target, std::string_view name);
void CallVibrate(); // vibrates the device, if the player has switched that on

} // namespace CommonMethod
