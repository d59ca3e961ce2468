#include "engine/animation/tween.h"
#include "engine/scene/kind.h"

namespace {

// Restarts the tweens of its object each time that the object is shown. Without this component they play only
// once:
// <scaleTween from="1 0 1" duration="0.15"/> <PlayWhenShown/>
class PlayWhenShown : public Component {
 public:
  static void Describe(Kind<PlayWhenShown>&) {}
  void OnEnable() override {
    for (const Ref<Tween>& tween : Object().GetAll<Tween>()) tween->Restart();
  }
};

} // namespace

COMPONENT(PlayWhenShown);
