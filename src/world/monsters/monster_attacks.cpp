// Shows the attacks of a monster in a field. The server has decided whom they hit.
#include "combat/monsters/monster_voice.h"
#include "combat/skills/monster_missiles.h"
#include "combat/units/unit_target.h"
#include "core/effects/effect_manager.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/state_machine.h"
#include "player/stats/battle_attribute.h"
#include "protocol/field/combat.h"
#include "tables/rows/skill_tables.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/local_player.h"
#include "world/monsters/world_map_monster_controller.h"

using enum E_MonsterState;

// An inactive monster drops the attack; otherwise it waits in the queue until NormalAttack takes
// it.
void WorldMap_Monster_Controller::SetNormalArrowStrike(std::shared_ptr<Receive_Archer_NormalAttack> attack) {
  if (Object().Active()) que_hitPlayerArrow.push_back(std::move(attack));
}

// Each call fires one waiting attack, the oldest first. Monsters that don't attack from afar leave
// the queue alone.
void WorldMap_Monster_Controller::NormalAttack(float angle) {
  if (battleAttribute->attackType != E_Monster_Attack_Type::Long || que_hitPlayerArrow.empty()) return;
  const auto attack = TakeOldest(que_hitPlayerArrow);
  LongAttack(attack, angle);
}

void WorldMap_Monster_Controller::LongAttack(const std::shared_ptr<Receive_Archer_NormalAttack>& attack,
                                             float) {
  // The target may have left since the message came. NormalAttack has already taken the attack off
  // the queue, so it is then lost.
  const auto target = WorldMap_FieldManager::instance->GetPlayer(attack->info.targetID);
  if (battleAttribute->attackType != E_Monster_Attack_Type::Long || !target) return;
  const bool isTower = battleAttribute->monsterType == MonsterType::TOWER;
  if (!isTower) LookAttackTarget(*target);
  const auto weapon = battleAttribute->weaponPoint;
  // A tower's shot starts at the target itself. Others shoot from their weapon point or, if they
  // have none, from their own position.
  const Vec3 start = isTower ? target->Position() : weapon ? weapon->Position() : Object().Position();
  const auto effect = FetchEffectOptionIgnore(projectileEffectType, start, Object().Rotation(), true);
  const auto shot = effect ? effect->GetBelow<Projectile_World>(true) : nullptr;
  if (!shot) return;
  // With a targetAngle of 60, the target must be less than 30 away from the monster's forward
  // direction. A tower, which was left out of the turn above, can turn here.
  if (Angle(target->Position() - Object().Position(), Object().Forward()) < shot->targetAngle / 2)
    LookAttackTarget(*target);
  shot->Activate_Network(attack, target);
}

void WorldMap_Monster_Controller::LookAttackTarget(const SceneObject& target) {
  FaceOnGround(Object(), target.Position());
}

// The skill id is set before the hits are handled and cleared only when PlayerSkillAttackHits
// returns true. Otherwise it stays, for example until UpdateSkill clears it.
void WorldMap_Monster_Controller::SkillStrike(const Receive_SkillStrike& strike) {
  unitData->currentUseSkillID = strike.skillID;
  if (WorldMap_FieldManager::instance->PlayerSkillAttackHits(strike, strike.skillID, 0, 0))
    unitData->currentUseSkillID = 0;
}

// Builds a state record from the message, so that the trap enters its attack through ChangeState.
// Only these three fields are filled; the others keep their initial values.
void WorldMap_Monster_Controller::TrapAttackStart(const Receive_SkillAttack& attack) {
  WorldMap_MonsterState record;
  record.nextState = BATTLE_ATTACK;
  record.objectID = attack.info.objectID;
  record.skillID = attack.info.skillID;
  state->ChangeState(record);
}

void WorldMap_Monster_Controller::TrapAttack(std::shared_ptr<Receive_SkillStrike> strike) {
  que_HitPlayer.push_back(std::move(strike));
}

void WorldMap_Monster_Controller::AniMonsetSkill_ShortAttack(float angle) {
  if (m_MySkillList.empty() || m_MySkillList.front().skill_id == 0) return;
  // The effect is looked up by its skill's id: for the id 205 the path is SkillEffectParent/205.
  // If the object or its SkillObject is missing, nothing happens.
  const auto object = Object().Find(fmt::format("SkillEffectParent/{}", m_MySkillList.front().skill_id));
  if (const auto skill = object ? object->GetBelow<SkillObject>() : nullptr) skill->MonOneAttack(angle);
}

// Returns null if the settings hide the skill. They never hide a mark on the ground, because it warns the
// player.
Ref<SceneObject> WorldMap_Monster_Controller::FetchSkillObject(std::int32_t skillID) {
  // An id of 0 also gives null, so null doesn't always mean that the settings hide the skill.
  const auto object = skillID != 0 ? unitData->FetchPrefab(skillID, SkillManager::ofMonster) : nullptr;
  return object && (IsEffectVisible() || object->Find("Mark")) ? object : nullptr;
}

// Returns false only when there is no object to show. One without a SkillObject is still made
// active at the effect parent and counts as cast.
bool WorldMap_Monster_Controller::Cast(std::int32_t skillID) {
  const auto object = FetchSkillObject(skillID);
  if (!object) return false;
  unitData->SetActiveSkill(skillID, skillEffectParent->Position(), skillEffectParent->Rotation());
  if (const auto skill = object->Get<SkillObject>()) {
    skill->Activate(*unitData);
    skill->SetData(Object().Forward());
  }
  return true;
}

void WorldMap_Monster_Controller::StartSkill() {
  const E_MonsterState now = state->curState;
  // The skill list is ordered: slot 0 holds the short skill, slot 1 the long one. A monster with
  // one skill therefore casts nothing in the long state.
  const std::size_t slot = now == BATTLE_LONG_SKILL ? 1 : 0;
  if ((now == BATTLE_SHORT_SKILL || now == BATTLE_LONG_SKILL) && slot < m_MySkillList.size())
    Cast(m_MySkillList[slot].skill_id);
}

void WorldMap_Monster_Controller::AniEventRaidAttack_Start() {
  // The warning needs visible effects, because hidden ones make Cast fail as a matter of course.
  if (attackSkillID != 0 && !Cast(attackSkillID) && IsEffectVisible())
    LogMgr::LogWarning(LogEnum::Default, "Prefab Is Null = {0}", attackSkillID);
}

// Fetches the skill object again instead of relying on the start event, and activates it before
// striking with an angle of 360.
void WorldMap_Monster_Controller::AniEventRaidAttack_Hit() {
  const auto object = FetchSkillObject(attackSkillID);
  const auto skill = object ? object->GetBelow<SkillObject>() : nullptr;
  if (!skill) return;
  skill->Activate(*unitData);
  skill->MonOneAttack(360);
}

// Scatters the skill's effect around the monster. `event.whole` is the number of effects, `event.real` their
// greatest distance.
void WorldMap_Monster_Controller::AniEventRaidAttack_Start_RandomRange(const ClipEvent& event) {
  const auto* row = SkillEffectRow(attackSkillID);
  if (!row) return;
  // At least one effect is made, which also keeps the division by count below valid. The reach is
  // raised to 1 in the same way, so that the random range never runs backwards.
  const int count = std::max(event.whole, 1);
  const float reach = std::max(event.real, 1.0f);
  for (int index = 0; index < count; ++index) {
    // Spreads the directions evenly in whole degrees: 8 effects stand 45 apart. With 7 the step is
    // cut to 51, so the last one stands at 306.
    const Vec3 way = FromEuler(up * static_cast<float>(360 / count * index)) * Object().Forward();
    const Vec3 point = Object().Position() + way * Random(1.0f, reach) + row->position;
    const auto effect = FetchEffect(SkillEffectName(attackSkillID), point, FromEuler(row->rotation));
    if (!effect) return;
    // Only the first effect is tied to the monster. Its position is set again after the change of
    // parent, so that it stands at the chosen point. Its name is the skill's id, the form in which
    // AniMonsetSkill_ShortAttack looks for one.
    if (index == 0) {
      effect->SetParent(skillEffectParent);
      effect->SetPosition(point);
      effect->SetLocalEuler(row->rotation);
      effect->name = std::to_string(attackSkillID);
    }
    effect->SetLocalScale(Vec3(Random(0.5f, 2.0f)));
  }
}

void WorldMap_Monster_Controller::AniEventNormalAttack_Effect(int effectIndex) {
  state->NormalAttackEffects(normalAttackId, effectIndex);
}

void WorldMap_Monster_Controller::AniEventMonSound(const std::string& name) {
  SoundManager::Play(name, CommonMethod::LoudnessOfOthers(Object().Position()));
}

void WorldMap_Monster_Controller::AniEventMonSoundGroup(const std::string& group) {
  PlayMonsterSounds(Object(), group, CommonMethod::LoudnessOfOthers(Object().Position()));
}

void WorldMap_Monster_Controller::AniEventAnythingEffectPlay(const std::string& path) {
  FetchEffect(path, Object().Position(), Object().Rotation());
}
