/*
 * Draws the rows of the crafting window and passes their touches on. A list row remembers its list
 * and position, a material row the item and grade it asks for. When touched, both look for the
 * UI_NormalMakeItem above them and let it act, so outside that window a touch has no effect. The
 * window fills the rows through their Show methods, and RecipeMaterial::Show also reports whether
 * the player has enough.
 */
#include "features/crafting/recipe_rows.h"

#include "core/helpers/common_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/crafting/ui_normal_make_item.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"
#include "player/items/item_identity.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_NormalMakeItemListItem);
COMPONENT(RecipeMaterial);

namespace {

// Returns how many of the item the player can use. Equipment and books count only if he has picked them.
int Held(ProductType type, std::int32_t id) {
  if (!IsUnique(type)) return GameItem::instance->GetItemCount(type, id);
  // Two picked copies of the same item count as two, since they share the table id.
  return static_cast<int>(
      std::ranges::count_if(UI_PopupSelectInvenItem::GetSavedSelectedItems(),
                            [id](const SharedItem& item) { return item->GetTableID() == id; }));
}

} // namespace

// The caller keeps `slot` and passes the same one each time, so that the icon is reused. If no
// slot could be made, nothing is drawn and the next call tries again.
void ShowItemIcon(Ref<UI_ItemObjectSlot>& slot, SceneObject& place, ProductType type, std::int32_t id) {
  if (!slot) slot = UI_ItemObjectSlot::MakeUnder(place, ItemSlotSize::Small);
  if (!slot) return;
  slot->ShowViewOnly(MakeItem(type, id, id, std::int32_t{1}), ItemSlotSize::Small);
  slot->SetItemCount(false, 0, ItemSlotSize::Small);
  slot->SetTrade(false);
}

void UI_NormalMakeItemListItem::Describe(Kind<UI_NormalMakeItemListItem>& kind) {
  using Self = UI_NormalMakeItemListItem;
  kind.Widget("txt_Name", &Self::nameLabel);
  kind.Widget("Select", &Self::select);
  kind.Widget("img_Dot", &Self::dot);
  kind.Member("icon", &Self::icon);
  kind.Member("itemPlace", &Self::itemPlace);
  kind.Member("tag", &Self::tag);
  kind.Operation("ButtonClick", &Self::ButtonClick);
  kind.Operation("ItemInfoButton", &Self::ItemInfoButton);
}

// `num` is an index into the list that the window shows now, so it must be set again when the rows
// are refilled.
void UI_NormalMakeItemListItem::SetlistItem(NORMAL_MAKEITEM_LIST_TYPE newType, std::size_t newNum) {
  type = newType;
  num = newNum;
}

void UI_NormalMakeItemListItem::ShowTab(std::string_view name, std::string_view iconPath) {
  nameLabel->SetText(name);
  if (icon) CommonMethod::SetSprite(icon, iconPath);
}

void UI_NormalMakeItemListItem::ShowRecipe(const TableDataNormal_MakeItem& recipe) {
  nameLabel->SetText(Text(recipe.Category_group_desc));
  ShowItemIcon(slot, *itemPlace, ProductType{recipe.Product_itemType}, recipe.Item_Idx);
  SetShown(tag, recipe.MakeTag != 0);
  // MakeTag 2, for example, gives window/goods_rebon_02. A hidden tag keeps its old name.
  if (recipe.MakeTag != 0) tag->SetName(fmt::format("window/goods_rebon_0{}", recipe.MakeTag));
}

void UI_NormalMakeItemListItem::ShowMarks(bool isSelected, bool hasDot) {
  select->SetActive(isSelected);
  dot->SetActive(hasDot);
}

void UI_NormalMakeItemListItem::ButtonClick() {
  if (const auto window = Object().GetAbove<UI_NormalMakeItem>()) window->ListItemClick(type, num);
}

void UI_NormalMakeItemListItem::ItemInfoButton() {
  if (const auto window = Object().GetAbove<UI_NormalMakeItem>()) window->ListItemItemInfoClick(num);
}

void RecipeMaterial::Describe(Kind<RecipeMaterial>& kind) {
  kind.Widget("Name", &RecipeMaterial::nameLabel);
  kind.Widget("Grade", &RecipeMaterial::grade);
  kind.Widget("Count", &RecipeMaterial::count);
  kind.Widget("Item", &RecipeMaterial::itemPlace);
  kind.Widget("Choose", &RecipeMaterial::choose);
  kind.Operation("OnMaterialItemValue", &RecipeMaterial::OnMaterialItemValue);
  kind.Operation("MaterialItemClick", &RecipeMaterial::MaterialItemClick);
}

// `index` selects the item, its grade and its amount together. With 3 pieces per product and 4
// products it needs 12, so holding 10 shows "10 / 12" in the lack colour and returns false.
bool RecipeMaterial::Show(const TableDataNormal_MakeItem& recipe, std::size_t index, int made) {
  id = recipe.Material_idx[index];
  upgrade = recipe.Material_UpValue[index];
  // Must come before the lines that hide single widgets, because it switches all children of a
  // used row on again.
  for (const auto& child : Object().Children()) child->SetActive(id != 0);
  // An unused place asks for nothing, so it mustn't keep the recipe from being crafted.
  if (id == 0) return true;
  const ProductType type = GameItem::GetItemType_ProductType(id);
  ShowItemIcon(slot, *itemPlace, type, id);
  nameLabel->SetText(GameItem::GetItemName(type, id));
  SetShown(grade, upgrade != 0);
  grade->SetText(fmt::format("+{}", upgrade));
  choose->SetActive(IsUnique(type));
  const int needed = recipe.Material_value[index] * made, held = Held(type, id);
  count->SetText(fmt::format("{} / {}", held, needed));
  count->color = held >= needed ? FromRgb(255, 245, 210) : CommonData::color_lack;
  return held >= needed;
}

void RecipeMaterial::OnMaterialItemValue() {
  // This item only describes what is wanted and doesn't come from the bag. The grade is set for
  // equipment alone, which has an `equip_item` to hold it.
  const SharedItem wanted = MakeItem(GameItem::GetItemType_ProductType(id), id, id, std::int32_t{1});
  if (wanted->equip_item) wanted->equip_item->enchant_level = upgrade;
  if (const auto window = Object().GetAbove<UI_NormalMakeItem>())
    window->popupSelectInvenItem->OpenPopupOnNormalMakeItem(wanted);
}

void RecipeMaterial::MaterialItemClick() {
  if (const auto window = Object().GetAbove<UI_NormalMakeItem>()) window->OpenSubItemPopup(id);
}
