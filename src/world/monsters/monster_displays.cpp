// Shows hits on monsters: effects, numbers, the name plate and the target frame.
#include "combat/cameras/hero_camera.h"
#include "core/effects/effect_type.h"
#include "core/global_util.h"
#include "core/pools/pool_manager.h"
#include "ui/hub/open_windows.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/windows/ui_monster_info_mmo.h"

namespace {

// Without a field nobody counts as the local hero, so callers need no test of their own.
bool IsLocalHero(std::uint32_t objectID) {
  return WorldMap_FieldManager::instance && WorldMap_FieldManager::instance->CheckLocalPlayer(objectID);
}

} // namespace

void WorldMap_Monster_Controller::ShowImpact(bool onShield, std::uint32_t attackerID) {
  if (!onShield) {
    // A shield effect that is still active isn't started a second time, so quick hits don't pile
    // up.
    if (IsEffectVisible(attackerID)) ShowHitEffect();
  } else if (Object().Shown() && m_EffectRechargeShieldHitObj && !m_EffectRechargeShieldHitObj->Active()) {
    StartRoutine(HitShieldEffect());
  }
}

// Runs over time: shows the shield effect, waits for m_Hit03fSecond seconds and then gives it
// back. ShowImpact must make sure beforehand that none is active.
Routine WorldMap_Monster_Controller::HitShieldEffect() {
  SetHitEffect(EffectType::RAID_BOSS_SHIELD_HIT);
  co_await Seconds(m_Hit03fSecond);
  Release(EffectType::RAID_BOSS_SHIELD_HIT, m_EffectRechargeShieldHitObj);
}

void WorldMap_Monster_Controller::ShowCritical(int damageType, std::uint32_t attackerID) const {
  // Only the player's own critical hits move his camera, not those of others nearby.
  if (!HasFlag(damageType, HpType::CRITICAL) || !IsLocalHero(attackerID)) return;
  if (const auto camera = HeroCamera::Current()) camera->CriticalCamera();
}

void WorldMap_Monster_Controller::ShowNumbers(int damage, Elements elements, int damageType,
                                              std::uint32_t attackerID) {
  // Elemental parts get numbers of their own as soon as one of them is above 0. The main number
  // shows what GetNormalDamage makes of the total and the parts.
  if (std::ranges::any_of(elements, [](int part) { return part > 0; }))
    UIRaceDamageMMO(std::vector<int>(elements.begin(), elements.end()));
  UpdateUIDamage(GetNormalDamage(damage, elements), damageType, attackerID);
}

// The numbers appear at targetMark, so UpdateUIDamage may use its position only after this test.
// An open window also holds them back.
bool WorldMap_Monster_Controller::CanShowNumbers() const {
  return targetMark && !IsWindowOpen();
}

void WorldMap_Monster_Controller::UpdateUIDamage(int damage, int damageType, std::uint32_t attackerID) {
  using enum E_PoolObjectType;
  if (!CanShowNumbers() || !IsEffectVisible(attackerID)) return;
  const bool isCritical = HasFlag(damageType, HpType::CRITICAL);
  // Critical goes before immune: a hit with both flags uses the critical pool and isn't marked as
  // immune.
  ShowNumber({.value = damage,
              .pool = isCritical ? UI_CRITICALDAMAGE_MONSTER : UI_MONSTERDAMAGE,
              .immune = !isCritical &&
                        (HasFlag(damageType, HpType::IMMUNE) || HasFlag(damageType, HpType::IMMUNE_DAMAGE))},
             targetMark->Position());
}

// Passes on the health given by the caller, which needn't equal the value stored in unitData.
void WorldMap_Monster_Controller::ShowPlateHp(int hp) const {
  if (const auto plates = GlobalUtil::GetNickNameManager()) plates->UpdateNickHP(objectID, hp, maxHp);
}

// Updates the target frame. It shows the health of a dungeon's boss to everybody, not only to his attacker.
void WorldMap_Monster_Controller::ShowMonsterInfo(const WorldMap_HitInfo_Detail& hit) {
  // Being the attacker or facing a raid boss isn't enough: the hit must also carry isShowInfo,
  // which the overload below tests.
  if (IsLocalHero(hit.attackerID) || monsterClass == TABLE_CLASS_RAID_BOSS)
    ShowMonsterInfo(hit.damageType, hit.damage, hit.attackerID, hit.isShowInfo);
}

void WorldMap_Monster_Controller::ShowMonsterInfo(int damageType, int damage, std::uint32_t attackerID,
                                                  bool show) {
  if (!show) return;
  OpenInfoBar(attackerID);
  // A hit on the shield moves only the shield's gauge; the health bar stays as it is.
  if (HasFlag(damageType, HpType::SHIELD)) return ShowShieldGauge();
  // The stored health is still the value before this hit. At 0 there is no loss left to show.
  if (unitData->hp > 0) ShowLoss(damage);
}

// Takes the name and the subclass from the name plate, so without a registered plate the frame
// doesn't open. Die removes the plate, after which this does nothing for the monster.
void WorldMap_Monster_Controller::OpenInfoBar(std::uint32_t attackerID) const {
  const auto plates = GlobalUtil::GetNickNameManager();
  const auto plate = plates ? plates->GetNickInfo(objectID) : nullptr;
  if (const auto bar = UI_MonsterInfo_MMO::instance; bar && plate)
    bar->Activate(monsterClass, plate->nickName, attackerID, objectID, plate->subClass);
}

// Call this before subtracting the damage.
void WorldMap_Monster_Controller::ShowLoss(int damage) const {
  // The bar gets both values: 100 health and 30 damage give 100 and 70. Had the damage been
  // subtracted already, the loss would count twice. Widening to 64 bits keeps the subtraction from
  // overflowing.
  const int left = Convert<int>(std::int64_t{unitData->hp} - damage);
  if (const auto bar = UI_MonsterInfo_MMO::instance)
    bar->SetHp(unitData->hp, left, maxHp, monsterClass, objectID, true, false);
}

void WorldMap_Monster_Controller::ShowNoHp() const {
  // Empties the bar only if it belongs to this monster, so a death nearby doesn't clear the frame
  // of another target.
  if (const auto bar = UI_MonsterInfo_MMO::instance; bar && bar->CheckObjectID(objectID))
    bar->SetHp(0, 0, maxHp, monsterClass, objectID, true, false);
}

void WorldMap_Monster_Controller::ShowShieldGauge() const {
  // The gauge belongs to the dungeon's window, so without that window a hit on the shield changes
  // no gauge.
  if (const auto dungeon = UI_DungeonManager::instance)
    dungeon->SetUI_ShieldHp(unitData->rechargeShieldHp, unitData->rechargeShieldMaxHp);
}
