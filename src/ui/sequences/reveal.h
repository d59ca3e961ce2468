#pragma once
#include <functional>

#include "engine/scene/kind.h"

// What came of a gamble, shown step by step. It stands on the object that holds both the steps and the
// result: while that is shown the back key rests, and it is back however the object goes.
//   reveal->Play(ShowSteps(), [this] { ShowResult(); });
// A layout names the button that skips, and gives it `click="Skip"`: <Reveal skipButton="ButtonSkip"/>
class Reveal : public Component {
 public:
  static void Describe(Kind<Reveal>& kind);
  void OnEnable() override;

  // Shows the object and plays. `result` shows what is left to show: once, after the steps, at a skip, or
  // when the object is shown again after hiding has cut them short.
  void Play(Routine steps, std::function<void()> result);
  void Skip();
  bool IsPlaying() const { return showResult != nullptr; }

 private:
  Routine PlayAll(Routine steps);
  void Finish();

  Ref<SceneObject> skipButton;
  std::function<void()> showResult;
  RoutineHandle playing;
};
