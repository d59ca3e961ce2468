/*
 * Lets heroes through a door by switching its wall colliders, and closes a dungeon's sign board
 * when the hero leaves its trigger. Both trigger events of the door first classify the visitor as
 * the player, someone else or nobody, and note whether he is in the safe zone. The player's entry
 * from the safe side removes the walls and his exit restores them; for others, only the layer
 * changes.
 */
#include "features/free_battle/passages.h"

#include "combat/heroes/class_controllers.h"
#include "core/global_util.h"
#include "engine/physics/collider.h"
#include "features/free_battle/ui_pvp_arena.h"
#include "tables/known_ids.h"
#include "tables/rows/kinds/scene_type.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/windows/ui_world_map.h"

COMPONENT(FakeDoor);
COMPONENT(DungeonTrigger);

using enum FakeDoor::CharPlayerType;

namespace {

bool IsStageHero(const SceneObject& object) {
  return object.Get<PC_WarriorController>() || object.Get<PC_BowController>() ||
         object.Get<PC_SinmuController>();
}

} // namespace

void FakeDoor::Describe(Kind<FakeDoor>& kind) {
  kind.Member("playerTag", &FakeDoor::playerTag);
  kind.Member("WallCollider", &FakeDoor::WallCollider);
}

void FakeDoor::OnStart() {
  SetWalls(true);
  // The door's own collider only has to report visitors; the walls do the blocking.
  Object().Get<Collider>()->trigger = true;
}

void FakeDoor::SetWalls(bool standing) const {
  for (const auto& wall : WallCollider) {
    wall->SetEnabled(standing);
    wall->Object().SetActive(standing);
  }
}

FakeDoor::CharPlayerType FakeDoor::PlayerCheck(const Collider& col,
                                               Ref<WorldMap_PC_Controller> target) const {
  if (col.Object().tag != playerTag) return NONE;
  // Outside a field the tag alone identifies the player. In a field the object's id decides, as
  // other heroes can carry the same tag.
  if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::FIELD) return PLAYER;
  if (!target) return NONE;
  return WorldMap_FieldManager::instance->CheckLocalPlayer(target->objectID) ? PLAYER : OTHER;
}

bool FakeDoor::CheckSafeZoneInstantly(const WorldMap_PC_Controller& worldMapPCController) {
  return WorldMap_FieldManager::InTheSafeZone(worldMapPCController.Object());
}

FakeDoor::Visitor FakeDoor::Classify(const Collider& other) const {
  if (WallCollider.empty()) return {};
  if (const auto hero = other.Object().Get<WorldMap_PC_Controller>())
    return {PlayerCheck(other, hero), CheckSafeZoneInstantly(*hero)};
  // A stage hero counts as safe wherever he stands, so the walls open for him and the panel isn't
  // told when he leaves.
  return IsStageHero(other.Object()) ? Visitor{PLAYER, true} : Visitor{};
}

void FakeDoor::OnTriggerEnter(Collider& other) {
  const auto [type, isSafe] = Classify(other);
  if (type == PLAYER && isSafe) SetWalls(false);
  if (type == OTHER && GlobalUtil::IsSafeZone(battleRegion, other.Object().Position()))
    other.Object().layer = LayerNamed("Enemy");
}

void FakeDoor::OnTriggerExit(Collider& other) {
  const auto [type, isSafe] = Classify(other);
  if (type == OTHER) other.Object().layer = LayerNamed("Player");
  if (type != PLAYER) return;
  const auto panel = UI_PvpArena::OfHud();
  // The walls must be tested before SetWalls restores them, because the panel hears only of a
  // passage through an open door. front() is valid here: without walls, Classify returns NONE.
  if (!isSafe && !WallCollider.front()->Enabled() && panel) panel->FakeDoorClose();
  SetWalls(true);
}

void DungeonTrigger::OnTriggerExit(Collider& other) {
  if (UI_WorldMap::instance && HasTag(other.Object(), "player"))
    UI_WorldMap::instance->CloseDungeonSignBoard();
}
