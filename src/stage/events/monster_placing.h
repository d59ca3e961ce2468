#pragma once
#include "engine/scene/object.h"

class MonsterController;
class Spawn_Info;

// How events bring monsters into a stage.

using SpawnMarkers = std::vector<Ref<Spawn_Info>>;
using StageMonsters = std::vector<Ref<MonsterController>>;

// Those that are shown on and below the group, in their order.
SpawnMarkers MarkersOf(Ref<SceneObject> group);

// A monster of that row, in a puff of smoke. It stands still and has no body until `ActivateMonsters`. None
// when there is no such row or pool.
Ref<MonsterController> PlaceMonster(std::int32_t row, const Vec3& position, const Quat& rotation);
Ref<MonsterController> PlaceMonster(const Spawn_Info& marker);
// Where the summoner stood when he called.
StageMonsters PlaceSummoned(std::int32_t row, int count, const MonsterController& summoner);

void SpawnEffect(const Vec3& pos);
