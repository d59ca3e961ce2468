#pragma once
#include "engine/scene/kind.h"

class ScaleTween;

// A popup that grows by the scale tween on its object, and hides when it has shrunk again.
class ScalePopup : public Component {
 public:
  void OnCreate() override;

 protected:
  void Grow();
  void Shrink();
  virtual void _Deactive() { Object().SetActive(false); }

 private:
  Ref<ScaleTween> scaleTween;
};
