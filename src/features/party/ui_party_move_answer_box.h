#pragma once
#include <array>
#include <optional>
#include <string_view>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Button;
class Label;

// Shows which members have agreed to a move, and asks the player for his answer.
class UI_PartyMove_AnswerBox : public Component {
 public:
  static constexpr int slots = 4;

  static inline Ref<UI_PartyMove_AnswerBox> instance;

  static void Describe(Kind<UI_PartyMove_AnswerBox>& kind);
  void OnCreate() override;

  // Creates a row for each member in this scene, the player first. `onSignBoard` is the position on a
  // dungeon's sign board, which has buttons of its own.
  void Make_Slot(std::string_view message, std::optional<Vec3> onSignBoard);
  void SetFramePosition(std::optional<Vec3> onSignBoard);
  void SetStatus_Slot(std::uint32_t objectID, bool agrees);
  void AllowAnswer(bool allowed);
  bool MayAnswer() const; // returns true if the player hasn't answered yet
  void ShowTime(int seconds);
  void Reset_Slot();
  void Visible(bool visible);

  void OnClicked_Accept() { Answer(true); }
  void OnClicked_Cancel() { Answer(false); }

 private:
  void Answer(bool agrees);
  void AddRow(int index, std::uint32_t objectID, std::string_view nickName);
  SceneObject& Row(int index) const;

  Ref<SceneObject> frameObject, actionObject, bgSprite, bgDungeonSprite;
  Ref<Label> titleLabel;
  Ref<Button> acceptButton, cancelButton;
  std::array<std::uint32_t, slots> rows{}; // object ids of the members in the rows; 0 for an empty row
  Vec3 startPosition{0};
};
