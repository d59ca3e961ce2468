#pragma once
#include <functional>

#include "engine/scene/kind.h"

// Shows the result of a gamble step by step. Sits on the object that holds the steps and the result. While
// that object is shown, the back key is disabled.
//   reveal->Play(ShowSteps(), [this] { ShowResult(); });
// The template names the button that skips, and gives it `click="Skip"`: <Reveal skipButton="ButtonSkip"/>
class Reveal : public Component {
 public:
  static void Describe(Kind<Reveal>& kind);
  void OnEnable() override;

  // Shows the object and plays the steps. `result` shows the end state, and runs once: after the steps, or
  // when the player skips them. If the object is hidden during the steps, `result` runs when it is shown
  // again.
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
