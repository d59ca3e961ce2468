// The archer's arrow rain, supporting fire and catapult in a field. The family comes first, then its objects.
#include "combat/skills/archer/arrow_rain.h"
#include "combat/skills/archer/bow_skill_turret_obj.h"
#include "combat/units/unit_target.h"
#include "combat/units/unit_weapon_area.h"
#include "core/global_util.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gimmick_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/skills/field_projectile.h"
#include "world/skills/field_skill.h"
#include "world/skills/struck_records.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

// The answer contains the hits of the first arrows.
class ArrowRainSkill : public AimedSkill {
 public:
  using AimedSkill::AimedSkill;

  void Send(int skillID) override {
    const auto target = hero.GetTargetMonster();
    // A target exactly at the radius is out of reach. The skill is then still requested, but with
    // 0 as its target.
    const bool inReach = target && glm::distance(target->Position(), Body().Position()) <
                                       hero.weaponArea->GetTargetDetectAreaRadius();
    machine.SendSkill_Target(skillID, inReach ? TargetID() : 0);
  }

 private:
  void Take(const Shot& answer) override {
    // The sections are reset before the answer's hits are shown, so these count towards section 0
    // of the new cast.
    runner.BeginSections(answer->info.skillID);
    hero.TargetStrike({*answer, 1, answer->info.targetID});
  }
};
const FieldSkillFamily arrowRain(E_PC_State::SKILL_ARCHER_ARROWRAIN, MakeSkill<ArrowRainSkill>);

// Falls like the arrow rain in stages. Each time it hits, the hero's Worldmap_PC_AllSkill shows the server's
// next hit.
class WorldMap_ArrowRain : public ArrowRain {
 public:
  static void Describe(Kind<WorldMap_ArrowRain>& kind) { kind.Extends<ArrowRain>(); }
  // On a world map it looks for its sphere; anywhere else it removes itself.
  void OnCreate() override { GlobalUtil::GetCheckWorldmap() ? FindSphere() : Remove(); }

  void Fire(int grade) override {
    ArrowRain::Fire(grade);
    // Set after the base class has fired, so this value holds whatever ArrowRain::Fire does to
    // aliveTime.
    aliveTime = 2;
  }

 private:
  void Attack(bool) override {
    // CountHit looks up the section's hits by currentUseSkillID, so this object's skill has to be
    // entered before the call. Section and hit count are left alone and run on from one stage to
    // the next.
    unitData->currentUseSkillID = ReferenceId();
    if (const auto runner = unitData->Object().Get<Worldmap_PC_AllSkill>())
      runner->SkillArrowRainSecondPacket();
  }
};

// Shows the skill's second effect on the hero's target.
class WorldMap_ArrowRainProjectile : public FieldProjectile {
 public:
  static void Describe(Kind<WorldMap_ArrowRainProjectile>& kind) { kind.Extends<FieldProjectile>(); }
  void OnCreate() override {
    if (!GlobalUtil::GetCheckWorldmap()) Remove();
  }

  void Fire(int) override {
    const std::string visual = SkillEffectName(ReferenceId(), 1);
    const auto target = Owner() ? GetTargetTransformInController(Owner()->Object()) : nullptr;
    // Without a second effect, an owner or a target there is nothing to show, and the skill isn't
    // claimed either.
    if (visual.empty() || !target) return;
    Owner()->FetchEffect(visual, target->Position(), Object().Rotation());
    ClaimSkill();
  }
};

// The server decides when the volleys hit.
class SupportingArrowSkill : public FieldSkill {
 public:
  using FieldSkill::FieldSkill;

  void Send(int skillID) override { machine.SendSkill_NoneTarget(skillID); }

  void Answer(const Packet& packet, int) override {
    const auto answer = std::dynamic_pointer_cast<Receive_SkillArcher>(packet);
    if (!answer) return;
    const auto step = runner.StepOf(answer->info);
    // Sections start afresh and the hero is turned before the state changes, so the new state
    // begins with both in place.
    runner.BeginSections(step.skillID);
    TurnAlong(Body(), step.dir);
    machine.ChangeState(step);
  }

  void Strike(const std::shared_ptr<Receive_SkillStrike>& strike) override {
    // The strike is shown as soon as it arrives and doesn't pass through the queue. Monsters are
    // knocked away from the hero, not from an arrow.
    Striker{hero.objectID, Body()}.Volley(*strike);
  }
};
const FieldSkillFamily supportingArrow(E_PC_State::SKILL_ARCHER_SUPPORTINGFIRE,
                                       MakeSkill<SupportingArrowSkill>);

// Waits until the arrows land and then shows every strike that has gathered in the owner's queue.
// The strikes are thus tied to the landing and not to the moment the packets arrived.
class WorldMap_SupportArrow : public FieldProjectile {
 public:
  static void Describe(Kind<WorldMap_SupportArrow>& kind) {
    kind.Extends<FieldProjectile>();
    kind.Member("landsAfter", &WorldMap_SupportArrow::landsAfter);
    // LateHit can be started by name as well as by Land. A further call finds an empty queue and
    // does nothing.
    kind.Operation("LateHit", &WorldMap_SupportArrow::LateHit);
  }

  void Fire(int) override {
    // The object lives as long as its particle effect plays.
    aliveTime = GlobalUtil::GetParticleSystemDuration(Object());
    StartRoutine(Land());
  }

 private:
  Routine Land() {
    co_await Seconds(landsAfter);
    LateHit();
  }

  // Shows the strikes that wait in the owner's Worldmap_PC_AllSkill.
  void LateHit() {
    const auto runner = Runner();
    // The number of rounds is fixed beforehand, because a null result doesn't mean that the queue
    // is empty. Looping until the queue is empty might not end if a packet stays in front.
    for (int left = runner ? runner->GetSkillPacketCount() : 0; left > 0; --left) {
      const auto strikePacket = runner->GetSkillStrikePacket();
      // Taking a strike already moves the sections on and may request the next one, even if its
      // attacker is no longer in the field and nothing is shown. Monsters are knocked away from
      // this object, the place of impact.
      if (strikePacket && WorldMap_FieldManager::instance->CheckPlayer(strikePacket->attackerID))
        Striker{strikePacket->attackerID, Object()}.Volley(*strikePacket);
    }
  }

  float landsAfter = 0; // seconds
};

// The catapult appears when the server has created it. The skill's clip doesn't build it.
class CatapultSkill : public FieldSkill {
 public:
  // The flag makes Runner::FetchSkillObject(int) return at once when the clip asks for an object.
  explicit CatapultSkill(Worldmap_PC_AllSkill& runner) : FieldSkill(runner) { animationEventSkip = true; }

  void Send(int skillID) override {
    constexpr double leastPause = 1.5;
    // After a request at 10.0, one at 11.2 is refused and one at 11.5 is sent. A refused request
    // ends the action under way, so the hero doesn't wait for an answer that won't come. It
    // doesn't prolong the pause, since the time is stored only after sending.
    if (Time().time - catapultCoolTime < leastPause) return hero.underWay.End();
    machine.SendSkill_NoneTarget(skillID);
    catapultCoolTime = Time().time;
  }

  void Answer(const Packet& packet, int) override {
    const auto answer = std::dynamic_pointer_cast<Receive_SkillArcher>(packet);
    if (!answer) return;
    // The owner is made known before the hero enters the new state, so the gimmick manager can
    // already relate the turret to him when it appears.
    WorldMap_FieldManager::instance->gimmickMgr->AddOwnerInfo(hero.objectID, answer->info.skillID);
    machine.ChangeState(runner.StepOf(answer->info));
  }

  // Replaces the base class's ending with nothing, because the turret outlasts the hero's skill.
  void End() override {}
  // Strikes are queued here, not shown, and wait until something takes them through
  // GetSkillStrikePacket or TakeSkillStrikes.
  void Strike(const std::shared_ptr<Receive_SkillStrike>& strike) override { runner.SetSkillStrike(strike); }

 private:
  double catapultCoolTime = 0; // time of the last request
};
const FieldSkillFamily catapult(E_PC_State::SKILL_ARCHER_CATAPULT, MakeSkill<CatapultSkill>);

// Builds the turret that the server has announced. Only the server removes it.
class WorldMap_Catapult_Launcher : public FieldProjectile {
 public:
  static void Describe(Kind<WorldMap_Catapult_Launcher>& kind) {
    kind.Extends<FieldProjectile>();
    kind.Member("first", &WorldMap_Catapult_Launcher::first);
    kind.Member("second", &WorldMap_Catapult_Launcher::second);
    kind.Member("third", &WorldMap_Catapult_Launcher::third);
  }

  // FetchSkillObject with an object ID calls this just before Fire, which needs the ID to register
  // the turret.
  void SetObjectID(std::uint32_t id) override { objectID = id; }

  void Fire(int) override {
    constexpr std::int32_t firstSkill = 3413;
    // The grade is the distance from the first skill: 3413 gives 0, 3414 gives 1 and 3415 gives 2.
    const auto prefab = TemplateOf(ReferenceId() - firstSkill);
    if (!table_data_skill_info || !unitData || !prefab) return;
    const auto object = SkillManager::LoadSkillPrefabs_Turret(ReferenceId(), *prefab);
    const Vec3 place = Object().Position();
    // The turret stands half a unit in front of this object, so that the two don't share the same
    // spot.
    object->SetPosition(GlobalUtil::GetWorldPosition(place.x, place.y, place.z) + Object().Forward() * 0.5f);
    const auto turret = object->Get<Bow_SkillTurretObj>();
    if (!turret) return;
    turret->SetUnitData(unitData);
    turret->mySkill_ID = ReferenceId();
    turret->lifeTime = 9999.9f;
    if (const auto box = object->Get<BoxCollider>()) box->trigger = true;
    if (!Owner()) return;
    // The turret gets its ID before it is handed to the gimmick manager, which files it under the
    // same ID. Without an owner, neither happens.
    turret->catapultObjectID = objectID;
    WorldMap_FieldManager::instance->gimmickMgr->AddGimmickObject(objectID, turret);
  }

 private:
  // Any grade other than 0 and 1 gets the third template, including a negative one.
  Ref<SceneObject> TemplateOf(int grade) const { return grade == 0 ? first : grade == 1 ? second : third; }

  Ref<SceneObject> first, second, third;
  std::uint32_t objectID = 0;
};

} // namespace

COMPONENT(WorldMap_ArrowRain);
COMPONENT(WorldMap_ArrowRainProjectile);
COMPONENT(WorldMap_SupportArrow);
COMPONENT(WorldMap_Catapult_Launcher);
