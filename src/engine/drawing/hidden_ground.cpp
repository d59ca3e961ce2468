#include "engine/drawing/hidden_ground.h"

#include <algorithm>
#include <glm/gtx/transform.hpp>

namespace {

// Metres from the middle to a corner: ground of this size is cut, and solids of this size
// can hide parts of it.
constexpr float wideGround = 18, wideCover = 8;
// Smaller pieces aren't cut any further.
constexpr float smallestPiece = 1, smallestOnScreen = 50; // metres and pixels, from the middle to a corner

float Radius(const Mat4& place) {
  return glm::length(Vec3(place[0] + place[2])) / 2;
}

bool IsPlain(const SolidLook& look) {
  const bool hasTextures = look.picture.texture || look.veils[0].texture || look.veils[1].texture;
  return look.color.a >= 1 && look.dissolved <= 0 && !hasTextures;
}

// The flat top of a solid, which can hide ground below it.
class Cover {
 public:
  Cover(const SolidShape& shape, const Vec3& eye)
      : toLocal(glm::inverse(shape.place)),
        eye(toLocal * Vec4(eye, 1)),
        middle(shape.place[3]),
        radius(Radius(shape.place)),
        top(shape.solid == Solid::Ground ? 0 : 0.5f),
        isRound(shape.solid == Solid::Cylinder) {}

  // Returns true if the top may hide a part of the ground around that point, up to the distance `reach`.
  bool IsOver(const Vec3& point, float reach) const {
    return glm::distance(point, middle) < radius + reach && (toLocal * Vec4(point, 1)).y < top;
  }
  // Returns true if the top is between the eye and every corner of the piece.
  bool Hides(const Mat4& piece) const {
    return std::ranges::all_of(Rect{-0.5f, -0.5f, 1, 1}.Corners(), [&](Vec2 corner) {
      const Vec3 point(toLocal * (piece * Vec4(corner.x, 0, corner.y, 1)));
      const float way = (top - point.y) / (eye.y - point.y);
      // Tolerances, so that ground doesn't hide ground in the same plane.
      constexpr float least = 1e-5f, edge = 0.49f;
      if (!(way > least && way < 1)) return false;
      const Vec3 there = glm::abs(glm::mix(point, eye, way));
      return (isRound ? glm::length(Vec2(there.x, there.z)) : std::max(there.x, there.z)) < edge;
    });
  }

 private:
  Mat4 toLocal; // converts world coordinates to those of a solid of size 1
  Vec3 eye, middle;
  float radius, top;
  bool isRound;
};

class Cutter {
 public:
  Cutter(const std::vector<SolidShape>& solids, const ViewVolume& view) : view(view) {
    for (const SolidShape& shape : solids) {
      const bool isFlat =
          shape.solid == Solid::Ground || shape.solid == Solid::Box || shape.solid == Solid::Cylinder;
      if (isFlat && IsPlain(shape.look) && Radius(shape.place) > wideCover)
        covers.emplace_back(shape, *view.Eye());
    }
  }

  // Leaves out ground that is outside the view or hidden behind other solids. Adds the rest to `pieces`, in
  // as few pieces as possible. Returns false if a solid hides a part of the ground.
  bool Cut(const Mat4& place, std::vector<Mat4>& pieces) const {
    const Vec3 middle(place[3]);
    const float radius = Radius(place);
    if (!view.Sees(middle, radius)) return true;
    if (std::ranges::any_of(covers, [&](const Cover& cover) { return cover.Hides(place); })) return false;
    const std::size_t first = pieces.size();
    bool isWhole =
        radius < smallestPiece || radius * view.PixelsPerMetre(middle, radius) < smallestOnScreen ||
        std::ranges::none_of(covers, [&](const Cover& cover) { return cover.IsOver(middle, radius); });
    if (!isWhole) {
      isWhole = true;
      // Let the pieces overlap slightly, or the sky would be visible between them.
      constexpr float half = 0.501f;
      for (const Vec2& corner : Rect{-0.25f, -0.25f, 0.5f, 0.5f}.Corners())
        isWhole &= Cut(place * glm::translate(Vec3(corner.x, 0, corner.y)) * glm::scale(Vec3(half, 1, half)),
                       pieces);
    }
    if (isWhole) {
      pieces.resize(first);
      pieces.push_back(place);
    }
    return isWhole;
  }

 private:
  const ViewVolume& view;
  std::vector<Cover> covers;
};

} // namespace

void LeaveOutHiddenGround(std::vector<SolidShape>& solids, const ViewVolume& view) {
  if (!view.Eye()) return;
  const Cutter cutter(solids, view);
  std::vector<SolidShape> cut;
  std::vector<Mat4> pieces;
  std::erase_if(solids, [&](const SolidShape& shape) {
    if (shape.solid != Solid::Ground || !IsPlain(shape.look) || Radius(shape.place) < wideGround)
      return false;
    pieces.clear();
    cutter.Cut(shape.place, pieces);
    for (const Mat4& piece : pieces) cut.push_back({shape.solid, piece, shape.look});
    return true;
  });
  solids.insert(solids.end(), cut.begin(), cut.end());
}
