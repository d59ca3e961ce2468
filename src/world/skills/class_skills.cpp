// Families of the warrior, the shield class and the sorcerer that differ from other skills. The archer's
// families are beside their arrows.
#include "combat/heroes/pc_skill.h"
#include "combat/skills/skill_info.h"
#include "combat/units/unit_target.h"
#include "engine/animation/animator.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "protocol/field/combat.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/field_skill.h"
#include "world/skills/struck_records.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

// Returns true for the third grade of a family, and for its special forms.
bool IsHighestForm(int skillID) {
  const auto family = SkillFamily::Of(skillID);
  return family && (family->isSpecial || family->level == 3);
}

// The whirl shows the hits. Those that are left are shown when the skill ends.
class SpiritTornadoSkill : public FieldSkill {
 public:
  using FieldSkill::FieldSkill;

  void Strike(const std::shared_ptr<Receive_SkillStrike>& strike) override {
    if (IsSlotState(hero.GetState()) && runner.skillID == strike->skillID)
      return runner.SetSkillStrike(strike);
    // The skill was interrupted, so there is no whirl that could show these hits.
    Striker{hero.objectID, Body()}.Volley(*strike);
  }

  void End() override {
    const auto left = runner.TakeSkillStrikes();
    for (const Packet& packet : left) {
      if (const auto strike = std::dynamic_pointer_cast<Receive_SkillStrike>(packet)) runner.Strike(*strike);
    }
    if (!left.empty()) runner.HitEventForce();
  }
};
const FieldSkillFamily spiritTornado(E_PC_State::SKILL_SPIRITTORNADO, MakeSkill<SpiritTornadoSkill>);

// A stance in which the hero may walk. It ends when its time is over. If he is hit before, he strikes back.
class CounterAttackSkill : public FieldSkill {
 public:
  using FieldSkill::FieldSkill;

  void Begin() override {
    hero.animator->Set("State", static_cast<int>(E_PC_State::ROLL));
    hero.animator->Set("RollState", 0);
    hero.isCounterGuard = true;
    isCounterAttackStart = isCounterAttackMove = false;
    remainTime = StanceTime();
  }

  void Frame() override {
    if (!IsLocalPlayer() && isCounterAttackMove)
      isCounterAttackMove = hero.MoveInputForMachoRoll(counterAttackMoveDirection);
    if (isCounterAttackStart)
      CounterAttackUpdate();
    else if (IsLocalPlayer())
      CounterAttackUpdateReady();
    else
      CounterAttackNormalUpdate();
  }

  void End() override {
    hero.isCounterGuard = false;
    runner.HitEventForce();
  }

  void CounterAttackHit(const SceneObject& attacker) {
    if (isCounterAttackStart) return;
    const Vec3 way = attacker.Position() - Body().Position();
    TurnAlong(Body(), {way.x, way.z});
    isCounterAttackStart = runner.PlaySkillClip();
  }

  // Makes another player's hero walk as his client has reported.
  void CounterAttackMoveUpdate(const Receive_MoveStart& report) {
    using enum WorldMap_SM_Protocol;
    const bool ends = report.protocol == FIELD_SM_MOVE_END;
    if (report.protocol == FIELD_SM_MOVE_START) isCounterAttackMove = true;
    if (report.protocol != FIELD_SM_UPDATE_POSITION) hero.animator->Set("RollState", ends ? 0 : 1);
    counterAttackMoveDirection = ends ? Vec2(0) : Vec2(report.move.dir.x, report.move.dir.z);
  }

 private:
  // A special skill uses the runes of the normal skill in its slot.
  float StanceTime() const {
    Skill_Info stance;
    stance.Initialize(runner.skillID, 1);
    const int slot = IsLocalPlayer() ? runner.GetSkillSlotIndex(runner.skillID) : -1;
    const auto learnt = slot < 0 ? nullptr : UserInfo::instance().FindEquipSkill(unit.skill_ID[slot]);
    for (const VInfo& rune : learnt ? learnt->Rune : std::vector<VInfo>())
      stance.SetRuneOption(rune.ID, rune.Value);
    return stance.durationlifetime;
  }

  void CounterAttackUpdateReady() {
    const bool walks = hero.MoveInputForMachoRoll();
    hero.EaseRollState(walks);
    CounterAttackNormalUpdate();
    hero.ReportGuardedWalk(std::exchange(isCounterAttackMove, walks), walks, secondsSinceReport);
  }

  void CounterAttackNormalUpdate() {
    remainTime -= Time().delta;
    if (remainTime <= 0) machine.ChangeState(E_PC_State::IDLE);
  }

  void CounterAttackUpdate() {
    if (runner.HasPlayedSkillClip()) machine.ChangeState(E_PC_State::IDLE);
  }

  bool isCounterAttackStart = false; // the hero was hit and strikes back
  bool isCounterAttackMove = false; // the hero walks
  Vec2 counterAttackMoveDirection{0}; // only for other players' heroes
  float secondsSinceReport = 0;
  float remainTime = 0; // seconds
};
const FieldSkillFamily counterAttack(E_PC_State::SKILL_MACHO_COUNTERATTACK, MakeSkill<CounterAttackSkill>);

CounterAttackSkill& StanceOf(Worldmap_PC_AllSkill& runner) {
  return static_cast<CounterAttackSkill&>(runner.Family(E_PC_State::SKILL_MACHO_COUNTERATTACK));
}

// The player can steer the charge in its highest forms.
class ShieldChargeSkill : public FieldSkill {
 public:
  using FieldSkill::FieldSkill;

  void Begin() override {
    runner.attack = false;
    FieldSkill::Begin();
  }

  void Frame() override {
    if (runner.attack && IsHighestForm(runner.skillID)) {
      hero.MoveInputForMachoShildCharge_World(hero.GetTargetMonster());
      hero.EaseRollState(false);
    }
    FieldSkill::Frame();
  }
};
const FieldSkillFamily shieldCharge(E_PC_State::SKILL_MACHO_SHIELDCHARGE, MakeSkill<ShieldChargeSkill>);

// Skills of this family create skill objects only in their highest forms.
class BattleShoutSkill : public FieldSkill {
 public:
  using FieldSkill::FieldSkill;

  void Begin() override {
    animationEventSkip = !IsHighestForm(runner.skillID);
    FieldSkill::Begin();
  }

  void End() override {}
};
const FieldSkillFamily battleShout(E_PC_State::SKILL_MACHO_BATTLESHOUT, MakeSkill<BattleShoutSkill>);

// The server sends the hits when the orb has burst, so they are shown at once.
class JudgmentSkill : public FieldSkill {
 public:
  using FieldSkill::FieldSkill;

  void Strike(const std::shared_ptr<Receive_SkillStrike>& strike) override {
    FieldSkill::Strike(strike);
    hero.ObjectHit(true);
  }
};
const FieldSkillFamily judgment(E_PC_State::SKILL_SORCERER_JUDGMENT, MakeSkill<JudgmentSkill>);

} // namespace

void Worldmap_PC_AllSkill::CounterAttackHit(Ref<SceneObject> attacker) {
  if (attacker) StanceOf(*this).CounterAttackHit(*attacker);
}

void Worldmap_PC_AllSkill::CounterAttackMoveUpdate(const ReceivePacket& packet) {
  // This is the base class of all three reports.
  if (const auto* report = dynamic_cast<const Receive_MoveStart*>(&packet))
    StanceOf(*this).CounterAttackMoveUpdate(*report);
}
