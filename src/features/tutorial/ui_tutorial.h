#pragma once
#include "engine/base/handlers.h"
#include "features/tutorial/talk_figures.h"
#include "features/tutorial/tutorial_group.h"

class PositionTween;

// What a tutorial says: somebody stands before a dark background and says a line after the other, maybe
// beside a page with pictures. A line lasts until a touch, or for some seconds. Steps that show where to
// touch lie in it, too.
class UI_Tutorial : public Component {
 public:
  static constexpr float nextDescriptionWaitTime = 3; // seconds

  static void Describe(Kind<UI_Tutorial>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // The template of the pages may be missing.
  void Prepare(const TutorialGroupData& newTalk, std::string_view pictures);
  void NextStep();
  void Skip();
  void HideTalk(); // only what shows where to touch stays
  // Says the lines of the talk's next step between two touches, then runs `paused`. Returns false if no line
  // is left.
  bool SpeakNext();
  Ref<SceneObject> AddSteps(SceneObject& layout);

  // When the last line has gone; and when the player wants no more of it.
  Handlers<> finished, skipped, paused;

 private:
  void TutorialEndSkip();
  const TutorialData* CurrentStep() const;
  void SetTalking(bool talks); // which holds the hero back
  void Slide(bool in) const; // the box from below, the people from their sides
  void FadeIn();
  void FadeOut(bool end);
  void Pause();
  void DescriptSetting();
  void TurnPage(bool shown);

  TutorialGroupData talk;
  std::size_t TutorialStep = 0, SceneStep = 0, SpriteStep = 0; // step, line and page that come next
  std::size_t skipNext = 0; // the step to which this one's button leads
  TalkFigures figures;
  std::string speaking; // the figure of whoever speaks
  Ref<SceneObject> BG, CharacterCamera, SkipButton, TutorialSkipButton, pages, leftPlate, rightPlate;
  Ref<PositionTween> box, leftPoint, rightPoint;
  Ref<Label> leftName, rightName, tutorialdiscriptLable, timeLeft;
  float secondsLeft = 0; // of the line
  double skipsFrom = 0; // in real time: a tap before that was meant for what lay there
  bool isTalking = false, isLeaving = false, pausesAfterStep = false;
};
