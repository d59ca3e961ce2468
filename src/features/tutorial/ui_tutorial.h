#pragma once
#include "engine/base/handlers.h"
#include "features/tutorial/talk_figures.h"
#include "features/tutorial/tutorial_group.h"

class PositionTween;

// The talk of a tutorial. A figure stands before a dark background and says one line after the other,
// sometimes beside a page with pictures. A line stays until a touch, or for some seconds. The steps that show
// where to touch are also children of this object.
class UI_Tutorial : public Component {
 public:
  static constexpr float nextDescriptionWaitTime = 3; // seconds

  static void Describe(Kind<UI_Tutorial>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // `pictures` is the template of the pages, which may be missing.
  void Prepare(const TutorialGroupData& newTalk, std::string_view pictures);
  void NextStep();
  void Skip();
  void HideTalk(); // keeps only the steps that show where to touch
  // Says the lines of the talk's next step between two touches, then runs `paused`. Returns false if no line
  // is left.
  bool SpeakNext();
  Ref<SceneObject> AddSteps(SceneObject& layout);

  // `finished` runs after the last line, `skipped` when the player skips the tutorial.
  Handlers<> finished, skipped, paused;

 private:
  void TutorialEndSkip();
  const TutorialData* CurrentStep() const;
  void SetTalking(bool talks); // the hero can't act while somebody talks
  void Slide(bool in) const; // moves the box from below, and the figures from their sides
  void FadeIn();
  void FadeOut(bool end);
  void Pause();
  void SetDescription();
  void TurnPage(bool shown);

  TutorialGroupData talk;
  std::size_t tutorialStep = 0, sceneStep = 0, spriteStep = 0; // step, line and page that come next
  std::size_t skipNext = 0; // step to which the present step's button jumps
  TalkFigures figures;
  std::string speaking; // figure of the speaker
  Ref<SceneObject> bg, characterCamera, skipButton, tutorialSkipButton, pages, leftPlate, rightPlate;
  Ref<PositionTween> box, leftPoint, rightPoint;
  Ref<Label> leftName, rightName, descriptionLabel, timeLeft;
  float secondsLeft = 0; // seconds left for the line
  // Real time; earlier taps are ignored, because they were meant for what was there before.
  double skipsFrom = 0;
  bool isTalking = false, isLeaving = false, pausesAfterStep = false;
};
