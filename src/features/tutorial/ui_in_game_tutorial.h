#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/kind.h"
#include "features/tutorial/tutorial_manager.h"

class Label;
class PositionTween;
class Sprite;

// Hints above the pad during the first battle: which button to press, what it does, and what the guard calls.
// Buttons are hidden until they have been taught.
class UI_InGameTutorial : public Component {
 public:
  using Lesson = TutorialManager::InGameTutorial;

  static void Describe(Kind<UI_InGameTutorial>& kind);
  void OnLateFrame() override;

  static void HideButtons();
  // Shows the lesson's button and points at it. `text` is the key of the explanation.
  void Teach(Lesson lesson, std::string_view text);
  void SetText(std::string_view key, bool pointsAtButton = true);
  void EndLesson();
  void ShowTooltip(std::string_view text, bool isWarning = false);
  void Call(std::string_view key, bool stays = false); // shows what the guard calls
  void EndCall();
  void ShowTalkBox(bool shown);

  Handlers<> talks, leaves, walks; // run when the player wants to talk, to leave or to walk

 private:
  void OnClickTalk() { talks.Run(); }
  void OnClickExit() { leaves.Run(); }
  void OnClickAutoMove() { walks.Run(); }
  Routine HideCall();

  Ref<SceneObject> mark, info, talkBoxButton, autoMoveButton, tooltip;
  Ref<Label> text, infoText, toolTipLabel;
  Ref<Sprite> tooltipBg;
  Ref<PositionTween> call; // slides in from the side
  Ref<SceneObject> taught; // button that the present lesson teaches
  std::string strikeText; // key of the lesson's text, while a lesson wants an enemy to be struck
  bool isInReach = true; // true if an enemy is close enough to be struck
  RoutineHandle callEnds;
};
