// Skill objects that travel along the ground.
#include "combat/heroes/pc_skill.h"
#include "combat/skills/skill_object.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_area.h"
#include "combat/units/unit_controller.h"
#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "player/stats/status_data.h"
#include "protocol/field/combat.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/skill_tables.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

// Moves straight ahead from the place where it was launched.
class MovingSkill : public SkillObject {
 public:
  // Objects come from a pool, so the targets and the time of the last flight have to go. The skill
  // id is copied because the unit's currentUseSkillID can change while this object is still
  // flying.
  void Activate(UnitData& data) override {
    SkillObject::Activate(data);
    lst_targets.clear();
    curTime = 0;
    skillId = data.currentUseSkillID;
  }

  using SkillObject::SetData;
  // Call this after the object has been placed: the flight starts from the position that it has
  // now.
  void SetData(const Vec3& direction) override {
    moveForward = direction;
    expos = Object().Position();
  }

  // The path is kept in expos, not read back from the object. If something else shifts the object,
  // the next Move puts it back on its path.
  void Move() override { Object().SetPosition(expos += Step()); }

 protected:
  Vec3 Step() const { return OnGround(moveForward * moveSpeed * Time().delta); }

  std::int32_t skillId = 0;
  float curTime = 0;
  Vec3 moveForward{0}, expos{0};
};

// Hits all targets that it touches, at regular intervals. Doesn't return itself to the pool.
class LineMoveSkill : public MovingSkill {
 public:
  static void Describe(Kind<LineMoveSkill>& kind) {
    kind.Extends<SkillObject>();
    kind.Member("hitCount", &LineMoveSkill::hitCount);
  }

  void Activate(UnitData& data) override {
    MovingSkill::Activate(data);
    // hitTime starts with the interval of the previous activation, which is 0 for a new object.
    // With an interval of 0.5 s, a new object first strikes after 0.5 s, but a reused one starts
    // at 0.5 and strikes in its first frame.
    hitTime = std::exchange(hitInterval, HitInterval(hitCount));
  }

  void OnFrame() override {
    if (!unitData) return;
    UpdateHit();
    Move();
  }

 protected:
  virtual void StrikeAll() { Strike(lst_targets, skillId); }

  int hitCount = 0; // number of hits while the effect lasts

 private:
  // Strikes at most once per frame and drops the time beyond the interval. With an interval of 0.5
  // s and frames of 0.2 s, the third frame reaches 0.6 and strikes, and counting restarts at 0,
  // not at 0.1.
  void UpdateHit() {
    hitTime += Time().delta;
    if (hitTime < hitInterval) return;
    hitTime = 0;
    StrikeAll();
  }

  float hitInterval = 0, hitTime = 0;
};

// Hits a target once each time the target enters its area. Moves its parent object, if it has one.
class PenetrateSkill : public LineMoveSkill {
 public:
  static void Describe(Kind<PenetrateSkill>& kind) { kind.Extends<LineMoveSkill>(); }

  void Move() override { (Object().Parent() ? *Object().Parent() : Object()).SetPosition(expos += Step()); }

 private:
  void StrikeAll() override {
    // The unit may have started another skill since Activate, so its current skill is set back to
    // the one that this hit belongs to.
    unitData->currentUseSkillID = skillId;
    // Emptying the list is what limits a target to one hit per entry. It is struck at the next
    // interval, and has to enter again to be listed again.
    Strike(std::exchange(lst_targets, {}), skillId);
  }
};

// The wind of a former warrior skill. Sends its hits in the old format.
class WarriorSkillB : public LineMoveSkill {
 public:
  static void Describe(Kind<WarriorSkillB>& kind) { kind.Extends<LineMoveSkill>(); }

  void OnFrame() override {
    LineMoveSkill::OnFrame();
    // The id that StrikeAll sets is meant for its own hits only, so it doesn't outlast the frame.
    if (unitData) unitData->currentUseSkillID = 0;
  }
  void Move() override { Object().SetPosition(Object().Position() + Step()); }

 private:
  void StrikeAll() override {
    constexpr std::int32_t wind = 3102;
    unitData->currentUseSkillID = wind;
    const auto team = CharacterManager::instance;
    const HitPair attacker{team ? team->GetCurrentCharacter() : nullptr, unitData};
    // Loops over a copy, because a receiver's reaction to the hit could change lst_targets during
    // the loop.
    for (const auto& target : std::vector(lst_targets)) {
      if (target) HitReceiver(*target).Send("Hit", attacker);
    }
  }
};

// If `hitCount` is 1, the projectile hits each target that it touches. If it is 0, the projectile only flies.
class LineMoveProjectile : public LineMoveSkill {
 public:
  static void Describe(Kind<LineMoveProjectile>& kind) { kind.Extends<LineMoveSkill>(); }
  void OnCreate() override { DisableOutside(Place::Stage); }

  // With several hits, the base class does the work and the lifetime isn't checked here. Otherwise
  // the projectile returns itself to the pool after aliveTime. A value of 0 or less means no
  // limit.
  void OnFrame() override {
    if (hitCount > 1) return LineMoveSkill::OnFrame();
    curTime += Time().delta;
    Move();
    if (aliveTime > 0 && curTime >= aliveTime) ReturnToPool();
  }

  void OnTriggerEnter(Collider& other) override {
    // The list grows only if the base class has accepted the collider as a new target. Comparing
    // the sizes prevents a hit on something that it rejected or had already listed.
    const std::size_t listed = lst_targets.size();
    if (Enabled()) LineMoveSkill::OnTriggerEnter(other);
    if (hitCount == 1 && lst_targets.size() > listed) Strike({other.Object()}, skillId);
  }
  // With a single hit, a target stays listed after it has left, so touching it again doesn't make
  // the list grow.
  void OnTriggerExit(Collider& other) override {
    if (hitCount > 1) LineMoveSkill::OnTriggerExit(other);
  }
};

// Projectile that shows the hits from the server when it reaches their targets.
class LineMoveProjectile_World : public MovingSkill {
 public:
  static void Describe(Kind<LineMoveProjectile_World>& kind) { kind.Extends<SkillObject>(); }
  void OnCreate() override { DisableOutside(Place::Field); }
  void OnTriggerEnter(Collider&) override {}
  // Shows the remaining hits if the effect ends early. Otherwise they would appear in its next flight.
  void OnDisable() override {
    const auto field = WorldMap_FieldManager::instance;
    // The exchange empties hitInfo even if there is no field any more, so the next flight starts
    // without old hits.
    if (const auto rest = std::exchange(hitInfo, {}); rest && field)
      field->ClearProjectileHits(Object(), *rest);
    pass = false;
  }

  void Fire(int) override {
    curTime = 0;
    aliveTime = 3;
    TakeStrike();
  }

  // The server's strike may arrive after Fire, so each frame asks again until there is one. After
  // that, this flight takes no more strikes, not even if the one it got was empty. When the time
  // is up, the object returns before it looks for hits.
  void OnFrame() override {
    Move();
    curTime += Time().delta;
    if (curTime >= aliveTime) return ReturnToPool();
    if (!pass && !hitInfo) TakeStrike();
    if (hitInfo && WorldMap_FieldManager::instance)
      WorldMap_FieldManager::instance->ProjectileHits(Object(), *hitInfo);
  }

 private:
  void TakeStrike() {
    const auto field = WorldMap_FieldManager::instance;
    if (!unitData || !field) return;
    const auto controller = unitData->Object().Get<WorldMap_PC_Controller>();
    const auto runner = unitData->Object().Get<Worldmap_PC_AllSkill>();
    if (!controller || !runner)
      return LogMgr::LogWarning(LogEnum::Default, "Return Not Found WorldMap_PC_Controller");
    const auto strike = runner->GetSkillStrikePacket();
    if (!strike) return;
    pass = strike->lst_info.empty();
    if (pass) return;
    const auto target = controller->GetTargetMonster();
    // An id of 0 means that the hero has no target.
    hitInfo = std::make_shared<WorldMap_HitInfo>(*strike, 1, target ? field->GetTargetObjectID(*target) : 0);
  }

  std::shared_ptr<WorldMap_HitInfo> hitInfo;
  bool pass = false; // the server has reported that nobody was hit
};

// An orb that flies for `movetime` seconds and then bursts.
class BurstingOrb : public MovingSkill {
 public:
  static void Describe(Kind<BurstingOrb>& kind) {
    kind.Extends<SkillObject>();
    kind.Member("movetime", &BurstingOrb::movetime);
    kind.Member("_blasteffecttpye", &BurstingOrb::_blasteffecttpye);
    kind.Member("_myeffecttpye", &BurstingOrb::effectType);
  }
  void OnTriggerEnter(Collider&) override {}

  // The orb flies while curTime is below movetime, so a movetime of 0 makes it burst in its first
  // frame. The blast effect and the sound come even if the caster is gone, but Burst is skipped
  // then, so overrides can rely on unitData.
  void OnFrame() override {
    curTime += Time().delta;
    if (curTime < movetime) return Move();
    UnitController::FetchEffectOptionIgnore(_blasteffecttpye, Object().Position(), noRotation, true);
    if (unitData) Burst();
    PlayBurstSound();
    ReturnToPool();
  }

 protected:
  virtual void Burst() {}

 private:
  void PlayBurstSound() const {
    using FX = SoundDefine::FX;
    using enum E_PC_SKILL;
    // Uses the id stored at activation. Skills not named here burst without a sound.
    const E_PC_SKILL skill{skillId};
    if (skill == SKILL_SORCERER_JUDGMENT1) SoundManager::Play(FX::SORERCER_JUDGMENT_BLASET_1);
    if (skill == SKILL_SORCERER_JUDGMENT2) SoundManager::Play(FX::SORERCER_JUDGMENT_BLASET_2);
    if (skill == SKILL_SORCERER_JUDGMENT3 || skill == SKILL_SORCERER_JUDGMENT_SPECIAL1)
      SoundManager::Play(FX::SORERCER_JUDGMENT_BLASET_3);
  }

  float movetime = 0;
  EffectType _blasteffecttpye = EffectType::NONE;
};

// An orb whose burst hits the caster's enemies and heals his allies.
class HitAndHealSkill : public BurstingOrb {
 public:
  static void Describe(Kind<HitAndHealSkill>& kind) { kind.Extends<BurstingOrb>(); }
  void OnCreate() override { DisableOutside(Place::Stage); }

  void Fire(int) override {
    unitData->currentUseSkillID = ReferenceId();
    if (table_data_skill_level_up) SetCommonSkillData(table_data_skill_level_up->range, "all");
  }

  // Collects friends, foes and gadgets alike, since Burst sorts them only at the end. ListOnce
  // keeps an object with several colliders from being healed or hit twice.
  void OnTriggerEnter(Collider& other) override {
    SceneObject& object = other.Object();
    if (HasTag(object, "player") || HasTag(object, "enemy") || IsGadget(object))
      ListOnce(lst_targets, object);
  }

 private:
  // Sides are told apart by tag: the caster's own tag means a heal, another one a hit. If an
  // enemy's orb has listed an enemy, a player and a gadget with a tag of its own, it heals the
  // first, strikes the second and skips the third. Only a player's orb hits gadgets.
  void Burst() override {
    const bool ofPlayer = HasTag(unitData->Object(), "player");
    if (!ofPlayer && !HasTag(unitData->Object(), "enemy")) return;
    std::vector<Ref<SceneObject>> foes;
    for (const auto& target : std::vector(lst_targets)) {
      if (!target) continue;
      if (HasTag(*target, unitData->Object().tag)) {
        // Heals arrive as whole numbers: 150.9 becomes 150.
        target->Send("AddHP_Skill", static_cast<int>(GetHealValue()));
      } else if (ofPlayer || !IsGadget(*target)) {
        foes.push_back(target);
      }
    }
    Strike(std::move(foes), skillId);
  }

  // The heal depends on the caster's maximum health, not the target's. A skill without an entry in
  // dic_skillInfo has no bonus. If perTenThousand is 0.0001, a bonus of 2500 multiplies the heal
  // by 1.25.
  float GetHealValue() const {
    const auto known = unitData->dic_skillInfo.find(skillId);
    const int bonus = known == unitData->dic_skillInfo.end() ? 0 : known->second.adddmg_per;
    return unitData->statusData->GetMaxHP() * healthFromThunder *
           (1 + static_cast<float>(bonus) * perTenThousand);
  }
};

class HitAndHealSKill_World : public BurstingOrb {
 public:
  // Keeps the empty Burst and OnTriggerEnter of its base, so in a field the orb only flies and
  // shows its blast. The hits come from the server's strike.
  static void Describe(Kind<HitAndHealSKill_World>& kind) { kind.Extends<BurstingOrb>(); }
  void OnCreate() override { DisableOutside(Place::Field); }
};

} // namespace

// MovingSkill and BurstingOrb are missing here because they only serve as base classes.
COMPONENT(LineMoveSkill);
COMPONENT(PenetrateSkill);
COMPONENT(WarriorSkillB);
COMPONENT(LineMoveProjectile);
COMPONENT(LineMoveProjectile_World);
COMPONENT(HitAndHealSkill);
COMPONENT(HitAndHealSKill_World);
