#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/object.h"

// Up to three people who stand behind a line of a talk, each in a place of his own.
class TalkFigures {
 public:
  static constexpr std::string_view nobody = "0";

  std::array<Ref<SceneObject>, 3> places;

  // By the path of his template; nobody changes nothing, and who stands there already stays.
  void Place(std::size_t slot, const std::string& path, const Vec2& position);
  // Whoever speaks stands in the light.
  void Show(std::size_t slot, bool shown, bool speaks);
  void Clear();

 private:
  std::array<Ref<SceneObject>, 3> people;
};

// A line as the tables have it: "Name_Line", or only "Line".
struct SpokenLine {
  explicit SpokenLine(const std::string& text);

  std::optional<std::string> speaker;
  std::string line;
};
