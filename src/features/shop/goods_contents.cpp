/*
 * Turns shop goods into reward lines and texts for display. ContentsOf reads the lines from the
 * goods themselves, while UnpackedContentsOf prefers the table of package rewards. ShowContents
 * puts such lines into pooled rows. Rows, and equipment without a text of its own, go through
 * AsItem, so that names, icons and stats come from one sample item.
 */
#include "features/shop/goods_contents.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/ui_item_status_info.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/stats/number_texts.h"
#include "protocol/shop/shop_purchases.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(GoodsContentRow);

namespace {

// Returns a sample of the content. Equipment is replaced by the version for the hero's class, and has its
// main stat, which the description shows.
SharedItem AsItem(const RewardLine& content) {
  const ProductType type{content.type};
  const std::int32_t id =
      type == ProductType::Equip
          ? GameItem::GetItemID_CharacterType(content.id, UserInfo::instance().GetCurrentCharacterStatus().ID)
          : content.id;
  const SharedItem item = MakeItem(type, 0, id, content.count);
  if (item->equip_item) item->UpdateEnchantEquipItemAbillity(0);
  return item;
}

std::string DescriptionOf(const CommonClass::ItemInfo& item) {
  // Only normal equipment with a main stat is described by its stats. Everything else gets the
  // text of its table entry.
  const bool isWorn = item.equip_item && item.item_variety == ItemVariety::NORMAL;
  if (!isWorn || !item.equip_item->MainAbility) return GameItem::GetItemDesc(item.GetTableID());
  const auto text = [](const StatV& stat) { return GameItem::GetItemOptionText(stat.ID, stat.Value); };
  std::string abilities = text(*item.equip_item->MainAbility);
  for (const StatV& ability : UnlockedStats(*item.equip_item)) {
    // Entries without a positive ID hold no stat and would leave a stray comma in the list.
    if (ability.ID > 0) abilities += ", " + text(ability);
  }
  return abilities;
}

} // namespace

// The order of the cases matters. Materials put their item name into the text of the goods,
// equipment is described by its stats only if the goods have no text, and the rest use their text,
// with an amount filled in for the token store.
std::string DescriptionOf(const StoreData::StoreItem& goods) {
  const ProductType type = GameItem::GetItemType_ProductType(goods.product_id);
  if (type == ProductType::MaterialItem)
    return Text(goods.desc, GameItem::GetItemName(type, goods.product_id));
  if (type == ProductType::Equip && goods.desc.empty())
    return DescriptionOf(*AsItem({static_cast<int>(type), goods.product_id, 1}));
  const bool isFromTokenStore = goods.category == StoreData::FERLSTORE_CATEGORY;
  return Text(goods.desc,
              isFromTokenStore ? CommonMethod::GetCommaText(goods.GetFerlStoreAmountValue()) : "");
}

std::vector<RewardLine> ContentsOf(const StoreData::StoreItem& goods) {
  if (goods.shop_type != ShopType::PACKAGE) {
    if (goods.product_id <= 0) return {};
    // An amount below 1 is shown as 1, so the line never reads "x0".
    return {{goods.product_type, goods.product_id, std::max(goods.product_amount, 1)}};
  }
  std::vector<RewardLine> contents;
  // The three arrays are read side by side, so types and counts must be at least as long as the
  // values. Types {5, -1}, values {100, 200} and counts {2, 1} give the single line {5, 100, 2},
  // because a type of -1 marks an unused slot.
  for (std::size_t i = 0; i < goods.goodsValue.size(); ++i) {
    if (goods.goodsType[i] != -1 && goods.goodsValue[i] > 0 && goods.goodsCount[i] > 0)
      contents.push_back({goods.goodsType[i], goods.goodsValue[i], goods.goodsCount[i]});
  }
  return contents;
}

std::vector<RewardLine> UnpackedContentsOf(const StoreData::StoreItem& goods) {
  std::vector<RewardLine> contents;
  for (const auto* row : TableManager::instance->tableGachaPackageReward.GetDatas()) {
    if (row->group_id == goods.product_id)
      contents.push_back({row->product_type, row->item_id, row->item_count});
  }
  // Goods whose product_id matches no group in the table fall back to their own contents, so the
  // caller needn't know which kind it has.
  return contents.empty() ? ContentsOf(goods) : contents;
}

void GoodsContentRow::Describe(Kind<GoodsContentRow>& kind) {
  kind.Widget("Icon", &GoodsContentRow::icon);
  kind.Widget("LB_ItemName", &GoodsContentRow::name);
  kind.Widget("LB_ItemDesc", &GoodsContentRow::desc);
  kind.Widget("LB_ItemCount", &GoodsContentRow::count);
}

void GoodsContentRow::Show(const RewardLine& content) {
  const SharedItem item = AsItem(content);
  const ProductType type{content.type};
  // Uses the ID of the sample and not content.id, because AsItem may have replaced equipment with
  // the version for the hero's class.
  CommonMethod::SetSprite(icon, GameItem::GetIconSpritePath(type, item->GetTableID()));
  name->SetText(GameItem::GetItemName(type, item->GetTableID()));
  desc->SetText(DescriptionOf(*item));
  count->SetText("x" + CommonMethod::GetCommaText(content.count));
}

void ShowContents(RowPool<GoodsContentRow>& rows, const std::vector<RewardLine>& contents,
                  SceneObject& grid) {
  rows.Fill(contents, "Prefabs/OutGame/Store/StoreETC/PackageScollItem", grid,
            [](GoodsContentRow& row, const RewardLine& content) { row.Show(content); });
}
