#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/base/rect.h"

NAMED_ENUM(TextAlign, int, Left, Center, Right)
NAMED_ENUM(TextPlace, int, Top, Middle, Bottom)
// A text that is larger than its box takes the height that it needs, is written smaller, or loses the lines
// that have no room.
NAMED_ENUM(TextFit, int, Grow, Shrink, Cut)

struct TextStyle {
  float size = 24; // of the font; a line is `lineHeight` times as high
  bool bold = false;
  TextAlign align = TextAlign::Center;
  TextPlace place = TextPlace::Middle;
  TextFit fit = TextFit::Grow;
  int mostLines = 0; // 0 for any number
  float letterSpacing = 0;
  float lineSpacing = 0;
  Color color{};
  // The text's colour is multiplied by these, from the top of each line to its bottom.
  Color gradientTop{}, gradientBottom{};
  bool gradient = true; // switched off, it leaves the plain colour
  Color outline{0, 0, 0, 0};
  // "[RRGGBB]" or "[RRGGBBAA]" to "[-]"; "/n" breaks the line. Marked or not, "[##]" prints nothing, so that
  // "[[##]" is a plain "[".
  bool colorMarks = true;

  static constexpr float lineHeight = 1.2f;
  bool operator==(const TextStyle&) const = default;
};

// Where each letter of a text stands. Positions count from the anchor, the point of the text's box that align
// and place name; see Anchor.
struct TextLayout {
  struct Letter {
    char32_t code = 0;
    Vec2 pen; // on the base line
    Color top, bottom;
  };

  Vec2 size;
  Vec2 end; // of the base line: where the next letter would stand
  float fontSize = 0;
  bool bold = false;
  Color outline;
  std::vector<Letter> letters; // without blanks
};

// Breaks lines at words, between Chinese letters anywhere. A box without width or height sets no limit on
// that side.
TextLayout LayOutText(std::string_view text, const TextStyle& style, Vec2 box = {});

Vec2 Anchor(const Rect& box, const TextStyle& style);

// What people typed, such as a message or a name, for any label or a part of one: no sign in it is a mark. A
// "[[##]" in it is the "[" of a message that was sent.
std::string EscapeMarkup(std::string_view text);
