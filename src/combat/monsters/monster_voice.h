#pragma once
#include <string>

class SceneObject;

// One of that group of sounds. Many figures share a machine, so its clips ask for "CASTING", "DIE" or
// "ATTACK": the figure's MonsterVoice says which group that is.
void PlayMonsterSounds(const SceneObject& monster, const std::string& group);
