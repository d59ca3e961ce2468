#pragma once
#include <string>
#include <string_view>

#include "engine/scene/object.h"

class Label;
class Sprite;

namespace CommonMethod {

// Sprites and icons. "folder/atlas/name" brings its atlas along, a plain name is one of the same atlas.
void SetSprite(Ref<Sprite> sprite, std::string_view path);
std::string_view GetPathAtlasName(std::string_view path);
std::string_view GetPathSpriteName(std::string_view path);
std::string_view GetButtonSpriteName(bool active);
// On the children "SpriteReward" and "LabelReward": 1 stands for stat points, 2 for skill points.
void SetStatusSkillRewardIcon(const SceneObject& object, int rewardType);
void PlayUITween(const SceneObject& target, bool reverse);
// Plays the effect of that name on the object, anew if it is there already.
Ref<SceneObject> AttachEffect(Ref<SceneObject> target, std::string_view name);
void CallVibrate(); // if the player likes it

} // namespace CommonMethod
