#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/object.h"

// Up to three figures that stand behind the text of a talk, each in a place of its own.
class TalkFigures {
 public:
  static constexpr std::string_view nobody = "0";

  std::array<Ref<SceneObject>, 3> places;

  // Puts a figure into a place, by the path of its template. Does nothing for `nobody`, or if the figure
  // stands there already.
  void Place(std::size_t slot, const std::string& path, const Vec2& position);
  // Shows or hides a place. The speaker's figure is bright, others are dim.
  void Show(std::size_t slot, bool shown, bool speaks);
  void Clear();

 private:
  std::array<Ref<SceneObject>, 3> people;
};

// A line of a talk, split into speaker and text. In the tables, it is "Name_Line", or only "Line".
struct SpokenLine {
  explicit SpokenLine(const std::string& text);

  std::optional<std::string> speaker;
  std::string line;
};
