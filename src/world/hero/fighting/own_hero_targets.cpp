// Chooses the hero's target: the unit that the player has touched, or else the nearest.
#include "core/effects/effect_manager.h"
#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/text_layout.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "hud/yielding_tag.h"
#include "player/reset_on_sign_in.h"
#include "player/stats/battle_attribute.h"
#include "protocol/field/player_kill.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/state_attribute.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/monsters/world_map_monster_controller.h"

namespace {

constexpr float pickingRange = 100, markerScale = 1.33f, markerHeight = 0.1f;

const ResetOnSignIn noPlayerTargets([] {
  if (GameOption::instance) GameOption::instance->SetPKTargetMode(false);
});

} // namespace

// AdjustAboveGround runs on every call, even without a touch. The rest needs a touch on the scene
// and a main camera.
void WorldMap_PC_Controller::UpdatePicking() {
  AdjustAboveGround();
  const auto pixel = TouchOnScene();
  const auto camera = pixel ? Camera::Main() : nullptr;
  if (!camera) return;

  // The ray meets only these two layers, so scenery in other layers cannot hide a unit from the
  // touch.
  const auto hit = CastRay(ScreenRay(*camera, *pixel, pickingRange), LayerMask::Of("Enemy, Player"));
  // A touch that meets no unit gives up both the marked unit and the current target.
  if (!hit) return ClearPickingTarget();
  const SceneObject& touched = hit->collider->Object();
  // A trap that is immune cannot be chosen: Pick gets null, which removes the mark instead of
  // setting one.
  if (const auto monster = touched.GetAbove<WorldMap_Monster_Controller>())
    return Pick(monster->isTrap && monster->immune ? nullptr : Ref<SceneObject>(monster->Object()));

  const auto player = touched.GetAbove<WorldMap_PC_Controller>();
  // In these cases the touch is ignored and an earlier mark stays, unlike a touch that meets
  // nothing.
  if (pkMode == PKM_NORMAL || !player || player->isLocalPlayer ||
      WorldMap_FieldManager::InTheSafeZone(Object()))
    return;
  if (!Spares(*player)) return Pick(player->Object());
  // A player who may not be attacked loses the mark, and the tooltip says why. His name is escaped
  // because it could hold characters that the text layout reads as markup.
  SetPickingTarget({});
  CommonMethod::CreateEventOpenTooltip(Text("IDS_PK_Target_User_notSetting", EscapeMarkup(player->nickName)));
}

// Marks the unit. If the player touches the same unit again, the hunt starts.
void WorldMap_PC_Controller::Pick(Ref<SceneObject> unit) {
  // Has to be compared before SetPickingTarget overwrites pickingTarget, or every touch would look
  // like a second one. Null never counts as a repeat.
  const bool again = unit && unit == pickingTarget;
  SetPickingTarget(unit);
  if (again || IsAuto()) HuntPickingTarget();
}

// Every hero stores the unit, but only the player's own hero shows the marker and posts the event.
// The event is posted only if the unit has changed, while the marker is set again each time.
void WorldMap_PC_Controller::SetPickingTarget(Ref<SceneObject> unit) {
  const bool isNew = std::exchange(pickingTarget, unit) != unit;
  if (!isLocalPlayer) return;
  UpdateTargetEffect(unit);
  if (isNew)
    PostCommonEvent(CommonEvent::ChangeTarget_SelectPlayerForPK,
                    WorldMap_FieldManager::GetTargetObjectID(unit));
}

// Without a hunt this works like a press of the hunting button. A running hunt must not go through
// the button again, which would update its mode, so it only gets the new target.
void WorldMap_PC_Controller::HuntPickingTarget() {
  if (!IsAuto()) return BtnEventAutoHunting();
  target = pickingTarget;
}

bool WorldMap_PC_Controller::Spares(const WorldMap_PC_Controller& player) const {
  return WorldMap_FieldManager::instance->CannotBeAttacked(player.Object());
}

// Tries the marked unit first, then the old target, then the nearest one. It also empties targets
// that can no longer be attacked, so asking for the target can change the hero's state.
Ref<SceneObject> WorldMap_PC_Controller::GetTargetMonster() {
  if (pickingTarget && WorldMap_FieldManager::instance->CannotBeAttacked(pickingTarget)) pickingTarget = {};
  // During a hunt the marked unit counts at any distance. Otherwise it must be inside the detect
  // area; if it is not, it stays marked but the search goes on.
  if (pickingTarget && (IsAuto() || (targetDetectArea && targetDetectArea->FindTarget(pickingTarget))))
    return pickingTarget;
  if (target && WorldMap_FieldManager::instance->CannotBeAttacked(target)) target = {};
  // Keep the old target only during a hunt, or if it is in reach. When the player fights by hand, even in a
  // paused hunt, the nearest enemy is better.
  if (target && ((IsAuto() && !IsAutoPause()) || IsInWeaponArea(target))) return target;
  // The nearest unit is returned without being stored. If there is none, the old target is still
  // better than nothing, even out of reach.
  const Ref<SceneObject> nearest = NearestTarget();
  return nearest ? nearest : target;
}

Ref<SceneObject> WorldMap_PC_Controller::NearestTarget() const {
  if (!targetDetectArea) return {};
  return targetDetectArea->GetShortDistanceTargetTransform_World(Object().Position(), 360,
                                                                 AutoHuntingFindTarget::NEAR);
}

bool WorldMap_PC_Controller::IsInWeaponArea(Ref<SceneObject> unit) const {
  return unit && IsInWeaponArea(glm::distance(unit->Position(), Object().Position()));
}

// The border itself is outside: with a radius of 3, a distance of 2.9 is in reach and 3 is not.
// Without a weapon area nothing is in reach.
bool WorldMap_PC_Controller::IsInWeaponArea(float distance) const {
  return weaponArea && distance < weaponArea->GetTargetDetectAreaRadius();
}

// One marker object serves all targets. It is fetched for the first unit, moved from unit to unit,
// and given back to the pool when nothing is marked.
void WorldMap_PC_Controller::UpdateTargetEffect(Ref<SceneObject> marked) {
  if (isLocalPlayer) YieldingTag::marked = marked;
  const auto pool = EffectManager::instance;
  if (!pool) return;
  // The exchange empties effectTarget while the object goes back, so a later call fetches a new
  // one and does not move an object that the pool owns again.
  if (!marked) return pool->Release(EffectType::MONSTER_TARGET, std::exchange(effectTarget, {}));
  if (!effectTarget) effectTarget = pool->Fetch(EffectType::MONSTER_TARGET, false);
  if (!effectTarget) return;

  effectTarget->SetActive(true);
  const auto feet = marked->Find("SkillEffectParent/ButtEffect");
  if (!feet) return LogMgr::LogWarning(LogEnum::Default, "Not Found Path = SkillEffectParent/ButtEffect");
  effectTarget->name = "FX_Marker001";
  effectTarget->SetParent(feet);
  // Position, rotation and scale are relative to the parent, so they are set after SetParent. The
  // marker then lies slightly above the unit's feet.
  effectTarget->SetLocalPosition(up * markerHeight);
  effectTarget->SetLocalRotation(noRotation);
  effectTarget->SetLocalScale(Vec3(markerScale));
}

void WorldMap_PC_Controller::ClearPickingTarget() {
  target = {};
  SetPickingTarget({});
}

bool WorldMap_PC_Controller::BattleCatch() {
  if (!GameOption::instance || !GameOption::instance->isBattleCatch) return false;
  using enum AttackUnderWay::Kind;
  // No new grab starts while a unit is held, during a charge or another grab, or in a state other
  // than standing or moving.
  if (backHoldTarget || underWay.Is(Charge, Grab) || !IsIdleOrMoveState()) return false;
  // A reach of 0 stands for the monster's own grabDistance, which GetBackHoldTarget fills in.
  return GrabStunnedMonster(0);
}

bool WorldMap_PC_Controller::GrabStunnedMonster(float reach) {
  backHoldTarget = GetBackHoldTarget(reach);
  const auto monster = backHoldTarget ? backHoldTarget->GetAbove<WorldMap_Monster_Controller>() : nullptr;
  if (!monster || !monster->buffState->CheckBuff(StateAttribute::STUN) ||
      !monster->battleAttribute->canBackHold)
    return false;
  // Only the request goes out here, so true means that the grab was asked for, not that it has
  // succeeded.
  pcState->SendGrabAttackPacket(monster->objectID);
  return true;
}

// The current target takes precedence over the nearest unit. If it is not a monster, the result is
// empty and no other unit is tried.
Ref<SceneObject> WorldMap_PC_Controller::GetBackHoldTarget(float distance) const {
  if (!targetDetectArea) return {};
  const auto candidate = target ? target : NearestTarget();
  const auto monster = candidate ? candidate->GetAbove<WorldMap_Monster_Controller>() : nullptr;
  if (!monster) return {};
  const float reach = distance == 0 ? monster->grabDistance : distance;
  // Here the border counts as in reach: with a grabDistance of 2, a monster at exactly 2 can be
  // held.
  return glm::distance(candidate->Position(), Object().Position()) <= reach ? candidate : nullptr;
}

// Returns the target of the player's hero, or 0 for other heroes: only the player's target frame needs it.
std::uint32_t WorldMap_PC_Controller::CurrentTargetID() {
  return isLocalPlayer ? WorldMap_FieldManager::GetTargetObjectID(GetTargetMonster()) : 0;
}
