/*
 * Decides whether the collection book and the making of items deserve a red dot, and holds the
 * data of the journal item book. Both collection book checks run HoldsPage over the player's
 * journal items, each with its own test of the area. The functions for the journal item book share
 * one object, which GetJournalItemBookData creates on first use.
 */
#include "core/settings/edition.h"
#include "features/books/journal_data.h"
#include "player/account/user_info.h"
#include "player/items/craftable_recipes.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"

namespace {

// Pages that can go into the collection book of an area.
bool HoldsPage(const std::function<bool(std::int32_t area)>& isMeant) {
  // Without a GameItem instance the list is empty, so no dot is shown.
  const auto pages =
      GameItem::instance ? GameItem::instance->GetFindItems_Kind(ItemKind::JOURNAL, false) : SharedItems();
  return std::ranges::any_of(pages, [&isMeant](const SharedItem& page) {
    const auto* row = TableManager::instance->tableDataJournalStat.GetData(page->linkIdx);
    return row && isMeant(row->basemap_id);
  });
}

} // namespace

bool SupportManager::IsMainCategoryCollectionBookDot() const {
  return HoldsPage([](std::int32_t) { return true; });
}

bool SupportManager::GetIsCollectionBookDot(std::int32_t area) const {
  return HoldsPage([area](std::int32_t here) { return here == area; });
}

bool SupportManager::IsShowDirtyMarkNormalMakeItem() const {
  return std::ranges::any_of(CraftableRecipes(), [](std::int32_t id) {
    const auto* recipe = TableManager::instance->tableDataNormalMakeItem.GetData(id);
    if (!recipe || recipe->Npc_Id != 0) return false;
    // Only the edition KW also asks for the price: with a Cost_Value of 500, holding 500 is enough
    // and 499 isn't.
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

bool SupportManager::IsShowDirtyMarkJournalItemBook(eEventDelegate eventDelegate) {
  return GetJournalItemBookData().IsShowMainCategoryRedDotJournalItemBook(eventDelegate);
}

void SupportManager::ResetJournalItemBookData() {
  GetJournalItemBookData().ResetData();
}
