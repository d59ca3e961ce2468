#pragma once
#include "gear/books/journal_window.h"

class DimButton;
class JournalReward;
class ProgressBar;
class UI_ItemObjectSlot;
struct TableDataJournalItemList;

// A row for an entry: the item that it takes, its reward, and how many have been handed over.
class UI_JournalItemBookListItem : public Component {
 public:
  static void Describe(Kind<UI_JournalItemBookListItem>& kind);
  void SetSlot(const UI_JournalItemBookData::GroupItemData& entry, bool isRegisterable);
  void OnClickRegist();

 private:
  const TableDataJournalItemList* tableData = nullptr;
  Ref<SceneObject> equipItem, redDotSprite;
  Ref<UI_ItemObjectSlot> slot;
  Ref<Label> nameText, valueText, registerText;
  Ref<JournalReward> reward;
  Ref<ProgressBar> gauge;
  Ref<DimButton> registerButton;
};

// The item journal. The player hands over the items that it lists, and gets a reward for each entry and each
// full group.
class UI_JournalItemBook : public JournalWindow {
 public:
  static inline Ref<UI_JournalItemBook> instance;

  static void Describe(Kind<UI_JournalItemBook>& kind);
  void OnCreate() override;

  void OnClick_GroupReward() { AskForReward(selectGroupId); }
  bool CheckAddRegisterItem(); // returns false and tells the player if the entry takes no more

 private:
  std::vector<Line> Lines() const override;
  void ShowGroups() override;

  Ref<SceneObject> itemSlotGrid;
  RowPool<UI_JournalItemBookListItem> itemSlots;
  Ref<JournalReward> reward;
  Ref<Label> descText, valueText, giftText;
  Ref<ProgressBar> slider;
  Ref<DimButton> giftButton;
};
