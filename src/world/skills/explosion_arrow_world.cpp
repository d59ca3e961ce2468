// The explosion arrow in a field: the arrow, its marker and the blast.
#include "combat/skills/archer/arrow_grades.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "protocol/field/combat.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/explosion_marker.h"
#include "world/skills/field_skill.h"
#include "world/skills/struck_records.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

// The server decides when the arrow bursts. The first blast puts bombs on the other units that it hits.
class ExplosionArrowSkill : public AimedSkill {
 public:
  using AimedSkill::AimedSkill;

  // The cast is unchecked. It holds because `explosionArrow` below registers this class for the
  // same state, so the two must change together.
  static ExplosionArrowSkill& Of(Worldmap_PC_AllSkill& runner) {
    return static_cast<ExplosionArrowSkill&>(runner.Family(E_PC_State::SKILL_ARCHER_EXPLOSIONARROW));
  }

  void Send(int skillID) override {
    // Chosen before the base class sends the request, so that the hero's target is the current
    // one.
    hero.target_transform = hero.GetTargetMonster();
    AimedSkill::Send(skillID);
  }

  void Strike(const std::shared_ptr<Receive_SkillStrike>& strike) override {
    // The answer stays stored after the first blast, so later strikes come here too. Before any
    // answer, the hits are shown plainly, without bombs.
    if (explosionTargetPacket) return Explosion(*strike, explosionTargetPacket->info);
    for (const CSPACKET_SKILLSTRUCK& record : strike->lst_info) AttackHit(record);
  }

  Shot explosionTargetPacket; // the last answer

 private:
  void Take(const Shot& answer) override {
    constexpr int firstSkill = 3404;
    explosionTargetPacket = answer;
    // Makes the next strike count as the first blast of this shot.
    explosionArrowStepCount = 0;
    runner.TakeSkillStrikes(); // an earlier skill may have left some
    runner.skillGrade = answer->info.skillID - firstSkill;
  }

  // Shows the hit on the arrow's own target first, then those on the others. If the strike doesn't
  // list that target, the first blast takes its hit from the answer to the shot, and later blasts
  // show none for it.
  void Explosion(const Receive_SkillStrike& strike, const CSPACKET_ARCHER_SKILL_TARGET& shot) {
    const bool isFirst = explosionArrowStepCount == 0;
    const auto main = std::ranges::find(strike.lst_info, shot.targetID, &CSPACKET_SKILLSTRUCK::objectID);
    if (main != strike.lst_info.end()) {
      AttackHit(*main);
    } else if (isFirst) {
      AttackHit(MainHitOf(shot));
    }
    for (const CSPACKET_SKILLSTRUCK& record : strike.lst_info) {
      // The main target was handled above and mustn't be hit twice. A unit whose hit couldn't be
      // shown gets no bomb.
      if (record.objectID == shot.targetID || !AttackHit(record)) continue;
      // Bombs come only from the first blast. Otherwise the blasts of the bombs would put new
      // ones, and the chain could go on without end.
      if (isFirst && runner.skillGrade >= 2) PutSecondMarker(record.objectID);
    }
    // Set only after the loop, because PutSecondMarker still needs the 0: it passes 0 + 1 = 1 as
    // the step of the bombs.
    explosionArrowStepCount = 1;
  }

  bool AttackHit(const CSPACKET_SKILLSTRUCK& record) const {
    return Striker{hero.objectID, Body()}.Hit(record);
  }

  void PutSecondMarker(std::uint32_t objectID) const {
    const auto target = WorldMap_FieldManager::instance->GetTarget(objectID);
    if (!target) return;
    // Fetched without automatic release, so the marker has to return itself, which it does after
    // its countdown.
    const auto effect =
        hero.FetchEffect(EffectType::SKILL_ARCHER_EXPLOSION_MARKER, target->Position(), noRotation, false);
    const auto marker = effect ? effect->Get<WorldMap_ExplosionArrow_Marker>() : nullptr;
    if (!marker) return;
    marker->Activate(unit);
    marker->SetData(Body().Forward());
    marker->SetSkillInfo(runner.skillID);
    marker->SetMarker(target, objectID);
    // Comes last, when the marker already has its owner, skill and target.
    marker->SecondFire(runner.skillGrade, explosionArrowStepCount + 1);
    SoundManager::Play(SoundDefine::FX::EXPLOSION_READY);
  }

  int explosionArrowStepCount = 0; // 1 after the first blast
};
const FieldSkillFamily explosionArrow(E_PC_State::SKILL_ARCHER_EXPLOSIONARROW,
                                      MakeSkill<ExplosionArrowSkill>);

class WorldMap_ExplosionArrow : public HomingArrow {
 public:
  static void Describe(Kind<WorldMap_ExplosionArrow>& kind) { kind.Extends<HomingArrow>(); }

  void Fire(int grade) override {
    moveSpeed = 10;
    skillGrade = std::max(grade, 0);
    const auto answer = Runner() ? ExplosionArrowSkill::Of(*Runner()).explosionTargetPacket : nullptr;
    // Without an answer the arrow is aimed at ID 0. This is done even if the owner is missing,
    // which only leads to a warning.
    Aim(answer ? answer->info.targetID : 0);
    if (!Owner())
      LogMgr::LogWarning(LogEnum::Default,
                         "[WorldMap_ExplosionArrow : Fire] Not Found WorldMap_PC_Controller");
  }

 private:
  // The impact shows no damage. It leaves a marker on the target, and the hits appear when the
  // server's strike arrives.
  void Impact(SceneObject& target) override {
    const auto effect = UnitController::FetchEffectOptionIgnore(EffectType::SKILL_ARCHER_EXPLOSION_MARKER,
                                                                target.Position(), noRotation, false);
    const auto marker = effect ? effect->Get<WorldMap_ExplosionArrow_Marker>() : nullptr;
    if (!marker) return;
    marker->SetMarker(target, targetObjectID);
    PassOn(*marker, skillGrade);
  }

  int skillGrade = 0;
};

// Follows its target. It returns to the pool automatically, because it was fetched with automatic release.
class WorldMap_ExplosionArrow_Blast : public FieldProjectile {
 public:
  static void Describe(Kind<WorldMap_ExplosionArrow_Blast>& kind) { kind.Extends<FieldProjectile>(); }
  void OnCreate() override {
    const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
    // In other scenes the blast stays disabled and doesn't follow anything.
    SetEnabled(scene == E_SceneType::FIELD || scene == E_SceneType::DUNGEON);
  }

  void Fire(int) override {
    aliveTime = GlobalUtil::GetParticleSystemDuration(Object());
    ClaimSkill();
  }

  void OnFrame() override {
    // If the target goes away, the blast stays at its last place. The base class's OnFrame isn't
    // called, so aliveTime doesn't count down here.
    if (target_transform) Object().SetPosition(target_transform->Position());
  }
};

} // namespace

COMPONENT(WorldMap_ExplosionArrow);
COMPONENT(WorldMap_ExplosionArrow_Marker);
COMPONENT(WorldMap_ExplosionArrow_Blast);

using Marker = WorldMap_ExplosionArrow_Marker;

void Marker::SetMarker(Ref<SceneObject> target, std::uint32_t objectID) {
  target_transform = target;
  targetObjectID = objectID;
}

// Prepares a marker for one countdown. It comes from a pool, so targets left from its last use are
// cleared first. The reach is a share of the skill's range: a range of 4 and a share of 0.5 give
// 2. Without the row for the skill's level it is left as it was.
void Marker::Arm(int grade, int step, float seconds, float shareOfRange) {
  lst_targets.clear();
  ClaimSkill();
  skillGrade = grade;
  stepCount = step;
  aliveTime = seconds;
  if (table_data_skill_level_up) SetCommonSkillData(Range() * shareOfRange, "Enemy");
}

// Counts down even without a target, or the marker would never return to its pool.
void Marker::OnFrame() {
  if (target_transform) Object().SetPosition(target_transform->Position() + up * 0.5f);
  aliveTime -= Time().delta;
  if (aliveTime > 0) return;
  // Must come before Release, because the blast needs the marker's owner, place and target.
  Burst();
  Release();
}

// Shows the blast, but doesn't call Fire(): that would count the hits of the skill that is running now for
// this one.
void Marker::Burst() const {
  if (!Owner()) return;
  // Turns grades 1 to 3 into offsets 0 to 2, and keeps others within them. Grade 3 gives 2, the
  // second effect after BLAST_1ST, so the three blasts must stay consecutive in EffectType.
  const int grade = std::clamp(skillGrade - 1, 0, 2);
  const auto type = EffectType{static_cast<int>(EffectType::SKILL_ARCHER_EXPLOSION_BLAST_1ST) + grade};
  // Takes back the 0.5 by which OnFrame lifts the marker, so the blast is at the target's own
  // position.
  const auto blast = Owner()->FetchEffect(type, Object().Position() - up * 0.5f, noRotation, true);
  // Hands over the target directly, since no Fire() sets it. Without it the blast wouldn't follow.
  for (const auto& part : SkillObjectsOf(blast)) part->target_transform = target_transform;
  if (blast) PlaySound(grade, stepCount);
}

void Marker::PlaySound(int grade, int step) {
  // Takes the offset from 0 to 2 and adds 1, because ExplosionSound counts grades from 1. Step 0
  // has a sound of its own, and a grade outside the range is silent.
  if (grade >= 0 && grade <= 2) SoundManager::Play(ExplosionSound(grade + 1, step == 0));
}
