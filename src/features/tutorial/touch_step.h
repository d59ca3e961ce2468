#pragma once
#include <string>
#include <vector>

#include "engine/scene/object.h"

class TouchArea;

// A step of a lesson: covers all but what is to be touched, and points at it. When that is gone for good, so
// is the lesson.
class TouchStep : public Component {
 public:
  static constexpr double patience = 10; // seconds; a slow server may have to open the window

  static void Describe(Kind<TouchStep>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnLateFrame() override;

  Ref<TouchArea> Target() const;

  std::vector<std::string> targets; // paths, of which the first that is shown counts; a step may need none
  std::int32_t menu = 0; // or an entry of the main menu, by its eEventDelegate

 private:
  void PointAt(const Vec2& place, const Vec2& size);

  Ref<SceneObject> Left, Right, Above, Below, Frame, Finger, Bubble;
  Ref<TouchArea> plane;
  double lastSeen = 0;
};
