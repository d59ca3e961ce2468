// Shows hits on a hero: numbers, health, reactions, and his guard.
#include "combat/cameras/hero_camera.h"
#include "combat/skills/skill_info.h"
#include "combat/units/unit_target.h"
#include "core/events/notices.h"
#include "core/helpers/queues.h"
#include "core/pools/pool_manager.h"
#include "core/settings/game_option.h"
#include "engine/physics/agent.h"
#include "hud/ui_buttons.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/any_field_hero.h"
#include "world/hero/fighting/revenge.h"
#include "world/hero/world_hero.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

using enum E_PC_State;
using enum E_PoolObjectType;

// Reactions, by the knock type of the hit.
constexpr E_PC_State reactions[] = {HIT, KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR, PULLED};
// The scale shrinks the dodge button while a guard lasts. The turn speed is what KnockOut gives
// back to the agent at the end of its clip.
constexpr float guardButtonScale = 0.8f, usualTurnSpeed = 120;

// Warns the player at half and at a quarter of his health if a window hides the fight.
void WarnBehindWindow(int healthBefore, int health, int maxHealth) {
  // Counts full quarters of health, in 64 bits so that the product can't overflow, and with a
  // maximum of at least 1 against division by zero. Out of 1000, a fall from 600 to 450 goes from
  // 2 to 1 and warns, and one from 450 to 200 goes from 1 to 0 and warns again. From 800 to 600
  // there is no warning, as the count is capped at 2.
  const auto quarters = [maxHealth](int value) { return std::int64_t{4} * value / std::max(maxHealth, 1); };
  if (health > 0 && quarters(health) < std::min<std::int64_t>(quarters(healthBefore), 2) && IsAnythingOpen())
    ShowTooltipText("IDS_Hero_InDanger");
}

} // namespace

bool AnyFieldHero::IsKnocked() const {
  return GetState() == KNOCKDOWN || GetState() == KNOCKOUT || GetState() == KNOCKFLOATAIR;
}

// The player always sees effects on his own hero. For other heroes the option decides, and a value
// not listed here hides them.
bool AnyFieldHero::IsEffectVisible() const {
  if (isLocalPlayer || !GameOption::instance) return true;
  switch (GameOption::instance->GetEffectDrawType()) {
    case EffectDrawType::PARTY:
      return playerGroup == E_Player_Group::PARTY;
    case EffectDrawType::GUILD:
      return playerGroup == E_Player_Group::GUILD;
    case EffectDrawType::ALL:
      return true;
    default:
      return false;
  }
}

// Shows one hit per call, the oldest first; the rest stay in the queue.
void AnyFieldHero::HitEvent() {
  if (que_Hit.empty()) return;
  const WorldMap_HitInfo_Detail hit = TakeOldest(que_Hit);
  BaseHit(WorldMap_FieldManager::instance->GetPlayer(hit.attackerID), hit.damageType, hit.damage,
          static_cast<int>(hit.hp), hit.actionType, hit.newPos, hit.lst_ElementDamage);
}

// Order matters here: a guard may take the hit first, then come the numbers, then health, then the
// reaction. A hit on a shield leaves health alone but can still cause a reaction.
void AnyFieldHero::BaseHit(Ref<SceneObject> attacker, int damageType, int damage, int hp, int knockType,
                           const Vec3& destPos, Elements elementDamage, bool actionPass) {
  if (!Object().Shown()) return;
  if (IsEffectVisible()) ShowHitEffect(m_Hit10fSecond);
  if (hp > 0 || HasFlag(damageType, HpType::SHIELD)) OfferRevenge(attacker);
  UnitController::Hit();
  // True means that the guard has taken the hit. Its numbers are already on show as blocked, so
  // going on would show them twice.
  if (SpecialActionHit(attacker, damageType, damage, hp, elementDamage)) return;
  ShowHitNumbers(damageType, damage, elementDamage, false);

  if (!HasFlag(damageType, HpType::SHIELD)) {
    // Must come before SetHP, because it compares the old health in unitData with the new.
    if (isLocalPlayer) WarnBehindWindow(unitData->hp, hp, unitData->maxHp);
    // A hero who is already at 0 isn't brought back by a hit that still carries some health.
    if (unitData->hp > 0) unitData->SetHP(hp);
    if (isLocalPlayer) SetBattleState(true);
    lastAttacker = attacker;
    ShowHealth(true);
    ShowPvpUserInfo(attacker, damage, damageType, unitData->hp, nickName);
    if (hp < 1) return; // death comes with a message of its own
  }
  // The hero's own skill isn't interrupted by a reaction, and neither is an action for which the
  // caller passes actionPass.
  if (!underWay.Is(AttackUnderWay::Kind::Skill) && !actionPass) React(attacker, knockType, destPos);
  if (!isLocalPlayer) return;
  PlayHitSound();
  if (const auto camera = HasFlag(damageType, HpType::CRITICAL) ? HeroCamera::Current() : nullptr)
    camera->CriticalCamera();
}

void AnyFieldHero::React(Ref<SceneObject> attacker, int knockType, const Vec3& destPos) {
  // Type 2 gives KNOCKOUT. Type 0, a type past the table, or a hero who is already down gives a
  // plain HIT.
  const bool knocks = !IsKnocked() && knockType > 0 && knockType < std::ssize(reactions);
  const E_PC_State next = knocks ? reactions[knockType] : HIT;
  if (knocks && isCharge) pcState->StopCharging();
  if (next == PULLED) {
    // A pulled hero is put at his new place at once and keeps his queued states. The other knocks
    // drop the queue, so that old actions don't follow the fall.
    Object().SetPosition(AtOwnHeight(OnMap(destPos)));
  } else if (knocks) {
    que_State.clear();
    SetAttack_Long_Strike_Force();
  }
  if (next == KNOCKOUT) {
    // Stored for KnockOut, which moves the hero there during the clip. It must be set before the
    // state changes.
    knockOutPos = destPos;
    if (attacker) FaceOnGround(Object(), attacker->Position());
  }
  pcState->ChangeState(next);
}

// Slides the hero to `knockOutPos`, which he reaches half way through the clip.
void AnyFieldHero::KnockOut(const Vec3& startPos, const Vec3& /*endPos*/, float aniTime) {
  // Only x and z come from the stored position. The height is that of the start, and SlideOnMesh
  // determines the end from there.
  const Vec3 end = SlideOnMesh(startPos, Vec3(knockOutPos.x, startPos.y, knockOutPos.z));
  Object().SetPosition(Blend(startPos, end, 2 * aniTime));
  if (!nav) return;
  nav->SetEnabled(true);
  // The agent may not turn the hero while he slides; the usual speed returns when the clip is
  // over.
  nav->turnSpeed = aniTime >= 1 ? usualTurnSpeed : 0;
  // Makes the hero's present place the destination, so the agent doesn't walk on to an older one.
  ChangeNavMesh_DestPosition(Object().Position());
}

void AnyFieldHero::PlayHitSound() const {
  PlayHitVoice(HeroClass());
}

void AnyFieldHero::SetBattleState(bool on) {
  IsBattleState = on;
  battleStateTime = Time().time;
}

void AnyFieldHero::BattleStateMessage(int index) const {
  const char* key = index == 1 ? "IDS_PK_BattleIng_CantMove" : "IDS_PK_BattleIng_CantUse";
  CommonMethod::CreateEventOpenTooltip(index == 1 || index == 2 ? Text(key) : "");
}

void AnyFieldHero::ShowHealth(bool isAttack) const {
  if (isLocalPlayer && UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->SetHp(unitData->hp, unitData->maxHp, isAttack);
  ShowDungeonHP(!isLocalPlayer);
}

// Elemental damage gets numbers of its own, if there is any. The common number then shows the
// normal share from GetNormalDamage.
void AnyFieldHero::ShowHitNumbers(int damageType, int damage, Elements elementDamage, bool isBlock) {
  if (std::ranges::any_of(elementDamage, [](int value) { return value > 0; }))
    UIRaceDamageMMO(std::vector(elementDamage.begin(), elementDamage.end()));
  UpdateUIDamage_Temp(GetNormalDamage(damage, elementDamage), damageType, isBlock);
}

// A block outranks a critical hit, and a critical hit outranks immunity. With damage below 1 and
// no block, the number stays a plain one whatever the flags say.
void AnyFieldHero::UpdateUIDamage_Temp(int damage, int damageType, bool isBlock) const {
  if (!Object().Shown() || !IsEffectVisible()) return;
  Number number{.value = damage, .pool = UI_DAMAGE, .isUser = isLocalPlayer};
  if (isBlock) {
    number.pool = UI_GUARD;
  } else if (damage >= 1 && HasFlag(damageType, HpType::CRITICAL)) {
    number.pool = UI_CRITICALDAMAGE;
  } else if (damage >= 1) {
    number.immune = HasFlag(damageType, HpType::IMMUNE) || HasFlag(damageType, HpType::IMMUNE_DAMAGE);
  }
  ShowNumber(number, Object().Position());
}

void AnyFieldHero::ShowOverhead(int value, E_PoolObjectType pool) const {
  if (IsEffectVisible())
    ShowNumber({value, pool}, damageUITransform ? damageUITransform->Position() : Object().Position());
}

// Subtracts the damage here, whereas BaseHit takes over the health that came with the hit. When
// the local player falls to 0, the health display isn't updated from here.
bool AnyFieldHero::DotDamage(int hpType, int damage, E_PoolObjectType type, E_DAMAGE_TPYE) {
  UnitController::Hit();
  if (HpType{hpType} != HpType::SHIELD) {
    unitData->HitDamage(damage);
    if (!isLocalPlayer || unitData->hp > 0) ShowHealth(true);
  }
  ShowOverhead(damage, type);
  return true;
}

void AnyFieldHero::Heal(int healValue) {
  unitData->AddHP(healValue);
  ShowHealth(false);
  // Comes after AddHP, so the party gets the health after healing.
  ThisHero().Of<Party>().NoteHealth(objectID, unitData->hp, unitData->maxHp);
  ShowOverhead(healValue, UI_SKILLHPUP);
}

// Returns true if the guard has taken the hit. FightBack runs in either case. A counter guard
// answers the attacker but doesn't stop the hit, so BaseHit goes on.
bool AnyFieldHero::SpecialActionHit(Ref<SceneObject> attacker, int damageType, int damage, int hp,
                                    Elements elementDamage) {
  FightBack(attacker);
  if (!isGuard) {
    if (isCounterGuard) pcState->allSkill->CounterAttackHit(attacker);
    return false;
  }
  ShowHitNumbers(damageType, damage, elementDamage, true);
  if (!HasFlag(damageType, HpType::SHIELD) && isLocalPlayer && unitData->hp > 0 && UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->SetHp(hp, unitData->maxHp, true);
  pcState->GuardHitEffect(guardTime);
  // StartGuard counts the time down at the start of each second, so it is already 0 during the
  // last one. A hit in that second ends the guard at once.
  if (guardTime <= 0) SetSpecialActionGuardEnd();
  return true;
}

void AnyFieldHero::SetSpecialActionRoll(const vector2& pos, const vector2& /*newPos*/, const vector2& dir) {
  pcState->ChangeState(ActionRecord(ROLL, AtOwnHeight(pos), {dir.x, dir.z}));
}

// Serves other players' heroes only and works as a switch: a hero in ROLL goes back to IDLE, any
// other starts the roll.
void AnyFieldHero::SetSpecialActionGuard(const Vec3& pos, Vec2 dir) {
  if (isLocalPlayer) return;
  GetState() == ROLL ? pcState->ChangeState(IDLE) : pcState->ChangeState(ActionRecord(ROLL, pos, dir));
}

// Without a table row there is no guard at all. A lifetime of 3 sets guardTime to 2 at once, then
// to 1 and 0 after a second each, and the guard ends after the third second.
Routine AnyFieldHero::StartGuard() {
  const TableDataSkillLevelUp* row = SkillLevelRow(unitData->specialActionID, 1);
  if (!row) co_return;
  // Each run remembers its own number. Without it, an older routine would count down the time of a
  // newer guard and end it too early.
  const int guard = ++guardsBegun;
  isGuard = true;
  guardTime = static_cast<float>(row->status_lifeTime);
  if (isLocalPlayer && UI_Buttons::instance)
    UI_Buttons::instance->SetButtonScale(E_BUTTONS::DODGE, Vec3(guardButtonScale), false);
  while (guardTime > 0) {
    guardTime -= 1;
    co_await Seconds(1);
    if (guard != guardsBegun) co_return; // a new guard has begun, with a routine of its own
  }
  SetSpecialActionGuardEnd();
}

// Reached both from StartGuard when the time is up and from a hit in the last second. The state
// changes only if the hero is still in ROLL, so another action isn't cut short.
void AnyFieldHero::SetSpecialActionGuardEnd() {
  isGuard = false;
  guardTime = 0;
  if (isLocalPlayer && UI_Buttons::instance)
    UI_Buttons::instance->SetButtonScale(E_BUTTONS::DODGE, Vec3(1), true);
  if (GetState() == ROLL) pcState->ChangeState(IDLE);
}
