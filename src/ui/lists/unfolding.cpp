/*
 * Starts the slide of a single row, reading its target before moving it to the start.
 */
#include "ui/lists/unfolding.h"

#include "engine/animation/tween.h"

void SlideFrom(SceneObject& row, const Vec3& from) {
  constexpr float seconds = 0.25f;
  const Vec3 to = row.LocalPosition();
  row.SetLocalPosition(from);
  BeginTween<PositionTween>(row, to, seconds);
}
