/*
 * Damages a well-formed text in one place at a time and checks the logged line number and what can
 * still be read.
 */
#include "engine/base/xml_file.h"

#include <gmock/gmock.h>

#include "kit/log_lines.h"

namespace {

constexpr std::string_view sound = R"(<!-- About it. -->
<top name="A">
  <a x="1"/>
  <b x="2">
    <c when="x<3"/>
  </b>
  <!-- <left/> out -->
  <d x="4"
    y="5"/>
  <e/>
</top>)";

} // namespace

TEST(XmlFile, OneThatIsNotWellFormedGivesOneErrorWithItsLineAndReadsAsEmpty) {
  const struct {
    std::string_view right, wrong;
    int line;
  } cases[] = {
      {R"(x="2")", "x=2", 4},
      {R"("1"/>)", R"("1">)", 11},
      {"</b>", "</bb>", 6},
      {"</top>", "", 10},
  };
  for (const auto& [right, wrong, line] : cases) {
    std::string text(sound);
    text.replace(text.find(right), right.size(), wrong);
    SCOPED_TRACE(text);
    const LogLines log;
    EXPECT_FALSE(XmlFile(text, "file").Top());
    EXPECT_THAT(log.lines, testing::ElementsAre(testing::StartsWith(fmt::format("file:{}: ", line))));
  }
}

TEST(XmlFile, TextOutsideOfATagIsReportedAndTheRestIsRead) {
  std::string text(sound);
  text.erase(text.find("<a"), 1);
  const LogLines log;
  const XmlFile file(text, "file");
  EXPECT_TRUE(file.Top().child("e"));
  file.Complain(file.Top().child("e"), "here");
  EXPECT_THAT(log.lines, testing::ElementsAre(testing::StartsWith("file:3: text"), "file:10: here"));
}
