/*
 * Turns gains into orbs that fly to the hero and pays them out on arrival. An Active call picks
 * type and amount, Launch spreads the amount over idle orbs, SetSoul starts a flight, OnFrame
 * moves the orb, and Arrive frees it and calls Deliver. The scene object's active flag doubles as
 * the mark that an orb is taken, so hiding an orb returns it to its pool. Until the pool of a type
 * is complete, amounts of that type skip the flight.
 */
#include "combat/team/soul_manager.h"

#include "combat/fight_field.h"
#include "combat/heroes/online_hero.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_controller.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/helpers/random_point.h"
#include "core/sound/sound_manager.h"
#include "engine/base/game_time.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "protocol/field/combat.h"

COMPONENT(Soul);
COMPONENT(SoulManager);

namespace {

constexpr float secondsBetweenOrbs = 0.2f;
// An orb carries usualLoad as long as more than greatestLoad remains; the last one takes the whole
// rest.
constexpr int usualLoad = 300, greatestLoad = 600;
constexpr float flightSeconds = 1.5f, latestArrival = 4, arrivalDistance = 0.3f;
constexpr std::uint8_t showsOrbs = 1;

// Returns a random direction, upward and to any side, that bends an orb's path.
Vec3 RandomBend() {
  const Vec3 inBall = RandomInUnitSphere();
  return {3 * inBall.x, 1, 3 * inBall.z};
}

// Gives the orb's content to the hero who is in play when it arrives. Does nothing in fields, where the
// server fills the gauges.
void Deliver(OrbType type, int mount) {
  if (GlobalUtil::GetCheckWorldmap() || !CharacterManager::instance) return;
  const auto hero = CharacterManager::instance->GetCurrentCharacter();
  if (const auto unit = hero ? hero->Get<UnitData>() : nullptr) unit->CatchOrb(type, mount);
}

} // namespace

void Soul::SetSoul(Ref<SceneObject> target, const Vec3& start, OrbType type, int mount) {
  Object().SetPosition(start);
  Object().SetActive(true);
  SoundManager::Play(SoundDefine::FX::APPEAR_SOUL);
  targetT = target;
  orbType = type;
  orbMount = mount;
  MoveIn = true;
  // The end point is only provisional, as OnFrame moves it along with the target. Without a target
  // the curve ends where it starts, and the next frame counts as the arrival.
  bezier = {start, RandomBend(), RandomBend(), target ? target->Position() : start};
  tempTime = 0;
}

// Steers the orb for flightSeconds, then leaves it where it is until the target comes within
// arrivalDistance or latestArrival has passed. The time limit makes sure that the content is
// delivered even if the hero runs away.
void Soul::OnFrame() {
  if (!MoveIn) return;
  if (!targetT) return Arrive();
  tempTime += Time().delta;
  if (tempTime <= flightSeconds) {
    bezier.SetTargetPos(targetT->Position());
    Object().SetPosition(bezier.GetPointAtTime(tempTime));
  }
  if (glm::distance(targetT->Position(), Object().Position()) < arrivalDistance || tempTime > latestArrival)
    Arrive();
}

void Soul::Arrive() {
  // Clearing the target and MoveIn ends the flight before the payout, so a later frame can't
  // deliver the same content twice. The effect below belongs to the hero the orb flew to, while
  // Deliver pays whoever is in play now.
  const auto hero = std::exchange(targetT, nullptr);
  MoveIn = false;
  Object().SetActive(false);
  Deliver(orbType, orbMount);

  const auto unit = hero ? hero->Get<UnitController>() : nullptr;
  if (!unit) return;
  SoundManager::Play(SoundDefine::FX::GET_SOUL);
  const auto burst =
      EffectManager::instance ? EffectManager::instance->Fetch(EffectType::PLAYER_GET_SOUL, true) : nullptr;
  if (!burst) return;
  burst->SetParent(unit->effectPos);
  burst->SetLocalPosition(Vec3(0));
  burst->SetLocalRotation(noRotation);
}

void SoulManager::Describe(Kind<SoulManager>& kind) {
  kind.Member("lst_prefabs", &SoulManager::lst_prefabs);
  kind.Member("soulCount", &SoulManager::soulCount);
}

void SoulManager::OnStart() {
  if (CharacterManager::instance) targetT = CharacterManager::instance->GetCurrentCharacter();
  StartRoutine(BuildPools());
}

Routine SoulManager::BuildPools() {
  for (std::size_t number = 0; number < lst_prefabs.size(); ++number) {
    // Index 0 is GOLD, which has the value 1, because NONE takes 0.
    const OrbType type{static_cast<int>(number) + 1};
    std::vector<Ref<Soul>> pool;
    for (int index = 0; index < soulCount; ++index) {
      const auto orb = lst_prefabs[number]->CopyUnder(Object());
      orb->name = fmt::format("Soul_Num_{}_{}", NameOf(type), index);
      orb->SetActive(false);
      pool.emplace_back(orb->GetOrAdd<Soul>());
      co_await Seconds(secondsBetweenOrbs);
    }
    // The pool is stored only when complete, so Launch never walks a vector that still grows.
    dic_Soul[type] = std::move(pool);
  }
}

void SoulManager::Active(const Vec3& pos, OrbType orbIndex, int mount) {
  if (!dic_Soul.contains(orbIndex)) return Deliver(orbIndex, mount);
  StartRoutine(Launch(pos, orbIndex, mount));
}

void SoulManager::Active(Ref<SceneObject> target, const Vec3& pos, OrbType orbIndex, int mount) {
  targetT = target;
  Active(pos, orbIndex, mount);
}

// Splits the amount over idle orbs, one every 0.2 seconds. For 1000, the first two carry 300 each
// and the third the remaining 400. As targetT is read anew for each orb, a swap during the series
// redirects the orbs not yet launched.
Routine SoulManager::Launch(Vec3 start, OrbType type, int mount) {
  for (const Ref<Soul>& orb : dic_Soul[type]) {
    if (orb->Object().Active()) continue;
    const bool isLast = mount <= greatestLoad;
    orb->SetSoul(targetT, start, type, isLast ? mount : usualLoad);
    if (isLast) co_return;
    mount -= usualLoad;
    co_await Seconds(secondsBetweenOrbs);
  }
  Deliver(type, mount); // all orbs are in flight, so give the hero the rest of the amount at once
}

void SoulManager::Active(const Receive_HeroTransformGauge& message) {
  const auto hero = OwnFieldHero();
  if (!hero) return;
  // Stores the server's new value and keeps the difference, which decides how many orbs fly: from
  // 200 to 900 the gain is 700, so two orbs with 300 and 400.
  const int gain =
      message.currentGauge - std::exchange(hero->unitData->demonformGauge_amount, message.currentGauge);
  if (gain == 0) return;
  if (UI_Shinmu::instance) UI_Shinmu::instance->AccumCharge(message.currentGauge);
  if (message.type == showsOrbs)
    Active(hero->Object(), GetWorldStartPos(message.objectID), OrbType::SHINMU, gain);
}

void SoulManager::Active(const Receive_SkillGauge& message) {
  const auto hero = OwnFieldHero();
  if (!hero) return;
  auto& charges = hero->unitData->special_skillAmount;
  const auto pad = UI_Buttons::instance;
  // The shorter list sets the limit, so a message with more slots than the hero has can't write
  // past his charges.
  for (std::size_t slot = 0; slot < std::min(message.lst_gauge.size(), charges.size()); ++slot) {
    const auto [maxGauge, gauge] = message.lst_gauge[slot];
    if (std::exchange(charges[slot], gauge) == gauge) continue;
    const E_BUTTONS button = ButtonOfSlot(static_cast<int>(slot));
    // Relies on SKILL_A to SKILL_E being consecutive: slot 2 gives SKILL_C.
    const OrbType type{static_cast<int>(OrbType::SKILL_A) + static_cast<int>(slot)};
    if (pad) pad->AccumSkillSpecialCharge(button, gauge, maxGauge, true);
    if (message.type == showsOrbs) Active(hero->Object(), GetWorldStartPos(message.objectID), type, 0);
    if (pad) pad->EnableSpecialSkillLight(button, gauge == maxGauge);
  }
}

Vec3 SoulManager::GetWorldStartPos(std::uint32_t objectID) {
  const auto source = FightField::instance ? FightField::instance->GetOrbSource(objectID) : nullptr;
  return source ? source->Position() : Vec3(0);
}
