// The red ground that warns of monsters' attacks in fields.
#include "kit/ground_marks.h"
#include "kit/monster_game.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace {

using enum WorldMap_SM_Protocol;

class FieldGroundMarks : public MonsterGame {
 protected:
  // The two places lie apart, so a mark that appears at the monster instead of at its target is
  // noticed.
  static constexpr vector2 home{103, 100}, aim{106, 102};

  // Sends what the practice server sends when a monster begins that skill. Returns the middle of the hit.
  static vector2 Cast(const TableDataSkillInfo& skill) {
    const CSPACKET_ATTACK attack{
        puppetId, home, home, {1, 0}, static_cast<std::uint16_t>(skill.reference_id)};
    // A skill of this type hits the place in its list and not the caster's. The event needs both
    // calls: one begins the attack, the other passes on the places.
    if (skill.type == "monster_targetaoe_chase") {
      Receive_SkillException start(FIELD_SM_SKILLATTACK_TARGETAOE_CHASE);
      start.info = attack;
      start.poslist = {aim};
      Monsters().SetAttack_New(start);
      Monsters().SetSkill_Event(start);
      return aim;
    }
    Receive_SkillAttack start(FIELD_SM_SKILLATTACK);
    start.info = attack;
    Monsters().SetAttack_New(start);
    return home;
  }
};

TEST_F(FieldGroundMarks, EachSkillMarksAllThatItHitsAtEverySetting) {
  GameOption::instance->effectDrawType = EffectDrawType::LOCAL;
  const TableManager& tables = *TableManager::instance;
  // Later rows replace earlier ones with the same monster, and a boss's row replaces an ordinary
  // one. Which spawn remains doesn't matter, as only the monster's look and skills are tested.
  std::map<std::int32_t, std::int32_t> spawns; // one of each monster
  for (const auto* spawn : tables.tableDataWorldMapRP.GetDatas())
    spawns[spawn->monsterID] = spawn->reference_id;
  for (const auto* boss : tables.tableDataRandomBossRegion.GetDatas())
    spawns[boss->boss_id] = boss->reference_id;
  std::set<std::pair<std::string, std::int32_t>> seen;
  for (const auto& [monster, spawn] : spawns) {
    const auto* row = tables.tableDataWorldMonster.GetData(monster);
    if (!row) continue;
    for (const std::string& id : {row->skillid1, row->skillid2, row->skillid3}) {
      const auto* skill = tables.tableDataSkillInfo.GetData(std::atoi(id.c_str()));
      // Monsters that share both prefab and skill are tested once. Ids without a row in the skill
      // table are skipped.
      if (!skill || !seen.emplace(row->prefabName, skill->reference_id).second) continue;
      SCOPED_TRACE(row->prefabName + " " + id);
      Puppet(spawn, home);
      const vector2 middle = Cast(*skill);
      ASSERT_TRUE(Within(0.2, [] { return !GroundMarks().empty(); }));
      const GroundMark mark = GroundMarks().front();
      EXPECT_NEAR(mark.radius, tables.tableSkillLevelUp.GetData(skill->reference_id, 0)->MonsterReach(),
                  0.05);
      EXPECT_NEAR(mark.middle.x, middle.x, 0.1);
      EXPECT_NEAR(mark.middle.z, middle.z, 0.1);
      EXPECT_TRUE(Within(1.3, [] { return GroundMarks().empty(); }));
      // The next skill uses the same puppet id, so this monster has to go first. The pause keeps
      // leftovers of its effects out of the next check.
      Monsters().ReleaseMonsters(puppetId, true);
      Wait(0.5);
    }
  }
  // Keeps the loop from passing without having tested anything, for example if the tables were
  // empty.
  EXPECT_GE(seen.size(), 20u);
}

TEST_F(FieldGroundMarks, WhoComesBackIntoSightBringsNoOldMarkAlong) {
  const Monster monster = Puppet(boar, home);
  Cast(*TableManager::instance->tableDataSkillInfo.GetData(10401));
  ASSERT_TRUE(Within(0.2, [] { return !GroundMarks().empty(); }));
  monster->Object().SetPosition({140, 0, home.z});
  // Two seconds are longer than a mark lasts in the test above, at most 1.5. A mark that shows
  // after the return could therefore only be an old one.
  Wait(2);
  ASSERT_FALSE(monster->Object().Active());
  monster->Object().SetPosition({home.x, 0, home.z});
  EXPECT_FALSE(Within(1, [] { return !GroundMarks().empty(); }));
  EXPECT_TRUE(monster->Object().Active());
}

} // namespace
