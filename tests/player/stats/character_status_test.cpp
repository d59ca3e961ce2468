/*
 * Checks how a CharacterStatus is filled and copied. Skills, equipment and stats come from packets
 * for skills, for a team member or for a guild war fighter, and each way in leaves them in the
 * same fields. Slots end up as text keys that count from 0.
 */
#include "player/stats/character_status.h"

#include <gmock/gmock.h>

#include "kit/headless_game.h"
#include "player/account/skill_record.h"
#include "player/items/base_items.h"
#include "protocol/guild/guild_war.h"
#include "tables/table_manager.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

// The table manager is created before each test body, because skills and equipment take their
// values from its tables.
class HeroRecordTest : public HeadlessGame {
 protected:
  HeroRecordTest() { NewObject("TableManager").Add<TableManager>(); }
};

} // namespace

TEST_F(HeroRecordTest, ACopyIsItsOwnAndACloneLacksMore) {
  CharacterStatus hero(10101001);
  hero.JobStep = hero.MaxStorageSize = 2;
  hero.Skills = {std::make_shared<CSkillV>(3106, 1)};
  hero.Equip = {std::make_shared<BaseEquipItem>(11011001)};
  CharacterStatus copy = hero;
  // Skills and Equip hold shared pointers, so a write through the copy would reach the hero if
  // only the pointers were copied.
  copy.Skills[0]->Lv = 5;
  copy.Equip[0]->ItemLevel = 5;
  EXPECT_EQ(hero.Skills[0]->Lv, 1);
  EXPECT_EQ(hero.Equip[0]->ItemLevel, 0);
  EXPECT_EQ(copy.JobStep, 2);
  EXPECT_EQ(copy.MaxStorageSize, 0);
}

TEST_F(HeroRecordTest, ASkillIsMergedWithTheStatsOfItsRunes) {
  CharacterStatus hero;
  // The second entry has the same id, so it replaces level 1 by 4 instead of adding a skill. Slot
  // 3 becomes key "2", and the entry without an id is dropped.
  hero.SetCharacterSkillList({{.skillID = 3106, .skillLevel = 1, .listRune = {{{1, 2}}}, .slotNum = 3},
                              {.skillID = 3106, .skillLevel = 4, .listRune = {{{1, 3}}}},
                              {.listRune = {}}});
  ASSERT_EQ(hero.Skills.size(), 1);
  EXPECT_EQ(hero.Skills[0]->Lv, 4);
  EXPECT_EQ(hero.GetCharcterStatusAbility(3106, 50101), 1000);
  hero.SetCharacterSkillItem({.skillID = 3101, .listRune = {}, .slotNum = 1});
  // In the order in which they were added.
  EXPECT_THAT(hero.SelectSkills, ElementsAre(Pair("2", 3106), Pair("0", 3101)));
}

TEST_F(HeroRecordTest, ATeamHeroWearsWhatTheServerNames) {
  CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO member;
  member.nEquip = {0, 0, 0, 11011001};
  member.nWeaponEnchanLevel = 3;
  // Costume 7 has its show flag set and is listed; costume 8 has not and is listed as 0.
  member.costume = {7, 8, 0, 0};
  member.nCostumeShow = {1, 0, 0, 0};
  CharacterStatus hero(member);
  const float plain = hero.Equip.at(0)->MainAbility->Value;
  hero.SetInfo(member);
  EXPECT_THAT(hero.GetCurrentCharEquipInfo(), ElementsAre(7, 0, 0, 11011001));
  EXPECT_GT(hero.Equip.at(0)->MainAbility->Value, plain);
}

TEST_F(HeroRecordTest, AFighterOfAGuildWarBringsBooksAndStats) {
  CSPACKET_Guild_Battle_Member fighter;
  // Empty places are skipped without moving the others up, so 13 keeps key "2".
  fighter.m_selectSkill = {11, 0, 13, 0, 0};
  fighter.m_listSkill.emplace_back().skillBookIdx = 900;
  fighter.m_listSkillBook.emplace_back().nSkillBookIdx = 900;
  fighter.m_listStatus = {{101, 30}, {206, 500}};
  const CharacterStatus hero(fighter);
  EXPECT_THAT(hero.SelectSkills, ElementsAre(Pair("0", 11), Pair("2", 13)));
  EXPECT_EQ(hero.Skills.at(0)->BookInfo->UniqueID, 900);
  EXPECT_EQ(hero.Stats.size(), 1);
  EXPECT_EQ(hero.StatusAbility.at(206), 500);
}
