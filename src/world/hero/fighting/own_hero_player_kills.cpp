// Other players as the hero's targets, and places where nobody may fight.
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "core/settings/present_region.h"
#include "hud/ui_button_icons.h"
#include "tables/rows/field_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/hero_popups.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/fighting/revenge.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/panels/ui_user_info_mmo.h"

namespace {

// Time between two checks of the safe zone. A hero who crosses the border and returns within this
// time gets no message.
constexpr double safeZoneInterval = 0.5; // seconds

bool IsPlayer(Ref<SceneObject> unit) {
  return WorldMap_FieldManager::instance->CheckPlayer(unit);
}

void ShowSafety(bool isSafe) {
  if (UI_WorldMiniMap::instance) UI_WorldMiniMap::instance->UpdateSafeZone(isSafe);
}

} // namespace

// The base class takes the new mode first, because UpdateWeaponArea hands pkMode on to the weapon
// areas. The HUD is touched only for the player's own hero.
void WorldMap_PC_Controller::SetPKMode(std::int32_t mode) {
  AnyFieldHero::SetPKMode(mode);
  UpdateWeaponArea();
  if (!isLocalPlayer) return;
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->ReceivePKModeChange(mode);
  UI_ButtonIcons::SetPKModeIcon(mode);
  SetPlayerKillModeEnable(GameOption::instance && GameOption::instance->isPKTargetMode);
}

// A new mode can also change who may be attacked, so targets that are now spared are dropped at
// the end.
void WorldMap_PC_Controller::UpdateWeaponArea() {
  for (const auto& area : Object().GetAllBelow<WorldMap_UnitweaponArea>()) area->SetAttackMode(pkMode);
  SparePicked();
}

// Looks at both targets separately, because the marked unit and the one under attack can differ.
// Monsters and empty targets pass untouched, since only a unit with a hero controller can be
// spared here.
void WorldMap_PC_Controller::SparePicked() {
  const auto isSpared = [this](Ref<SceneObject> unit) {
    const auto player = unit ? unit->Get<WorldMap_PC_Controller>() : nullptr;
    return player && Spares(*player);
  };
  // Goes through SetPickingTarget so that the marker and the event follow. The plain target has
  // neither and is simply emptied.
  if (isSpared(pickingTarget)) SetPickingTarget({});
  if (isSpared(target)) target = {};
}

void WorldMap_PC_Controller::OfferRevenge(Ref<SceneObject> attacker) {
  revenge->Offer(attacker);
}

// If another player hits the hero, the hero fights back automatically, unless his own player is fighting or
// walking by hand.
void WorldMap_PC_Controller::FightBack(Ref<SceneObject> attacker) {
  // True while the player steers the fight or the walk himself. The attacker is then only marked;
  // during an automatic hunt this is false, and he is attacked at once.
  const bool isLed = !IsAuto() && (IsBattleState || userInput);
  if (IsPlayer(attacker)) SetTarget(attacker, pkMode, !isLed);
}

// The mode is a parameter because a revenge starts before pkMode has changed: Revenge::Take passes
// PKM_BROWNRED while the hero may still be in PKM_NORMAL.
bool WorldMap_PC_Controller::SetRevengeTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode) {
  return IsPlayer(attacker) && SetTarget(attacker, playerKillMode, true);
}

// Monsters are accepted in every mode, players only outside PKM_NORMAL, and anything else is
// refused. False means that the old target stays. HuntPickingTarget reads pickingTarget, so the
// unit has to be marked first.
bool WorldMap_PC_Controller::SetTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode, bool attack) {
  const bool isMonster =
      WorldMap_FieldManager::instance->CheckMonster(WorldMap_FieldManager::GetTargetObjectID(attacker));
  if (!isMonster && (playerKillMode == PKM_NORMAL || !IsPlayer(attacker))) return false;
  SetPickingTarget(attacker);
  if (attack) HuntPickingTarget();
  return true;
}

// Runs without an end and tells the player when the hero crosses the border of a safe zone.
Routine WorldMap_PC_Controller::UpdatePKZone() {
  auto zones = TableManager::instance->tableDataSafeZone.GetDatas();
  // The rows are narrowed to the present region once, before the loop, so the region is not read
  // again while the routine runs.
  std::erase_if(zones, [region = PresentRegion()](auto zone) { return zone->regionCode != region; });
  const auto isSafeHere = [this, &zones] { return GlobalUtil::IsSafeZone(zones, Object().Position()); };
  bool isSafe = isSafeHere();
  // The map gets the first state before any wait. No message appears for it, only for later
  // changes.
  for (ShowSafety(isSafe);;) {
    co_await Seconds(safeZoneInterval);
    // Only a change goes further. Checks that give safe, safe, unsafe lead to one message, at the
    // third.
    if (isSafeHere() == isSafe) continue;
    ShowSafety(isSafe = !isSafe);
    // In the free battle, a hero who has fallen rises in the safe yard and has to go out again by himself.
    const bool isInYard =
        isSafe && GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP;
    ShowTooltipText(isInYard ? "IDS_Auto_BeyondTheGate" : isSafe ? "IDS_Map_MsgSafe" : "IDS_Map_MsgPK");
  }
}

void WorldMap_PC_Controller::SetPlayerKillModeEnableNonHunting(bool on) {
  if (isLocalPlayer && targetDetectArea) targetDetectArea->SetPlayerKillModeEnable(on);
}

// Besides the detect area, this resets the current target, so that the hunt has to choose again
// under the new setting.
void WorldMap_PC_Controller::SetPlayerKillModeEnable(bool on) {
  SetPlayerKillModeEnableNonHunting(on);
  if (!hunting) return;
  target = {};
  UpdateTargetEffect({});
}

void WorldMap_PC_Controller::SwitchPKTargetMode(bool on) {
  GameOption::instance->SetPKTargetMode(on);
  UI_ButtonIcons::SetTargetModeIcon(on);
  SetPlayerKillModeEnable(on);
}

void WorldMap_PC_Controller::ShowPKTargetMode() {
  SwitchPKTargetMode(true);
  CommonMethod::CreateEventOpenPopup_SelectPlayerForPK();
}

// Undoes ShowPKTargetMode and goes further: the hunting mode returns to 0 and both targets are
// emptied, so that no player stays chosen after the popup has closed.
void WorldMap_PC_Controller::HidePKTargetMode() {
  SwitchPKTargetMode(false);
  CommonMethod::CreateEventClosePopup_SelectPlayerForPK();
  if (LocalHunting()) hunting->SetAutoHuntingMode(0);
  ClearPickingTarget();
}

// Lists the living players around the hero, the nearest first, each once even if the area reports
// a unit twice. The object ID has no influence. Without a detect area the list is empty.
std::vector<Ref<SceneObject>> WorldMap_PC_Controller::FilterDeadTargets(std::uint32_t /*objectID*/) const {
  std::vector<Ref<SceneObject>> players;
  if (!targetDetectArea) return players;
  for (const auto& unit : targetDetectArea->GetTargets(360)) {
    const auto player = unit->Get<WorldMap_PC_Controller>();
    // A player is left out as dead only if IsDie and IsDead() both hold.
    if (player && !(player->IsDie && player->IsDead()) && std::ranges::count(players, unit) == 0)
      players.push_back(unit);
  }
  std::ranges::stable_sort(players,
                           [this](const auto& a, const auto& b) { return CompareDistance(*a, *b) < 0; });
  return players;
}

// Gives -1 if a is nearer and 1 otherwise, also for equal distances. The sort asks only for a
// negative result, so equally distant players count as equal and keep their order.
int WorldMap_PC_Controller::CompareDistance(const SceneObject& a, const SceneObject& b) const {
  const Vec3 here = Object().Position();
  return glm::distance(a.Position(), here) < glm::distance(b.Position(), here) ? -1 : 1;
}
