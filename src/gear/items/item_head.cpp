/*
 * Fills a popup's header; the version for an item looks up grade and name and passes them to the
 * other.
 */
#include "gear/items/item_head.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/game_item.h"
#include "ui/widgets/sprites_and_widgets.h"

void ShowItemHead(const CommonClass::ItemInfo& item, Ref<Sprite> band, Ref<Label> name) {
  const ProductType type = item.GetProductType();
  const std::int32_t id = item.GetTableID();
  ShowItemHead(GameItem::GetItemGrade(type, id), GameItem::GetItemName(type, id), band, name);
}

void ShowItemHead(int grade, std::string_view itemName, Ref<Sprite> band, Ref<Label> name) {
  CommonMethod::SetSprite(band, GameItem::GetItemGradeHeadLineSpriteName(grade));
  // The label is optional; the band is set in any case.
  if (!name) return;
  // Colours are counted from 0 but grades from 1, so grade 0 keeps the label's colour.
  if (grade > 0) name->color = GameItem::GetItemGradeColor(grade - 1);
  name->SetText(itemName);
}
