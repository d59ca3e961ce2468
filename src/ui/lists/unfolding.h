#pragma once
#include <map>
#include <string>

#include "engine/scene/object.h"

// Slides the row from that position to the one that its layout has given it.
void SlideFrom(SceneObject& row, const Vec3& from);

// Animates a list whose lines can unfold further lines below them. A line may get another row each time, so
// it is identified by a key. A new line slides out from behind the line above it.
//   rows.Fill(lines, …);
//   unfolding.Slide(rows, lines, [](const Line& line) { return line.name; });
class Unfolding {
 public:
  void Slide(const auto& rows, const auto& lines, const auto& keyOf) {
    std::map<std::string, Vec3> now;
    std::size_t index = 0;
    const Vec3* above = nullptr;
    for (const auto& line : lines) {
      SceneObject& row = rows[index++].Object();
      const std::string key(keyOf(line));
      now.emplace(key, row.LocalPosition());
      if (const auto before = places.find(key); before != places.end()) above = &before->second;
      if (above) SlideFrom(row, *above);
    }
    places = std::move(now);
  }

 private:
  std::map<std::string, Vec3> places; // positions of the lines that are shown
};
