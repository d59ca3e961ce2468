/*
 * Checks the fight data of a unit in the field: the skills and attack speed that it starts with,
 * and the states that wear off with time. The data sits on a bare object, and the tests add only
 * the component that they watch, such as a monster that records its poison ticks.
 */
#include "tables/rows/kinds/state_attribute.h"
#include "world/skills/world_map_unit_data.h"

#include "kit/inventory_game.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "world/monsters/world_map_monster_controller.h"

using enum StateAttribute;

namespace {

// The empty overrides keep the real controller's start from running, which would need a whole
// monster. Only DotDamage does something, and notes each tick.
class WoundedMonster : public WorldMap_Monster_Controller {
 public:
  static void Describe(Kind<WoundedMonster>&) {}
  void OnCreate() override {}
  void OnEnable() override {}
  void OnStart() override {}
  bool DotDamage(int, int damage, E_PoolObjectType, E_DAMAGE_TPYE) override {
    ticks.push_back(damage);
    return true;
  }
  std::vector<int> ticks;
};

class WorldUnit : public InventoryGame {
 public:
  void Add(StateAttribute type, float seconds, float value) {
    data.AddStateAttribute(static_cast<int>(type), seconds, value);
  }

  // Returns one of the warrior's skills that leads to a special form.
  static const TableDataSkillInfo& Skill() {
    const auto skills = TableManager::instance->tableDataSkillInfo.GetDatas();
    // The result is used without a check, so the skill table must hold at least one such row.
    return **std::ranges::find_if(
        skills, [](const auto* skill) { return skill->max_skill_id > skill->reference_id + 1; });
  }

  SceneObject& unit = NewObject("Unit");
  WorldMap_UnitData& data = unit.Add<WorldMap_UnitData>();
};

TEST_F(WorldUnit, AHeroTakesHisSkillsAndACappedAttackSpeed) {
  const auto& magnification = unit.Add<UnitMagnification>();
  const std::array<std::uint16_t, 5> chosen{0, static_cast<std::uint16_t>(Skill().reference_id), 9999};
  data.Initialize(10101001, 5, 2.5f, chosen, false);
  // The data caps the speed of 2.5 at 2, while the magnification keeps the full value.
  EXPECT_EQ(data.attackSpeed, 2);
  EXPECT_EQ(magnification.attackSpeed, 2.5f);
  // 9999 leads to no special form and leaves its slot at zero, as do the two slots that weren't
  // given.
  EXPECT_EQ(data.special_skillID, (UnitData::SlotValues{0, Skill().max_skill_id}));
  EXPECT_GT(data.GetSkillCoolTime(std::to_string(Skill().reference_id)), 0);
  EXPECT_NE(data.grabAttackID, 0);
}

TEST_F(WorldUnit, ASkillChosenTwiceFillsOneSlot) {
  const auto id = static_cast<std::uint32_t>(Skill().reference_id);
  data.SkillChange(std::array{id, id});
  EXPECT_EQ(data.special_skillID, UnitData::SlotValues{Skill().max_skill_id});
}

TEST_F(WorldUnit, ASecondPoisonAddsNoTicks) {
  data.unitType = UnitDataType::MONSTER;
  const auto& monster = unit.Add<WoundedMonster>();
  Add(POISON_DOT, 2, 7.9f);
  // The second poison is longer and stronger, but neither counts: in the end there are three ticks
  // of 7, cut down from 7.9.
  Add(POISON_DOT, 9, 50);
  Wait(1.5);
  EXPECT_EQ(monster.ticks.size(), 1);
  Wait(4);
  EXPECT_EQ(monster.ticks, std::vector(3, 7));
  EXPECT_FALSE(data.FindStateAttribute(POISON_DOT));
}

TEST_F(WorldUnit, ALaterFreezeHasItsOwnValue) {
  // The value is given in percent, so 30 becomes 0.3. It must be back at zero before the second
  // freeze, which then sets 0.6.
  for (const float value : {30.0f, 60.0f}) {
    Add(FREEZE, 1, value);
    EXPECT_FLOAT_EQ(data.m_unitstate_skill.IsSlowAttackValue, value / 100);
    Wait(1.1);
    EXPECT_EQ(data.m_unitstate_skill.IsSlowAttackValue, 0);
  }
}

} // namespace
