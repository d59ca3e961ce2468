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

// Returns a line for each visible fault of the interface:
//   a label shows a key or a placeholder; a sprite's picture is missing
//   a text leaves its box or the screen, or fits only in letters too small to read
//   two texts overlap, with no picture between them
//   a text has nearly the colour of the pictures behind it
//   a button has neither caption nor picture, is partly off the screen, or can't be touched although no other
//   window covers it
//   a list is too long for its region, but can't be dragged
// If `window` is the path of a window, checks only that window, and nothing may cover its buttons. Widgets
// that follow objects of the world, such as name tags, may overlap and leave the screen. They have
// tag="Floating".
std::vector<std::string> LookProblems(std::string_view window = {});

// Returns the words, or the text if they begin with a key. Values for the text follow the key:
// "IDS_System_LimitName 2 8".
std::string Spelled(std::string_view wordsOrKey);
// Returns the middle of the front-most label that shows the words, in pixels. Prefers labels that show
// nothing else.
std::optional<Vec2> FindText(std::string_view words, bool takesTouches = false);
// Returns true if the words are on a name tag that is hidden only because another tag covers it.
bool IsOnCoveredTag(std::string_view words);

// Changes the shape of the screen and the language while this object exists. Only labels that show exactly
// one text of the tables are translated. Anchored widgets move with the next frame.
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
