#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/settings/game_setting.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"

class Label;

// What a player would find wrong with the interface as it is shown now, a line each:
//   a label shows a key or a placeholder; a sprite's picture is missing
//   a text leaves its box or the screen, or fits only in letters too small to read
//   two texts overlap, with no picture between them
//   a button has neither caption nor picture, hangs over the edge of the screen, or can't be hit although no
//     other window lies over it
// With the path of a window only that one counts, and nothing may lie over its buttons. What follows things
// in the world, as name tags do, may overlap and leave the screen: it says so with tag="Floating".
std::vector<std::string> LookProblems(std::string_view window = {});

// The words as they are, or the text of a key, filled with the values behind it: "IDS_System_LimitName 2 8".
std::string Spelled(std::string_view wordsOrKey);
// The pixel in the middle of the front-most label that shows this, spelled, and best nothing else.
std::optional<Vec2> FindText(std::string_view words, bool takesTouches = false);
// Whether they stand on a name tag that has only made way for another.
bool IsOnCoveredTag(std::string_view words);

// As long as it is there, the screen has another shape and the texts another language. Labels that show a
// whole text of the tables follow; those that were put together stay as they are, and those whose box was
// made for their text, as others stand beside it. Anchors need a frame.
class Viewing {
 public:
  struct Way {
    std::string_view name;
    glm::ivec2 screen;
    e_Game_language language;
  };
  static const std::array<Way, 5> ways;

  explicit Viewing(const Way& way);
  ~Viewing();
  Viewing(const Viewing&) = delete;
  Viewing& operator=(const Viewing&) = delete;

 private:
  struct Translation {
    Ref<Label> label;
    std::string before, after;
  };

  glm::ivec2 screenBefore;
  e_Game_language languageBefore;
  std::vector<Translation> translations;
};
