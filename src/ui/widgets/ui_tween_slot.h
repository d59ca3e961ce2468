#pragma once
#include "engine/scene/kind.h"

class PositionTween;

// A slot that flies to its place when it is first played, and then slides on to the right with each play.
class UI_TweenSlot : public Component {
 public:
  static void Describe(Kind<UI_TweenSlot>& kind);

  // `_callWhenFinished` names an operation of a component on the same object.
  void InitTweenPositionSlot(const Vec3& _start, const Vec3& _to, float _duration,
                             std::string _callWhenFinished);
  void SetSlideMoveDistance(float _SlideDis) { slideDistance = _SlideDis; }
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
