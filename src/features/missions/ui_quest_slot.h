#pragma once
#include "engine/scene/kind.h"
#include "player/account/quest_info.h"
#include "ui/lists/row_pool.h"

class Label;
class Sprite;
class UI_Quest_RewardSlot;

// Row with a mission or an achievement: condition, progress, rewards, and the button that claims them.
// Touching the button of an unfinished mission opens its game mode.
class UI_QuestSlot : public Component {
 public:
  static void Describe(Kind<UI_QuestSlot>& kind);
  void OnFrame() override;

  void SetSlotData(const QuestInfo& mission);

  void OnShortcuts();
  void OnClickAD();

 private:
  void SetSummary();
  void SetClaim();
  void SetAd();

  QuestInfo questInfo;
  int adTableIdx = -1; // row of rewards for advertisements; -1: the mission has none
  Ref<Sprite> questIconSprite, coolTimeSprite;
  Ref<Label> titleLabel, descriptionLabel, countLabel, coolTimeLabel, completeLabel;
  Ref<SceneObject> completeObject, shortcutsObject, adButton, adIcon, adSkipSprite, adFog, rewards;
  RowPool<UI_Quest_RewardSlot> listItemSlots;
};
