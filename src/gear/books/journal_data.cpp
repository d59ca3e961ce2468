/*
 * Keeps the hero's progress in the item journal and works out which items of the bag can still be
 * registered. ResetData requests the state, SetServerData rebuilds groupData from the tables and
 * the received lists, and SetRegistered and SetRewarded change single records. All three setters
 * end in NotifyJournalChanged, which discards the list kept by Registerable and informs listeners.
 * The red dots and Takes rely on that list, which is otherwise built at most once a frame.
 * TotalStats adds up the rewards of completed groups.
 */
#include "gear/books/journal_data.h"

#include <unordered_map>

#include "engine/base/game_time.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/stats/character_status.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

using Data = UI_JournalItemBookData;
using Entry = TableDataJournalItemList;

namespace {

// A showJobId of 0 or less means that the group is for every hero.
bool IsForHero(const TableDataJournalItem& group) {
  return group.showJobId <= 0 || group.showJobId == UserInfo::instance().GetCurrentCharacterStatus().ID;
}

// Does not compare the table id, so callers must first search by the entry's itemId. Level and
// enchant level must match exactly: an item enchanted to 5 does not fit an entry that asks for 4.
// Items without equip_item skip the enchant test.
bool Fits(const CommonClass::ItemInfo& item, const Entry& entry) {
  return item.GetProductType() == ProductType{entry.itemType} && item.GetLevel() == entry.itemLevel &&
         (!item.equip_item || item.equip_item->enchant_level == entry.itemEnchant) &&
         GameItem::instance->IsSpare(item);
}

} // namespace

std::int32_t JournalGroup::Id() const {
  return row->reference_id;
}

std::vector<JournalGroup> JournalGroupsOf(eEventDelegate menuEntry) {
  std::vector<JournalGroup> groups;
  // Lives across the loop, because rows inherit their headings. If one row sets main and sub and
  // the next two have 0 in both columns, all three groups get the same headings.
  JournalGroup next;
  for (const TableDataJournalItem* row : TableManager::instance->tableDataJournalItem.GetDatas()) {
    // Rows with event 0 belong to every menu entry. A skipped row does not change the headings
    // either.
    if (row->uiMainCategoryEvent != 0 && eEventDelegate{row->uiMainCategoryEvent} != menuEntry) continue;
    if (row->mainCategory > 0) next.main = row;
    if (row->subCategory > 0) next.sub = row;
    next.row = row;
    // The hero is checked only after the headings are taken, so a row for another job can still
    // supply the headings of later rows.
    if (next.main && next.sub && IsForHero(*row)) groups.push_back(next);
  }
  return groups;
}

bool Data::GroupItemData::IsCompleted() const {
  return currentRegisterValue >= tableData->itemCount;
}

int Data::GroupData::CompleteItemDataCount() const {
  return static_cast<int>(std::ranges::count_if(entries, &GroupItemData::IsCompleted));
}

void Data::ResetData() {
  SendRequest(RequestItemBookInfo(WorldMap_CM_Protocol::CM_ITEMBOOK_INFO));
}

// The hero's data is looked up at the reconnect itself, so the callback holds no pointer to an
// older object.
void Data::ReadAnew() {
  WhenReconnected([] { ThisHero().Of<Data>().ResetData(); });
}

void Data::SetServerData(const ReceiveItemBookInfo& info) {
  groupData.clear();
  // Every row of the table needs its entry before the lists are applied, since SetRegistered and
  // SetRewarded ignore ids they do not find.
  for (const Entry* entry : TableManager::instance->tableDataJournalItemList.GetAllList())
    groupData[entry->reference_id].entries.push_back({entry});
  for (const auto& entry : info.listBooks) SetRegistered(entry);
  for (const std::uint32_t group : info.listGroupRewards) SetRewarded(static_cast<std::int32_t>(group));
  // The setters above notify too, but with two empty lists this is the only call.
  NotifyJournalChanged();
}

// Returns null for an id without a row, and for any id before SetServerData has filled groupData.
// The pointer is valid only until the next SetServerData.
Data::GroupItemData* Data::Find(std::int32_t entryId) {
  const Entry* row = TableManager::instance->tableDataJournalItemList.GetDataTwoKey(entryId);
  if (!row || !groupData.contains(row->reference_id)) return nullptr;
  auto& entries = groupData.at(row->reference_id).entries;
  return &*std::ranges::find(entries, row, &GroupItemData::tableData);
}

void Data::SetRegistered(const CSPACKET_ITEMBOOKINFO& entry) {
  if (GroupItemData* found = Find(static_cast<std::int32_t>(entry.index)))
    found->currentRegisterValue = static_cast<int>(entry.value);
  NotifyJournalChanged();
}

void Data::SetRewarded(std::int32_t groupId) {
  if (const auto group = groupData.find(groupId); group != groupData.end()) group->second.isComplete = true;
  NotifyJournalChanged();
}

void Data::NotifyJournalChanged() {
  // Forces a new list even within the same frame. It comes before the notification, so a listener
  // that asks at once does not get the old list.
  listedInFrame = -1;
  NotifyChanged(Change::Journal);
}

// An unknown id gives a shared empty group, so callers can read the result without a check.
const Data::GroupData& Data::GetGroupData(std::int32_t groupId) const {
  static const GroupData unknown;
  const auto found = groupData.find(groupId);
  return found == groupData.end() ? unknown : found->second;
}

// Rows are compared by address, so `entry` must be the table's own row and not a copy. With
// itemCount 5 and 3 registered the result is 2; with 7 registered, or for an unknown entry, it is
// 0.
int Data::GetGroupItemDataRemainRegisterValue(const Entry& entry) const {
  const auto& entries = GetGroupData(entry.reference_id).entries;
  const auto found = std::ranges::find(entries, &entry, &GroupItemData::tableData);
  return found == entries.end() ? 0 : std::max(entry.itemCount - found->currentRegisterValue, 0);
}

SharedItems Data::GetCanRegisterItemList(const Entry& entry) const {
  if (GetGroupItemDataRemainRegisterValue(entry) == 0) return {};
  SharedItems items = GameItem::instance->GetFindItemsFromTableID(entry.itemId);
  std::erase_if(items, [&entry](const SharedItem& item) { return !Fits(*item, entry); });
  return items;
}

const std::set<std::int32_t>& Data::Registerable() const {
  // Stores the current frame and compares the previous value with it. The first call in frame 120
  // finds an older number and builds the list, the second finds 120 and returns it. A change of
  // the bag alone shows up in the next frame.
  if (std::exchange(listedInFrame, Time().frame) == Time().frame) return registerable;
  registerable.clear();
  // Search the bag only once for each item, since many entries take the same one.
  std::unordered_map<std::int32_t, SharedItems> held;
  const auto has = [&held](const Entry& entry) {
    const auto [items, isNew] = held.try_emplace(entry.itemId);
    // An empty result is kept as well, so an item that the bag lacks is not searched for again.
    if (isNew) items->second = GameItem::instance->GetFindItemsFromTableID(entry.itemId);
    return std::ranges::any_of(items->second,
                               [&entry](const SharedItem& item) { return Fits(*item, entry); });
  };
  for (const auto& [id, group] : groupData) {
    const auto* row = TableManager::instance->tableDataJournalItem.GetData(id);
    if (!row || !IsForHero(*row)) continue;
    for (const GroupItemData& entry : group.entries) {
      if (!entry.IsCompleted() && has(*entry.tableData)) registerable.insert(entry.tableData->two_key);
    }
  }
  return registerable;
}

bool Data::IsRegisterable(const Entry& entry) const {
  return Registerable().contains(entry.two_key);
}

// Tells whether the journal needs this very copy. The copy with the unique id `except` is left out
// of the count. If an entry needs 2 and the bag holds A, B and C in this order, A and B are taken
// and C is free; without A, the entry takes B and C.
bool Data::Takes(const CommonClass::ItemInfo& item, std::int64_t except) const {
  const auto takes = [&](const GroupItemData& entry) {
    if (entry.tableData->itemId != item.GetTableID() || !IsRegisterable(*entry.tableData)) return false;
    // If the bag has more copies than the entry needs, the others are free for something else.
    SharedItems copies = GetCanRegisterItemList(*entry.tableData);
    std::erase_if(copies, [except](const SharedItem& copy) { return copy->GetUniqueID() == except; });
    const int needed = GetGroupItemDataRemainRegisterValue(*entry.tableData);
    return std::ranges::any_of(copies | std::views::take(needed), [&item](const SharedItem& copy) {
      return copy->GetUniqueID() == item.GetUniqueID();
    });
  };
  return std::ranges::any_of(
      groupData, [&](const auto& group) { return std::ranges::any_of(group.second.entries, takes); });
}

bool Data::IsMarked(std::int32_t groupId) const {
  const GroupData& group = GetGroupData(groupId);
  return group.IsGetReward() || std::ranges::any_of(group.entries, [this](const GroupItemData& entry) {
           return IsRegisterable(*entry.tableData);
         });
}

bool Data::IsShowMainCategoryRedDotJournalItemBook(eEventDelegate menuEntry) const {
  return std::ranges::any_of(JournalGroupsOf(menuEntry),
                             [this](const JournalGroup& group) { return IsMarked(group.Id()); });
}

std::map<std::int32_t, int> Data::TotalStats() const {
  const TableManager& tables = *TableManager::instance;
  std::map<std::int32_t, int> totals;
  // Lists every stat with 0 first, so stats without a reward also appear in the result.
  for (const std::int32_t stat : tables.tableDataRandomOption.GetIDList()) totals[stat] = 0;
  for (const auto& [id, group] : groupData) {
    const auto* row = tables.tableDataJournalItem.GetData(id);
    // Only rewards whose id is a status count. Two completed groups that give 10 and 5 of the same
    // stat add up to 15.
    if (group.isComplete && row && tables.tableDataStatusID.GetData(row->groupRewardId))
      totals[row->groupRewardId] += row->groupRewardCount;
  }
  return totals;
}
