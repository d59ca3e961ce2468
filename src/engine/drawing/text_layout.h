#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/base/rect.h"

NAMED_ENUM(TextAlign, int, Left, Center, Right)
NAMED_ENUM(TextPlace, int, Top, Middle, Bottom)
// Ways to treat a text that is larger than its box. Grow: the text becomes higher than the box. Shrink: the
// text is written smaller. Cut: lines that don't fit are omitted.
NAMED_ENUM(TextFit, int, Grow, Shrink, Cut)

struct TextStyle {
  float size = 24; // font size; a line is `lineHeight` times as high
  bool bold = false;
  TextAlign align = TextAlign::Center;
  TextPlace place = TextPlace::Middle;
  TextFit fit = TextFit::Grow;
  int mostLines = 0; // 0: no limit
  float letterSpacing = 0;
  float lineSpacing = 0;
  Color color{};
  // Factors for the text's colour, at the top and at the bottom of each line.
  Color gradientTop{}, gradientBottom{};
  bool gradient = true; // if false, the gradient isn't used
  Color outline{0, 0, 0, 0};
  // If true, "[RRGGBB]" or "[RRGGBBAA]" colours the text up to "[-]", and "/n" breaks the line. In any case,
  // "[##]" prints nothing, so that "[[##]" prints "[".
  bool colorMarks = true;

  static constexpr float lineHeight = 1.2f;
  bool operator==(const TextStyle&) const = default;
};

// The position of each letter in a text. Positions are relative to the anchor: the point of the text's box
// that `align` and `place` select. See Anchor.
struct TextLayout {
  struct Letter {
    char32_t code = 0;
    Vec2 pen; // position on the base line
    Color top, bottom;
  };

  Vec2 size;
  Vec2 end; // position on the base line where the next letter would be
  float fontSize = 0;
  bool bold = false;
  Color outline;
  std::vector<Letter> letters; // without spaces
};

// Breaks lines between words, or between any two Chinese letters. A box without width or height has no limit
// in that direction.
TextLayout LayOutText(std::string_view text, const TextStyle& style, Vec2 box = {});

Vec2 Anchor(const Rect& box, const TextStyle& style);

// Prepares text that a player has typed, such as a message or a name, for use in a label. Marks in the text
// lose their meaning. A "[[##]" in it becomes "[", because sent messages contain "[" in this form.
std::string EscapeMarkup(std::string_view text);
