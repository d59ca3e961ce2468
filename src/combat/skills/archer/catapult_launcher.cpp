/*
 * Sets up the archer's turret in a stage. Fire looks up the level of the equipped skill, fetches a
 * turret from the owner's skill manager and places it at the launcher. It then gives the turret
 * its owner, target side, skill and lifetime. From there on, the turret runs by itself.
 */
#include "combat/skills/archer/archer_projectile.h"
#include "combat/skills/archer/bow_skill_turret_obj.h"
#include "player/account/skill_record.h"
#include "player/stats/team_statuses.h"
#include "tables/rows/skill_tables.h"

namespace {

// Places the turret of the skill's grade. The level of the owner's skill and his rune define
// how long it stays.
class Catapult_Launcher : public ArcherProjectile {
 public:
  static void Describe(Kind<Catapult_Launcher>& kind) {
    kind.Extends<ArcherProjectile>();
    kind.Member("prefab_catapult_1", &Catapult_Launcher::prefab_catapult_1);
    kind.Member("prefab_catapult_2", &Catapult_Launcher::prefab_catapult_2);
    kind.Member("prefab_catapult_3", &Catapult_Launcher::prefab_catapult_3);
  }
  void OnCreate() override { DisableOutside(Place::Stage); }

  void Fire(int) override {
    const auto* level = EquippedLevel();
    const auto prefab = Grade() == 3   ? prefab_catapult_3
                        : Grade() == 2 ? prefab_catapult_2
                                       : prefab_catapult_1;
    // EquippedLevel returns null without an owner, so testing `level` first also protects the use
    // of unitData here and below.
    const auto object = level && prefab ? unitData->m_skillmanager.FetchTurretObject(*prefab) : nullptr;
    if (!object) return;
    object->SetPosition(Object().Position() + (Object().Forward() - up) * 0.5f);
    object->SetRotation(Object().Rotation());
    object->tag = unitData->Object().tag;

    Bow_SkillTurretObj& turret = *object->Get<Bow_SkillTurretObj>();
    turret.SetUnitData(unitData);
    turret.SetTargetTag(unitData->targetTag);
    turret.mySkill_ID = ReferenceId();
    // A level with 10 s and a rune bonus of 2.5 s give 12.5 s.
    turret.lifeTime = static_cast<float>(level->status_lifeTime) + RuneBonus();
  }

 private:
  const TableDataSkillLevelUp* EquippedLevel() const {
    if (!unitData) return nullptr;
    const TeamStatuses& teams = TeamStatuses::instance();
    // Team skills are looked up by name and number joined together, such as "bow12" for unit 12
    // named "bow". Enemies in a stage are looked up by number alone, and only if the first search
    // fails.
    auto skill =
        teams.FindTeamEquipSkill(unitData->unitName() + std::to_string(unitData->unitId), ReferenceId());
    if (!skill) skill = teams.FindTeamEquipSkill_PveEnemy(unitData->unitId, ReferenceId());
    return skill ? SkillLevelRow(ReferenceId(), skill->Lv) : nullptr;
  }

  float RuneBonus() const {
    // Uses find, because operator[] would add an entry for a skill that has none.
    const auto known = unitData->dic_skillInfo.find(ReferenceId());
    return known == unitData->dic_skillInfo.end() ? 0 : known->second.rune_archer_catapalt_lifetime;
  }

  Ref<SceneObject> prefab_catapult_1, prefab_catapult_2, prefab_catapult_3;
};

} // namespace

COMPONENT(Catapult_Launcher);
