#pragma once
#include "gear/books/journal_window.h"

class DimButton;
class JournalReward;
class ProgressBar;
class Sprite;
class UI_InvenTap;
class UI_ItemObjectSlot;
class UI_ItemSetOption;
class UI_ItemStatusInfo;
struct TableDataDropLink;

// Slot for an entry's item. It is dim until the entry is full, and has a mark if the bag contains the item.
class JournalEntrySlot : public Component {
 public:
  static void Describe(Kind<JournalEntrySlot>& kind);
  void Show(const UI_JournalItemBookData::GroupItemData& entry, bool isRegisterable, bool isSelected);

 private:
  Ref<UI_ItemObjectSlot> slot;
  Ref<SceneObject> place, dimmedSprite, haveSprite, selectSprite;
};

// A card with a group's entries, and the reward for completing all of them.
class UI_JournalItemBookCategoryListItemKW : public Component {
 public:
  static void Describe(Kind<UI_JournalItemBookCategoryListItemKW>& kind);
  void InitCategorySlotData(const TableDataJournalItem& group, const UI_JournalItemBookData& data,
                            const TableDataJournalItemList* selected);
  void OnClick_GroupReward();

 private:
  std::int32_t tableId = 0;
  Ref<Label> titleLabel, receiveLabel;
  Ref<JournalReward> groupReward;
  Ref<DimButton> receiveButton;
  Ref<SceneObject> table;
  RowPool<JournalEntrySlot> entrySlots;
};

// Shows what all claimed group rewards add to a stat.
class JournalStatRow : public Component {
 public:
  static void Describe(Kind<JournalStatRow>& kind);
  void Show(std::int32_t stat, int value);

 private:
  Ref<Label> name, amount;
};

// Row with a monster that drops the item, and the monster's region.
class UI_DropItemRegion : public Component {
 public:
  static void Describe(Kind<UI_DropItemRegion>& kind);
  void Show(const TableDataDropLink& link);
  void OnClick_Movebtn();

 private:
  std::int32_t place = 0;
  Ref<Label> monsterLabel, regionLabel;
};

// The item journal in the edition KW. Shows the groups of a category as cards. Beside them, it shows the
// chosen item, or the sum of all claimed rewards.
class UI_JournalItemBookKW : public JournalWindow {
 public:
  static inline Ref<UI_JournalItemBookKW> instance;

  static void Describe(Kind<UI_JournalItemBookKW>& kind);
  void OnCreate() override;

  void OnItemInfoPanel(const SharedItem& /*item*/, int entryId);
  void EventClearSelectRegisterItem();
  void OnClick_Regist();
  void OnClick_Market();
  void OnClick_Link();
  void OnClick_ItemInfo();
  void OnClick_TotalStats();

 private:
  std::int32_t FirstGroup() const override;
  void OnChoice() override;
  std::vector<Line> Lines() const override;
  void ShowGroups() override;
  void ShowTotalStats();
  void ShowItem();
  void ShowDropLink();

  static inline int lastCategory = 0; // category that the player chose last
  std::vector<const TableDataJournalItem*> shown; // groups of the chosen category
  Ref<SceneObject> itemSlotTable;
  RowPool<UI_JournalItemBookCategoryListItemKW> cards;

  Ref<UI_InvenTap> tabs;
  Ref<SceneObject> totalStatsPanel, totalStatsTable;
  RowPool<JournalStatRow> totals;

  const TableDataJournalItemList* currentEntry = nullptr; // entry that the player touched last
  bool isTotalStatsOpen = true, isLinkShow = false;
  Ref<SceneObject> itemInfoPanel, equipInfo, dropRegions, dropTable, linkButton;
  Ref<UI_ItemStatusInfo> status;
  Ref<UI_ItemSetOption> setOption;
  Ref<Sprite> bgHead;
  Ref<Label> itemNameLabel, valueText, description;
  Ref<SceneObject> otherInfo, itemPlace; // for items that aren't equipment
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<JournalReward> reward;
  Ref<ProgressBar> gauge;
  Ref<DimButton> registerButton;
  RowPool<UI_DropItemRegion> regions;
};
