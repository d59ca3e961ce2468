#pragma once
#include "engine/scene/object.h"

class MonsterController;
class Spawn_Info;

// Functions with which events bring monsters into a stage.

using SpawnMarkers = std::vector<Ref<Spawn_Info>>;
using StageMonsters = std::vector<Ref<MonsterController>>;

// Returns the visible markers on and below the group, in order.
SpawnMarkers MarkersOf(Ref<SceneObject> group);

// Places a monster of that row, in a puff of smoke. It stands still and has no collider until
// `ActivateMonsters` is called. Returns null if there is no such row or pool.
Ref<MonsterController> PlaceMonster(std::int32_t row, const Vec3& position, const Quat& rotation);
Ref<MonsterController> PlaceMonster(const Spawn_Info& marker);
// Places the monsters where the summoner was when he called them.
StageMonsters PlaceSummoned(std::int32_t row, int count, const MonsterController& summoner);

void SpawnEffect(const Vec3& pos);
