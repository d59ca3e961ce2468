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

// A group of the item journal, with the rows of the categories that contain it.
struct JournalGroup {
  const TableDataJournalItem *main = nullptr, *sub = nullptr, *row = nullptr;
  std::int32_t Id() const;
};
// Returns the groups for the hero's class, in the order of the table. Each entry of the main menu has its own
// groups.
std::vector<JournalGroup> JournalGroupsOf(eEventDelegate menuEntry);

// The hero's progress in the item journal, as sent by the server. Get it with
// ThisHero().Of<UI_JournalItemBookData>(). Looks through the bag for items that the journal takes, at most
// once a frame.
class UI_JournalItemBookData {
 public:
  struct GroupItemData { // an entry of the journal
    bool IsCompleted() const;
    const TableDataJournalItemList* tableData = nullptr;
    int currentRegisterValue = 0; // number of items handed over so far
  };
  struct GroupData {
    int CompleteItemDataCount() const;
    bool IsFull() const { return !entries.empty() && CompleteItemDataCount() == std::ssize(entries); }
    bool IsGetReward() const { return IsFull() && !isComplete; } // the player can claim its reward
    std::vector<GroupItemData> entries; // in the order of the table
    bool isComplete = false; // true if the reward has been claimed
  };

  void ResetData(); // requests the data; there is none until the server has answered
  static void ReadAnew(); // requests the data again, after a request was refused or lost
  void SetServerData(const ReceiveItemBookInfo& info);
  void SetRegistered(const CSPACKET_ITEMBOOKINFO& entry);
  void SetRewarded(std::int32_t groupId);

  const GroupData& GetGroupData(std::int32_t groupId) const; // no entries if the group is unknown
  // Returns how many items the entry still takes; 0 if it is full.
  int GetGroupItemDataRemainRegisterValue(const TableDataJournalItemList& entry) const;
  // Items of the bag that the entry takes.
  SharedItems GetCanRegisterItemList(const TableDataJournalItemList& entry) const;
  bool IsRegisterable(const TableDataJournalItemList& entry) const; // true if the bag has such an item
  // Returns true if an entry still takes this item of the bag. Ignores the copy with the unique id `except`.
  bool Takes(const CommonClass::ItemInfo& item, std::int64_t except = 0) const;
  // Returns true if the player can claim the group's reward or hand over an item for it.
  bool IsMarked(std::int32_t groupId) const;
  bool IsShowMainCategoryRedDotJournalItemBook(eEventDelegate menuEntry) const;
  // Returns what all claimed group rewards add to each stat.
  std::map<std::int32_t, int> TotalStats() const;

 private:
  void NotifyJournalChanged();
  GroupItemData* Find(std::int32_t entryId);
  const std::set<std::int32_t>& Registerable() const;

  std::map<std::int32_t, GroupData> groupData;
  mutable std::set<std::int32_t> registerable; // ids of entries for which the bag has an item
  mutable std::int64_t listedInFrame = -1;
};
