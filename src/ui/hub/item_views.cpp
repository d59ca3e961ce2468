#include "player/account/user_info.h"
#include "player/items/material_item_make_item_list_data.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/support_manager.h"

namespace {

void Refresh(NoticeType type) {
  if (NoticeManager::instance) NoticeManager::instance->RefreshNotice(type, true, true);
}

} // namespace

void SupportManager::MaterialMakeItemDataInit() {
  MakeItemDic.clear();
  MaterialItemMakeItemListData::InitDictionaryData(MakeItemDic);
  MaterialItemMakeItemListData::SortDictionaryList(MakeItemDic);
}

void SupportManager::CanMakeItemListDataSetting(std::int32_t itemIndex) {
  MaterialItemMakeItemListData::CanMakeItemListDataSetting(itemIndex, MakeItemDic, CanMakeItemList);
  Refresh(NoticeType::NORMALMAKE);
}

void SupportManager::ResetCanMakeItemListData() {
  const std::int32_t hero = UserInfo::instance().GetCurrentCharacterStatus().ID;
  if (std::exchange(currCharacterType, hero) != hero) CanMakeItemList.clear();
}

void SupportManager::CollectionBookDotAdd(std::int32_t area, std::int32_t item, std::int32_t count) {
  DicCollectionBookDot[area][item] = count;
  Refresh(NoticeType::COLLECTION_BOOK);
}

void SupportManager::CollectionBookDotDel(std::int32_t area, std::int32_t item) {
  const auto dots = DicCollectionBookDot.find(area);
  if (dots == DicCollectionBookDot.end()) return;
  dots->second.erase(item);
  if (dots->second.empty()) DicCollectionBookDot.erase(dots);
  if (DicCollectionBookDot.empty()) Refresh(NoticeType::COLLECTION_BOOK);
}
