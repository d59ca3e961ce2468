/*
 * Turns rows of the item journal's tables into what the player sees: a reward with icon and text,
 * a sample of the wanted item, and the reason why nothing can be handed over. Both public Show
 * methods pass type, id and count to the private one, which decides between stat and item.
 * ShowWanted and WhyNotRegisterable both start from the sample that ItemOf builds.
 */
#include "gear/books/journal_rewards.h"

#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/kinds/kw_rewards.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(JournalReward);

void JournalReward::Describe(Kind<JournalReward>& kind) {
  kind.Widget("Icon", &JournalReward::icon);
  kind.Widget("Text", &JournalReward::text);
}

void JournalReward::Show(const TableDataJournalItem& group) {
  Show(group.groupRewardType, group.groupRewardId, group.groupRewardCount);
}

void JournalReward::Show(const TableDataJournalItemList& entry) {
  // The shared Show hides the whole object for id 0, so an entry without a reward must switch it
  // on again afterwards to show its text. The icon is set in both cases, so that the object can
  // later show an entry that has a reward.
  Show(entry.rewardType, entry.rewardId, entry.rewardCount);
  const bool hasReward = entry.rewardId != 0;
  icon->Object().SetActive(hasReward);
  if (hasReward) return;
  Object().SetActive(true);
  text->SetText(Text("IDS_Collect_ForGroup"));
}

void JournalReward::Show(int type, std::int32_t id, int count) {
  Object().SetActive(id != 0);
  if (id == 0) return;
  // The id is replaced before the lookups, so the stat test, the icon and the name use the same
  // id.
  if (IsKwEdition()) id = RewardInKw(id);
  // An id found in the stat table is shown as a stat, whatever its type says. The type counts only
  // for items.
  if (const auto* stat = TableManager::instance->tableDataStatusID.GetData(id)) {
    CommonMethod::SetSprite(icon, stat->sprite_name);
    return text->SetText(GameItem::GetItemOptionText(id, static_cast<float>(count)));
  }
  const ProductType product{type};
  CommonMethod::SetSprite(icon, GameItem::GetIconSpritePath(product, id));
  text->SetText(GameItem::GetItemName(product, id) + " x" + CommonMethod::GetCommaText(count));
}

SharedItem ItemOf(const TableDataJournalItemList& entry) {
  const SharedItem item = MakeItem(ProductType{entry.itemType}, 0, entry.itemId, entry.itemCount);
  // Level and enchantment belong to equipment only; other items are complete with id and count.
  if (!item->equip_item) return item;
  item->SetLevel(entry.itemLevel);
  item->equip_item->enchant_level = entry.itemEnchant;
  return item;
}

std::string WhyNotRegisterable(const TableDataJournalItemList& entry) {
  if (!ItemOf(entry)->equip_item) return Text("IDS_WhyNot_Register");
  return Text("IDS_WhyNot_RegisterExact", std::to_string(entry.itemLevel), std::to_string(entry.itemEnchant));
}

void ShowWanted(UI_ItemObjectSlot& slot, const TableDataJournalItemList& entry) {
  slot.SetSlotData(ItemOf(entry), ItemSlotSize::Small);
  slot.SetItemCount(false, 0, ItemSlotSize::Small);
  slot.SetTrade(false);
}
