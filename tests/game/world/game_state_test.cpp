/*
 * Checks the shared functions through which the game asks for the hero's place, the form of an
 * item for his class, the value of an item at a level, skills from the server's records and the
 * kind of a stage. The tests set up just the state that a function reads, such as the account's
 * leader, a published table row or a hero in a bare field, and compare plain results without a
 * server.
 */
#include <gmock/gmock.h>

#include "kit/bare_field.h"
#include "kit/own_tables.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "protocol/hero/hero_records.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/stage_event_type.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/local_player.h"
#include "world/hero/world_map_pc_controller.h"

using testing::ElementsAre;
namespace CM = CommonMethod;

namespace {

using GameStateTest = OwnTables;

} // namespace

TEST_F(GameStateTest, TheHerosPlaceIsThatInTheScene) {
  // Before there is a field or a registered hero the answer is the zero vector, not a failure.
  EXPECT_EQ(CM::GetLocalPlayerPosition(), Vec3(0));
  auto& field = BareField();
  auto& inField = NewObject("Hero").Add<WorldMap_PC_Controller>();
  field.playerMgr->Register(inField, {});
  inField.Object().SetPosition({1, 2, 3});
  EXPECT_EQ(CM::GetLocalPlayerPosition(), Vec3(1, 2, 3));
}

TEST_F(GameStateTest, EquipmentComesInAFormForEachClass) {
  // The fourth digit carries the class: 12011001 becomes 12021001 for Macho and 12041001 for
  // SORCERER. SHINMU shares the items of LONG_SWARD.
  for (const auto& [hero, id] : {std::pair(E_CHARACTER::LONG_SWARD, 12011001),
                                 {E_CHARACTER::Macho, 12021001},
                                 {E_CHARACTER::SORCERER, 12041001},
                                 {E_CHARACTER::SHINMU, 12011001}}) {
    UserInfo::instance().Account().LeaderCharater = static_cast<std::int32_t>(hero);
    EXPECT_EQ(CM::GetItemID(12011001), id);
    EXPECT_EQ(CM::GetItemID(50000001), 50000001); // gold has the same id for all classes
  }
  // A flag of 0 takes the entry of the first list and 1 that of the second, place by place: 1, 6,
  // 3, 8.
  EXPECT_THAT(
      CM::GetCurrentCharEquipInfo({1, 2, 3, 4}, {5, 6, 7, 8}, std::array<std::uint8_t, 4>{0, 1, 0, 1}),
      ElementsAre(1, 6, 3, 8));
}

TEST_F(GameStateTest, ItemsGrowWithTheirLevel) {
  Publisher("LevelUpInfo_Item", "1,,,,10,,3\n");
  Load();
  TableDataBaseItem item;
  item.reference_id = 1;
  item.atkDmg_min = 100;
  item.option_main_value = 50;
  // Both results fit base plus level times growth from the row: 50 + 2 x 3 = 56 here, and 100 + 2
  // x 10 = 120 for item type 3, which reads the attack instead.
  EXPECT_EQ(CM::GetItemMainValue(&item, 2), 56);
  item.item_type = 3;
  EXPECT_EQ(CM::GetItemMainValue(&item, 2), 120);
  EXPECT_EQ(CM::GetItemMainValue(nullptr, 2), 0);
}

TEST_F(GameStateTest, SkillsComeFromTheServersRecords) {
  CSPACKET_SKILLINFO record;
  record.skillID = 3106;
  record.skillLevel = 4;
  record.listRune[1] = {5, 6};
  record.unlockedFormItem = 1;
  const CSkillV skill = CM::Converter_SkillInfo(record);
  EXPECT_EQ(skill.ID, 3106);
  EXPECT_EQ(skill.Lv, 4);
  // The two empty places are kept, so that a rune stays at the index it has in the record.
  ASSERT_EQ(skill.Rune.size(), 3u);
  EXPECT_EQ(skill.Rune[1].ID, 5);
  EXPECT_EQ(skill.Rune[1].Value, 6);
  EXPECT_TRUE(skill.UnlockedFormItem);
  for (const auto& [id, grade] : {std::pair(104, 1), {105, 2}, {106, 3}, {100, 0}})
    EXPECT_EQ(CM::GetSkillGradeFromSkillID(id), grade) << id;
}

TEST_F(GameStateTest, StagesBelongToKindsOfSinglePlay) {
  using enum SingleDungeonType;
  // Stages without a kind of single play give NONE, for which the ticket is 0 and not an item.
  const std::tuple<E_StageEventType, SingleDungeonType, int> cases[] = {
      {E_StageEventType::BONUS, STORY, 56001001},
      {E_StageEventType::ORDEAL, TRIALTOWER, 56003001},
      {E_StageEventType::SORCERER, SEALSTONE, 56004001},
      {E_StageEventType::PVE, HEROCOMBAT, 56005001},
      {E_StageEventType::RAID, NONE, 0},
      {E_StageEventType::SEAL, NONE, 0},
  };
  for (const auto& [stage, type, ticket] : cases) {
    EXPECT_EQ(CM::GetSingleDungeonType(stage), type);
    EXPECT_EQ(CM::GetItemId_SingleTicket(type), ticket);
  }
}
