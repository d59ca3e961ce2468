/*
 * Shoots the archer's arrows after a short delay, and carries out his charge attack. Fire restarts
 * a launcher's clock, OnFrame advances it, and the subclass's Launch fetches an arrow with the
 * owner's unit data. The charge attack works likewise: SetData starts the clock, and in a stage
 * OnFrame hits the collected targets once when the time is up.
 */
#include "combat/skills/archer/arrow_launchers.h"

#include "combat/units/unit_controller.h"
#include "combat/units/unit_weapon_area.h"
#include "core/global_util.h"

COMPONENT(ArrowLauncher);
COMPONENT(ChargeArrowLauncher);
COMPONENT(Charge_Shot);
COMPONENT(Charge_Shot_World);

void BowLauncher::Describe(Kind<BowLauncher>& kind) {
  kind.Member("arrow_launcher_time", &BowLauncher::arrow_launcher_time);
  kind.Operation("SetPower", &BowLauncher::SetPower);
  kind.Operation("Fire", &BowLauncher::Fire);
}

void BowLauncher::Fire() {
  accumulateTime = 0;
  launched = false;
}

void BowLauncher::OnFrame() {
  if (launched) return;
  accumulateTime += Time().delta;
  if (accumulateTime >= arrow_launcher_time) launched = Launch();
}

bool ArrowLauncher::Launch() {
  const auto arrow = FetchArrow(EffectType::ARCHER_NORMAL_ARROW, Object().Position(), Object().Rotation(),
                                Object(), unitData);
  if (!arrow) return false;
  arrow->SetTargetInfo(result);
  arrow->SetDirection();
  return true;
}

bool ChargeArrowLauncher::Launch() {
  const auto arrow = FetchArrow(EffectType::ARCHER_CHARGE_ATTACK, Object().Position(), Object().Rotation(),
                                Object(), unitData);
  if (arrow) arrow->SetDirection();
  return arrow != nullptr;
}

void Charge_Shot::OnCreate() {
  // Charge_Shot_World makes the opposite check, so only the one that suits the current mode stays.
  if (GlobalUtil::GetCheckWorldmap()) Remove();
}

void Charge_Shot::SetData(Ref<SceneObject> attacker, Ref<UnitData> owner) {
  hitData = {owner, attacker, 0, false};
  delaytime = 0;
  datasetOK = true;
  // Set the side again, because archers of both sides use objects of the same pool.
  if (const auto area = Object().GetBelow<UnitWeaponArea>(); area && owner) {
    // Targets left from an earlier use would otherwise be hit too.
    area->ClearTargets();
    area->SetTargetTag(owner->targetTag);
  }
}

void Charge_Shot::OnFrame() {
  // The clock only runs while a hit is pending. With frames of 0.06 s, the hit comes in the fourth
  // one, at 0.24 s.
  if (!datasetOK || (delaytime += Time().delta) < Maxdelaytime) return;
  // Cleared before the checks below, so each SetData leads to one attempt at most.
  datasetOK = false;
  const auto area = Object().GetBelow<UnitWeaponArea>();
  if (!area || !hitData.unitData) return;
  for (const Ref<SceneObject>& target : area->GetTargets(180)) SendHit(*target, hitData);
  area->ClearTargets();
}

void Charge_Shot_World::OnCreate() {
  if (!GlobalUtil::GetCheckWorldmap()) Remove();
}

void Charge_Shot_World::SetData(Ref<SceneObject>, Ref<UnitData>) {
  delaytime = 0;
  datasetOK = true;
}

void Charge_Shot_World::OnFrame() {
  if (datasetOK) delaytime += Time().delta;
}
