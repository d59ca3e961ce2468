// The archer's arrow rain, supporting fire and catapult in a field.
#include "combat/skills/archer/arrow_rain.h"
#include "combat/skills/archer/bow_skill_turret_obj.h"
#include "core/global_util.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gimmick_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/field_projectile.h"
#include "world/skills/struck_records.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

// Falls like the arrow rain in stages. Each time it hits, the hero's Worldmap_PC_AllSkill shows the server's
// next hit.
class WorldMap_ArrowRain : public ArrowRain {
 public:
  static void Describe(Kind<WorldMap_ArrowRain>& kind) { kind.Extends<ArrowRain>(); }
  void OnCreate() override { GlobalUtil::GetCheckWorldmap() ? FindSphere() : Remove(); }

  void Fire(int grade) override {
    ArrowRain::Fire(grade);
    aliveTime = 2;
  }

 private:
  void Attack(bool) override {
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
    if (visual.empty() || !target) return;
    Owner()->FetchEffect(visual, target->Position(), Object().Rotation());
    ClaimSkill();
  }
};

class WorldMap_SupportArrow : public FieldProjectile {
 public:
  static void Describe(Kind<WorldMap_SupportArrow>& kind) {
    kind.Extends<FieldProjectile>();
    kind.Member("landsAfter", &WorldMap_SupportArrow::landsAfter);
    kind.Operation("LateHit", &WorldMap_SupportArrow::LateHit);
  }

  void Fire(int) override {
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
    for (int left = runner ? runner->GetSkillPacketCount() : 0; left > 0; --left) {
      const auto strikePacket = runner->GetSkillStrikePacket();
      if (strikePacket && WorldMap_FieldManager::instance->CheckPlayer(strikePacket->attackerID))
        Striker{strikePacket->attackerID, Object()}.Volley(*strikePacket);
    }
  }

  float landsAfter = 0; // seconds
};

// Builds the turret that the server has announced. Only the server removes it.
class WorldMap_Catapult_Launcher : public FieldProjectile {
 public:
  static void Describe(Kind<WorldMap_Catapult_Launcher>& kind) {
    kind.Extends<FieldProjectile>();
    kind.Member("first", &WorldMap_Catapult_Launcher::first);
    kind.Member("second", &WorldMap_Catapult_Launcher::second);
    kind.Member("third", &WorldMap_Catapult_Launcher::third);
  }

  void SetObjectID(std::uint32_t id) override { objectID = id; }

  void Fire(int) override {
    constexpr std::int32_t firstSkill = 3413;
    const auto prefab = TemplateOf(ReferenceId() - firstSkill);
    if (!table_data_skill_info || !unitData || !prefab) return;
    const auto object = SkillManager::LoadSkillPrefabs_Turret(ReferenceId(), *prefab);
    const Vec3 place = Object().Position();
    object->SetPosition(GlobalUtil::GetWorldPosition(place.x, place.y, place.z) + Object().Forward() * 0.5f);
    const auto turret = object->Get<Bow_SkillTurretObj>();
    if (!turret) return;
    turret->SetUnitData(unitData);
    turret->mySkill_ID = ReferenceId();
    turret->lifeTime = 9999.9f;
    if (const auto box = object->Get<BoxCollider>()) box->trigger = true;
    if (!Owner()) return;
    turret->catapultObjectID = objectID;
    WorldMap_FieldManager::instance->gimmickMgr->AddGimmickObject(objectID, turret);
  }

 private:
  Ref<SceneObject> TemplateOf(int grade) const { return grade == 0 ? first : grade == 1 ? second : third; }

  Ref<SceneObject> first, second, third;
  std::uint32_t objectID = 0;
};

} // namespace

COMPONENT(WorldMap_ArrowRain);
COMPONENT(WorldMap_ArrowRainProjectile);
COMPONENT(WorldMap_SupportArrow);
COMPONENT(WorldMap_Catapult_Launcher);
