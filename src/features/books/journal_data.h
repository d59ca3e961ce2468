#pragma once
#include <map>
#include <set>
#include <vector>

#include "player/items/shared_item.h"

enum class eEventDelegate : std::int32_t;
struct CSPACKET_ITEMBOOKINFO;
struct ReceiveItemBookInfo;
struct TableDataJournalItem;
struct TableDataJournalItemList;

// A group of the item journal, with the rows that open the categories in which it lies.
struct JournalGroup {
  const TableDataJournalItem *main = nullptr, *sub = nullptr, *row = nullptr;
  std::int32_t Id() const;
};
// Those of the hero's class, in the order of the table. An entry of the main menu has groups of its own.
std::vector<JournalGroup> JournalGroupsOf(eEventDelegate menuEntry);

// How far the hero has filled the item journal, as the server tells: ThisHero().Of<UI_JournalItemBookData>().
// What of his bag it would take is asked of the bag itself, at most once a frame.
class UI_JournalItemBookData {
 public:
  struct GroupItemData { // an entry
    bool IsCompleted() const;
    const TableDataJournalItemList* tableData = nullptr;
    int currentRegisterValue = 0; // handed over so far
  };
  struct GroupData {
    int CompleteItemDataCount() const;
    bool IsFull() const { return !entries.empty() && CompleteItemDataCount() == std::ssize(entries); }
    bool IsGetReward() const { return IsFull() && !isComplete; } // its reward waits
    std::vector<GroupItemData> entries; // in the order of the table
    bool isComplete = false; // it has been rewarded
  };

  void ResetData(); // asks the server; nothing is known before it has answered
  static void ReadAnew(); // after a request that was refused or lost
  void SetServerData(const ReceiveItemBookInfo& info);
  void SetRegistered(const CSPACKET_ITEMBOOKINFO& entry);
  void SetRewarded(std::int32_t groupId);

  const GroupData& GetGroupData(std::int32_t groupId) const; // without entries while it isn't known
  // 0 for an entry that is full.
  int GetGroupItemDataRemainRegisterValue(const TableDataJournalItemList& entry) const;
  SharedItems GetCanRegisterItemList(const TableDataJournalItemList& entry) const; // what would do
  bool IsRegisterable(const TableDataJournalItemList& entry) const; // there is some
  // Whether the player can do something about a group: claim its reward, or hand something over.
  bool IsMarked(std::int32_t groupId) const;
  bool IsShowMainCategoryRedDotJournalItemBook(eEventDelegate menuEntry) const;
  // What the rewarded groups add to each stat.
  std::map<std::int32_t, int> TotalStats() const;

 private:
  void NotifyJournalChanged();
  GroupItemData* Find(std::int32_t entryId);
  const std::set<std::int32_t>& Registerable() const;

  std::map<std::int32_t, GroupData> dic_GroupData;
  mutable std::set<std::int32_t> registerable; // entries
  mutable std::int64_t listedInFrame = -1;
};
