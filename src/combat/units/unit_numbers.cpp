/*
 * Shows damage numbers over units and lends them health bars, both drawn from the object pool.
 * FetchForHud takes an object from the pool and hangs it under the HUD. ShowNumber lets Float fill
 * in the number, then moves it to where the interface camera sees the same screen point, and a
 * routine returns it when its clip ends. A bar from AttachHP has no such routine and stays out
 * until DetachHp gives it back.
 */
#include <numeric>

#include "combat/units/unit_controller.h"
#include "core/pools/pool_manager.h"
#include "engine/animation/clip_player.h"
#include "engine/drawing/camera.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_manager.h"
#include "hud/ui_damage.h"
#include "hud/ui_hpbar.h"

namespace {

// Without a ClipPlayer nothing is awaited, so the number goes straight back to the pool. Both
// references are tested again after the wait has begun, because the object may be gone by then.
Routine UpdateDamageUI(Ref<SceneObject> number, E_PoolObjectType pool) {
  const auto clip = number->GetBelow<ClipPlayer>();
  if (clip) clip->Play();
  while (clip && clip->Playing()) co_await NextFrame();
  if (number) PoolManager::instance->Release(pool, number);
}

Ref<UI_Damage> Float(const UnitController::Number& number, const Vec3& position, const Quat& rotation) {
  const auto object = UnitController::FetchForHud(number.pool, position, rotation);
  if (!object) return {};
  const auto damage = object->Get<UI_Damage>();
  if (damage) {
    // A number without a style of its own takes the one that its pool stands for.
    damage->SetDamage(number.value, number.style.value_or(number.pool), number.immune, number.isUser);
    damage->SetDamageType(number.pool);
  }
  // Start the routine on the pool: on the unit it would end when the unit is hidden, and the number
  // would never return.
  PoolManager::instance->StartRoutine(UpdateDamageUI(object, number.pool));
  return damage;
}

} // namespace

Ref<SceneObject> UnitController::FetchForHud(E_PoolObjectType type, const Vec3& position,
                                             const Quat& rotation) {
  const auto object =
      PoolManager::instance ? PoolManager::instance->Fetch(type, position, rotation) : nullptr;
  if (!object) return {};
  if (const auto hud = UIManager::instance) {
    // Without a parent_damage, damage numbers go directly under the HUD like the bars.
    const bool floats = object->Get<UI_Damage>() && hud->parent_damage;
    object->SetParent(floats ? hud->parent_damage : Ref<SceneObject>(hud->Object()));
  }
  EventManager::instance().ExcuteEvent(eEventMainKey::EMK_INGAME, InGameEvent::AttachMonsterHP, object);
  object->SetLocalScale(Vec3(1));
  return object;
}

// Without a main camera nothing is fetched. Without an interface camera the number stays at the
// world point.
Ref<UI_Damage> UnitController::ShowNumber(const Number& number, const Vec3& worldPoint) {
  const auto world = Camera::Main();
  const auto damage = world ? Float(number, worldPoint, noRotation) : nullptr;
  if (const auto hud = damage ? InterfaceCamera::Of(damage->Object()) : nullptr)
    damage->Object().SetPosition(hud->FromScreen(world->ToScreen(worldPoint)));
  return damage;
}

Ref<UI_Hpbar> UnitController::AttachHP(Ref<SceneObject> target) const {
  const auto object =
      IsEffectVisible() ? FetchForHud(E_PoolObjectType::UI_HPBAR, target->Position()) : nullptr;
  const auto bar = object ? object->Get<UI_Hpbar>() : nullptr;
  if (!bar) return {};
  object->SetActive(true); // a new bar hides itself at first
  bar->ResetHP();
  bar->SetTargetPos(target);
  return bar;
}

void UnitController::DetachHp(Ref<UI_Hpbar> bar) {
  if (!bar) return;
  // Let go of the unit first, so that the bar doesn't keep a target while it waits in the pool.
  bar->SetTargetPos({});
  if (PoolManager::instance) PoolManager::instance->Release(E_PoolObjectType::UI_HPBAR, bar->Object());
}

void UnitController::UIRaceDamageMMO(const std::vector<int>& lstElementDamage) {
  if (Object().Shown() && !lstElementDamage.empty() && IsEffectVisible())
    StartRoutine(RaceDamage(lstElementDamage));
}

// Takes the list by value, because the routine outlives the call that passed it.
Routine UnitController::RaceDamage(std::vector<int> lstElementDamage) {
  using enum E_PoolObjectType;
  co_await Seconds(raceNumberDelay);
  const bool monster =
      unitData->unitType == UnitDataType::MONSTER || unitData->unitType == UnitDataType::BOSS;
  if (!monster && unitData->unitType != UnitDataType::PLAYER) co_return;
  int style = static_cast<int>(monster ? UI_WEAKNESS_HUMAN_MONSTER : UI_WEAKNESS_HUMAN);
  // The style advances for skipped values too, so it depends on the position in the list: with {0,
  // 25}, the 25 gets the second style.
  for (const int value : lstElementDamage) {
    const Number number{value, monster ? UI_RACE_MONSTER : UI_RACE, static_cast<E_PoolObjectType>(style++)};
    if (value >= 1) ShowNumber(number, Object().Position() + raceNumberOffset);
  }
}

// Returns what is left after the element parts: 100 with {30, 20} gives 50.
int UnitController::GetNormalDamage(int damageAll, std::span<const int> lstElementDamage) {
  std::int64_t rest = damageAll; // 64 bits, because the numbers from the server may have any size
  for (const int part : lstElementDamage) rest -= part;
  return Convert<int>(rest);
}
