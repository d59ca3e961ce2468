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

// "a b(c) d"
std::string Outline(const pugi::xml_node& node) {
  std::string outline;
  for (const pugi::xml_node& child : node.children()) {
    if (child.type() != pugi::node_element) continue;
    outline += (outline.empty() ? "" : " ") + std::string(child.name());
    if (child.first_child()) outline += "(" + Outline(child) + ")";
  }
  return outline;
}

} // namespace

TEST(XmlFile, ASlipCostsOneLineInTheLogAndOneElementAtMost) {
  const struct {
    std::string_view right, wrong;
    int line;
    std::string_view outline;
  } cases[] = {
      {"it. -->", "it. ->", 1, "a b(c) d e"},
      {R"(name="A")", R"(name="A)", 2, "a b(c) d e"},
      {"<a", "a", 3, "b(c) d e"},
      {R"("1"/>)", R"("1">)", 3, "a b(c) d e"},
      {R"("1"/>)", R"("1/>)", 3, "b(c) d e"},
      {R"(x="2")", "x=2", 4, "a d e"},
      {"</b>", "", 4, "a b(c) d e"},
      {R"(3"/>)", "3/>", 5, "a b d e"},
      {"</b>", "</bb>", 6, "a b(c) d e"},
      {R"("5"/>)", R"("5/>)", 8, "a b(c) e"},
      {"<e/>", "</f><e/>", 10, "a b(c) d e"},
      {"</top>", "", 11, "a b(c) d e"},
  };
  for (const auto& [right, wrong, line, outline] : cases) {
    std::string text(sound);
    text.replace(text.find(right), right.size(), wrong);
    SCOPED_TRACE(text);
    const LogLines log;
    const XmlFile file(text, "file");
    EXPECT_EQ(Outline(file.Top()), outline);
    // What is left keeps its line.
    file.Complain(file.Top().child("e"), "here");
    EXPECT_THAT(log.lines,
                testing::ElementsAre(testing::StartsWith(fmt::format("file:{}: ", line)), "file:10: here"));
  }
}
