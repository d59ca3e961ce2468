/*
 * Sets up a combat unit and then keeps its health, stamina, mana and speeds. For stages,
 * Initialize is the entry: TakeStatus finds or creates the status first, and health and speeds are
 * derived from it afterwards. Later changes cap a value at its maximum and, for a hero, reach the
 * HUD by a direct call or a posted event. UpdateUnitSpeed combines base speeds, status bonuses and
 * the present slow, and has to run again after one of these or the dash button changes.
 */
#include "combat/units/unit_data.h"

#include "combat/heroes/online_hero.h"
#include "combat/heroes/pc_skill.h"
#include "combat/heroes/pc_state.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/team/pc_ai.h"
#include "combat/team/soul_manager.h"
#include "hud/in_game_events.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "hud/ui_user_info.h"
#include "player/account/played_stage.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

COMPONENT(UnitMagnification);
COMPONENT(UnitData);

namespace {

// Lies one past the last skill slot (0 to 4), so it must not index the slot arrays.
constexpr int transformationGauge = 5;
constexpr std::int32_t dexterityStat = 102;

bool IsOtherPlayersHero(const SceneObject& unit) {
  const auto* hero = OnlineHero::Of(unit);
  return hero && !hero->isLocalPlayer;
}

} // namespace

void UnitMagnification::Describe(Kind<UnitMagnification>& kind) {
  kind.Member("attackSpeed", &UnitMagnification::attackSpeed);
  kind.Member("moveSpeed", &UnitMagnification::moveSpeed);
}

void UnitData::Describe(Kind<UnitData>& kind) {
  kind.Member("unitType", &UnitData::unitType);
  kind.Member("targetTag", &UnitData::targetTag);
  kind.Member("maxSp", &UnitData::maxSp);
  kind.Member("maxMp", &UnitData::maxMp);
  kind.Member("chargeAttackTime", &UnitData::chargeAttackTime);
  kind.Member("rotationSpeed", &UnitData::rotationSpeed);
  kind.Member("walkAccel", &UnitData::walkAccel);
  kind.Member("battleDashSpeed", &UnitData::battleDashSpeed);
  kind.Member("battleAccel", &UnitData::battleAccel);
  kind.Member("dashDis_MIN", &UnitData::dashDis_MIN);
  kind.Member("dashDis_MAX", &UnitData::dashDis_MAX);
  kind.Member("dash_max_time", &UnitData::dash_max_time);
  kind.Member("vehicle_height", &UnitData::vehicle_height);
  kind.Operation("RecoveryHP", &UnitData::RecoveryHP);
  kind.Operation("Revival", &UnitData::Revival);
  kind.Operation("PoisonProcess", &UnitData::PoisonProcess);
  kind.Operation("BleedingProcess", &UnitData::BleedingProcess);
  kind.Operation("ElectricProcess", &UnitData::ElectricProcess);
  kind.Operation("DotHealProcess", &UnitData::DotHealProcess);
  kind.Operation("SlowProcess", &UnitData::SlowProcess);
  kind.Operation("Atk_Dam_BuffProcess", &UnitData::Atk_Dam_BuffProcess);
  kind.Operation("ReturnSoulProcess", &UnitData::ReturnSoulProcess);
}

void UnitData::Initialize(std::int32_t unitIndex, int level, const std::string& nickName,
                          const TableDataStageMonsters* status, std::shared_ptr<StatusData> statusData_) {
  if (const auto hero = HeroController(); hero && IsHero() && CharacterManager::instance) {
    if (!hero->isEnemy) CharacterManager::instance->RegistLogData(unitIndex);
    if (hero->isEnemy && PlayedStage::type == E_StageEventType::PVE)
      CharacterManager::instance->RegistEnemyLogData(unitIndex);
  }
  ClearSkillCoolTimeData();
  SetSkillEffectParentRoot();
  // Must precede the lines below: it leaves statusData non-null for the next one and sets unitId,
  // which the table lookups use.
  TakeStatus(unitIndex, level, nickName, status, std::move(statusData_));
  hp = maxHp = static_cast<int>(statusData->DefaultHP());
  demonformGauge_amount = 0;
  if (UI_Shinmu::instance && IsPlayersHero())
    UI_Shinmu::instance->AccumMaxGauge(FindSpecialSkillMaxValue(transformationGauge));

  if (IsHero()) InitializeHero(unitIndex, nickName);
  if (unitType == UnitDataType::MONSTER) InitializeMonster(status);

  const auto* character = TableManager::instance->tableBaseCharacter.GetData(unitId);
  if (const auto speeds = Object().Get<UnitMagnification>(); speeds && character) {
    speeds->moveSpeed = character->base_move_speed;
    speeds->attackSpeed = character->base_attack_speed;
    specialActionID = character->specialActionID;
  }
  // Comes after the base speeds are stored, because it reads them from UnitMagnification.
  UpdateUnitSpeed();
  increaseDamage = 1;
}

// Units of other types than PLAYER get a new status of their own. A player takes the given status,
// else the team's entry under nickname plus index ("Wolf" and 101 give "Wolf101"), else the status
// already held, and at last an empty one, so statusData is never null afterwards.
void UnitData::TakeStatus(std::int32_t unitIndex, int level, const std::string& nickName,
                          const TableDataStageMonsters* row, std::shared_ptr<StatusData> given) {
  if (unitType != UnitDataType::PLAYER) {
    statusData = std::make_shared<StatusData>();
    // A nonzero status_index lets a row use the values of another entry: unit 40 with status_index
    // 7 activates entry 7, while unitId stays 40.
    statusData->Activate_Monster(row && row->status_index != 0 ? row->status_index : unitIndex, level,
                                 unitType);
    unitId = unitIndex;
    if (row) monster_type = row->monster_type;
    return;
  }
  if (!given && !nickName.empty())
    given = TeamStatuses::instance().GetTeamCharacterStatusData(nickName + std::to_string(unitIndex));
  if (given) statusData = std::move(given);
  if (!statusData) {
    LogError("The hero {} has no status", unitIndex);
    statusData = std::make_shared<StatusData>();
  }
  unitId = statusData->unitID;
}

// Shares the hero's status object instead of copying it. The points start at the hero's maxima,
// not at his present values: with 200 of 900 health he transforms with 900. The calculated speeds
// change only at the next UpdateUnitSpeed.
void UnitData::SetShinmu(const UnitData& data, float addDamage, float attackSpeed, float moveSpeed) {
  statusData = data.statusData;
  hp = maxHp = data.maxHp;
  mp = maxMp = data.maxMp;
  sp = maxSp = data.maxSp;
  if (const auto speeds = Object().Get<UnitMagnification>()) {
    speeds->attackSpeed = attackSpeed;
    speeds->moveSpeed = moveSpeed;
  }
  increaseDamage = addDamage;
}

Ref<PlayerUnitController2> UnitData::HeroController() const {
  return Object().Get<PlayerUnitController2>();
}

bool UnitData::IsPlayersHero() const {
  const auto hero = HeroController();
  return unitType == UnitDataType::PLAYER && hero && !hero->isAutoChar;
}

std::string UnitData::unitName() const {
  return statusData ? statusData->unitName : "";
}

std::int32_t UnitData::attribute() const {
  return statusData ? statusData->attribute : 0;
}

const DropOrbInfo* UnitData::DropOrbInfo() const {
  return statusData ? statusData->GetOrbInfo() : nullptr;
}

void UnitData::SetUnitHP(int hp_, int maxHp_) {
  hp = hp_;
  maxHp = maxHp_;
}

void UnitData::SetUnitRechargeShieldHP(int shieldHp, int shieldMaxHp) {
  rechargeShieldHp = shieldHp;
  rechargeShieldMaxHp = shieldMaxHp;
}

// The casts prevent integer division: 50 of 200 gives 0.25, not 0. A maximum of 0 gives 0 instead
// of a division by zero.
float UnitData::GetHPUIGage() const {
  return maxHp > 0 ? static_cast<float>(hp) / static_cast<float>(maxHp) : 0;
}

void UnitData::RecoveryHP() {
  hp = maxHp;
  if (unitType == UnitDataType::PLAYER && UI_UserInfo::instance)
    UI_UserInfo::instance->SetHp(hp, maxHp, false);
}

void UnitData::Revival() {
  hp = maxHp;
  sp = maxSp;
  mp = maxMp;
  if (unitType == UnitDataType::PLAYER) AnnounceHeroHP();
}

void UnitData::Revival_World() {
  hp = maxHp;
  if (UI_UserInfo::instance) UI_UserInfo::instance->SetHp(hp, maxHp, false);
  PostInGameEvent(InGameEvent::SetUserInfoHP).param = Ref<SceneObject>(Object());
}

// Posts nothing for non-heroes and hidden heroes. An automatically played hero is reported only in
// story stages, with an event of his own that keeps his health apart from the main hero's.
void UnitData::AnnounceHeroHP() const {
  const auto hero = HeroController();
  if (!hero || !Object().Shown() || (hero->isAutoChar && !PlayedStage::IsStory())) return;
  const auto event = hero->isAutoChar ? InGameEvent::SetUserInfoHP_Sub : InGameEvent::SetUserInfoHP;
  PostInGameEvent(event).param = Ref<SceneObject>(Object());
}

void UnitData::UpdateRecovery(int state, bool isBtnPress) {
  const auto doing = static_cast<E_PC_State>(state);
  if (doing == E_PC_State::IDLE || (doing == E_PC_State::MOVE && !isBtnPress)) RecoverySP();
}

void UnitData::RecoverySP() {
  constexpr float perSecond = 300;
  // The cast drops the fraction in each frame: at a delta of 0.016, the 4.8 points become 4.
  sp = AddPoint(sp, maxSp, static_cast<int>(perSecond * Time().delta));
  if (unitType == UnitDataType::PLAYER && UI_UserInfo::instance) UI_UserInfo::instance->SetSp(sp, maxSp);
}

float UnitData::GetConsumeSp(E_PC_State state) {
  using enum E_PC_State;
  // The amounts scaled by delta are rates per second: GUARD needs 2 in a frame of 0.02 seconds,
  // while ATTACK needs 100 at once.
  switch (state) {
    case MOVE:
    case GUARD:
      return 100 * Time().delta;
    case CHARGE_ATTACK:
      return 300 * Time().delta;
    case ATTACK:
      return 100;
    case ROLL:
      return 150;
    case JUMP:
      return 200;
    case SWAP:
    case BACKHOLD:
      return 300;
    default:
      return 0;
  }
}

int UnitData::GetConsumeMp(E_PC_SKILL state) {
  switch (state) {
    case E_PC_SKILL::SKILL_RAIN:
      return 500;
    case E_PC_SKILL::SKILL_TURRET:
      return 300;
    case E_PC_SKILL::SKILL_TYPHOONSHOT:
      return 200;
    case E_PC_SKILL::SKILL_SWING:
      return 100;
    default:
      return 0;
  }
}

// Mana equal to the cost is enough. With 250, SKILL_TYPHOONSHOT leaves 50, and a second one is
// refused without a change. Skills that GetConsumeMp doesn't list cost 0.
bool UnitData::MpAction(E_PC_SKILL state) {
  if (GetConsumeMp(state) > mp) return false;
  mp -= GetConsumeMp(state);
  ShowMp();
  return true;
}

bool UnitData::MpAction_Skill(std::int32_t) {
  if (mp < 0) return false;
  ShowMp();
  return true;
}

void UnitData::ShowMp() const {
  if (unitType == UnitDataType::PLAYER && UI_UserInfo::instance) UI_UserInfo::instance->SetMp(mp, maxMp);
}

void UnitData::CatchOrb(OrbType type, int mount) {
  if (IsOtherPlayersHero(Object())) return;
  // An orb can't revive: at 0 health it adds nothing.
  if (type == OrbType::HP && hp > 0) AddHP(mount);
  if (type == OrbType::MP) mp = AddPoint(mp, maxMp, mount);
  if (type < OrbType::SHINMU || type > OrbType::SKILL_E) return;

  // Raises soul and skill charges by the status bonus and drops the fraction: 10 with a bonus of
  // 0.25 becomes 12. Health and mana were added above without it.
  if (statusData) mount += static_cast<int>(statusData->GetReturnSoul() * static_cast<float>(mount));
  if (type == OrbType::SHINMU) {
    demonformGauge_amount += mount;
    return SetSoul(static_cast<float>(mount));
  }
  // Needs SHINMU and SKILL_A to SKILL_E to be consecutive enumerators: SKILL_A gives slot 0 and
  // SKILL_E slot 4, the last one of the arrays.
  const int slot = static_cast<int>(type) - static_cast<int>(OrbType::SKILL_A);
  AccumSkillSpecialCharge(ButtonOfSlot(slot), mount, static_cast<float>(special_SkillMax[slot]));
}

void UnitData::SetSoul(float soulPower) {
  if (UI_Shinmu::instance) UI_Shinmu::instance->AccumCharge(soulPower);
}

void UnitData::UpdateUnitSpeed() {
  if (!statusData || !TableManager::instance) return;
  const auto speeds = Object().Get<UnitMagnification>();
  // 0 stands for no slow, so it must become 1 before the multiplication; otherwise an unslowed
  // unit would stand still.
  const float slow = m_unitstate_skill.IsSlowAttackValue != 0 ? m_unitstate_skill.IsSlowAttackValue : 1;
  // A base of 4, a bonus of 0.25 and a slow of 0.5 give 4 * 1.25 * 0.5 = 2.5, and then 3.75 for
  // the dash.
  walkSpeed = (speeds ? speeds->moveSpeed : 0) * (1 + statusData->GetMoveSpeed()) * slow;
  dashSpeed = walkSpeed * 1.5f;
  const auto hero = HeroController();
  // Only a hero with the button pressed dashes. The lower limit keeps a bonus below -1 from making
  // the speed negative.
  moveSpeed = std::max(hero && hero->isBtnPress ? dashSpeed : walkSpeed, 0.0f);

  const auto* character = TableManager::instance->tableBaseCharacter.GetData(unitId);
  const auto* dexterity = TableManager::instance->tableDataStatusPoint.GetData(unitId, dexterityStat);
  const float bonus = statusData->GetAttackSpeed();
  // The size test protects the read of target_value[1]. This branch takes the base speed from the
  // table, the other one takes it from UnitMagnification and ignores dexterity.
  if (character && dexterity && dexterity->target_value.size() > 1) {
    const float byDexterity = statusData->GetDexterity() * dexterity->target_value[1] * perTenThousand;
    attackSpeed = std::max(character->base_attack_speed * (1 + bonus + byDexterity), 0.0f) * slow;
  } else {
    attackSpeed = (speeds ? speeds->attackSpeed : 0) * (1 + bonus) * slow;
  }

  const auto brain = Object().Get<PC_AI>();
  if (unitType == UnitDataType::PLAYER && brain && brain->isPlayAI) brain->InitNevi();
}

// Null is an expected result: the getters below then answer 3 attacks, 1 combo step, a cool-time
// of 6 and the unit's own specialActionID.
const TableDataJobStep* UnitData::GetJobInfo(std::int32_t classID, int jobStep) {
  return TableManager::instance->tableDataJobStep.GetData(classID, jobStep);
}

int UnitData::GetNormalAttackMaxCount() const {
  const auto* job = GetJobInfo(unitId, jobStep);
  return job ? job->normalAttackCount : 3;
}

int UnitData::GetBTypeComboMaxCount() const {
  const auto* job = GetJobInfo(unitId, jobStep);
  return job ? job->chargeAttackCombo : 1;
}

float UnitData::GetChargeCoolTime() const {
  const auto* job = GetJobInfo(unitId, jobStep);
  return job ? job->ChargeCoolTime : 6;
}

std::int32_t UnitData::GetSpecialActionSkillID() const {
  const auto* job = GetJobInfo(unitId, jobStep);
  return job ? job->specialActionID : specialActionID;
}
