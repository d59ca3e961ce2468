/*
 * Decodes a string, consumes its marks, and turns the rest into coloured letters that are grouped
 * into lines and placed relative to an anchor. Advances and line widths are kept as fractions of
 * the font size, so a text can be broken again at another size without reading it or measuring its
 * letters again. A Typesetter settles size and lines when it is constructed, and Place only
 * computes positions from them. EscapeMarkup works earlier, on the raw text, and defuses marks in
 * it.
 */
#include "engine/drawing/text_layout.h"

#include <string>

#include "engine/base/color.h"
#include "engine/base/unicode.h"
#include "engine/drawing/font.h"
#include "engine/scene/field.h"

namespace {

struct Letter {
  char32_t code;
  float advance; // fraction of the font size
  Color color;
};

// `end` isn't part of the line. After an automatic break, `width` leaves out the spaces at the
// line's end.
struct Line {
  std::size_t first, end;
  float width;
};

// Removes a colour mark from the start of the text, and applies it. Returns false if there is none.
bool TakeMark(std::u32string_view& text, const Color& plain, std::vector<Color>& colors) {
  // "[RRGGBBAA]" has 10 characters, so a bracket that closes later can't belong to a mark.
  const std::size_t close = text.substr(0, 10).find(U']');
  if (close == std::u32string_view::npos) return false;
  const std::u32string_view mark = text.substr(1, close - 1);
  if (mark == U"-") {
    // The first colour is the style's own and stays, so `colors.back()` is valid even after too
    // many "[-]".
    if (colors.size() > 1) colors.pop_back();
  } else {
    std::string digits;
    // A plain cast would turn U+0141 into 'A', which is a valid digit.
    for (const char32_t code : mark) digits += code < 128 ? static_cast<char>(code) : '?';
    Color color;
    if (!ReadColor(digits, color)) return false;
    // The text's own opacity also applies to marked parts, so a faded label fades as a whole.
    colors.push_back(WithAlpha(color, color.a * plain.a));
  }
  text.remove_prefix(close + 1);
  return true;
}

// Returns true for characters that only change the picture before them: its style, its skin colour, or the
// connection to the next one.
bool IsPictureMark(char32_t code) {
  return code == 0x200D || code == 0xFE0F || (code >= 0x1F3FB && code <= 0x1F3FF);
}

std::vector<Letter> ReadLetters(std::string_view utf8, const TextStyle& style, Font& font) {
  constexpr float tabWidth = 4; // width in spaces
  const std::u32string codes = ToUtf32(utf8);
  std::u32string_view text = codes;
  std::vector<Color> colors{style.color};
  std::vector<Letter> letters;
  letters.reserve(text.size());
  while (!text.empty()) {
    if (text.starts_with(U"[##]")) {
      text.remove_prefix(4);
      continue;
    }
    if (style.colorMarks && text.front() == U'[' && TakeMark(text, style.color, colors)) continue;
    // A real line feed breaks the line even without colour marks. A tab becomes one wide space, so
    // lines can break after it.
    const bool isBreak = style.colorMarks && text.starts_with(U"/n"), isTab = text.front() == U'\t';
    const char32_t code = isBreak ? U'\n' : isTab ? U' ' : text.front();
    text.remove_prefix(isBreak ? 2 : 1);
    if (IsPictureMark(code)) continue;
    letters.push_back({code, font.Advance(code) * (isTab ? tabWidth : 1), colors.back()});
  }
  return letters;
}

// Returns true for Korean letters, which form words like English ones.
bool IsKorean(char32_t code) {
  return (code >= 0x3130 && code < 0x3190) || (code >= 0xAC00 && code < 0xD800);
}

// Returns true for characters that allow a line break beside them without a space. Korean is
// excluded first, because its letters lie within the first range.
bool StandsAlone(char32_t code) {
  return !IsKorean(code) && ((code >= 0x2E80 && code < 0xE000) || (code >= 0xF900 && code < 0xFB00) ||
                             (code >= 0xFF00 && code < 0xFFE0) || code >= 0x20000);
}

// Tells whether a line may end after `before`. Spaces stay with the line they follow, so a new
// line doesn't start with one. A full stop isn't separated from the Chinese letter before it, nor
// an opening bracket from the one after it.
bool CanBreak(char32_t before, char32_t after) {
  constexpr std::u32string_view closing = U".,!?:;)]}%>…”’、。，．！？：；）」』】〉》",
                                opening = U"([{<“‘（「『【〈《";
  if (after == U' ') return false;
  if (before == U' ') return true;
  if (!StandsAlone(before) && !StandsAlone(after)) return false;
  return closing.find(after) == std::u32string_view::npos &&
         opening.find(before) == std::u32string_view::npos;
}

// Breaks the text into lines. Widths are fractions of the font size. If `limit` is 0, there is no limit.
std::vector<Line> BreakLines(const std::vector<Letter>& letters, float spacing, float limit) {
  std::vector<Line> lines;
  Line line{0, 0, 0}; // the present line
  Line whole = line; // the present line up to the last possible break, without spaces at its end
  float inked = 0;
  const auto startLine = [&](std::size_t first) {
    line = whole = {first, first, 0};
    inked = 0;
  };
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const Letter& letter = letters[i];
    if (letter.code == U'\n') {
      lines.push_back({line.first, i, line.width});
      startLine(i + 1);
      continue;
    }
    // `inked` is the width without the spaces just passed. With advances of 1 and a limit of 4,
    // "ab cd" notes a break before "c" with width 2, and "d" then exceeds the limit.
    if (i > line.first && CanBreak(letters[i - 1].code, letter.code)) whole = {line.first, i, inked};
    const float width = line.width + letter.advance + (i > line.first ? spacing : 0);
    if (limit > 0 && width > limit && letter.code != U' ' && i > line.first) {
      // If a single word fills the whole line, break it at the line's end.
      const Line full = whole.end > line.first ? whole : Line{line.first, i, inked};
      lines.push_back(full);
      startLine(full.end);
      // Letters after the break are measured again for the new line. This always advances, because
      // a line keeps at least its first letter, even one wider than the limit.
      i = full.end - 1;
      continue;
    }
    line.width = width;
    if (letter.code != U' ') inked = width;
  }
  // Even an empty text gets one line, so its layout has a height.
  lines.push_back({line.first, letters.size(), line.width});
  return lines;
}

class Typesetter {
 public:
  Typesetter(std::string_view text, const TextStyle& style, Vec2 box)
      : style(style), box(box), letters(ReadLetters(text, style, InterfaceFont(style.bold))) {
    // Tolerance for rounding, in case the box has exactly the text's size.
    if (this->box.x > 0) this->box.x += 0.01f;
    if (this->box.y > 0) this->box.y += 0.01f;
    Break(style.size);
    if (style.fit == TextFit::Shrink && !Fits()) Shrink();
    // n lines need n steps less one spacing. With a line height of 24, a spacing of 6 and a box 84
    // high, (84 + 6) / 30 gives 3 lines.
    if (style.fit == TextFit::Cut && box.y > 0)
      Cut(static_cast<int>((this->box.y + style.lineSpacing) / LineStep()));
    if (style.mostLines > 0) Cut(style.mostLines);
  }

  TextLayout Place() const {
    TextLayout layout;
    layout.fontSize = size;
    layout.bold = style.bold;
    layout.outline = style.outline;
    layout.size = Size();
    layout.letters.reserve(letters.size());
    // y grows upward from the anchor. Two lines with a step of 30 and a total height of 54 start
    // at 27 and -3 when placed in the middle.
    const float top = style.place == TextPlace::Top      ? 0
                      : style.place == TextPlace::Middle ? layout.size.y / 2
                                                         : layout.size.y;
    for (std::size_t i = 0; i < lines.size(); ++i) PlaceLine(lines[i], top - i * LineStep(), layout);
    return layout;
  }

 private:
  void Break(float newSize) {
    size = newSize;
    // Spacing and box are converted to fractions of the font size, like the advances. A width of 0
    // stays 0 and means no limit.
    lines = BreakLines(letters, style.letterSpacing / size, box.x / size);
  }

  float LineHeight() const { return size * TextStyle::lineHeight; }
  float LineStep() const { return LineHeight() + style.lineSpacing; }

  Vec2 Size() const {
    float width = 0;
    for (const Line& line : lines) width = std::max(width, line.width * size);
    return {width, lines.size() * LineStep() - style.lineSpacing};
  }

  bool Fits() const {
    const Vec2 needed = Size();
    return (box.x <= 0 || needed.x <= box.x) && (box.y <= 0 || needed.y <= box.y) &&
           (style.mostLines <= 0 || lines.size() <= std::size_t(style.mostLines));
  }

  // Searches sizes of 4 + n * 0.25 by halving the interval. For a size of 24, `tooLarge` starts at
  // 81, and the first try is n = 40, a size of 14. A size of 4 is used even if the text doesn't
  // fit then.
  void Shrink() {
    constexpr float smallest = 4, step = 0.25f;
    int fits = 0, tooLarge = static_cast<int>((style.size - smallest) / step) + 1;
    while (tooLarge - fits > 1) {
      const int middle = (fits + tooLarge) / 2;
      Break(smallest + middle * step);
      (Fits() ? fits : tooLarge) = middle;
    }
    // The last size tried may have been too large, so the lines are broken once more for the best
    // one.
    Break(smallest + fits * step);
  }

  void Cut(int most) {
    if (lines.size() > std::size_t(std::max(most, 1))) lines.resize(std::max(most, 1));
  }

  void PlaceLine(const Line& line, float top, TextLayout& layout) const {
    // Places the letters in the middle of the line, as an average of tall letters and letters
    // below the base line.
    const float baseLine = top - LineHeight() * 0.5f - size * 0.35f;
    const float width = line.width * size;
    float x = style.align == TextAlign::Left ? 0 : style.align == TextAlign::Center ? -width / 2 : -width;
    for (std::size_t i = line.first; i < line.end; ++i) {
      const Letter& letter = letters[i];
      // Spaces aren't drawn but still move the pen.
      if (letter.code > U' ') {
        layout.letters.push_back({letter.code,
                                  {x, baseLine},
                                  style.gradient ? letter.color * style.gradientTop : letter.color,
                                  style.gradient ? letter.color * style.gradientBottom : letter.color});
      }
      x += letter.advance * size + style.letterSpacing;
    }
    // Each line overwrites this, so the last one decides.
    layout.end = {x, baseLine};
  }

  const TextStyle& style;
  Vec2 box;
  std::vector<Letter> letters;
  std::vector<Line> lines;
  float size = 0;
};

} // namespace

TextLayout LayOutText(std::string_view text, const TextStyle& style, Vec2 box) {
  return Typesetter(text, style, box).Place();
}

// Letter positions from LayOutText are relative to this point. A centred text in a box with x = 10
// and width = 100 has its anchor at x = 60.
Vec2 Anchor(const Rect& box, const TextStyle& style) {
  const float x = style.align == TextAlign::Left ? 0 : style.align == TextAlign::Center ? 0.5f : 1;
  const float y = style.place == TextPlace::Bottom ? 0 : style.place == TextPlace::Middle ? 0.5f : 1;
  return {box.x + box.width * x, box.y + box.height * y};
}

// Puts "[##]" after each "[" and between "/" and "n". Both "[a" and "[[##]a" become "[[##]a", so
// escaping twice does no harm. Working on bytes is possible because these signs don't occur inside
// longer UTF-8 sequences.
std::string EscapeMarkup(std::string_view text) {
  std::string shown;
  while (!text.empty()) {
    const char sign = text.front();
    shown += sign;
    text.remove_prefix(text.starts_with("[[##]") ? 5 : 1);
    if (sign == '[' || (sign == '/' && text.starts_with('n'))) shown += "[##]";
  }
  return shown;
}
