#pragma once
#include <memory>

#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/hub/back_entry.h"

class DimButton;
class NPC_LobbyController;
class Price;
class QuestSheet;
class ScaleTween;
struct QuestInfo;
struct QuestNodeInfo;

// Window of a main quest. The player hands the quest in here, to its NPC or on the spot. For a hunt, he can
// pay to reroll its grade. If he has chosen so, the quest is handed in automatically after some seconds.
class UI_WorldQuest_Info : public Component {
 public:
  static inline Ref<UI_WorldQuest_Info> instance;

  static void Describe(Kind<UI_WorldQuest_Info>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  // `target`: the NPC at whom the window was opened, or null.
  void SetQuestData(const std::shared_ptr<QuestNodeInfo>& quest, Ref<NPC_LobbyController> target);
  // Updates the window if it shows this quest.
  void RefreshQuest(const std::shared_ptr<QuestNodeInfo>& quest, bool gradeRenewal);
  void Close() { backEntry.Close(); }
  void OnClickedClose(); // does nothing during the countdown
  void OnClick_CloseButton();
  void OnOkButton();
  void Request_GradeRenewal();
  void OnClicked_PopUpGrade();
  void OnClicked_Helper();
  void OnClick_UseItemAuto();

  std::shared_ptr<QuestInfo> questInfo;
  bool IsQuestInfo = false; // true while the window is open

 private:
  enum class eQUEST_MODE { DEFAULT, IMMEDIATELY_COMPLETE, DIRECT_MOVE };

  void Draw();
  void SetReward();
  void ShowBonus();
  void SetButton();
  eQUEST_MODE ModeOf(const QuestInfo& quest) const;
  void Hide();
  void CloseEvent();
  void RequestQuestAccept();
  void HandIn(const QuestInfo& quest);
  void ResetInfo();
  // Starts the countdown after which the quest is handed in automatically. Returns false if the quest waits
  // for the player instead.
  bool StartAutoCountdown(int waited);
  Routine WaitClick();
  Routine ShowNewGrade();
  Routine ShowNewRewards();

  Ref<QuestSheet> sheet;
  Ref<Sprite> questIconSprite, rankSprite;
  Ref<ScaleTween> rankTween;
  Ref<SceneObject> helperObject, gradeMaxLabel, rankUpEffect, itemUseObject, itemUseCheckSprite;
  Ref<SceneObject> slotOneObject, slotTwoObject, grid, leftExtraGrid, rightExtraGrid, plusSprite;
  Ref<Label> rewardStepLabel, completeLabel;
  Ref<DimButton> gradeRenewalButton, leftButton, rightButton;
  Ref<Price> gradeFee, moveFee;
  RowPool<UI_Quest_RewardSlot> listItemSlots, leftItemSlots, rightItemSlots;
  BackEntry backEntry;
  Ref<NPC_LobbyController> targetNPC;
  eQUEST_MODE eQuestMode = eQUEST_MODE::DEFAULT;
  float plusPlace = 0; // x of the plus sign if there are three rewards in front of it
  int currQuestWaitingTime = 0; // seconds counted so far; 0 if there is no countdown
  bool showsNewGrade = false;
  RoutineHandle countdown;
};
