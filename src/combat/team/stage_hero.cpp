/*
 * Looks up the stage's current hero anew on each call.
 */
#include "combat/team/stage_hero.h"

#include "combat/team/character_manager.h"

Ref<SceneObject> StageHero() {
  return CharacterManager::instance ? CharacterManager::instance->GetCurrentCharacter() : nullptr;
}
