#pragma once
#include <array>
#include <vector>

#include "core/events/popup_types.h"
#include "features/tutorial/talk_figures.h"
#include "features/tutorial/ui_conversation.h"

class Button;

// The dialogue box with figures. Up to three of them stand behind the text, and the speaker is lit. It also
// runs while the game is paused.
class UI_Conversation2 : public CommonPopup {
 public:
  static void Describe(Kind<UI_Conversation2>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // Hides or shows the whole box, while the conversation goes on.
  void SetCharacterCamera(bool active);

 private:
  enum class Step { None, Normal, Change, End };
  using Cast = std::array<std::string, 3>; // paths of the figures, from left to right

  // A part that slides out of its place and back.
  struct Sliding {
    Ref<SceneObject> object;
    Vec3 rest, way;
  };

  void RegisterEventObject() override;
  void EventOpenConversation(const EventParamConversation& param);
  void EventCloseConversation();
  void EventOnConversation() { SetCharacterCamera(true); }
  void EventOffConversation() { SetCharacterCamera(false); }
  void CloseEvent() { EventCloseConversation(); }
  void SetNext();
  void CreateEventClickedSkipButton();

  void SetConversation(std::int32_t groupIndex, DialogType type);
  void SetConversationData();
  Cast CurrentCast() const;
  void ShowCurrentLine();

  void Begin(Step next, float seconds);
  void SetChangeUpdate();
  void UpdateChange();
  void EnableButtons(bool enabled);
  // At 0, the parts are in their places; at 1, they are out of view. SetPosition moves only the parts that
  // this line changes, SetEndPosition moves all.
  void SetPosition(float t);
  void SetEndPosition(float t);

  TalkFigures figures;
  Ref<Label> leftNameLabel, rightNameLabel, contentLabel, timeLabel;
  Ref<Button> skipButton, nextButton;
  Sliding leftFigure, rightFigure, leftPlate, rightPlate;
  std::array<Sliding, 3> content;

  ConversationLines conversationQueue;
  const TableDataConversation* currentData = nullptr;
  Cast previousCast;
  Step step = Step::None;
  float timeRemained = 0; // seconds left of the step
  float secondsPerLine = 5; // seconds for which a line is shown
  bool init = false, areButtonsEnabled = false, canSkip = false;
  bool isTouched = false; // the player has asked for the next line
  double lateTouchesUntil = 0;
  std::vector<Ref<SceneObject>> hideObjects;
  VoidVoidDelegate finishConversation;
};
