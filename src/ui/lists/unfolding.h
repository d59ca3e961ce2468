#pragma once
#include <map>
#include <string>

#include "engine/scene/object.h"

// Lets a row slide from there to the place that its layout has given it.
void SlideFrom(SceneObject& row, const Vec3& from);

// A list whose lines unfold others below them. Its rows are pooled, so a line is known by a key of its own;
// one that is new comes out from behind the line above it.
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
  std::map<std::string, Vec3> places; // of the lines that are shown
};
