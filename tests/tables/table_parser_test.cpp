/*
 * Checks the way from raw text to rows that can be looked up. Cells cuts one line and converts its
 * columns, TableParser and TableParserTwokey build tables from whole files and index them, and
 * XmlTable reads rows from named elements. The files exist only in an AssetFiles object, which
 * each test makes before its table. Rows are handed out as pointers, so the tests also watch
 * whether these stay the same or stay readable when a file is loaded again.
 */
#include "tables/rows/table_parser.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "kit/asset_files.h"
#include "kit/log_lines.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/xml_table.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Gives the codes in the order of the rows, so that one comparison checks both which rows came and
// their order.
template <class T>
std::vector<std::string> Codes(const std::vector<const T*>& rows) {
  std::vector<std::string> codes;
  for (const T* row : rows) codes.push_back(row->reference_code);
  return codes;
}

} // namespace

TEST(Cells, ReadNumbersAndTextsAsTheyStand) {
  Cells cells("file");
  cells.Cut("12, 12 ,-7,+3,1.0,,word, text ,0.25,2E2,99999999999", 2);
  const LogLines log;
  std::array<std::int32_t, 7> whole{};
  std::string text;
  float quarter = 0;
  double hundreds = 0;
  // Both start at 1, so that a 0 afterwards shows that the cell was read and not skipped.
  std::int32_t tooLarge = 1, missing = 1;
  // The array takes one column for each of its seven places, so the text comes from column 7. The
  // list ends in column 10, and missing asks for column 11.
  cells(0, whole, text, quarter, hundreds, tooLarge, missing);
  // Spaces around a number and a plus sign are accepted. An empty cell is a quiet 0, while "1.0"
  // and "word" are logged, because a whole number takes no fraction.
  EXPECT_THAT(whole, ElementsAre(12, 12, -7, 3, 0, 0, 0));
  // Texts keep their spaces, unlike numbers.
  EXPECT_EQ(text, " text ");
  EXPECT_EQ(quarter, 0.25f);
  EXPECT_EQ(hundreds, 200);
  EXPECT_EQ(tooLarge, 0);
  EXPECT_EQ(missing, 0);
  // The cell that is too large for 32 bits is read in full here, because the type asked for sets
  // the limit.
  EXPECT_EQ(cells.Get<std::int64_t>(10), 99999999999);
  EXPECT_EQ(cells.Get<std::string>(11), "");
  EXPECT_EQ(cells.Get<float>(6), 0); // read again, but logged only once
  EXPECT_THAT(log.lines, ElementsAre("file, line 2, column 4: \"1.0\" is no number", HasSubstr("\"word\""),
                                     HasSubstr("\"99999999999\"")));
}

TEST(Cells, ReadListsAndColumnsThatTakeTurns) {
  Cells cells("file");
  cells.Cut("7,a,0,b,-1,c,5", 2);
  std::array<std::string, 3> texts;
  std::array<std::int32_t, 3> numbers;
  // From column 1 on, texts takes columns 1, 3 and 5, and numbers takes 2, 4 and 6.
  cells.InTurn(1, texts, numbers);
  EXPECT_THAT(texts, ElementsAre("a", "b", "c"));
  EXPECT_THAT(numbers, ElementsAre(0, -1, 5));
  std::vector<std::string> rest;
  cells.Rest(4, rest);
  EXPECT_THAT(rest, ElementsAre("-1", "c", "5"));
}

TEST(TableParser, FindsRowsByIdCodeAndPlace) {
  AssetFiles files;
  // The file mixes both kinds of line ends, has an empty line and short rows, and uses the id 3
  // and the code sword twice.
  files.Table("Resources",
              "ID,CODE,SPRITE\r\n"
              "3,bow,bow_sprite,bow_square,Bow\r\n"
              "\r\n"
              "1,sword\r\n"
              "3,axe\n"
              "2,sword,late");
  const TableParser<ITableDataResources> table("Resources");
  // This counts ids, not rows: there are four rows but three ids, listed in the order in which
  // they first appear.
  EXPECT_EQ(table.GetCount(), 3);
  EXPECT_THAT(table.GetIDList(), ElementsAre(3, 1, 2));
  EXPECT_THAT(Codes(table.GetDatas()), ElementsAre("bow", "sword", "axe", "sword"));
  // The enumerator gives the first row of each id, so axe, the second row with id 3, is left out.
  // GetDatas has all four.
  EXPECT_THAT(Codes(table.GetEnumerator()), ElementsAre("bow", "sword", "sword"));
  EXPECT_THAT(Codes(table.GetDatas(3)), ElementsAre("bow", "axe"));
  EXPECT_EQ(table.GetData(3)->prefabName, "Bow");
  // If rows share a code or an id, the first one is found.
  EXPECT_EQ(table.GetData("sword")->reference_id, 1);
  EXPECT_EQ(table.GetData("sword")->spriteName, "");
  EXPECT_EQ(table.GetData("axe")->reference_id, 3);
  // The index runs over all rows, repeated ids included, so 3 is the fourth row.
  EXPECT_EQ(table.GetDataByIndex(3)->spriteName, "late");
  EXPECT_EQ(table.GetDataByIndex(4), nullptr);
  EXPECT_EQ(table.GetDataByIndex(-1), nullptr);
  EXPECT_EQ(table.GetData(4), nullptr);
  EXPECT_EQ(table.GetData(""), nullptr);

  // If an unchanged file is loaded again, the rows stay the same.
  const auto* bow = table.GetData(3);
  EXPECT_EQ(TableParser<ITableDataResources>("Resources").GetData(3), bow);
  files.Table("Resources", "ID,CODE\n3,crossbow\n");
  // A changed file gives new rows under the same name. Pointers from before keep showing the old
  // ones.
  EXPECT_EQ(TableParser<ITableDataResources>("Resources").GetData(3)->reference_code, "crossbow");
  EXPECT_EQ(bow->reference_code, "bow");
}

TEST(TableParser, KeepsOnlyTheStepsOfARoute) {
  AssetFiles files;
  files.Table("Routes", "INDEX,PATH\n7,101,0,102,-1,103\n");
  // 0 and -1 mean no step and are dropped, without leaving a gap.
  EXPECT_THAT(TableParser<TableDataMapPathWayMultiple>("Routes").GetData(7)->pathWay,
              ElementsAre(101, 102, 103));
}

TEST(TableParser, StaysEmptyWithoutItsFile) {
  AssetFiles files;
  const LogLines log;
  const TableParser<ITableDataResources> table("Folder/Missing");
  EXPECT_THAT(log.lines, ElementsAre("Folder/Missing is not exist"));
  EXPECT_EQ(table.GetCount(), 0);
  EXPECT_EQ(table.GetData(0), nullptr);
}

TEST(TableParserTwokey, GroupsRowsByTheirId) {
  AssetFiles files;
  files.Table("Objects",
              "INDEX,BASE_GROUP_ID,OBJECT_TYPE,NAME\n"
              "11,2,1,gate\n"
              "12,1,1,inn\n"
              "10,2,1,well\n"
              "11,2,1,again\n"
              "11,1,1,mill\n");
  // The group in column 1 is the first key and the id in column 0 the second. The same id may
  // stand in several groups, but of a repeated pair only the first row is kept, so "again" is
  // lost.
  const TableParserTwokey<TableDataBaseMapObject> table("Objects");
  EXPECT_EQ(table.GetData(2, 11)->name, "gate");
  EXPECT_EQ(table.GetData("1", 11)->name, "mill");
  EXPECT_EQ(table.GetData(2, 12), nullptr);
  EXPECT_EQ(table.GetData("", 11), nullptr);
  // This finds a row by its id alone, whatever its group.
  EXPECT_EQ(table.GetDataTwoKey(12)->name, "inn");
  EXPECT_EQ(table.GetDataTwoKey(13), nullptr);
  EXPECT_THAT(table.GetGroupData(3), IsEmpty());
  std::vector<std::string> names;
  for (const auto* row : table.GetAllList()) names.push_back(row->name);
  // Groups come in the order of their first row, and rows in file order within them, so well
  // precedes inn.
  EXPECT_THAT(names, ElementsAre("gate", "well", "inn", "mill"));
  EXPECT_EQ(table.GetGroupData(2).size(), 2u);
}

TEST(XmlTables, ReadTheElementsOfEachRowByName) {
  AssetFiles files;
  files.Write("Items.xml",
              R"(<Sheet1><Row><id>7</id><Attack_Speed>150</Attack_Speed><HP>40</HP></Row></Sheet1>)");
  const auto items = XmlTable<TableDataItemInfo>("Items");
  ASSERT_TRUE(items.GetData(7));
  // The file holds the speed in hundredths.
  EXPECT_FLOAT_EQ(items.GetData(7)->attackSpeed, 1.5f);
  EXPECT_EQ(items.GetData(7)->healthPoint, 40);
}
