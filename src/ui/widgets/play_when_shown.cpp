#include "engine/animation/tween.h"
#include "engine/scene/kind.h"

namespace {

// Plays the tweens of its object anew each time it is shown; by themselves they play once:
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
