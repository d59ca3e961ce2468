/*
 * Fills and shows a popup for one product, given its type and id. OpenItemPopup builds a temporary
 * item from the id and uses it to choose between two layouts: stats and set options, or icon and
 * description. For a quest scroll, QuestInfoSetting then replaces the description and fills the
 * reward row. The back entry is opened last, and closing goes through it.
 */
#include "features/crafting/product_popup.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/crafting/recipe_rows.h"
#include "gear/items/item_head.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(ProductPopup);

void ProductPopup::Describe(Kind<ProductPopup>& kind) {
  using Self = ProductPopup;
  kind.Widget("Frame/Bg_Head", &Self::band);
  kind.Widget("Frame/Name", &Self::nameLabel);
  kind.Widget("Frame/Item", &Self::itemPlace);
  kind.Widget("Frame/Description", &Self::description);
  kind.Widget("Frame/Status", &Self::status);
  kind.Widget("Frame/SetOptions", &Self::setOption);
  kind.Widget("Frame/Rewards", &Self::rewardRow);
  kind.Operation("CloseItemPopupButton", &Self::CloseItemPopupButton);
}

void ProductPopup::OpenItemPopup(ProductType type, std::int32_t id) {
  const SharedItem item = MakeItem(type, id, id, std::int32_t{1});
  // Both conditions are needed: an item with equipment data but another variety than NORMAL gets
  // the icon and description.
  const bool hasStats = item->equip_item && item->item_variety == ItemVariety::NORMAL;
  // Only material items are looked up, so the same id in another type can't be taken for a scroll.
  const auto* material = type == ProductType::MaterialItem ? MaterialRow(id) : nullptr;
  const bool isScroll = material && (ItemKind{material->type} == ItemKind::Q_SCROLL ||
                                     ItemKind{material->type} == ItemKind::Q_SCROLL_PARTY);
  Object().SetActive(true);
  ShowItemHead(*item, band, nameLabel);
  for (const Ref<Component>& stats : {Ref<Component>(status), Ref<Component>(setOption)})
    SetShown(stats, hasStats);
  SetShown(description, !hasStats);
  SetShown(itemPlace, !hasStats);
  rewardRow->SetActive(isScroll);
  if (hasStats) {
    status->InitItemStatusInfo(item);
    status->SetAddValue(false); // without arrows, the stats have the whole line
    setOption->InitItemSetOption(*item);
  } else {
    ShowItemIcon(slot, *itemPlace, type, id);
    description->SetText(GameItem::GetItemDesc(id));
  }
  // Runs after the description is set, because it overwrites that text. In the other order, the
  // plain item description would win.
  if (isScroll) QuestInfoSetting(*material);
  backEntry.Open(UI_POPUP_STATE::NORMAL_MAKE_ITEM_INFO_POPUP, {this, &ProductPopup::CloseItemPopupEvent});
}

void ProductPopup::QuestInfoSetting(const TableDataMaterialItem& scroll) {
  const auto* quest = TableManager::instance->tableDataQuestScroll.GetData(scroll.questID);
  // A scroll whose quest isn't in the table keeps the item description and loses the reward row.
  if (!quest) return rewardRow->SetActive(false);
  description->SetText(fmt::format("{}/n/n{}", CommonMethod::GetQuestLocalText(quest->localize_description),
                                   GameItem::GetItemDesc(scroll.reference_id)));
  constexpr auto goods = static_cast<int>(ProductType::Goods);
  // Experience and gold are plain numbers in the quest row, so they become lines of type Goods
  // here, ahead of the listed rewards.
  std::vector<RewardLine> lines{{goods, static_cast<std::int32_t>(WealthType::EXP), quest->rewardExp},
                                {goods, static_cast<std::int32_t>(WealthType::Gold), quest->rewardGold}};
  for (const auto& [type, id, count] : quest->Rewards()) lines.push_back({type, id, count});
  ShowRewards(rewards, lines, *rewardRow);
}
