/*
 * Applies damage and healing to a hero, shows the numbers and handles his death. Damage goes to
 * unitData first; then Survives either keeps him alive or sets DIE and requests SingleDie, which
 * reports the death after a delay. SingleDie disables the controller, and that also marks the
 * death as reported.
 */
#include "combat/fight_director.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/units/hit_colliders.h"
#include "combat/units/unit_detect_area.h"
#include "core/helpers/log_mgr.h"
#include "core/pools/pool_manager.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/physics/agent.h"
#include "engine/physics/mover.h"
#include "hud/in_game_events.h"
#include "hud/ui_damage.h"
#include "player/account/played_stage.h"
#include "player/stats/status_data.h"

namespace {

using enum E_PoolObjectType;

constexpr double fallingTime = 2; // seconds in which the hero falls before his death is reported

} // namespace

void PlayHitVoice(E_CHARACTER heroClass) {
  using Group = SoundDefine::FX_GROUP;
  static const std::map<E_CHARACTER, std::string_view> voices{
      {E_CHARACTER::LONG_SWARD, Group::WARRIOR_HIT_VOICE},
      {E_CHARACTER::Macho, Group::MACHO_HIT_VOICE},
      {E_CHARACTER::BOW, Group::BOW_HIT_VOICE},
      {E_CHARACTER::SORCERER, Group::SORCERER_HIT_VOICE},
  };
  // Classes without an entry stay silent; at() would throw for them.
  if (voices.contains(heroClass)) SoundManager::PlayOneOf(voices.at(heroClass));
}

void PlayerUnitController2::UpdateUIDamage(int damage, bool guard) {
  ShowNumber({.value = damage, .pool = guard ? UI_GUARD : UI_DAMAGE, .isUser = !isEnemy},
             Object().Position());
}

bool PlayerUnitController2::UIRaceDamage(const std::vector<AttibuteDamage>& damages) {
  float sum = 0;
  for (const AttibuteDamage& extra : damages) {
    // A hidden hero shows no number but still takes the damage. Each number is cut to an integer
    // by itself, while the health loses the cut sum: 1.6 and 1.7 show as 1 and 1, but cost 3.
    if (Object().Shown()) StartRoutine(ShowRaceDamage(extra.ID, Truncate<int>(extra.Damage)));
    sum += extra.Damage;
  }
  if (sum > 0) unitData->HitDamage(Truncate<int>(sum));
  return Survives();
}

Routine PlayerUnitController2::ShowRaceDamage(int attribute, int damage) {
  co_await Seconds(raceNumberDelay);
  // The position is read after the wait, so the number appears where the hero is by then.
  ShowNumber({.value = damage, .pool = UI_Damage::KindOfRace(attribute, false)},
             Object().Position() + raceNumberOffset);
}

bool PlayerUnitController2::DotDamage(int, int damage, E_PoolObjectType poolType, E_DAMAGE_TPYE) {
  Hit();
  unitData->HitDamage(damage);
  ShowNumber({.value = damage, .pool = poolType}, targetMark->Position());
  unitData->AnnounceHeroHP();
  if (!Survives()) return false;
  // A frozen hero stays frozen until the time is over.
  if (stateMgr->state != E_PC_State::FREEZE) stateMgr->SetState(E_PC_State::HIT);
  return true;
}

bool PlayerUnitController2::Dodges(const Hit_Data& hit) const {
  // Only hits from a unit that isn't a hero can be dodged; for others CheckAvoid isn't even
  // called.
  return hit.unitData && !hit.unitData->IsHero() && unitData->CheckAvoid();
}

bool PlayerUnitController2::Survives() {
  if (unitData->hp > 0) return true;
  // IsDie is checked so that a hidden hero who has already fallen doesn't get back to 1 health
  // this way.
  const bool waits = !IsDie && !Object().Shown();
  if (waits || (stateMgr && stateMgr->state == E_PC_State::FLYWALK)) {
    // Poison also weakens a hero who is swapped out, but he can only fall on the field. A leap works once, so
    // a hero who died during it couldn't go on after his revival.
    unitData->hp = 1;
    unitData->AnnounceHeroHP();
    return true;
  }
  if (stateMgr) stateMgr->SetState(E_PC_State::DIE);
  CallLater("SingleDie", fallingTime);
  return false;
}

void PlayerUnitController2::SingleDie() {
  // Several hits may have requested this report. Skip it if the death is reported already, or the hero was
  // revived.
  const bool isRevived = unitData->hp > 0 && (!stateMgr || stateMgr->state != E_PC_State::DIE);
  if (!controller->Enabled() || isRevived) return;
  LogMgr::Log(LogEnum::Default, "PC_AbstractState Die, unitData.unitName : {}", unitData->unitName());
  PostInGameEvent(InGameEvent::PlayerDie).param = unitData;
  unitData->AllDelStateAttribute();
  controller->SetEnabled(false);

  const auto team = CharacterManager::instance;
  // The event above is posted for automatic heroes too; only the team's counts leave them out.
  if (isAutoChar || !team) return;
  if (!isEnemy) {
    team->SetDieCount(unitData->unitId);
  } else if (PlayedStage::type == E_StageEventType::PVE) {
    team->SetEnemyDieCount(unitData->unitId);
  }
}

void PlayerUnitController2::Die() {
  if (detectArea) detectArea->ClearTargets();
  if (throwHitArea) throwHitArea->SetEnabled(false);
  if (nav) nav->SetEnabled(false);
  // From now on BtnEventSwap refuses to swap, and Survives no longer spares the hero for being
  // hidden.
  IsDie = true;
}

void PlayerUnitController2::RegeinAddHp() {
  if (unitData->hp >= unitData->maxHp) return; // a healthy hero needs no effect of a heal
  const StatusData& status = *unitData->statusData;
  // The sum is cut once, so 2.5 and 0.6 heal 3 and not 2.
  AddHP(Truncate<int>(status.GetHP_RegenValue() + status.GetHP_RegenPercent()));
}

void PlayerUnitController2::Heal(int value, bool bySkill) {
  // Healing can't revive: a hero below 1 health or in DIE gets nothing.
  if (unitData->hp < 1 || (stateMgr && stateMgr->state == E_PC_State::DIE)) return;
  unitData->AddHP(value);
  if (stateMgr) stateMgr->StateAddHP(value, bySkill);
  unitData->AnnounceHeroHP();
  ReportArenaHP();
  if (bySkill) ShowNumber({.value = value, .pool = UI_SKILLHPUP}, targetMark->Position());
}

void PlayerUnitController2::ReportArenaHP() const {
  if (PlayedStage::type != E_StageEventType::PVE) return;
  ShowArenaHealth(unitData->unitId, isEnemy, unitData->hp, unitData->maxHp);
  // Only the death of an enemy hero names a killer, and only if an attacker is known; 0 stands for
  // none.
  if (!isEnemy || unitData->hp > 0 || lastAttacker == 0) return;
  // The event is filled in through the returned reference after it is posted.
  auto& kill = PostInGameEvent<PlayerKillerInfo>(InGameEvent::PlayerKiller);
  kill.killer_id = lastAttacker;
  kill.die_id = unitData->unitId;
}
