#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/kind.h"
#include "features/tutorial/tutorial_manager.h"

class Label;
class PositionTween;
class Sprite;

// What the first battle shows over the pad: which button to press, what for, and what the guard calls. Only
// the buttons that have been taught are there.
class UI_InGameTutorial : public Component {
 public:
  using Lesson = TutorialManager::InGameTutorial;

  static void Describe(Kind<UI_InGameTutorial>& kind);
  void OnLateFrame() override;

  static void HideButtons();
  // Shows the lesson's button and points at it, with a text, whose key is given.
  void Teach(Lesson lesson, std::string_view text);
  void SetText(std::string_view key);
  void EndLesson();
  void ShowTooltip(std::string_view text, bool isWarning = false);
  void Call(std::string_view key, bool stays = false); // the guard does
  void EndCall();
  void ShowTalkBox(bool shown);

  Handlers<> talks, leaves, walks; // the player wants to

 private:
  void OnClickTalk() { talks.Run(); }
  void OnClickExit() { leaves.Run(); }
  void OnClickAutoMove() { walks.Run(); }
  Routine HideCall();

  Ref<SceneObject> Mark, Info, btn_TalkBox, btn_AutoMove, Tooltip;
  Ref<Label> text, txt_info, ToolTipLabel;
  Ref<Sprite> TooltipBg;
  Ref<PositionTween> call; // slides in from the side
  Ref<SceneObject> taught; // the button
  std::string strikeText; // key of the lesson's text, while a lesson wants an enemy to be struck
  bool isInReach = true; // an enemy can be struck
  RoutineHandle callEnds;
};
