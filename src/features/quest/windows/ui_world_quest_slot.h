#pragma once
#include <memory>

#include "engine/scene/component.h"

template <class T>
class Kind;
class Label;
class Sprite;
struct QuestInfo;

// A row of the tracker. quest_tap.h describes what a tap on it does.
class UI_WorldQuest_Slot : public Component {
 public:
  static void Describe(Kind<UI_WorldQuest_Slot>& kind);
  void OnCreate() override;

  void SetSlotData(const std::shared_ptr<QuestInfo>& quest);
  void VisibleComplete(bool visible);
  void Display_QuestCompleteFX(bool visible);
  void OnClicked_QuestInfo();
  void OnQuestGiveUp();
  void OnClickedQuest_OnlyWidget();
  static void Tap(const std::shared_ptr<QuestInfo>& quest); // does the same as a tap by the player

 private:
  void MarkFollowed(); // marks the row if the hero follows its quest
  void SetHeadline();
  std::string Contents() const;

  Ref<SceneObject> completeObject, categoryObject, scrollTypeObject, slotNormal, slotRegister, infoButton;
  Ref<SceneObject> slotFX, completeFX, tutorialFX;
  Ref<Sprite> categoryHeadSprite, scrollHeadSprite, scrollIconSprite;
  Ref<Label> completeLabel, headLabel, titleLabel, titleRegisterLabel, progressLabel, scrollHeadLabel;
  std::shared_ptr<QuestInfo> questInfo;
};
