// The hunting loop: the hero finds a target, approaches it, attacks, and walks back if he has gone too far
// away.
#include "combat/units/healing.h"
#include "combat/units/unit_data.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "hud/ui_buttons.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "ui/popups/alerts.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/cancel_rules.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/skills/worldmap_pc_all_skill.h"
#include "world/travel/nav_controller.h"

using Hunting = WorldMap_PC_AutoHunting;
using Attack = AttackUnderWay::Kind;

namespace {

constexpr float homeRadius = 0.5f;
constexpr float approachShare = 0.8f; // share of the weapon's reach at which the hero stops
constexpr float leashOfQuests = 20; // metres
constexpr float archersGrabReach = 2, monstersGrabReach = 0;

// Relies on the skill values lying side by side in the order of the slots, as ChooseAttack and
// SkillAttack do when they convert.
bool IsSkill(E_AutoHuntingBehavior behavior) {
  return behavior >= E_AutoHuntingBehavior::SKILLA && behavior <= E_AutoHuntingBehavior::SKILLE;
}

bool IsHelpless(E_PC_State state) {
  return state == E_PC_State::KNOCKDOWN || state == E_PC_State::KNOCKOUT ||
         state == E_PC_State::KNOCKFLOATAIR || state == E_PC_State::STUN;
}

// Returns how far the hero may move away from the place where the hunt began. The player's range only limits
// a hunt that he has begun himself.
float Leash(bool isForPlayer, float weaponRadius) {
  // Twice the range counts. With range 5 and a weapon radius of 3 the player's hunt gets 10 and a
  // quest's 20; with range 15 both get 30. Without options the range is 0 and the other two values
  // decide.
  const float range = GameOption::instance ? static_cast<float>(GameOption::instance->autobattle_range) : 0;
  const float shortest = isForPlayer ? 1 : leashOfQuests;
  return std::max({2 * range, weaponRadius, shortest});
}

bool HeOrHisPartyNeedsHealing(const UnitData& hero) {
  const Party& party = ThisHero().Of<Party>();
  return NeedsHealing(static_cast<float>(hero.hp), static_cast<float>(hero.maxHp)) ||
         std::ranges::any_of(party.Members(), [&party](const PartyMemberInfo& member) {
           return party.IsHere(member) && NeedsHealing(member.HP, member.MaxHP);
         });
}

Hunting::Target FirstScannedPlayer() {
  const auto scan = UI_SelectPlayerForPKScan::instance;
  return scan ? scan->GetTargetTransform() : nullptr;
}

} // namespace

// The controller's own target, not a copy, so whatever else sets it steers the hunt as well.
Hunting::Target& Hunting::Prey() const {
  return controller->target;
}

void Hunting::HuntingStart() {
  HuntingStart(questTargetID);
}

void Hunting::HuntingStart(std::int32_t monsterID) {
  huntingStartPosition = controller->Object().Position();
  isGoingToStartPosition = false;
  // This also ends the hunt, so a hunt that begins during a walk has no start position.
  if (navController->isMoving) controller->Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::AUTO_HUNTING);
  questTargetID = monsterID;
  if (!std::exchange(isAuto, true)) Prey() = {}; // forget the target that the hero has fought by hand
  isPause = false;
  interruption.reset();
  RestartSearch();
  // Lifted before the search below, so a unit skipped in the last hunt can be found again.
  SetExcludedTarget({});
  const Target picked = controller->pickingTarget;
  if (!picked ||
      !WorldMap_FieldManager::CheckTargetObject(WorldMap_FieldManager::GetTargetObjectID(picked), picked))
    controller->ClearPickingTarget();
  Prey() = RefindHuntingTarget();
  if (Prey()) hasFought = true;
  huntingBehavior = E_AutoHuntingBehavior::NONE;
  if (!IsAutoHuntingMode()) huntingMode = huntingSteps[1];
  UpdateButtonUI(huntingMode, true);
  autoUpdate = &Hunting::AutoHuntingUpdate;
  ShowBanner(true);
}

void Hunting::HuntingStop() {
  EndLoop();
  hasFought = false;
  // Zero means that there is no start position, which switches off the leash.
  huntingStartPosition = Vec3(0);
  isGoingToStartPosition = false;
  huntingBehavior = E_AutoHuntingBehavior::NONE;
  huntingMode = E_AutoHuntingMode::NONE;
  UpdateButtonUI(huntingMode, false);
}

void Hunting::HuntingPause() {
  isPause = true;
  // Keeps the present target if it is near enough, so the hero resumes with it.
  Prey() = RefindHuntingTarget();
  if (navController->isMoving) navController->NavStop(eSTATUSPLAYER_AUTOPILOT::PLAYER_HIT);
  returnAutoTime = 0;
  UpdateButtonUI(huntingMode, true);
}

void Hunting::AutoHuntingUpdate() {
  if (isPause) {
    // Follows the hero during the pause, so the leash is measured from where he stands when the
    // hunt goes on.
    huntingStartPosition = controller->Object().Position();
    if (Idles() && returnAutoTime > resumeSeconds) isPause = false;
  } else if (controller->MoveInputCheck()) {
    isPause = true;
  } else if (NextBehavior()) {
    UpdateBehavior();
  }
}

bool Hunting::NextBehavior() {
  if (controller->underWay.Is(Attack::Skill) || IsHelpless(controller->GetState())) return false;
  huntingBehavior = GetNextBehavior();
  // The choice is made anew even during a normal attack, but a skill waits until that attack is
  // over.
  return controller->GetState() != E_PC_State::ATTACK || !IsSkill(huntingBehavior);
}

// The order matters. A picked target first moves the start position, so the distance to it is zero
// when the leash is checked; the walk back comes before any fight; and the test for no target
// comes after lost ones have been dropped.
E_AutoHuntingBehavior Hunting::GetNextBehavior() {
  using enum E_AutoHuntingBehavior;
  FollowPickedTarget();
  if (NeedApproachToAutoHuntingStartPosition()) return GOTO_AUTO_HUNTING_START_POSITION;
  DropLostTarget();
  if (!Prey()) return FINDTARGET;
  return NeedApproachToTargetHunting() ? MOVE : ChooseAttack();
}

// A unit that the player has picked becomes the target. The hunt's start position moves along, or the hero
// would turn back before he reaches a distant unit.
void Hunting::FollowPickedTarget() {
  const Target picked = controller->pickingTarget;
  if (!picked) return;
  huntingStartPosition = controller->Object().Position();
  if (picked->Shown())
    Prey() = picked;
  else
    controller->pickingTarget = Prey();
}

// Forgets a target that has fallen, has disappeared or can't be attacked any more.
void Hunting::DropLostTarget() {
  if (!Prey()) return;
  const WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
  // Only a living player is dropped for standing in the safe zone. Excluding him keeps the player
  // scan from offering him again at once.
  if (!field.TargetObjectDie(Prey()) && field.CheckPlayer(Prey()) && CheckTargetInSafeArea()) {
    ShowTooltipText("IDS_Auto_TargetIsSafe");
    SetExcludedTarget(Prey());
    controller->ClearPickingTarget();
  } else if (field.CannotBeAttacked(Prey())) {
    controller->ClearPickingTarget();
  } else if (!Prey()->Shown()) {
    controller->ClearPickingTarget();
    LogMgr::Log(LogEnum::Default, "Deactive Monster. Find New Target Monster");
  }
}

bool Hunting::CheckTargetInSafeArea(Target other) const {
  const Target& asked = other ? other : Prey();
  return asked && WorldMap_FieldManager::InTheSafeZone(asked->Position());
}

bool Hunting::UsesMarkedSkillsOnly() const {
  return UI_Buttons::instance && (huntingMode == E_AutoHuntingMode::NORMAL ||
                                  (huntingMode == E_AutoHuntingMode::USE_SKILL && IsKwEdition()));
}

bool Hunting::LeavesOutAllSkills() const {
  if (!UsesMarkedSkillsOnly()) return false;
  // Tells an empty bar from a full one: without skills nothing is left out, so the answer is
  // false, and one skill that isn't marked is enough for false too.
  bool hasSkills = false;
  for (int slot = 0; slot < skillSlots; ++slot) {
    if (controller->unitData->skill_ID[slot] == 0) continue;
    hasSkills = true;
    if (!UI_Buttons::instance->IsManualSkillButton(ButtonOfSlot(slot))) return false;
  }
  return hasSkills;
}

E_AutoHuntingBehavior Hunting::ChooseAttack() const {
  using enum E_AutoHuntingBehavior;
  const bool isNormal = huntingMode == E_AutoHuntingMode::NORMAL,
             usesAll = huntingMode == E_AutoHuntingMode::USE_SKILL;
  // A draw of 0 means a plain attack. The modes other than NORMAL and USE_SKILL draw from a
  // smaller range, so they attack plainly more often.
  if (Random(0, isNormal || usesAll ? 4 : 2) == 0) return ATTACK;
  const bool sparesManual = UsesMarkedSkillsOnly();
  // The first slot that passes is used, so an earlier slot wins over a later one. If all are
  // empty, cooling, needless or marked as manual, the plain attack remains.
  for (int slot = 0; slot < skillSlots; ++slot) {
    const E_BUTTONS button = ButtonOfSlot(slot);
    const std::int32_t skill = controller->unitData->skill_ID[slot];
    if (skill == 0 || Cools(button)) continue;
    if (OnlyHeals(skill) && !HeOrHisPartyNeedsHealing(*controller->unitData)) continue;
    if (!sparesManual || !UI_Buttons::instance->IsManualSkillButton(button))
      return static_cast<E_AutoHuntingBehavior>(static_cast<int>(SKILLA) + slot);
  }
  return ATTACK;
}

void Hunting::UpdateBehavior() {
  using enum E_AutoHuntingBehavior;
  switch (huntingBehavior) {
    case FINDTARGET:
      return FindTarget();
    case MOVE:
      return Approach();
    case GOTO_AUTO_HUNTING_START_POSITION:
      return WalkBack();
    default:
      // Ends a walk that is still under way, because the target may come within reach before the
      // hero gets to where it stood.
      if (navController->isMoving) StopWalking();
      huntingBehavior == ATTACK ? NormalAttack() : SkillAttack();
  }
}

// Walks to the target. Skips a target in a hidden area, unless the player has picked it or a quest needs it.
void Hunting::Approach() {
  // A walk isn't redirected while it lasts, even if the target moves; the next attack ends it.
  if (navController->isMoving) return;
  const bool isWanted = questTargetID >= 1 || Prey() == controller->pickingTarget;
  // With a weapon radius of 5 he stops at 4, so the target may step back a little and still be in
  // reach.
  if (isWanted || navController->IsActive_FieldArea(Prey()->Position()))
    return WalkTo(Prey()->Position(), approachShare * WeaponRadius());
  SetExcludedTarget(std::exchange(Prey(), {}));
}

void Hunting::SetExcludedTarget(Target unreachable) {
  // Kept twice: the area uses its own copy for the nearest unit, and this one is compared with the
  // scanned player. An empty target lifts the exclusion.
  excluded = unreachable;
  if (controller->targetDetectArea) controller->targetDetectArea->SetExcludedTarget(unreachable);
}

void Hunting::FindTarget() {
  controller->target_transform = Prey() = GetHuntingTarget();
  if (Prey()) {
    searchTime = 0;
    hasFought = true;
  }
  if (Prey() || controller->GetState() == E_PC_State::ACTIVATE_GADGET) return;
  controller->ChangeStateForceIdle();
  StopWalking();
  // The next monster soon appears where the hero has fought, or where a quest has led him.
  const bool isRightPlace = hasFought || questTargetID >= 1;
  ReportSearch(Time().delta, isRightPlace ? "IDS_Auto_NextComes" : "IDS_Auto_NothingNear");
}

void Hunting::WalkBack() {
  if (isGoingToStartPosition && DistanceTo(huntingStartPosition) < homeRadius) {
    // On arrival the old target is dropped, so the search starts from here and doesn't lead him
    // straight back out.
    Prey() = {};
    isGoingToStartPosition = false;
    return StopWalking();
  }
  if (!isGoingToStartPosition || !navController->isMoving) WalkTo(huntingStartPosition, 0);
  isGoingToStartPosition = true;
}

// Candidates come in order: the quest's monster, the picked unit, the nearest units of the detect
// area, and last the scanned player. The first one found wins.
Hunting::Target Hunting::GetHuntingTarget() {
  const bool huntsForQuest = questTargetID >= 1;
  Target found =
      huntsForQuest ? WorldMap_FieldManager::instance->monsterMgr->GetQuestMonster(questTargetID) : nullptr;
  if (const Target picked = controller->pickingTarget; !found && picked) {
    if (picked->Shown()) return picked;
    controller->ClearPickingTarget();
  }
  // In QUESTMODE the hunt ends up with no target rather than with another monster; a visible pick
  // has already been returned above.
  if (found || (huntsForQuest && findMode == E_FindMode::QUESTMODE)) return found;
  if (const auto area = controller->targetDetectArea) {
    found = area->GetShortDistanceTargetTransform_World(controller->Object(), findTargetType);
    if (!found) found = area->GetWorldTarget(false);
  }
  if (found) return found;
  const Target scanned = FirstScannedPlayer();
  if (scanned == excluded || WorldMap_FieldManager::instance->CannotBeAttacked(scanned)) return nullptr;
  return scanned;
}

Hunting::Target Hunting::RefindHuntingTarget() {
  const auto area = controller->targetDetectArea;
  // Sticks to the present target while it is within the detect radius, so the hero doesn't switch
  // whenever another unit comes nearer.
  if (!Prey() || !area || DistanceTo(Prey()->Position()) > area->GetTargetDetectAreaRadius())
    return GetHuntingTarget();
  return controller->target_transform = Prey();
}

void Hunting::UpdateTargetList() const {
  // With the flag off, the area lists monsters in every attack mode. The call also clears the
  // list.
  if (controller->targetDetectArea) controller->targetDetectArea->SetPlayerKillModeEnable(false);
}

float Hunting::WeaponRadius() const {
  return controller->weaponArea ? controller->weaponArea->GetTargetDetectAreaRadius() : 0;
}

bool Hunting::NeedApproachToTargetHunting() const {
  return !controller->IsInWeaponArea(Prey());
}

bool Hunting::NeedApproachToAutoHuntingStartPosition() const {
  // Once the walk back has begun, the flag keeps it going. With a leash of 20 he turns at 21 and
  // walks until he is less than 0.5 from the start, instead of wavering around 20.
  return isGoingToStartPosition || (huntingStartPosition != Vec3(0) &&
                                    DistanceTo(huntingStartPosition) > Leash(isForPlayer, WeaponRadius()));
}

void Hunting::NormalAttack() {
  if (!Prey() || NeedApproachToTargetHunting()) return;
  Attack(controller->HeroClass() == E_CHARACTER::BOW);
}

void Hunting::Attack(bool fromAfar) const {
  WorldMap_PC_Controller& hero = *controller;
  if (hero.underWay.Is(Attack::Skill, Attack::Grab, Attack::Charge) || hero.isCounterGuard) return;
  if (!MayCancel(hero.GetState(), E_PC_State::ATTACK)) return;
  const bool mayGrab = GameOption::instance && GameOption::instance->isBattleCatch;
  if (mayGrab && hero.GrabStunnedMonster(fromAfar ? archersGrabReach : monstersGrabReach)) return;
  // In BACKHOLD no normal attack is begun either, even if the grab call returns false.
  if (hero.GetState() == E_PC_State::BACKHOLD) return;
  fromAfar ? hero.pcState->BtnLongAttack() : hero.pcState->BtnAttack();
  hero.SetBattleState(true);
}

void Hunting::SkillAttack() {
  WorldMap_PC_Controller& hero = *controller;
  if (!IsSkill(huntingBehavior) || !Prey() || NeedApproachToTargetHunting()) return;
  // Unlike in Attack, a charge under way doesn't rule out the skill here.
  if (hero.underWay.Is(Attack::Grab, Attack::Skill) || hero.isCounterGuard) return;
  // Reverses the sum in ChooseAttack: SKILLA gives slot 0, the value after it slot 1.
  const int index = static_cast<int>(huntingBehavior) - static_cast<int>(E_AutoHuntingBehavior::SKILLA);
  const std::int32_t skillID = hero.unitData->GetUserSkillID(index);
  if (skillID == 0 || Cools(ButtonOfSlot(index)) || !MayCancel(hero.GetState(), slotStates[index])) return;
  hero.pcState->allSkill->SendSkillPacket(skillID);
  hero.SetBattleState(true);
}
