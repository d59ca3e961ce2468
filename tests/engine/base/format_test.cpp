/*
 * Checks the writing of numbers and dates by pattern, and the conversions around it: rounding,
 * Unicode, names of enumerations and the clock. Most tests go through a table of inputs and
 * expected results, so a new case is usually one more row.
 */
#include "engine/base/format.h"

#include <limits>

#include "engine/base/number.h"
#include "engine/base/unicode.h"

using namespace std::chrono;

namespace {

struct Case {
  std::string_view pattern;
  FormatValue value;
  std::string_view text;
};

// Plum follows Pear and is 5, the same as Prune. The value has two names, and the one listed first
// is written.
NAMED_ENUM(Fruit, int, Apple, Pear = 4, Plum, Prune = 5)

constexpr DateTime date = local_days(2024y / 5 / 1) + 9h + 5min + 7s;

} // namespace

TEST(Format, WritesNumbersByTheirPattern) {
  // Digits fill the places from the right, even across other characters, so 930 becomes 09:30. A #
  // writes nothing for a missing digit, and a value rounded to zero loses its minus. As for
  // halves, 2.675 is stored slightly below that number, yet it is rounded as it reads, to 2.68.
  const Case cases[] = {
      {"{0}", 42, "42"},
      {"{0}", 0.1 + 0.2, "0.3"},
      {"{0}", 33 * 0.01f, "0.33"},
      {"{0}", 12345678.f, "12345678"},
      {"{0}", true, "True"},
      {"{0:#,##0}", 0, "0"},
      {"{0:#,##0}", 999, "999"},
      {"{0:#,##0}", 1234567, "1,234,567"},
      {"{0:#,##0}", std::numeric_limits<std::int64_t>::min(), "-9,223,372,036,854,775,808"},
      {"{0:#,##0}", std::numeric_limits<std::uint64_t>::max(), "18,446,744,073,709,551,615"},
      {"{0:#,##0.#0}", 1234.5, "1,234.50"},
      {"{0:#,##0.##################}", 1234.000000000001, "1,234"},
      {"{0:#,##0.##################}", 0.000001, "0.000001"},
      {"{0:#,###}", 0, ""},
      {"{0:0.###}%", 1550 * 0.01f, "15.5%"},
      {"{0:#.00}%", 0.5, ".50%"},
      {"{0:0.}", 7.2, "7"},
      {"{0:0#}", 5, "05"},
      {"{0:#0}", 0, "0"},
      {"{0:00}", 123, "123"},
      {"{0:00:00}", 930, "09:30"},
      {"{0:D2}", 7, "07"},
      {"{0:F0}", 99.7, "100"},
      {"{0:f2}", 3, "3.00"},
      {"{0:F2}", -0.001, "0.00"},
      {"{0:N2}%", 1234.5f, "1,234.50%"},
      {"{0:N0}", 1234.5, "1,234"},
      {"{0:+#,###}", 1500, "+1,500"},
      // Rounds halves to the even digit, as they appear in decimal notation.
      {"{0:F0}", 0.5, "0"},
      {"{0:F0}", 1.5, "2"},
      {"{0:F2}", 2.675, "2.68"},
      {"{0:F2}", 2.665, "2.66"},
      {"{0:F2}", 0.004, "0.00"},
      {"{0:F1}", 99.95, "100.0"},
  };
  for (const auto& [pattern, value, text] : cases) EXPECT_EQ(Format(pattern, value), text) << pattern;
}

TEST(Format, FillsPlacesAndLeavesWhatItCannotFill) {
  EXPECT_EQ(Format("{1:00}:{0} {1}", "a", 5), "05:a 5");
  // Doubled braces give single ones. A place without a value, without a number or without its end
  // stays as it is.
  EXPECT_EQ(Format("{{0}} {2} {x} {0", 1), "{0} {2} {x} {0");
  EXPECT_EQ(Format("{0:yyyy/MM/dd}", date), "2024/05/01");
  EXPECT_EQ(ToText(1234, "#,##0"), "1,234");
}

TEST(Number, IsRoundedHalfToEvenAndClamped) {
  using Limits = std::numeric_limits<int>;
  const std::pair<double, int> cases[] = {
      {2.5, 2}, {3.5, 4}, {-2.5, -2}, {1e30, Limits::max()}, {-INFINITY, Limits::min()}, {NAN, 0}};
  for (const auto& [real, whole] : cases) EXPECT_EQ(Convert<int>(real), whole) << real;
  EXPECT_EQ(Convert<std::uint8_t>(-1), 0);
  // Truncate drops the fraction, where Convert would round to -3.
  EXPECT_EQ(Truncate<int>(-2.9f), -2);
}

TEST(Text, CountsUnitsAndReplacesWhatIsNoText) {
  // The last character lies outside the basic plane and takes two units, hence 1 + 1 + 2.
  EXPECT_EQ(Utf16Length("a검😀"), 4u);
  EXPECT_EQ(ToUtf8(ToUtf16("a검😀")), "a검😀");
  // The first two bytes begin a character of three. They become one replacement character
  // together, and the sign after them is kept.
  EXPECT_EQ(ToUtf16("\xEA\xB2!"), u"\uFFFD!");
}

TEST(Enumeration, HasOneListForValuesAndNames) {
  EXPECT_EQ(NameOf(Fruit::Prune), "Plum");
  EXPECT_EQ(NameOf(Fruit{2}), "2");
  EXPECT_EQ(ValueOf<Fruit>("Pear"), Fruit::Pear);
  EXPECT_EQ(ValueOf<Fruit>("pear"), std::nullopt);
}

TEST(Date, ReadsWhatItWrites) {
  for (const auto& [pattern, text] : std::map<std::string_view, std::string_view>{
           {"yyyy-MM-dd HH:mm:ss", "2024-05-01 09:05:07"},
           {"yyyy-MM-dd-HH-mm-ss", "2024-05-01-09-05-07"},
           {"yyyy년 MM월 dd일 HH시 mm분 ss초", "2024년 05월 01일 09시 05분 07초"}}) {
    EXPECT_EQ(FormatDate(date, pattern), text);
    EXPECT_EQ(ParseDate(text, pattern), date);
  }
  // Reading is strict: digits must fill their places, the date must exist, the hour stays below 24
  // and nothing may follow.
  for (const auto* wrong : {"", "2024-5-1 9:00:00", "2024-02-30 00:00:00", "2024-05-01 24:00:00",
                            "2024-05-01 09:05:07 ", "2024/05/01 09:05:07"})
    EXPECT_EQ(ParseDate(wrong, "yyyy-MM-dd HH:mm:ss"), std::nullopt) << wrong;
}

TEST(Date, StandsStillWhenTheClockIsSet) {
  // The second argument is the distance of local time from universal time, so 24 hours earlier is
  // 15 hours earlier in local time.
  SetClock(date, 9h);
  EXPECT_EQ(UniversalNow(), date);
  EXPECT_EQ(LocalNow(), date + 9h);
  EXPECT_EQ(ToLocal(date - 24h), date - 15h);
  EXPECT_EQ(FormatDate({}, "yyyy-MM-dd HH:mm"), "0001-01-01 00:00"); // never set
  // Lets the clock run again, since the set time would otherwise reach later tests.
  SetClock({});
  EXPECT_GT(UniversalNow(), date);
}
