/*
 * Checks how StatusData adds up a unit's stats from separate sources: base, items, bonuses,
 * leader, runes, demon form and buffs. A hero comes in through Activate, from a stat window
 * message or from a CharacterStatus record, and status_data_type decides which sources a total
 * counts. The sources can afterwards be changed one by one, and the totals follow at the next
 * call. Monsters come in through Activate_Monster and answer from their table row. Some tests use
 * a single source or a StatusInfoData without a StatusData around it.
 */
#include "player/stats/status_data.h"
#include "tables/rows/kinds/state_attribute.h"

#include <gmock/gmock.h>

#include "kit/class_ids.h"
#include "kit/headless_game.h"
#include "kit/own_tables.h"
#include "player/account/skill_record.h"
#include "player/items/item_info.h"
#include "player/stats/status_info.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr std::int32_t firstMonster = 101;

// Returns a warrior with demon blood, and with a skill that has the rune of fury at level 2.
CharacterStatus Warrior() {
  CharacterStatus hero(warrior);
  hero.Level = 1;
  // A number that no sum here gives, so a test can tell the stored power from a calculated one.
  hero.TotalPower = 777;
  hero.Skills = {std::make_shared<CSkillV>(3106, 1, std::vector<VInfo>{{4, 2}}),
                 std::make_shared<CSkillV>(1015, 1)};
  // Only this skill is put into a slot; the hero owns 1015 without having selected it.
  hero.SelectSkills["0"] = 3106;
  return hero;
}

Receive_Hero_StatWindow_AllInfos WindowMessage(CSPACKET_HERO_STATWINDOW_ALLINFO body = {}) {
  Receive_Hero_StatWindow_AllInfos window(WorldMap_SM_Protocol::SM_HERO_STATWINDOW_ALLINFOS);
  window.info = body;
  return window;
}

// The tables are declared before the stats, so they exist when the stats are built.
class StatsTest : public HeadlessGame {
 protected:
  void FromRecord(const CharacterStatus& hero) { stats.Activate(hero, UnitDataType::PLAYER, "Ann", 0); }

  TableManager& tables = NewObject("TableManager").Add<TableManager>();
  StatusData stats;
};

using OddTables = OwnTables;

} // namespace

// Base gives 1, items 2, bonuses 4, leader 8, runes 16, demon form 32 and buffs 64. So a sum shows which
// sources count. All values are within the limits of their rows.
TEST_F(StatsTest, EachTotalCountsItsOwnSources) {
  using S = StatusData;
  // The last two columns are sums of the source weights. Maximum health has 7 = 1 + 2 + 4 in the
  // window and 89 = 1 + 8 + 16 + 64 in a record; critical chance has 39 = 1 + 2 + 4 + 32 and 121 =
  // 1 + 8 + 16 + 32 + 64. A new source or a changed total means working out these sums again.
  const struct {
    float (S::*total)() const;
    std::int32_t stat;
    float inWindow, inRecord;
  } cases[] = {
      {&S::GetStrength, 101, 7, 25},
      {&S::GetDexterity, 102, 7, 25},
      {&S::GetIntelligence, 103, 7, 25},
      {&S::GetVital, 104, 7, 25},
      {&S::GetMaxHP, 206, 7, 89},
      {&S::GetHP_RegenValue, 2020, 7, 89},
      {&S::GetHP_RegenDelayTime_Second, 2021, 7, 1},
      {&S::GetStealHP_Percent, 3011, 7, 65},
      {&S::GetMinDamage, 202, 7, 89},
      {&S::GetMaxDamage, 203, 7, 89},
      {&S::GetAddNormalDamage, 301, 7, 89},
      {&S::GetAddSkillDamage, 302, 7, 89},
      {&S::GetAddDamage_CommonMonster, 317, 7, 89},
      {&S::GetReduceHitDamage_CommonMonster, 318, 7, 89},
      {&S::GetAddDamage_BossMonster, 319, 7, 89},
      {&S::GetReduceHitDamage_BossMonster, 320, 7, 89},
      {&S::GetCriticalChance, 2005, 39, 121},
      {&S::GetMinCriticalDamage_Percent, 2009, 39, 121},
      {&S::GetMinCriticalDamage_Percent, 2004, 1, 80},
      {&S::GetMaxCriticalDamage_Percent, 2010, 39, 121},
      {&S::GetMaxCriticalDamage_Percent, 2004, 1, 80},
      {&S::GetCriticalPercentageResist_Percent, 321, 7, 65},
      {&S::GetCriticalDamageResist_Percent, 322, 7, 65},
      {&S::GetDefencePoint, 207, 7, 89},
      {&S::GetHit_Immune, 3014, 7, 65},
      {&S::GetHit_Avoid, 3016, 7, 65},
      {&S::GetHit_ReflectRate, 3015, 7, 65},
      {&S::GetAttackSpeed, 3003, 39, 121},
      {&S::GetMoveSpeed, 3004, 39, 121},
      {&S::GetBase_DecreaseCooltiem_Percent, 2011, 7, 17},
      {&S::GetAttack_DecreaseCooltiem_Percent, 3012, 7, 1},
      {&S::GetItem_IncreaseRate, 3021, 7, 65},
      {&S::GetExp_IncreaseRate, 3022, 23, 81},
      {&S::GetGold_IncreaseRate, 3023, 7, 65},
      {&S::GetBuff_ResultItemDrop, 60001, 6, 0},
      {&S::GetBuff_ResultBead, 60003, 6, 0},
      {&S::GetBuff_ResultCollect, 60004, 6, 0},
      {&S::GetBUff_GuildExpGold, 60007, 6, 0},
      {&S::GetReturnSoul, 10012, 5, 65},
      {&S::GetPK_Attack, 40001, 7, 1},
      {&S::GetPK_Defence, 40002, 7, 1},
  };
  for (const auto& [total, stat, inWindow, inRecord] : cases) {
    SCOPED_TRACE(stat);
    // A new object for each case, so nothing from the previous stat can get into the sum.
    S hero;
    hero.unitType = UnitDataType::PLAYER;
    // The demon form must be switched on, or its weight of 32 would be missing from the totals
    // that count it.
    hero.demonformStatus.EnableAddStatus(true);
    // A power of two keeps the sums exact in a float, so they can be compared with EXPECT_EQ. It
    // also keeps them small: all seven sources together give 127 / 256, which is less than a half.
    constexpr float unit = 1.0f / 256;
    float value = unit;
    // The order of this list gives the weights, because the value doubles after each source. It
    // has to match the comment above the test.
    for (Status_Player* source : std::initializer_list<Status_Player*>{
             &hero.baseStatus, &hero.itemStatus, &hero.etcStatus, &hero.leaderStatus, &hero.runeStatus,
             &hero.demonformStatus, &hero.buffStatus}) {
      source->UpdateAbilityStatusData(stat, value, 1);
      value *= 2;
    }
    // Until the type of the data is set, no source counts.
    EXPECT_EQ((hero.*total)(), 0);
    hero.status_data_type = eStatusData_Type::TCP;
    EXPECT_EQ((hero.*total)(), inWindow * unit);
    hero.status_data_type = eStatusData_Type::WEB;
    EXPECT_EQ((hero.*total)(), inRecord * unit);
  }
}

TEST_F(StatsTest, NoTotalPassesTheLimitsOfItsRow) {
  auto window = WindowMessage();
  // Both values lie far outside their rows: the chance must stop at 1, and the avoid value at
  // -100.
  window.listItem = {{2005, 30'000}, {3016, -2e6f}};
  stats.Activate(window, Warrior());
  EXPECT_EQ(stats.GetCriticalChance(), 1);
  EXPECT_EQ(stats.GetHit_Avoid(), -100);
}

TEST_F(StatsTest, TheStatWindowsTotalsEqualSumsByHand) {
  // Strength 20 is made of 12, the first entries 2 and 1 of the two groups, and the 5 that the
  // items give for stat 101.
  auto window = WindowMessage({12, 8, 4, 10, {2, 0, 0, 0}, {1, 0, 0, 0}, 5, 2500});
  window.listItem = {{101, 5}, {202, 20},  {203, 30},  {206, 200},  {2006, 1000},
                     {207, 5}, {2005, 50}, {3201, 60}, {11000, 300}};
  // Rates are in ten-thousandths and add up over the lists before they multiply: 2006 has 1000
  // from items and 500 from here, which gives the factor 1.15 for health.
  window.listEtc = {{2006, 500}, {2001, 1000}, {2007, 2000}, {2008, 100}, {2020, 4}, {11000, 200}};
  // This list must not count. With its 9000, the damage factor would be 2.0 instead of the 1.1
  // that comes from the 1000 in listEtc.
  window.listBuff = {{2001, 9000}};
  stats.Activate(window, Warrior());

  // Strength 20, dexterity 8, intelligence 4, vitality 10.
  EXPECT_NEAR(stats.GetMaxHP(), 533.6, 0.01); // (60 + 4 + 200 + 200) x 1.15
  EXPECT_NEAR(stats.GetMinDamage(), 58.81, 0.01); // (25 + 4.96 + 1 + 2.5 + 20) x 1.1
  EXPECT_NEAR(stats.GetMaxDamage(), 80.81, 0.01); // (33.46 + 5 + 5 + 30) x 1.1
  EXPECT_NEAR(stats.GetDefencePoint(), 11.4, 0.01); // (3 + 1.5 + 5) x 1.2
  EXPECT_NEAR(stats.GetMaxCriticalDamage_Percent(), 0.2516, 1e-4); // 0.25 + 8 x 0.0002
  // 58.81 + 0.0377 x 40000 + 11.4 x 3 + 533.6 x 0.2 + (4 + 1.3) x 2.5
  EXPECT_NEAR(stats.GetTotalPower(false), 1722.26, 0.1);
  EXPECT_EQ(stats.GetTotalPower(true), 777);
  // Conditions are added over the lists too: 300 from items and 200 from bonuses.
  EXPECT_EQ(stats.GetConditionData(11000), 500);
  EXPECT_FLOAT_EQ(stats.GetAttributePoint(2201)->Rate, 0.05f);

  // The copy has its own sources. Five more vitality give 5 x 20 x 1.15 = 115 more health to the
  // preview and nothing to the original.
  StatusData preview = stats;
  preview.CalculateAddBodyStat(0, 0, 0, 5);
  EXPECT_NEAR(preview.GetMaxHP(), 648.6, 0.01);
  EXPECT_NEAR(stats.GetMaxHP(), 533.6, 0.01);

  // Activating again from a record must clear what the window has brought. The hero has no
  // abilities here, so his calculated power is 0 although his record says 777.
  FromRecord(Warrior());
  EXPECT_EQ(stats.GetTotalPower(false), 0);
  EXPECT_EQ(stats.GetAttributePoint(2201), nullptr);
}

TEST_F(StatsTest, LeaderRunesDemonFormAndBuffsComeAndGo) {
  CharacterStatus hero = Warrior();
  hero.Skills[0]->Rune = {{4, 2}, {99, 1}};
  hero.SetCharcterAbilitys({{202, 100}, {206, 1000}, {207, 50}});
  FromRecord(hero);
  stats.Activate_LeaderOption(hero, warrior);
  // The leader option raises the 100 of the record to 105.
  EXPECT_NEAR(stats.GetMinDamage(), 105, 0.01);

  // The upgraded form of the skill has the same runes.
  for (int twice = 0; twice < 2; ++twice) stats.runeStatus.RegisterActiveRune(3121);
  // The rune has been registered twice, yet the single UnRegisterActiveRune below has to remove it
  // completely.
  EXPECT_EQ(stats.GetAddSkillDamage(), 20);
  stats.buffStatus.RegisterBuff(1, StateAttribute::ATTACKDAMAGE, 2000);
  stats.buffStatus.RegisterBuff(2, StateAttribute::ATTACK_DAMAGE_VALUE, 3);
  stats.buffStatus.RegisterBuff(3, StateAttribute::INCREASE_DEF, 1000);
  stats.buffStatus.RegisterBuff(4, StateAttribute::HEALTH, 500);
  stats.demonformStatus.EnableAddStatus(true);
  // The flat 3 comes after the first two rates but before the last one. Added at the very end, it
  // would give 199.56.
  EXPECT_NEAR(stats.GetMinDamage(), 200.16, 0.01); // (105 x 1.3 x 1.2 + 3) x 1.2
  EXPECT_EQ(stats.GetDemonformLifeTime(), 20);
  // Damage 200.16 + defence 55 x 3 + health 1050 x 0.2 + attack speed 0.2 x 50000 + skill damage 20.
  EXPECT_NEAR(stats.GetTotalPower(false), 10595.16, 0.1);

  // Each source is undone by its own call. What remains is the record alone: 100 + 50 x 3 + 1000 x
  // 0.2 = 450.
  stats.Deactive_LeaderOption();
  stats.runeStatus.UnRegisterActiveRune(3121);
  stats.buffStatus.ClearBuff();
  stats.demonformStatus.EnableAddStatus(false);
  EXPECT_NEAR(stats.GetTotalPower(false), 450, 0.01);
}

TEST_F(StatsTest, ABuffThatEndsLeavesTheOthersAndNothingOfItself) {
  Status_Buff buffs;
  buffs.RegisterBuff(1, StateAttribute::DEFENCE, 1000);
  buffs.RegisterBuff(2, StateAttribute::DEFENCE, 700);
  // The same buff id again replaces the earlier value: 0.1 + 0.05 = 0.15, whereas adding it would
  // give 0.22.
  buffs.RegisterBuff(2, StateAttribute::DEFENCE, 500);
  EXPECT_FLOAT_EQ(buffs.GetDefense_AddRate(), 0.15f);
  buffs.UnRegisterBuff(1);
  EXPECT_FLOAT_EQ(buffs.GetDefense_AddRate(), 0.05f);
  // The id also gives up its old attribute, so the defence rate goes back to 0 without an
  // UnRegisterBuff.
  buffs.RegisterBuff(2, StateAttribute::HEALTH, 500);
  EXPECT_EQ(buffs.GetDefense_AddRate(), 0);

  // These buffs have no id and are found by their attribute. ClearBuff has to remove them as well.
  buffs.RegisterBuff_MMO(StateAttribute::INCREASE_ATTACK_SPD, 3000);
  EXPECT_FLOAT_EQ(buffs.GetAttackSpeed(), 0.3f);
  buffs.UnRegisterBuff_MMO(StateAttribute::INCREASE_ATTACK_SPD);
  EXPECT_EQ(buffs.GetAttackSpeed(), 0);
  buffs.RegisterBuff_MMO(StateAttribute::INCREASE_ATTACK_SPD, 3000);
  buffs.ClearBuff();
  EXPECT_EQ(buffs.GetAttackSpeed(), 0);
}

TEST_F(StatsTest, StatIdsReachFieldsAttributesOrConditionsOrNothing) {
  Status_Player source;
  // Seven stats go in, but they leave a single attribute and a single condition.
  source.Activate(warrior, 1,
                  {{2005, 2500}, {2001, 100}, {4221, 149.9f}, {3221, 5}, {13101, 7}, {13100, 7}, {3013, 1}});
  EXPECT_EQ(source.GetAttributeDic().size(), 1);
  EXPECT_FLOAT_EQ(source.GetAttributeValue(3221)->Rate, 0.05f);
  EXPECT_EQ(source.status.conditionData.size(), 1);
  source.SetAbilityStatusData(2021, 5, 1);
  EXPECT_EQ(source.GetHP_DelayTime(), 0);
}

TEST_F(StatsTest, EquipmentOfARecordIsASourceToo) {
  CharacterStatus hero = Warrior();
  hero.Equip = {CommonClass::ItemInfo(11011001).equip_item};
  // The random ability is added to what the sword gives by itself: health 42 is 30 + 12.
  hero.Equip[0]->RandomAbility = {{206, 12}};
  Status_Item items;
  items.Activate(hero);
  EXPECT_EQ(items.GetMinAttackDamage(), 15);
  EXPECT_EQ(items.GetMaxAttackDamage(), 24);
  EXPECT_EQ(items.GetHealthPoint(), 42);
}

TEST_F(StatsTest, AMonsterAnswersFromItsRow) {
  // Damage and orbs are rolled, so a fixed seed gives the same 200 kills in each run.
  SeedRandom(1);
  stats.Activate_Monster(firstMonster, 50, UnitDataType::MONSTER);
  // The level of the monster's row wins over the 50 that was asked for.
  EXPECT_EQ(stats.unitLevel, 1);
  EXPECT_EQ(stats.GetMaxHP(), 110);
  EXPECT_EQ(stats.GetTotalPower(false), 0);
  std::map<std::int32_t, int> dropped;
  for (int kill = 0; kill < 200; ++kill) {
    EXPECT_NEAR(stats.GetBaseDamage(), 55, 6);
    ++dropped[stats.GetOrbInfo()->id];
  }
  // Each orb is only rolled if none before it has dropped: 5 % for the first, 40 % of the remaining 73 % for
  // the fifth.
  EXPECT_NEAR(dropped[1], 10, 8);
  // Of 200 kills, the first orb is expected in 200 x 0.05 = 10, and the fifth in 200 x 0.73 x 0.4
  // = 58.
  EXPECT_NEAR(dropped[5], 58, 15);
  stats.unitStatus->SetAttackSpeed_AddRate(0.5f);
  // The rate multiplies the speed of the row: 1.4 x 1.5 = 2.1. A copy does not take the rate over
  // and is back at 1.4.
  EXPECT_FLOAT_EQ(stats.GetAttackSpeed(), 2.1f);
  EXPECT_FLOAT_EQ(StatusData(stats).GetAttackSpeed(), 1.4f);

  stats.Activate_Monster(1101, 1, UnitDataType::BOSS);
  for (const auto& [type, id] : {std::pair(0, 2203), {1, 3221}, {2, 3234}}) {
    StatusData::Attributes found;
    ASSERT_EQ(stats.GetAttributelistType(found, type).size(), 1);
    EXPECT_EQ(found[0]->ID, id);
    EXPECT_NE(found[0]->StatusName, "");
  }

  stats.Activate_Monster(-5, 7, UnitDataType::MONSTER);
  // There is no row for a negative id, so the level that was passed stays and health is 0.
  EXPECT_EQ(stats.unitLevel, 7);
  EXPECT_EQ(stats.GetMaxHP(), 0);
  FromRecord(Warrior());
  stats.Activate_Monster(firstMonster, 1, UnitDataType::MONSTER);
  EXPECT_TRUE(Logged("Activate_Monster - type Error"));
}

TEST_F(StatsTest, WithHisWeaponAloneANewHeroBeatsTheFirstMonsterAndLosesToAPack) {
  StatusData monster;
  monster.Activate_Monster(firstMonster, 1, UnitDataType::MONSTER);
  for (const auto* heroClass : tables.tableBaseCharacter.GetDatas()) {
    SCOPED_TRACE(heroClass->name_eng);
    CharacterStatus hero(heroClass->reference_id);
    hero.Level = 1;
    hero.Equip = {CommonClass::ItemInfo(heroClass->baseWeaponIndex).equip_item};
    const auto& level = *tables.tableStatusInfo.GetData(hero.ID, 1);
    // The message is empty, so the weapon and the body stats have to be filled in afterwards.
    // Activate comes first because it sets up all sources anew.
    stats.Activate(WindowMessage(), hero);
    stats.itemStatus.Activate(hero);
    stats.UpdateBaseStatusData(level.strength, level.dexterity, level.intelligence, level.vital);
    EXPECT_NEAR(stats.baseStatus.GetHealthPoint(), level.status.healthPoint, 0.01);

    // The hero and the monster attack in turns, and their defence reduces each hit.
    const auto blowsToKill = [](const StatusData& attacker, const StatusData& target) {
      int blows = 0;
      // The limit of 1000 ends the loop if the defence takes up the whole hit and health never
      // falls.
      for (float health = target.GetMaxHP(); health > 0 && blows < 1000; ++blows)
        health -= attacker.GetBaseDamage() - target.GetDefencePoint();
      return blows;
    };
    const int needed = blowsToKill(stats, monster), borne = blowsToKill(monster, stats);
    EXPECT_THAT(needed, testing::AllOf(testing::Ge(2), testing::Le(4)));
    EXPECT_GT(borne, needed) << "even without armour";
    constexpr int pack = 8;
    // The pack is killed one by one while the rest strike back, so the hero takes 8 + 7 + ... + 1
    // = 36 times the blows that one monster needs. With 3 blows for each kill, that is 108.
    EXPECT_LT(borne, needed * pack * (pack + 1) / 2);
  }
}

TEST_F(StatsTest, ASheetThatStandsAloneTakesRowsAndLevels) {
  StatusInfoData unit;
  unit.Initialize(firstMonster, 1, 1);
  // The last argument selects the rows: with 1, this id has no values, and with 2 it is found as a
  // monster.
  EXPECT_EQ(unit.healthPoint, 0);
  EXPECT_EQ(unit.GetOrbIndex(), 0);
  unit.Initialize(firstMonster, 1, 2);
  EXPECT_THAT(unit.GetOrbIndex(), testing::AllOf(testing::Ge(1), testing::Le(5)));
  unit.AddExp(1'000'000);
  EXPECT_EQ(unit.healthPoint, 110) << "it is at its limit";
  // Experience has no effect until the limit is raised. Then even this much gives one level only,
  // and the values are taken anew for it, so health is 0 and not the old 110.
  unit.levelLimit = 2;
  unit.AddExp(1'000'000);
  EXPECT_EQ(unit.unitLevel, 2);
  EXPECT_EQ(unit.healthPoint, 0);
}

TEST_F(OddTables, MissingAndShortStatPointRowsArePassedOver) {
  Common("StatusID", "206,,,value\n207,,,value");
  Publisher("StatusPoint", "1,101,2,206,20,207,5\n1,102,1,206,1");
  Load();
  Status_Base hero;
  // Ten points use row 101 and three use row 102: damage 10 x 2 + 3 x 1 = 23, health 10 x 20 + 3 x
  // 1 = 203, defence 10 x 5 = 50. Row 102 has no pair for defence but still counts with what it
  // has, and the two nines find no row and add nothing.
  hero.CalculateBodyStat(1, 10, 3, 9, 9);
  EXPECT_EQ(hero.GetMinAttackDamage(), 23);
  EXPECT_EQ(hero.GetHealthPoint(), 203);
  EXPECT_EQ(hero.GetDefencePoint(), 50);
  EXPECT_TRUE(Logged("row 102 of class 1 is missing or short"));
}
