#pragma once
#include "player/account/quest_info.h"
#include "tables/rows/kinds/quest_tab.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/cui_list_view.h"
#include "ui/lists/row_pool.h"

class Countdown;
class DimButton;
class Label;
class UI_InvenTap;
class UI_Quest_RewardSlot;

// The window with missions and achievements, and in the edition KW the missions with advertisements. It is a
// part of the HUD, and opens at the tab that was last open.
class UI_QuestListAll : public Component {
 public:
  static inline Ref<UI_QuestListAll> instance;

  static void Describe(Kind<UI_QuestListAll>& kind);
  void OnCreate() override;

  void OnVisible(bool visible, QUEST_TAB tab);
  void CloseEvent() { OnVisible(false, QUEST_TAB::NONE); }
  void RefreshQuestTab(); // redraws the tab after a change

  void OnTouchTab(int tab) { InitQuest(QUEST_TAB{tab}); }
  void OnGroupComplete();
  void OnTouch_ADFinalReward();
  void OnClose() { backEntry.Close(); }

  bool IsAchievement = false; // true while the window is visible

 private:
  void InitQuest(QUEST_TAB tab);
  void ShowTabs();
  void SetGroupComplete();
  void SetADFinalReward();

  Ref<UI_InvenTap> questTab;
  Ref<Label> title, groupTitle, countLabel, resetLabel, groupLabel;
  Ref<Countdown> resetCountdown;
  Ref<ProgressBar> progress;
  Ref<SceneObject> summaryObject, scroll, slot, groupRewards, adFinalReward, finalRewards;
  Ref<DimButton> shortcutsButton, finalButton;
  Ref<Label> finalLabel;
  RowPool<UI_Quest_RewardSlot> listItemSlots, adFinalItem;
  CUIListView listView;

  QUEST_TAB curQuestTab = QUEST_TAB::DAILY;
  std::vector<QuestInfo> listQuestInfo;
  QuestInfo questGroup;
  BackEntry backEntry;
};
