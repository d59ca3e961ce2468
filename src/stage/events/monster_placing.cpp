/*
 * Brings monsters into the stage for the events. The overloads for markers and summoners end in
 * the same placing function, which takes a monster from the SpawnManager, adds the smoke and
 * leaves its collider off until the caller activates it.
 */
#include "stage/events/monster_placing.h"

#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/stage_hero.h"
#include "core/effects/effect_manager.h"
#include "engine/physics/collider.h"
#include "stage/run/spawn_markers.h"

SpawnMarkers MarkersOf(Ref<SceneObject> group) {
  return group ? group->GetAllBelow<Spawn_Info>() : SpawnMarkers();
}

Ref<MonsterController> PlaceMonster(std::int32_t row, const Vec3& position, const Quat& rotation) {
  const auto monster = SpawnManager::instance->Place(row, position, rotation);
  if (!monster) return {};
  // A monster that appears on the hero must not push him away.
  if (const auto hero = StageHero())
    monster->bodyCol->trigger = glm::distance(hero->Position(), position) <= monster->bodyCol->radius;
  SpawnEffect(position);
  // The trigger setting above takes effect later, when ActivateMonsters turns the collider on. It
  // is assigned in both cases, so a reused monster does not keep an old value.
  monster->ActivateBodyCollider(false);
  return monster;
}

Ref<MonsterController> PlaceMonster(const Spawn_Info& marker) {
  return PlaceMonster(marker.monsterIndex, marker.Object().Position(), marker.Object().Rotation());
}

// Monsters that cannot be placed are left out, so callers must count the result and not rely on
// `count`.
StageMonsters PlaceSummoned(std::int32_t row, int count, const MonsterController& summoner) {
  StageMonsters placed;
  for (int i = 0; i < count; ++i) {
    if (const auto monster = PlaceMonster(row, summoner.OldPosion, summoner.Object().Rotation()))
      placed.push_back(monster);
  }
  return placed;
}

void SpawnEffect(const Vec3& pos) {
  if (const auto effects = EffectManager::instance)
    effects->Fetch(EffectType::MONSTER_SPAWN, pos + up * 0.1f, FromEuler({-90, 0, 0}), true);
}
