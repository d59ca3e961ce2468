/*
 * Checks how text is broken into lines, measured, aligned and colored. Most tests call LayOutText
 * and compare the letters, which carry a pen position and colors. Box widths come from measuring
 * sample text with the same font, so the expected breaks don't depend on fixed pixel widths. The
 * rest covers the escaping of typed text and fonts without a file.
 */
#include "engine/drawing/text_layout.h"

#include <gtest/gtest.h>

#include "engine/base/unicode.h"
#include "engine/drawing/font.h"
#include "kit/log_lines.h"

namespace {

// Returns the letters in their order, with a new line where the text moves down.
std::u32string Lines(const TextLayout& layout) {
  std::u32string text;
  float line = layout.letters.empty() ? 0 : layout.letters.front().pen.y;
  for (const auto& letter : layout.letters) {
    // Letters of one line share exactly the same y. Spaces are not among the letters, and an empty
    // line has none, so two breaks in a row give a single slash.
    if (letter.pen.y != line) text += U'/';
    line = letter.pen.y;
    text += letter.code;
  }
  return text;
}

float Width(std::string_view text, float size = 20) {
  return LayOutText(text, {.size = size}).size.x;
}

} // namespace

// Korean breaks at spaces like English, even if part of the next word would fit. A word wider than
// the box first moves to a new line and is then cut. Chinese breaks between letters, except that a
// full stop may not begin a line and an opening bracket may not end one, so a neighbor moves along
// with them.
TEST(TextLayout, BreaksLinesAtWordsAndBetweenChineseLetters) {
  struct Case {
    std::string_view text, room; // the box is as wide as `room`
    std::u32string_view lines;
  };
  const Case cases[] = {
      {"one two three", "one two", U"onetwo/three"},
      {"one two  three", "one two ", U"onetwo/three"},
      {"incredible", "incre", U"incre/dibl/e"},
      {"a incredible", "incre", U"a/incre/dibl/e"},
      {"one\n\ntwo", "one two", U"one/two"},
      {"가나 다라", "가나 다", U"가나/다라"},
      {"가나다라마", "가나다", U"가나다/라마"},
      {"漢字仮名", "漢字仮", U"漢字仮/名"},
      {"漢字仮。名", "漢字仮", U"漢字/仮。名"},
      {"漢字(仮名)", "漢字(", U"漢字/(仮/名)"},
      {"", "x", U""},
  };
  for (const Case& each : cases) {
    // A height of 0 sets no limit here.
    EXPECT_EQ(Lines(LayOutText(each.text, {.size = 20}, {Width(each.room), 0})), each.lines) << each.text;
  }
}

TEST(TextLayout, HasThePicturesThatPeopleType) {
  // The skin tone and the variation selector are code points of their own, but give no letters.
  EXPECT_EQ(Lines(LayOutText("a 👍🏽 ❤️", {.size = 20})), U"a👍❤");
  if (!InterfaceFont().HasFile() || !PictureFont(U'👍').HasFile()) GTEST_SKIP() << "no fonts";
  EXPECT_TRUE(InterfaceFont().Image(U'👍', 20).isPicture);
  EXPECT_FALSE(InterfaceFont().Image(U'a', 20).isPicture);
  EXPECT_FALSE(InterfaceFont().Image(U'👍', 20, 2).part.texture);
}

TEST(TextLayout, MeasuresWithoutDrawing) {
  const float line = 20 * TextStyle::lineHeight;
  EXPECT_FLOAT_EQ(LayOutText("one", {.size = 20}).size.y, line);
  EXPECT_FLOAT_EQ(LayOutText("", {.size = 20}).size.y, line);
  EXPECT_FLOAT_EQ(LayOutText("one\ntwo", {.size = 20, .lineSpacing = 5}).size.y, 2 * line + 5);
  EXPECT_FLOAT_EQ(Width("one", 40), 2 * Width("one", 20));
  // Three letters have two gaps, and 2 * 3 = 6. No space is added after the last one.
  EXPECT_FLOAT_EQ(LayOutText("one", {.size = 20, .letterSpacing = 3}).size.x, Width("one") + 6);
  // A box of exactly the measured size holds its text.
  const Vec2 size = LayOutText("one two", {.size = 20}).size;
  const TextLayout again = LayOutText("one two", {.size = 20, .fit = TextFit::Shrink}, size);
  // Compared exactly: a rounding error in the fit would break the line or shrink the font.
  EXPECT_EQ(again.fontSize, 20);
  EXPECT_EQ(again.size, size);
}

TEST(TextLayout, FitsTheBox) {
  // Half as wide as the word needs, so the font must shrink to about half. The word has to stay
  // whole and still use more than 90 percent of the width.
  const Vec2 box = Vec2(0.5f, 1) * LayOutText("Inventory", {.size = 20}).size;
  const TextLayout small = LayOutText("Inventory", {.size = 20, .fit = TextFit::Shrink}, box);
  EXPECT_EQ(Lines(small), U"Inventory");
  EXPECT_LE(small.size.x, box.x);
  EXPECT_GT(small.size.x, box.x * 0.9f);
  // Each word takes a line, and a height of 50 has room for two, so the third is cut. Below,
  // mostLines does the same without a height.
  EXPECT_EQ(Lines(LayOutText("one two three", {.size = 20, .fit = TextFit::Cut}, {Width("three"), 50})),
            U"one/two");
  EXPECT_EQ(Lines(LayOutText("one two three", {.size = 20, .mostLines = 1}, {Width("three"), 0})), U"one");
}

TEST(TextLayout, AlignsToTheAnchor) {
  const Rect box{100, 200, 300, 50};
  const auto firstPen = [&](TextAlign align, TextPlace place) {
    const TextStyle style{.size = 20, .align = align, .place = place};
    // Anchor gives the starting point in the box and the pen is relative to it, so only their sum
    // is a place on the screen.
    return Anchor(box, style) + LayOutText("one", style, {box.width, box.height}).letters.front().pen;
  };
  EXPECT_FLOAT_EQ(firstPen(TextAlign::Left, TextPlace::Top).x, 100);
  EXPECT_FLOAT_EQ(firstPen(TextAlign::Center, TextPlace::Top).x, 250 - Width("one") / 2);
  EXPECT_FLOAT_EQ(firstPen(TextAlign::Right, TextPlace::Top).x, 400 - Width("one"));
  const float top = firstPen(TextAlign::Left, TextPlace::Top).y,
              bottom = firstPen(TextAlign::Left, TextPlace::Bottom).y;
  // y points upwards. Top and bottom differ by the height that one line leaves free in the box.
  EXPECT_FLOAT_EQ(top - bottom, 50 - 20 * TextStyle::lineHeight);
  EXPECT_GT(bottom, 200);
  EXPECT_LT(top, 250);
}

TEST(TextLayout, ReadsColorMarks) {
  const Color red{1, 0, 0, 1}, clearBlue{0, 0, 1, 0.2f}, white{1, 1, 1, 1};
  struct Case {
    std::string_view text;
    std::u32string_view letters;
    std::vector<Color> colors;
  };
  // Marks nest: [-] returns to the color before, and without an open mark it changes nothing.
  // Eight digits include alpha, so 33 is 51 / 255 = 0.2. A bracket without a valid color stays as
  // text.
  const Case cases[] = {
      {"a[FF0000]b[-]c", U"abc", {white, red, white}},
      {"[ff0000]a[0000FF33]b[-]c[-]d", U"abcd", {red, clearBlue, red, white}},
      {"[-]a", U"a", {white}},
      {"[[##]FF0000]", U"[FF0000]", std::vector<Color>(8, white)},
      {"[FF00]a[", U"[FF00]a[", std::vector<Color>(8, white)},
      {"[강철검]", U"[강철검]", std::vector<Color>(5, white)},
  };
  for (const Case& each : cases) {
    const TextLayout layout = LayOutText(each.text, {.size = 20});
    EXPECT_EQ(Lines(layout), each.letters) << each.text;
    // The smaller count keeps the loop in bounds when the letters are wrong, which the check above
    // reports.
    for (std::size_t i = 0; i < std::min(layout.letters.size(), each.colors.size()); ++i) {
      EXPECT_EQ(layout.letters[i].top, each.colors[i]) << each.text << " letter " << i;
    }
  }
  EXPECT_EQ(Lines(LayOutText("[FF0000]a", {.size = 20, .colorMarks = false})), U"[FF0000]a");
  const TextStyle plain{.size = 20, .gradientTop = red, .gradient = false};
  EXPECT_EQ(LayOutText("a", plain).letters.front().top, white);
}

TEST(TextLayout, ShowsWhatPeopleTypedAsTheyTypedIt) {
  for (const std::string text :
       {"yes/no", "[FF0000]red[-]", "[##]", "a]b[", "/n/n", "[[/n", "[강철검]", ""}) {
    for (const bool marks : {true, false}) {
      const TextStyle style{.size = 20, .colorMarks = marks};
      // Read as a line break, the /n in yes/no would swallow the n and give yes/o. The escaped
      // text has to come out the same with and without color marks.
      EXPECT_EQ(Lines(LayOutText(EscapeMarkup(text), style)), ToUtf32(text)) << text;
    }
  }
  // Here the bracket in the input is already followed by an empty mark, and it shows as a single
  // bracket.
  EXPECT_EQ(Lines(LayOutText("[FF0000]" + EscapeMarkup("a[[##]b") + "[-]c", {})),
            U"a[bc"); // markup around escaped text, as in the chat
}

TEST(Font, WithoutAFileDrawsBoxes) {
  const LogLines log;
  Font font("Runes", {});
  EXPECT_GT(font.Advance(U'a'), 0.3f);
  EXPECT_EQ(font.Advance(U'가'), 1);
  EXPECT_GT(font.Image(U'가', 20).size.x, 10);
  EXPECT_FALSE(font.Image(U' ', 20).part.texture);
  // Several letters were asked for, but the missing font is logged once.
  EXPECT_THAT(log.lines, testing::ElementsAre(testing::HasSubstr("Runes")));
}

TEST(TextLayout, KnowsBreaksEmptyMarksAndTabs) {
  EXPECT_EQ(LayOutText("a/nb", {}).size, LayOutText("a\nb", {}).size);
  // Without color marks, /n is no line break but two ordinary letters.
  EXPECT_EQ(LayOutText("a/nb", {.colorMarks = false}).letters.size(), 4u);
  EXPECT_EQ(Lines(LayOutText("a[##]b", {})), U"ab");
  EXPECT_FLOAT_EQ(Width("a\tb"), Width("a    b"));
}
