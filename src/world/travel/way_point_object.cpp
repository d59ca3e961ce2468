/*
 * Opens and closes the way point window as the player's own hero enters and leaves a shrine, and
 * collects the points of a route. Both trigger events filter the collider with IsOwnHero and
 * update `reached` before the battle check, so `reached` stays current during a fight, when the
 * window isn't touched.
 */
#include "world/travel/way_point_object.h"

#include "core/global_util.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/way_point_window.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/local_hero.h"

COMPONENT(WayPointObject);
COMPONENT(WayPoint);

namespace {

// Goes depth first: an object comes before its children, and these before its next sibling. If A
// holds A1 and is followed by B, the order is A, A1, B.
void AddAllBelow(const SceneObject& object, std::vector<Ref<SceneObject>>& points) {
  for (const auto& child : object.Children()) {
    points.push_back(child);
    AddAllBelow(*child, points);
  }
}

bool IsOwnHero(const Collider& collider) {
  if (!IsTaggedPlayer(collider)) return false;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (IsTown(scene) || scene == E_SceneType::PRIVATELOBBY) return LocalTownHero(collider) != nullptr;
  // In the remaining kinds of scene the player tag alone is enough; only the field also asks for
  // the local hero.
  return scene != E_SceneType::FIELD || LocalFieldHero(collider);
}

// Tells the player if he can't use the shrine because his hero fights.
bool IsRefusedInBattle() {
  const auto field = WorldMap_FieldManager::instance;
  return field && field->GetLocalPlayerBattleState();
}

} // namespace

void WayPointObject::Describe(Kind<WayPointObject>& kind) {
  kind.Member("WAY_POINT_INDEX", &WayPointObject::WAY_POINT_INDEX);
}

void WayPointObject::OnTriggerEnter(Collider& other) {
  if (!IsOwnHero(other)) return;
  reached = *this;
  Open();
}

void WayPointObject::OnTriggerExit(Collider& other) {
  if (!IsOwnHero(other)) return;
  reached = nullptr;
  if (PlayerCheck(other) && WayPointWindow::instance) WayPointWindow::instance->CloseWayPoint();
}

void WayPointObject::Open() const {
  if (!IsRefusedInBattle() && WayPointWindow::instance)
    WayPointWindow::instance->OpenWayPoint(WAY_POINT_INDEX);
}

bool WayPointObject::PlayerCheck(const Collider& collider) {
  return IsOwnHero(collider) && !IsRefusedInBattle();
}

void WayPoint::OnCreate() {
  // Emptied first, so that a repeated call doesn't list the points twice.
  points.clear();
  AddAllBelow(Object(), points);
}
