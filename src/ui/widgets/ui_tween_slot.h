#pragma once
#include "engine/scene/kind.h"

class PositionTween;

// A slot that flies to its place when it is first played, and then slides on to the right with each play.
class UI_TweenSlot : public Component {
 public:
  static void Describe(Kind<UI_TweenSlot>& kind);

  // `callWhenFinished` names an operation of a component on the same object.
  void InitTweenPositionSlot(const Vec3& start, const Vec3& to, float duration, std::string callWhenFinished);
  void SetSlideMoveDistance(float distance) { slideDistance = distance; }
  void PlayTweenPositionSlot();
  // Also cancels a slide that hasn't begun yet.
  void StopTweenPositionSlot();
  void EndTweenPositionSlot();

 private:
  PositionTween& OwnTween();
  Routine Slide();

  float slideDistance = 0;
  bool isSlide = false, moveOnce = false, isPlayOnce = false;
};
