#include "core/settings/edition.h"
#include "features/books/journal_data.h"
#include "player/account/user_info.h"
#include "player/items/material_item_make_item_list_data.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/opening.h"
#include "ui/hub/support_manager.h"

void SupportManager::MaterialMakeItemDataInit() {
  MakeItemDic.clear();
  MaterialItemMakeItemListData::InitDictionaryData(MakeItemDic);
  MaterialItemMakeItemListData::SortDictionaryList(MakeItemDic);
}

void SupportManager::CanMakeItemListDataSetting(std::int32_t itemIndex) {
  const auto before = CanMakeItemList;
  MaterialItemMakeItemListData::CanMakeItemListDataSetting(itemIndex, MakeItemDic, CanMakeItemList);
  if (CanMakeItemList != before) RefreshRedDot(NoticeType::NORMALMAKE);
}

void SupportManager::ResetCanMakeItemListData() {
  const std::int32_t hero = UserInfo::instance().GetCurrentCharacterStatus().ID;
  if (std::exchange(currCharacterType, hero) != hero) CanMakeItemList.clear();
}

void SupportManager::CollectionBookDotAdd(std::int32_t area, std::int32_t item, std::int32_t count) {
  DicCollectionBookDot[area][item] = count;
  RefreshRedDot(NoticeType::COLLECTION_BOOK);
}

void SupportManager::CollectionBookDotDel(std::int32_t area, std::int32_t item) {
  const auto dots = DicCollectionBookDot.find(area);
  if (dots == DicCollectionBookDot.end()) return;
  dots->second.erase(item);
  if (dots->second.empty()) DicCollectionBookDot.erase(dots);
  if (DicCollectionBookDot.empty()) RefreshRedDot(NoticeType::COLLECTION_BOOK);
}

bool SupportManager::IsShowDirtyMarkNormalMakeItem() const {
  return std::ranges::any_of(CanMakeItemList, [](std::int32_t id) {
    const auto* recipe = TableManager::instance->tableDataNormalMakeItem.GetData(id);
    if (!recipe || recipe->Npc_Id != 0) return false;
    return !IsKwEdition() ||
           UserInfo::instance().GetGoods(WealthType{recipe->Cost_Idx}) >= recipe->Cost_Value;
  });
}

UI_JournalItemBookData& SupportManager::GetJournalItemBookData() {
  if (!journalItemData) journalItemData = std::make_shared<UI_JournalItemBookData>();
  return *journalItemData;
}

void SupportManager::SetJournalItemBookServerData(const ReceiveItemBookInfo& receive) {
  GetJournalItemBookData().SetServerData(receive);
}

void SupportManager::SetDirtyMarkJournalItemBookItemData(const std::shared_ptr<CommonClass::ItemInfo>&,
                                                         bool) {
  GetJournalItemBookData().NoteChange();
}

bool SupportManager::IsShowDirtyMarkJournalItemBook(eEventDelegate eventDelegate) {
  return GetJournalItemBookData().IsShowMainCategoryRedDotJournalItemBook(eventDelegate);
}

void SupportManager::ResetJournalItemBookData() {
  GetJournalItemBookData().ResetData();
}
