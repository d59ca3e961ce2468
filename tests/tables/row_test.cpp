/*
 * Builds single table rows from short lines of text and checks what their fields hold. Row cuts a
 * line into cells and lets the row type pick its columns, while Cell places a text at a chosen
 * column, so that a test writes only the cells it is about. Where bad input matters, a LogLines
 * object collects the messages, and the tests compare them along with the fallback values. Two
 * tests need no line: one calls the enchant formulas directly, and one makes a row from a server
 * record.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "kit/log_lines.h"
#include "protocol/shop/shop_records.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/status_tables.h"

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

template <class T>
T Row(std::string_view line) {
  Cells cells("file");
  cells.Cut(line, 2);
  T row;
  row.Columns(cells);
  return row;
}

// Returns a line of empty cells, except one.
std::string Cell(int column, std::string_view text) {
  // The text may hold commas of its own and so fill several columns: Cell(6, "7") puts 7 in column
  // 6, counted from 0, and Cell(8, "21,9") fills columns 8 and 9. Results can be joined, and then
  // the second one counts on from the last cell of the first.
  return std::string(static_cast<std::size_t>(column), ',').append(text);
}

} // namespace

TEST(ItemRows, GiveEveryItemAGradeAndThreeOptions) {
  // A grade is at least 1, so an empty cell, 0 and a negative number are all raised to 1.
  for (const auto& [text, grade] : {std::pair("0", 1), {"", 1}, {"-3", 1}, {"1", 1}, {"7", 7}})
    EXPECT_EQ(Row<TableDataBaseItem>(Cell(6, text)).grade, grade) << text;
  // The options are pairs of type and value from column 12 on: 206 with 30, 207 with 5, and 2005
  // with 50.
  const auto item = Row<TableDataBaseItem>("11011001,1,3,Sword,,,1,,,,,,206,30,207,5,2005,50");
  EXPECT_THAT(item.option_sub_type, ElementsAre(206, 207, 2005));
  EXPECT_THAT(item.option_sub_value, ElementsAre(30, 5, 50));
  EXPECT_THAT(item.apply_option_enchantlevel, Each(0));
}

TEST(ItemRows, WarnOfAFullPurseOnlyWhenTheCellIsOne) {
  EXPECT_TRUE(Row<TableDataWealth>(Cell(13, "1")).use_max_masseage);
  EXPECT_FALSE(Row<TableDataWealth>(Cell(13, "2")).use_max_masseage);
  // This amount does not fit in 32 bits, so the field must be wider.
  EXPECT_EQ(Row<TableDataWealth>(Cell(6, "9999999999")).max_amount, 9'999'999'999);
}

TEST(ItemRows, ListOnlyThePartsThatASetNames) {
  // A written 0 is a part and stays in the list, while empty cells add nothing.
  EXPECT_THAT(Row<TableDataSetOption>("1,2,206,100,0,1,3,,,").list_equip_types, ElementsAre(0, 1, 3));
}

TEST(EnchantItemBuilder, ScalesValuesAndCostsByLevel) {
  using Builder = TableDataEnchantItemBuilder;
  // Up to level 30 the value is level/30 of 300 * 1.5, so level 10 gives 150. Above 30 each level
  // adds 10 here, so 40 gives 450 + 100.
  for (const auto& [level, value] : {std::pair(0, 0), {10, 150}, {30, 450}, {31, 460}, {40, 550}})
    EXPECT_EQ(Builder::CalcValue(level, 300, 1.5f), value) << level;
  // Half of -21 is -10.5, which is cut towards zero and not rounded down.
  EXPECT_EQ(Builder::CalcValue(15, -21, 1), -10);
  // The cost is level/30 of the base up to 30, then jumps at 31 and again at 36. Within those
  // steps a level adds about 133 and then about 267.
  for (const auto& [level, cost] :
       {std::pair(0, 0), {10, 333}, {30, 1000}, {31, 8133}, {35, 8666}, {36, 33600}, {40, 34666}})
    EXPECT_EQ(Builder::CalcCostValue(level, 1000), cost) << level;
}

TEST(PurchaseRows, TakeTheWholePartOfEachPrice) {
  const RES_ShopPurchaseIdEntity record{.tableId = 7,
                                        .shopId = "ruby",
                                        .name = "Rubies",
                                        .cashAOS = 5900,
                                        .cashIOS = 4.99,
                                        .puchaseCodeAOS = "a",
                                        .puchaseCodeIOS = "i",
                                        .cashONESTORE = 3e9,
                                        .puchaseCodeONESTORE = "o",
                                        .cashKR = 6500.5};
  const TableDataPurchaseID row(record);
  EXPECT_EQ(row.reference_id, 7);
  EXPECT_EQ(row.reference_code, "7");
  EXPECT_EQ(row.cashGooglePlayStore, 5900);
  EXPECT_EQ(row.cashAppleAppStore, 4.0f);
  // 3e9 is more than a 32-bit number can hold, so the price stops at the largest one.
  EXPECT_EQ(row.cashLocalStore, std::numeric_limits<std::int32_t>::max());
  EXPECT_EQ(row.cashKR, 6500);
  EXPECT_EQ(row.purchaseCodeGooglePlayStore + row.purchaseCodeAppleAppStore + row.purchaseCodeLocalStore,
            "aio");
}

TEST(ShopRows, NoticeALevelOnceOrOverARange) {
  // Column 9 chooses the kind of notice: 0 is for level 10 alone, 1 is for the levels from 5 to
  // 10, with both ends included.
  const auto once = Row<TableDataProductNotice>("1,10,,,,,,,,0,5");
  const auto range = Row<TableDataProductNotice>("2,10,,,,,,,,1,5");
  for (const auto& [level, first, second] :
       {std::tuple(4, false, false), {5, false, true}, {10, true, true}, {11, false, false}}) {
    EXPECT_EQ(once.IsLevelUpProductNotice(level), first) << level;
    EXPECT_EQ(range.IsLevelUpRewardNotice(level), second) << level;
    EXPECT_FALSE(once.IsLevelUpRewardNotice(level));
  }
}

TEST(FieldRows, LeaveThePointsAtTheOriginOutOfASafeZone) {
  // The pairs from column 7 on are 3,4 then 0,0 then 5,6 and then zeros. A pair of zeros counts as
  // unused, even between two real points.
  const auto zone = Row<TableDataSafeZone>("1,2001,,1,0,0,0,3,4,0,0,5,6,0,0,0,0,0,0");
  EXPECT_THAT(zone.lstPoint, ElementsAre(Vec2(3, 4), Vec2(5, 6)));
  EXPECT_THAT(Row<TableDataSafeZone>("2,2001,,2,10,20,5").lstPoint, IsEmpty());
}

TEST(CraftingRows, MakeTheItemOfEachHeroClassWhileTheyLast) {
  // The recipe's id tells the hero class, and each class after the first adds 10000 to the item:
  // 10103001 turns 150 into 20150. An id without a class, such as 9, leaves the item as it is.
  for (const auto& [recipe, item] : {std::pair("10101001", 150),
                                     {"10102001", 10150},
                                     {"10103001", 20150},
                                     {"10104001", 30150},
                                     {"9", 150}})
    EXPECT_EQ(Row<TableDataNormal_MakeItem>(recipe + Cell(9, "150")).Item_Idx, item) << recipe;

  const LogLines log;
  // Both cells name the same moment, but the second lacks the leading zeros. It is refused, logged
  // with its column counted from 0, and left as the default date.
  const auto row = Row<TableDataNormal_MakeItem>(Cell(37, "2024-05-01 09:00:00,2024-5-1 9:00:00"));
  EXPECT_EQ(row.startDate, std::chrono::local_days(std::chrono::May / 1 / 2024) + std::chrono::hours(9));
  EXPECT_EQ(row.endDate, DateTime{});
  EXPECT_THAT(log.lines, ElementsAre("file, line 2, column 38: \"2024-5-1 9:00:00\" is no date"));
}

TEST(MonsterRows, ListAllEightDropsWithWholeChances) {
  const LogLines log;
  // Drops are pairs of id and chance from column 23 on. Columns 33 and 34 lie between the fifth
  // and the sixth pair, and 34 holds the battle points. The last pair is in 39 and 40. Empty pairs
  // keep their place as zeros.
  const auto row =
      Row<TableDataMonsterInfo>(Cell(23, "1,8000,2,0.5") + Cell(5, "5,100,1.5,70,,,,,8,30,2201"));
  std::vector<std::pair<std::int32_t, float>> drops;
  for (const auto& orb : row.lst_orbInfo) drops.emplace_back(orb.id, orb.chance);
  EXPECT_EQ(drops, (decltype(drops){{1, 8000}, {2, 0}, {0, 0}, {0, 0}, {5, 100}, {0, 0}, {0, 0}, {8, 30}}));
  EXPECT_EQ(row.battlePoint, 70);
  EXPECT_EQ(row.element_type, 2201);
  EXPECT_THAT(log.lines, ElementsAre("file, line 2, column 26: \"0.5\" is no number"));
}

TEST(BuffRows, PassOverTheColumnAmongTheirValues) {
  // Column 18 lies among the ten values but belongs to something else, so "saved" is left out, as
  // is the 4 after the tenth value.
  EXPECT_THAT(Row<TableDataWorldBuff>(Cell(17, "a,saved,b,,,,,,,,j,4")).messageValue,
              ElementsAre("a", "b", "", "", "", "", "", "", "", "j"));
}

TEST(GuideRows, SortTheirHours) {
  // The empty third hour is read as 0 and therefore comes first. 3001 stands in the next column
  // and is no hour.
  EXPECT_THAT(Row<TableDataBossGuide>(Cell(8, "21,9,,15,3001")).boss_open_time, ElementsAre(0, 9, 15, 21));
}

TEST(StageRows, KnowTheirModesByTheExactWord) {
  using enum eStageModeType;
  // Case and spaces count, and a word that is not known gives Normal.
  for (const auto& [word, mode] :
       {std::pair("defence", SealStone), {"time", TimeAttack}, {"Defence", Normal}, {" time", Normal}})
    EXPECT_EQ(Row<TableDataStageEvent>(Cell(13, word)).mode_type, mode) << word;
  EXPECT_EQ(Row<TableDataStageResultTrial>("1,,,2").ClearType, TowerOfOrdearStageType::KillMonster);
  EXPECT_EQ(Row<TableDataStageResultTrial>("1,,,1").ClearType, TowerOfOrdearStageType::TimeAttack);
}

TEST(GuildRows, ReadTheirTiersAndLists) {
  EXPECT_THAT(Row<TableDataBaseCastle>(Cell(8, "a,,b,,,c")).lstItemIcon, ElementsAre("a", "b", "c"));
  // Column 17 opens the second tier with its need of 30. Rewards of three cells follow, so the
  // first has the value 3 and the second the id 5.
  const auto daily = Row<TableDataGuildDailyReward>("1,,1,5" + Cell(14, "30,1,2,3,4,5,6"));
  EXPECT_EQ(daily.need_point[1], 30);
  EXPECT_EQ(daily.reward_value[1][0], 3);
  EXPECT_EQ(daily.reward_id[1][1], 5);
  EXPECT_EQ(daily.need_point[2], 0);
  EXPECT_THAT(Row<TableDataPartyBonus>("0,1,2,3,4,5,6,7,8,9,10,20,30,,,1,2,3").lst_PartyBonus,
              ElementsAre(0, 10, 20, 30));
}

TEST(GuildRows, TakeThePartyBonusIdFromItsFirstPenalty) {
  const LogLines log;
  // Cell 0 serves as both the id and a penalty. As an id 0.5 becomes 0, and this must not be
  // logged as a bad number.
  const auto row = Row<TableDataPartyBonus>("0.5");
  EXPECT_EQ(row.reference_id, 0);
  EXPECT_EQ(row.lst_Penalty[0], 0.5f);
  EXPECT_EQ(Row<TableDataPartyBonus>("1").reference_id, 1);
  EXPECT_THAT(log.lines, IsEmpty());
}

TEST(EventRows, WorkOutTheirTimes) {
  const LogLines log;
  // The cell is a time of day written as hours and minutes: 430 is 4 * 3600 + 30 * 60 = 16200. -1
  // is accepted as no time, while 2400 and 1260 are out of range and also give -1, but with one
  // log line each.
  for (const auto& [time, seconds] :
       {std::pair("430", 16200), {"0", 0}, {"-1", -1}, {"2359", 86340}, {"2400", -1}, {"1260", -1}})
    EXPECT_EQ(Row<TableDataMarketingReward>(Cell(7, time)).resetSeconds, seconds) << time;
  EXPECT_EQ(log.lines.size(), 2u);

  const auto event = Row<TableDataChinaRankEvent>(Cell(4, "2020-01-02 00:00:00") + Cell(11, "48"));
  const DateTime base = std::chrono::local_days(std::chrono::January / 1 / 2020);
  EXPECT_EQ(event.end_time, base + std::chrono::days(1));
  // The end comes from column 4 until SetTime replaces it by the given start plus the row's 48
  // hours. This works on a const row too.
  event.SetTime(base);
  EXPECT_EQ(event.end_time, base + std::chrono::days(2));
}
