#pragma once
#include <string>

class SceneObject;

// Plays a random sound of that group. Monsters that share a state machine ask for the groups "CASTING", "DIE"
// or "ATTACK"; a MonsterVoice on the monster replaces these by the monster's own groups.
void PlayMonsterSounds(const SceneObject& monster, const std::string& group, float loudness = 1);
