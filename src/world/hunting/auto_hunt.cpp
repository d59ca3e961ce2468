// The hunting loop: the hero finds a target, approaches it, attacks, and walks back if he has gone too far
// away.
#include "combat/units/healing.h"
#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "hud/ui_buttons.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "ui/popups/alerts.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/cancel_rules.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/hunting/next_hunting_place.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/messages/receivers.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/skills/worldmap_pc_all_skill.h"
#include "world/travel/nav_controller.h"

using Hunting = WorldMap_PC_AutoHunting;
using Attack = AttackUnderWay::Kind;

namespace {

constexpr float homeRadius = 0.5f;
constexpr float secondsToLookAround = 1.5f; // time before the hero searches farther away
constexpr float approachShare = 0.8f; // share of the weapon's reach at which the hero stops
constexpr float leashOfQuests = 20; // metres
constexpr float archersGrabReach = 2, monstersGrabReach = 0;

bool IsSkill(E_AutoHuntingBehavior behavior) {
  return behavior >= E_AutoHuntingBehavior::SKILLA && behavior <= E_AutoHuntingBehavior::SKILLE;
}

bool IsHelpless(E_PC_State state) {
  return state == E_PC_State::KNOCKDOWN || state == E_PC_State::KNOCKOUT ||
         state == E_PC_State::KNOCKFLOATAIR || state == E_PC_State::STUN;
}

// Returns how far the hero may move away from the place where the hunt began. The player's range only limits
// a hunt that he has begun himself.
float Leash(const WorldMap_PC_Controller& hero, float weaponRadius) {
  const float range = GameOption::instance ? static_cast<float>(GameOption::instance->autobattle_range) : 0;
  const float shortest = hero.isAutoHuntingClicked ? 1 : leashOfQuests;
  return std::max({2 * range, weaponRadius, shortest});
}

Hunting::Target MonsterWithin(float distance, const Vec3& start, const Hunting::Target& excluded) {
  const WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
  return field.GetMonsterManager()->GetMonster([&](const Hunting::Target& monster) {
    return monster != excluded && glm::distance(monster->Position(), start) < distance && monster->Shown() &&
           !field.CannotBeAttacked(monster);
  });
}

bool HeOrHisPartyNeedsHealing(const UnitData& hero) {
  const Party& party = ThisHero().Of<Party>();
  return NeedsHealing(static_cast<float>(hero.hp), static_cast<float>(hero.maxHp)) ||
         std::ranges::any_of(party.Members(), [&party](const PartyMemberInfo& member) {
           return party.IsHere(member) && NeedsHealing(member.HP, member.MaxHP);
         });
}

bool IsFreeBattle() {
  return GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP;
}

bool IsOpenField() {
  return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD &&
         GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::NONE;
}

// Returns true in a field that holds only a few strong enemies, who soon return after their death.
bool IsFieldOfBosses() {
  using enum E_FIELDSCENE_SUBTYPE;
  const E_FIELDSCENE_SUBTYPE field = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
  return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILD_RAID || field == BOSS_EVENT ||
         field == SEVER_BATTLE;
}

// Returns the nearest living enemy among the monsters, even if it is too far away to be drawn.
Hunting::Target AnyMonster(const Hunting::Target& excluded) {
  const auto monsters = WorldMap_FieldManager::instance->GetMonsterManager();
  return monsters->GetMonster([&excluded](const Hunting::Target& object) {
    const auto monster = object->Get<WorldMap_Monster_Controller>();
    return object != excluded && !monster->isAlliance && !monster->receiveDie && monster->unitData->hp > 0;
  });
}

// Returns true in the yard of the free battle, where nobody can fight. The battle begins outside its gate.
bool IsBehindGate(const WorldMap_PC_Controller& hero) {
  return IsFreeBattle() && (hero.pkMode == PKM_NORMAL || WorldMap_FieldManager::InTheSafeZone(hero.Object()));
}

// Returns the key of the text that is shown if the hero finds nobody to fight. A quest has led him to the
// right place.
std::string_view NobodyNear(const WorldMap_PC_Controller& hero, bool huntsForQuest) {
  if (huntsForQuest || IsFieldOfBosses()) return "IDS_Auto_NextComes";
  return IsBehindGate(hero) ? "IDS_Auto_BeyondTheGate" : "IDS_Auto_NothingNear";
}

// Returns the nearest player whom the hero may attack, or null if there is none.
Hunting::Target NearestRival(const WorldMap_PC_Controller& hero, const Hunting::Target& excluded) {
  Hunting::Target nearest;
  const auto distanceTo = [&hero](const Hunting::Target& unit) {
    return glm::distance(unit->Position(), hero.Object().Position());
  };
  if (hero.pkMode == PKM_NORMAL) return {};
  for (const auto& [id, player] : FieldPlayers()->Dic_Player()) {
    if (!player || player->isLocalPlayer) continue;
    const Hunting::Target rival = player->Object();
    if (rival == excluded || WorldMap_FieldManager::instance->CannotBeAttacked(rival)) continue;
    if (!nearest || distanceTo(rival) < distanceTo(nearest)) nearest = rival;
  }
  return nearest;
}

Hunting::Target FirstScannedPlayer() {
  const auto scan = UI_SelectPlayerForPKScan::instance;
  return scan ? scan->GetTargetTransform() : nullptr;
}

} // namespace

Hunting::Target& Hunting::Prey() const {
  return controller->target;
}

void Hunting::HuntingStart(std::int32_t monsterID) {
  questTargetID = monsterID;
  HuntingStart();
}

void Hunting::HuntingStart() {
  const std::int32_t sought = questTargetID;
  if (navController->isMoving) controller->Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::AUTO_HUNTING);
  questTargetID = sought; // restore it, because the end of a walk also ends the hunt and clears it
  huntingStartPosition = controller->Object().Position();
  isGoingToStartPosition = isMovingOn = false;
  if (!std::exchange(isAuto, true)) Prey() = {}; // forget the target that the hero has fought by hand
  isPause = false;
  RestartSearch();
  SetExcludedTarget({});
  const Target picked = controller->pickingTarget;
  if (!picked ||
      !WorldMap_FieldManager::CheckTargetObject(WorldMap_FieldManager::GetTargetObjectID(picked), picked))
    controller->ClearPickingTarget();
  Prey() = RefindHuntingTarget();
  huntingBehavior = E_AutoHuntingBehavior::NONE;
  if (!IsAutoHuntingMode()) huntingMode = huntingSteps[1];
  huntingModeIndex = static_cast<int>(std::ranges::find(huntingSteps, huntingMode) - huntingSteps.begin());
  UpdateButtonUI(huntingMode, true);
  autoUpdate = &Hunting::AutoHuntingUpdate;
  ShowBanner(true);
}

void Hunting::HuntingStop() {
  EndLoop();
  huntingStartPosition = Vec3(0);
  isGoingToStartPosition = false;
  huntingModeIndex = 0;
  huntingBehavior = E_AutoHuntingBehavior::NONE;
  huntingMode = E_AutoHuntingMode::NONE;
  UpdateButtonUI(huntingMode, false);
}

void Hunting::NoteDeath() {
  if (isAuto && controller->isAutoHuntingClicked && IsFreeBattle())
    modeAfterRevival = huntingMode;
}

void Hunting::HuntAgain(E_AutoHuntingMode mode) {
  if (isAuto) return;
  huntingMode = mode;
  controller->isAutoHuntingClicked = true;
  HuntingStart();
}

void Hunting::HuntingPause() {
  isPause = true;
  Prey() = RefindHuntingTarget();
  if (navController->isMoving) navController->NavStop(eSTATUSPLAYER_AUTOPILOT::PLAYER_HIT);
  returnAutoTime = 0;
  UpdateButtonUI(huntingMode, true);
}

void Hunting::AutoHuntingUpdate() {
  if (isPause) {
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
  return controller->GetState() != E_PC_State::ATTACK || !IsSkill(huntingBehavior);
}

E_AutoHuntingBehavior Hunting::GetNextBehavior() {
  using enum E_AutoHuntingBehavior;
  if (NeedApproachToAutoHuntingStartPosition()) return GOTO_AUTO_HUNTING_START_POSITION;
  if (!Prey()) return FINDTARGET;
  const WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
  if (!field.TargetObjectDie(Prey()) && field.CheckPlayer(Prey()) && CheckTargetInSafeArea(Prey())) {
    ShowTooltipText("IDS_Auto_TargetIsSafe");
    SetExcludedTarget(std::exchange(Prey(), {}));
    controller->ClearPickingTarget();
    return FINDTARGET;
  }
  if (field.CannotBeAttacked(Prey())) {
    controller->ClearPickingTarget();
    return FINDTARGET;
  }
  return NeedApproachToTargetHunting() ? MOVE : ChooseAttack();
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
  if (Random(0, isNormal || usesAll ? 4 : 2) == 0) return ATTACK;
  const bool sparesManual = UsesMarkedSkillsOnly();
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
    case ATTACK:
      return NormalAttack();
    case GOTO_AUTO_HUNTING_START_POSITION:
      return WalkBack();
    default:
      return SkillAttack();
  }
}

// Walks to the target. Skips a target in a hidden area, unless the player has picked it or a quest needs it.
void Hunting::Approach() {
  if (!Prey() || !NeedApproachToTargetHunting() || !Prey() || navController->isMoving) return;
  const bool isWanted = questTargetID >= 1 || Prey() == controller->pickingTarget;
  if (isWanted || navController->IsActive_FieldArea(Prey()->Position()))
    return WalkTo(Prey()->Position(), approachShare * WeaponRadius());
  SetExcludedTarget(std::exchange(Prey(), {}));
}

void Hunting::SetExcludedTarget(Target unreachable) {
  excluded = unreachable;
  if (controller->targetDetectArea) controller->targetDetectArea->SetExcludedTarget(unreachable);
}

void Hunting::FindTarget() {
  if (Prey()) return;
  Prey() = GetHuntingTarget();
  if (!Prey() && questTargetID < 1 && searchTime > secondsToLookAround) {
    const bool isBehindGate = IsBehindGate(*controller);
    Target distant = IsFreeBattle() && !isBehindGate ? NearestRival(*controller, excluded) : nullptr;
    if (!distant && (IsFreeBattle() || IsFieldOfBosses())) distant = AnyMonster(excluded);
    if (distant && (isBehindGate || !distant->Shown())) { // too far away to be drawn: come closer first
      if (!navController->isMoving) WalkTo(distant->Position(), 0);
      return;
    }
    Prey() = distant;
    if (!Prey()) Prey() = MonsterWithin(Leash(*controller, WeaponRadius()), huntingStartPosition, excluded);
  }
  controller->target_transform = Prey();
  if (Prey()) searchTime = 0;
  if (Prey() && IsFieldOfBosses()) hasReportedSearch = false; // say after each fight that all have fallen
  if (Prey() || controller->GetState() == E_PC_State::ACTIVATE_GADGET) return;
  controller->ChangeStateForceIdle();
  StopWalking();
  if (!SearchEnds(Time().delta)) return;
  if (!MovesOn()) ReportSearch(NobodyNear(*controller, questTargetID >= 1));
}

// Leads a hero whom the player has put on AUTO where no monsters live to the nearest ones of his level. He
// hunts there from then on. Returns false if he stays, because monsters come back where he is, or there are
// none for him in the neighbourhood.
bool Hunting::MovesOn() {
  if (!controller->isAutoHuntingClicked || questTargetID >= 1 || !IsOpenField()) return false;
  const auto place = NextHuntingPlace(controller->Object().Position(), Leash(*controller, WeaponRadius()));
  if (!place) return false;
  constexpr int fullRange = 10; // the player has chosen a shorter one to keep the hero in his place
  if (GameOption::instance && GameOption::instance->autobattle_range < fullRange) {
    ReportSearch("IDS_Auto_ShortRange");
    return true;
  }
  ShowTooltipText("IDS_Auto_GoesOn");
  RestartSearch();
  huntingStartPosition = *place; // he walks there as he walks back to where he began
  isMovingOn = true;
  attacker = {};
  return true;
}

// Returns true if somebody hits the hero on his way to the next monsters, is still beside him, and can be
// reached.
bool Hunting::IsHeldUp() const {
  constexpr float near = 8; // metres
  return isMovingOn && attacker && attacker != excluded && attacker->Shown() &&
         DistanceTo(attacker->Position()) < near &&
         !WorldMap_FieldManager::instance->CannotBeAttacked(attacker);
}

void Hunting::WalkBack() {
  if (isGoingToStartPosition && DistanceTo(huntingStartPosition) < homeRadius) {
    Prey() = {};
    isGoingToStartPosition = isMovingOn = false;
    return StopWalking();
  }
  if (!isGoingToStartPosition || !navController->isMoving) WalkTo(huntingStartPosition, 0);
  isGoingToStartPosition = true;
}

Hunting::Target Hunting::GetHuntingTarget() {
  const bool huntsForQuest = questTargetID >= 1;
  Target found =
      huntsForQuest ? WorldMap_FieldManager::instance->monsterMgr->GetQuestMonster(questTargetID) : nullptr;
  if (const Target picked = controller->pickingTarget; !found && picked) {
    if (picked->Shown()) return picked;
    controller->ClearPickingTarget();
  }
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
  if (!Prey() || !area || DistanceTo(Prey()->Position()) > area->GetTargetDetectAreaRadius())
    return GetHuntingTarget();
  return controller->target_transform = Prey();
}

void Hunting::UpdateTargetList() const {
  if (controller->targetDetectArea) controller->targetDetectArea->SetPlayerKillModeEnable(false);
}

float Hunting::WeaponRadius() const {
  return controller->weaponArea ? controller->weaponArea->GetTargetDetectAreaRadius() : 0;
}

// Returns true if the hero has to walk to his target. A unit that the player has picked becomes the target
// first.
bool Hunting::NeedApproachToTargetHunting() {
  if (const Target picked = controller->pickingTarget; picked && picked != Prey()) {
    if (!picked->Shown()) {
      controller->pickingTarget = Prey();
      return true;
    }
    Prey() = picked;
  }
  if (!Prey()->Shown()) {
    controller->ClearPickingTarget();
    LogMgr::Log(LogEnum::Default, "Deactive Monster. Find New Target Monster");
    return false;
  }
  if (!controller->IsInWeaponArea(Prey())) return true;
  if (navController->isMoving) StopWalking();
  return false;
}

// Returns true if the hero has to go back to where he began. That place moves along while he follows a picked
// unit or fights in the free battle, or he would turn back before he reaches a distant target. Among bosses,
// he goes back as soon as he knows of none, because he may see another one from there.
bool Hunting::NeedApproachToAutoHuntingStartPosition() {
  if (controller->pickingTarget || IsFreeBattle()) huntingStartPosition = controller->Object().Position();
  const bool isAmongBosses = IsFieldOfBosses();
  if (isAmongBosses && AnyMonster(excluded)) {
    if (std::exchange(isGoingToStartPosition, false)) StopWalking();
    return false;
  }
  if (IsHeldUp()) {
    if (std::exchange(isGoingToStartPosition, false)) StopWalking();
    const bool isFighting = Prey() && controller->IsInWeaponArea(Prey()) &&
                            !WorldMap_FieldManager::instance->CannotBeAttacked(Prey());
    if (!isFighting) Prey() = attacker; // a fighting hero keeps his target, even if another monster hits him
    return false;
  }
  if (isGoingToStartPosition) return true;
  const float leash = isAmongBosses ? 2 * homeRadius : Leash(*controller, WeaponRadius());
  return huntingStartPosition != Vec3(0) && DistanceTo(huntingStartPosition) > leash;
}

void Hunting::NormalAttack() {
  if (!Prey() || NeedApproachToTargetHunting() || !Prey()) return;
  Attack(controller->HeroClass() == E_CHARACTER::BOW);
}

void Hunting::Attack(bool fromAfar) const {
  WorldMap_PC_Controller& hero = *controller;
  if (hero.underWay.Is(Attack::Skill, Attack::Grab, Attack::Charge) || hero.isCounterGuard) return;
  if (!MayCancel(hero.GetState(), E_PC_State::ATTACK)) return;
  const bool mayGrab = GameOption::instance && GameOption::instance->isBattleCatch;
  if (mayGrab && hero.GrabStunnedMonster(fromAfar ? archersGrabReach : monstersGrabReach)) return;
  if (hero.GetState() == E_PC_State::BACKHOLD) return;
  fromAfar ? hero.pcState->BtnLongAttack() : hero.pcState->BtnAttack();
  hero.SetBattleState(true);
}

void Hunting::SkillAttack() {
  WorldMap_PC_Controller& hero = *controller;
  if (!IsSkill(huntingBehavior) || !Prey() || NeedApproachToTargetHunting() || !Prey()) return;
  if (hero.underWay.Is(Attack::Grab, Attack::Skill) || hero.isCounterGuard) return;
  const int index = static_cast<int>(huntingBehavior) - static_cast<int>(E_AutoHuntingBehavior::SKILLA);
  const std::int32_t skillID = hero.unitData->GetUserSkillID(index);
  if (skillID == 0 || Cools(ButtonOfSlot(index)) || !MayCancel(hero.GetState(), slotStates[index])) return;
  hero.pcState->allSkill->SendSkillPacket(skillID);
  hero.SetBattleState(true);
}
