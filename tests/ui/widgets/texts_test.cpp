/*
 * Checks the helpers that turn numbers, stats, buffs, names, colours and records into text, and
 * two that compare lists. Tests that need words write small tables as lines of text and call Load
 * before asking for anything. The expected strings then pin down rounding, signs and what comes
 * back for unknown ids.
 */
#include <gmock/gmock.h>

#include "core/helpers/equal_lists.h"
#include "kit/own_tables.h"
#include "net/debug_dumps.h"
#include "player/stats/number_texts.h"
#include "tables/rows/kinds/hero_class.h"

namespace CM = CommonMethod;

namespace {

class TextsTest : public OwnTables {
 public:
  // Writes texts by key, one in each line: "KEY,text".
  void Texts(std::string_view lines) { Common("Localize_kr", lines); }
};

} // namespace

// A record with one field of each sort: text, a list and an optional left empty. Fields names them
// for both dumps.
struct DumpedHero {
  std::string name = "Aru";
  std::vector<int> skills{1, 2};
  std::optional<int> guild;
  void Fields(JsonFields& io) { io("name", name), io("skills", skills), io("guild", guild); }
};

TEST_F(TextsTest, NumbersHaveCommas) {
  const std::pair<FormatValue, const char*> cases[] = {
      {1234567, "1,234,567"}, {-5, "-5"}, {1234.5, "1,234.5"}, {2.0, "2"}, {9'000'000'000, "9,000,000,000"},
  };
  for (const auto& [number, text] : cases) EXPECT_EQ(CM::GetCommaText(number), text);
}

TEST_F(TextsTest, StatsAreToldByTheirKind) {
  Texts("KEY,+[n1]\n");
  Load();
  const struct {
    float value;
    const char* type;
    double scale;
    int decimals;
    const char* key;
    int sec_type;
    // With sec_type 0 a "value" ignores its scale and loses its fraction, so 12.7 gives 12. With
    // sec_type 1 it is scaled and shown with two decimals whatever is asked: 1234 * 0.001 gives
    // 1.23, even for 5 decimals. A rate is scaled and follows the decimals, so 12.5 * 0.01 with
    // none gives 0. An unknown type gives an empty text.
    const char* text;
  } cases[] = {
      {12.7f, "value", 0.01, 2, "", 0, "12"},   {1234, "value", 0.001, 2, "", 1, "1.23"},
      {1225, "value", 0.001, 2, "", 1, "1.23"}, {1234, "value", 0.001, 5, "KEY", 1, "+1.23"},
      {150, "rate", 0.01, 1, "", 0, "1.5"},     {12.5f, "rate", 0.01, 0, "", 0, "0"},
      {250, "rate", 0.01, 1, "KEY", 0, "+2.5"}, {5, "else", 1, 0, "KEY", 0, ""},
  };
  for (const auto& [value, type, scale, decimals, key, sec_type, text] : cases) {
    EXPECT_EQ(CM::ExchangeToString(value, type, scale, decimals, key, sec_type), text);
  }
  // If the value is a double, a rate keeps its decimals, and ends in "%" if the key is empty.
  EXPECT_EQ(CM::ExchangeToString(12.5, "rate", 0.01, 0, "", 0), "0.125%");
  EXPECT_EQ(CM::ExchangeToString(57.0, "rate", 0.01, 0, "", 0), "0.57%");
  EXPECT_EQ(CM::ExchangeToString(1234.5, "rate", 1, 2, "KEY", 0), "+1,234.50");
}

TEST_F(TextsTest, OptionsAndBuffsTakeTheirWordsFromTheTables) {
  Texts("KEY,+[n1]\nBUFF,[n1]! [n2]\n");
  Common("StatusID", "1,,,value,,,,KEY\n2,,,rate,,,,KEY\n");
  Common("MMO_Buff", "7,,,,,,,,,,,,,,,,BUFF,value,,rate,rate\n");
  Load();
  EXPECT_EQ(CM::GetOptionText(1, 30), "+30");
  EXPECT_EQ(CM::GetOptionText(1, -30), "-30"); // no plus sign
  // A rate is a hundredth of the stored number, 150 * 0.01, and keeps two decimals here.
  EXPECT_EQ(CM::GetOptionText(2, 150), "+1.50");
  // Id 3 has no row, which gives an empty text.
  EXPECT_EQ(CM::GetOptionText(3, 1), "");
  // A zero takes no place in the text. From 12, 0 and 250 the first mark gets 12 and the second
  // 250 * 0.01, or 2.5. With only 33.3 left over, the second mark stays as written.
  EXPECT_EQ(CM::GetBuffMessage(7, std::array{12.0f, 0.0f, 250.0f}), "12! 2.5");
  EXPECT_EQ(CM::GetBuffMessage(7, std::array{0.0f, 33.3f}), "0.333! [n2]");
  EXPECT_EQ(CM::GetBuffMessage(8, {}), "");
}

TEST_F(TextsTest, NamesAndColours) {
  Texts("IDS_PC_Job_4,Sorcerer\nIDS_Title_MobClass_1,Common\nIDS_Title_MobClass_3,Chief\n");
  Load();
  EXPECT_EQ(CM::GetJobName(static_cast<int>(E_CHARACTER::SORCERER)), "Sorcerer");
  // A class without a text gives an empty name, whereas an unknown monster grade falls back to the
  // text of grade 1.
  EXPECT_EQ(CM::GetJobName(static_cast<int>(E_CHARACTER::SHINMU)), "");
  EXPECT_EQ(CM::GetMonsterGrade(3), "Chief");
  EXPECT_EQ(CM::GetMonsterGrade(9), "Common");
  // 0.5 * 255 is 127.5, cut to 127, or 7F. Alpha is left out.
  EXPECT_EQ(CM::ColorToHex({1, 0, 0.5f, 0}), "FF007F");
  EXPECT_EQ(CM::ColorToHex(CM::GetChatTextColor(3)), "7AFF87");
  EXPECT_EQ(CM::GetChatTextColor(9), Color());
  EXPECT_EQ(CM::ChangeSpriteName_Last("badge_2", "5"), "badge_5");
}

TEST_F(TextsTest, RecordsAreDumped) {
  DumpedHero hero;
  CM::LogClass(hero);
  CM::ClassLog(hero);
  // The two dumps treat the empty optional differently: the first leaves the guild out, the second
  // writes null. The second also sorts its fields by name.
  EXPECT_THAT(log, testing::ElementsAre("DumpedHero\n{ \nname : Aru\nskills : [1,2]\n} \n",
                                        R"(DumpedHero : {"guild":null,"name":"Aru","skills":[1,2]})"));
}

TEST_F(TextsTest, ListsAreComparedWithoutOrderOrRepeats) {
  using List = std::vector<int>;
  // Both lists hold just 1 and 2, so they count as equal despite the repeats.
  EXPECT_TRUE(CM::EqualsList(List{1, 1, 2}, List{2, 1, 2}));
  EXPECT_FALSE(CM::EqualsList(List{1, 2}, List{1, 3}));
  // One shared element, here the 2, is enough. An empty list shares nothing.
  EXPECT_TRUE(CM::EqualElement(List{1, 2}, List{3, 2}));
  EXPECT_FALSE(CM::EqualElement(List{}, List{1}));
}
