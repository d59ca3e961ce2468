// Messages about what a monster does. They become requests to its states, buffs and windows.
#include "combat/skills/skill_object.h"
#include "combat/units/unit_target.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/text_parts.h"
#include "engine/base/unicode.h"
#include "player/stats/battle_attribute.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/stage_popups.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/dungeon/raid_rules.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_world_map_field_drop.h"

using enum E_MonsterState;

namespace {

constexpr std::int32_t scatteredSkill = 10045; // each of its marks on the ground has a random direction

// Fills a request for a state from the monster's present position. `to` has no height, so the
// destination gets the monster's own.
WorldMap_MonsterState Order(const WorldMap_Monster_Controller& monster, E_MonsterState state, vector2 to,
                            std::int32_t skillID = 0) {
  WorldMap_MonsterState record;
  record.nextState = state;
  record.curPos = monster.Object().Position();
  record.destnation = {to.x, record.curPos.y, to.z};
  record.skillID = skillID;
  return record;
}

void Turn(SceneObject& monster, vector2 direction) {
  TurnAlong(monster, {direction.x, direction.z});
}

// Common end of both `SetAttack_New` overloads. A monster that can't attack at this moment drops
// the attack without a message.
void BeginAttack(WorldMap_Monster_Controller& monster, const CSPACKET_ATTACK& attack,
                 const TableDataSkillInfo& skill) {
  if (!monster.PossibleAttackState()) return;
  // The enum is one ahead of the table: a `rangeType` of 0 becomes the attack type with value 1.
  // This and `attackSkillID` are set before `ChangeState`, so the new state finds them in place.
  monster.battleAttribute->attackType = static_cast<E_Monster_Attack_Type>(skill.rangeType + 1);
  monster.attackSkillID = attack.skillID;
  monster.state->ChangeState(
      Order(monster, WorldMap_MonsterManager::GetNextMonsterState(skill), attack.newPos, attack.skillID));
}

bool IsNormalAttack(std::int32_t skillID) {
  return SkillIsOfType(skillID, "normal_attack") || SkillIsOfType(skillID, "normal_attack_straight");
}

// The effects of a skill: one marks the ground that it will hit, the other shows the hit.
constexpr std::size_t markEffect = 1, strikeEffect = 2;

// Shows that effect of the skill on the ground, if it has one.
void ShowOnGround(std::int32_t skillID, std::size_t index, vector2 place, bool isScattered = false) {
  // `index` is `markEffect` or `strikeEffect`. The row is null for a skill without that effect,
  // and then nothing is shown.
  const auto* row = SkillEffectRow(skillID, index);
  const Vec3 point = GlobalUtil::GetWorldPosition(place.x, place.z);
  // A point of exactly zero is taken to mean that no ground was found there.
  if (!row || point == Vec3(0)) return;
  Vec3 turn = row->rotation;
  // Only the turn around the vertical axis is random; the other two angles stay as the row has
  // them.
  if (isScattered) turn.y = static_cast<float>(Random(0, 360));
  const auto effect =
      EffectManager::instance->Fetch(SkillEffectName(skillID, index), point, FromEuler(turn), true);
  if (effect) SizeGroundMark(*effect, skillID);
}

} // namespace

// Turns a move message into CHASE, unless the current state forbids it. The order of the checks
// matters, because each one answers the message in its own way.
void WorldMap_MonsterManager::MonsterMove(const CSPACKET_MONMOVE& move) {
  const Monster monster = GetMonsterController(move.objectID);
  if (!monster) return;
  // A hidden monster needs no walk. It is put at the destination straight away, and its state
  // stays untouched.
  if (SceneObject& hidden = monster->Object(); !hidden.Active())
    return hidden.SetPosition(GlobalUtil::GetWorldPosition(move.dest.x, hidden.Position().y, move.dest.z));
  const E_MonsterState now = monster->state->curState;
  if (now == DIE || now == STUN) return;
  // A monster that can't attack now, or is in a normal attack, goes to IDLE. The destination in
  // this message is dropped.
  if (!monster->PossibleAttackState() || now == BATTLE_ATTACK) return monster->state->ChangeState(IDLE);
  if (IsSkillState(now))
    return LogMgr::LogWarning(LogEnum::Default, "Monster {} can't move while it uses a skill", move.objectID);
  WorldMap_MonsterState record = Order(*monster, CHASE, move.dest);
  // `Order` has filled in where the monster stands here. The start that the message gives replaces
  // it, except for the height.
  record.curPos = {move.pos.x, record.curPos.y, move.pos.z};
  record.moveType = move.moveType;
  monster->state->ChangeState(record);
  FaceOnGround(monster->Object(), record.destnation);
}

// Turns the attacker to the direction of its skill. Traps keep the direction they were placed in.
void WorldMap_MonsterManager::SetMonsterTransform(const Receive_SkillAttack& attack) {
  const Monster monster = GetMonsterController(attack.info.objectID);
  if (monster && monster->monsterType != e_MonsterType::TRAP) Turn(monster->Object(), attack.info.dir);
}

// Works on the plain object and not on its controller, so there is no check for traps as in the
// other overload.
void WorldMap_MonsterManager::SetMonsterTransform(const Receive_SkillException& attack) {
  if (const Node monster = GetMonster(attack.info.objectID)) Turn(*monster, attack.info.dir);
}

// Needs both the monster and the skill's row, and logs which one is missing. `BeginAttack` then
// picks the state with `GetNextMonsterState`.
void WorldMap_MonsterManager::SetAttack_New(const Receive_SkillAttack& attack) {
  const Monster monster = GetMonsterController(attack.info.objectID);
  if (!monster)
    return LogMgr::LogWarning(
        LogEnum::Default, "[WorldMap_MonsterManager : SetAttack_New] Owner Monster Nothing. ObjectID = {0}",
        attack.info.objectID);
  const auto* skill = SkillRow(attack.info.skillID);
  if (!skill)
    return LogMgr::LogError(LogEnum::Default, "Table Data Is Null. Table Name : BaseInfo_Skill. ID = {0}",
                            attack.info.skillID);
  // A trap has its own way to attack and gets the whole message. It shows no mark here and doesn't
  // pass through `BeginAttack`.
  if (monster->monsterType == e_MonsterType::TRAP) return monster->TrapAttackStart(attack);
  // Shown before `BeginAttack`, so the ground is marked even if the monster's state then refuses
  // the attack.
  ShowOnGround(skill->reference_id, markEffect, attack.info.pos);
  BeginAttack(*monster, attack.info, *skill);
}

// Shows no mark on the ground. For this message, `SetSkill_Event` draws them, one for each place
// in its list.
void WorldMap_MonsterManager::SetAttack_New(const Receive_SkillException& attack) {
  const Monster monster = GetMonsterController(attack.info.objectID);
  if (!monster)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_MonsterManager : SetAttack_New] Owner Monster Nothing");
  if (const auto* skill = SkillRow(attack.info.skillID)) BeginAttack(*monster, attack.info, *skill);
}

// Chooses the state that plays a skill. The first rule that fits wins: the id, then a normal
// attack, a charge, the range, and last the list of large skills. A `boom_rush` with a `rangeType`
// of 1 is therefore a BATTLE_LONG_SKILL; with 0 it is an EXPANSION_SKILL_1.
E_MonsterState WorldMap_MonsterManager::GetNextMonsterState(const TableDataSkillInfo& skill) {
  // These ids go before the rules on type and range below. The map is built once, at the first
  // call.
  static const std::map<std::int32_t, E_MonsterState> byId{{10099, EXPANSION_SKILL_1},
                                                           {10133, BATTLE_LONG_SKILL},
                                                           {10136, BATTLE_SHORT_SKILL},
                                                           {10137, BATTLE_LONG_SKILL},
                                                           {10138, EXPANSION_SKILL_1}};
  // The names are compared with a type in lower case, so an entry with a capital letter would
  // never match.
  constexpr std::array<std::string_view, 5> largeSkills{"monster_targetaoe_chase", "monster_aoe_straightline",
                                                        "monster_back_jump", "boom_rush", "three_projectile"};
  if (const auto found = byId.find(skill.reference_id); found != byId.end()) return found->second;
  const std::string type = LowerCase(skill.type);
  if (type == "normal_attack" || type == "normal_attack_straight") return BATTLE_ATTACK;
  if (type == "monster_charge_straight") return EXPANSION_SKILL_1;
  if (skill.rangeType == 1) return BATTLE_LONG_SKILL;
  return std::ranges::count(largeSkills, type) > 0 ? EXPANSION_SKILL_1 : BATTLE_SHORT_SKILL;
}

// Starts a shot by a monster. A skill, a hold, a knock or death goes before it: the shot is logged
// and dropped, not kept for later.
void WorldMap_MonsterManager::SetArrowAttack(const Receive_Archer_NormalAttack& attack) {
  const Monster monster = GetMonsterController(attack.info.objectID);
  if (!monster) return LogMgr::Log(LogEnum::Default, "SKILL PASS NUMBER 0");
  const E_MonsterState now = monster->state->curState;
  if (IsSkillState(now))
    return LogMgr::Log(LogEnum::Default, "SKILL PASS NUMBER 1. Current State = {0}", NameOf(now));
  if (now == BACKHOLD || now == KNOCKOUT || now == KNOCKDOWN || now == KNOCKFLOATAIR || now == DIE)
    return LogMgr::Log(LogEnum::Default, "SKILL PASS NUMBER 2. Current State = {0}", NameOf(now));
  monster->battleAttribute->attackType = E_Monster_Attack_Type::Long;
  // The attack starts before the target is looked up. If that player isn't found, the monster
  // still shoots but doesn't turn.
  monster->state->ChangeState(Order(*monster, BATTLE_ATTACK, attack.info.curPos, attack.info.skillID));
  const Node target = WorldMap_FieldManager::instance->GetPlayer(attack.info.targetID);
  if (!target) return LogMgr::LogWarning(LogEnum::Default, "Not Found Target Player");
  monster->LookAttackTarget(*target);
}

// Doesn't apply the hits. The monster gets the shared message, which stays alive for as long as it
// holds on to it.
void WorldMap_MonsterManager::SetHitPlayers(const std::shared_ptr<Receive_Archer_NormalAttack>& attack) {
  if (const Monster monster = GetMonsterController(attack->info.objectID))
    monster->SetNormalArrowStrike(attack);
}

// Routes the moment when a skill lands: traps have their own method, normal attacks go to
// `AttackStrike`, all other skills to `SkillStrike`.
void WorldMap_MonsterManager::SetSkillHit(const std::shared_ptr<Receive_SkillStrike>& strike) {
  const Monster monster = GetMonsterController(strike->attackerID);
  if (!monster) return;
  if (monster->monsterType == e_MonsterType::TRAP) return monster->TrapAttack(strike);
  IsNormalAttack(strike->skillID) ? monster->AttackStrike(*strike) : monster->SkillStrike(*strike);
}

// Marks each place that the skill will hit. The monster must exist, though the marks don't use its
// position.
void WorldMap_MonsterManager::SetSkill_Event(const Receive_SkillException& attack) {
  // A refusal is only logged; it doesn't stop the marks below.
  if (attack.result != 0)
    LogMgr::LogWarning(LogEnum::Default, "The server has refused a monster's skill: {}", attack.result);
  const std::int32_t skillID = attack.info.skillID;
  if (!GetMonsterController(attack.info.objectID)) return;
  // No setting hides these marks, because they warn the player.
  for (const vector2 place : attack.poslist)
    ShowOnGround(skillID, markEffect, place, skillID == scatteredSkill);
}

void WorldMap_MonsterManager::SetSkill_Event(const Receive_Skill_AOE_Struck& strike) {
  const Monster monster = GetMonsterController(strike.attackerID);
  // Unlike the marks of the other overload, the strike is shown only if the monster's effects are
  // visible.
  if (!monster || !monster->IsEffectVisible()) return;
  // A skill without an effect for the strike shows its mark again instead.
  const bool hasStrike = SkillEffectRow(strike.skillID, strikeEffect) != nullptr;
  ShowOnGround(strike.skillID, hasStrike ? strikeEffect : markEffect, strike.strikePos);
}

void WorldMap_MonsterManager::SetAbility(const CSPACKET_OBJ_ABILITY& ability) {
  const Monster monster = GetMonsterController(ability.objectID);
  if (!monster) return;
  monster->m_WalkSpeed = ability.moveSpeed;
  monster->animSpeed_attack = ability.attackSpeed;
  // Must follow the assignment of `m_WalkSpeed`, so that the state works from the new speed.
  monster->state->UpdateWalkSpeed();
}

// Sets health or shield to the given values, without a reaction or death. `hpType` is compared as
// a whole, so a combination of flags matches neither branch and changes nothing.
void WorldMap_MonsterManager::HPChange(std::uint32_t objectID, std::uint8_t hpType, int hp, int maxHp) {
  const Monster monster = GetMonsterController(objectID);
  if (!monster) return;
  if (static_cast<HpType>(hpType) == HpType::HEALTH) {
    monster->unitData->SetUnitHP(hp, maxHp);
    // The plate and the bar may not exist at this moment, so each is checked by itself. `unitData`
    // is updated in any case.
    if (const auto plates = GlobalUtil::GetNickNameManager()) plates->UdpateRecoveryHP(objectID, hp, maxHp);
    if (const auto bar = UI_MonsterInfo_MMO::instance) // ignored if the bar shows another monster
      bar->SetHp(hp, hp, maxHp, monster->monsterClass, objectID, true, false);
  } else if (static_cast<HpType>(hpType) == HpType::SHIELD) {
    monster->unitData->SetUnitRechargeShieldHP(hp, maxHp);
    // Announces a shield that has something left, and only for a raid boss. A shield that drops to
    // zero is stored without a message.
    if (hp >= 1 && IsBossMonster(objectID) == TABLE_CLASS_RAID_BOSS) ShowShield(*monster);
  }
}

void WorldMap_MonsterManager::ShowShield(WorldMap_Monster_Controller& boss) const {
  SayInRaid(&TableDataWorld_BossRaidLocalize::shield_enable_msg);
  boss.SetBuffEffect(EffectType::RAID_BOSS_SHIELD);
  boss.ShowShieldGauge();
  if (UI_DungeonManager::instance) UI_DungeonManager::instance->SwitchShieldGauge();
}

// Refills to the maximum that `unitData` already knows. Health goes through `HPChange`, so that
// the plate and the bar follow; the shield is only stored.
void WorldMap_MonsterManager::HPChange_Max(std::uint32_t objectID, std::uint8_t hpType) {
  const Monster monster = GetMonsterController(objectID);
  if (!monster) return;
  UnitData& data = *monster->unitData;
  if (static_cast<HpType>(hpType) == HpType::SHIELD)
    data.SetCurrentRechargeShieldHP(data.rechargeShieldMaxHp);
  if (static_cast<HpType>(hpType) == HpType::HEALTH) HPChange(objectID, hpType, data.maxHp, data.maxHp);
}

// Only guardians react. ACTIVE ends their hold and tells the raid, INACTIVE puts them back into
// it, and other states are ignored.
void WorldMap_MonsterManager::ReceiveGardianState(const Receive_SectorStateChange& change) {
  const Monster monster = GetMonsterController(change.objectID);
  if (!monster || monster->monsterType != e_MonsterType::GUARDIAN) return;
  if (change.stateNew == E_ObjectState::ACTIVE) {
    monster->state->ChangeState(HOLD_END);
    SayInRaid(&TableDataWorld_BossRaidLocalize::awake_guardian);
  }
  if (change.stateNew != E_ObjectState::INACTIVE) return;
  // HOLD_START is entered from IDLE, whatever the guardian was doing before.
  monster->state->ChangeState(IDLE);
  monster->state->ChangeState(HOLD_START);
}

void WorldMap_MonsterManager::ClearAllPacket(std::uint32_t objectID) {
  if (const Monster monster = GetMonsterController(objectID)) monster->ClearAllPacket();
}

// A dying monster takes no new buffs. `EndBuff` and `BuffStrike` have no such check, so buffs it
// already has can still tick and end.
void WorldMap_MonsterManager::ApplyBuff(const CSPACKET_BUFFINFO& buff) {
  const Monster monster = GetMonsterController(buff.objectID);
  if (monster && !monster->IsDie) monster->buffState->AddBuff(buff, true);
}

void WorldMap_MonsterManager::EndBuff(const CSPACKET_BUFFENDINFO& end) {
  if (const Monster monster = GetMonsterController(end.objectID)) monster->buffState->EndBuff(end);
}

void WorldMap_MonsterManager::BuffStrike(const Receive_UserBuffStruck& tick) {
  if (const Monster monster = GetMonsterController(tick.buffStruck.objectID))
    monster->buffState->BuffStrike(tick.buffStruck);
}

// Starts the death that the server reports. `ReceiveDie` comes last, after the effect and the
// guide have used the monster's data.
void WorldMap_MonsterManager::DieMonster(WorldMap_SM_Protocol, std::uint32_t objectID) {
  const Monster monster = GetMonsterController(objectID);
  if (!monster) return;
  // Comes before the check below, so even a repeated message leaves the health shown as empty.
  monster->ShowNoHp();
  // The death has been received already. Going on would show the boss's effect twice and call
  // `ReceiveDie` again.
  if (monster->receiveDie)
    return LogMgr::Log(
        LogEnum::Default,
        "[Packet DieMonster]] DieMonster() Func In - receiveDie = true / stateCur = {0} / HP = {1}",
        NameOf(monster->state->curState), monster->unitData->hp);
  const auto* row = RowOf(objectID);
  const Node anchor = monster->skillEffectParent;
  // The effect needs a row, the raid boss class and an anchor on the monster. Without one of them
  // the death goes on with no effect.
  if (row && row->monsterclass == TABLE_CLASS_RAID_BOSS && anchor)
    monster->FetchEffect(LastName(row->fx_die_path), anchor->Position(), anchor->Rotation());
  // Close the guide to this boss, because nobody needs it any more.
  if (TableManager::instance->tableDataRandomBossRegion.GetData(static_cast<std::int32_t>(monster->zenID)))
    CommonMethod::CreateEventCloseRandomBossShow();
  monster->ReceiveDie();
}

void WorldMap_MonsterManager::SetMonsterDie(std::uint32_t objectID) {
  const Monster monster = GetMonsterController(objectID);
  if (!monster) return;
  // Goes to DIE at once, without the boss's effect and the guide that `DieMonster` takes care of.
  monster->state->ChangeState(DIE);
  // If the monster was out of sight, it is in its pool already.
  if (CheckMonster(objectID) && !monster->receiveDie) monster->ReceiveDie();
}

// A reward may arrive before or after the death. While the monster still lives, it keeps the loot;
// if it is dead, dying or gone, the window takes the loot at once.
void WorldMap_MonsterManager::SetDropItemInfo(const std::shared_ptr<Receive_Monster_Reward_Info>& reward) {
  const Monster monster = GetMonsterController(reward->targetObjectID);
  // The totals are taken first, in either case, so they don't wait for the monster's death.
  UI_WorldMap_FieldDrop::TakeTotals(*reward);
  if (monster && !monster->IsDead() && !monster->receiveDie) return monster->SetDropItemInfo(reward);
  if (UI_WorldMap_FieldDrop::instance) UI_WorldMap_FieldDrop::instance->TakeLoot(*reward);
}
