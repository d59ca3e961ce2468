/*
 * Shows a tooltip beside an item's icon: picture and name for a plain item, a list of contents for
 * a box. UI_Common hosts either kind under the same object name, so destroying that one child
 * closes whichever is open. ItemTooltip::Open lets the subclass fill its widgets, remembers the
 * icon and places itself above it; from then on OnFrame decides when to close.
 */
#include "gear/items/item_tooltips.h"

#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "gear/items/box_contents.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/stats/number_texts.h"
#include "tables/rows/shop_tables.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/touch_beside.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Popup_SimpleItemInfo);
COMPONENT(UI_Popup_ItemBoxInfo);

namespace {

constexpr float aboveIcon = 72;

void ShowItem(UI_ItemObjectSlot& slot, Label& name, std::int32_t itemId) {
  const SharedItem item = MakeItem(itemId);
  slot.ShowViewOnly(item, ItemSlotSize::Small);
  slot.SetItemCount(false, 0, ItemSlotSize::Small);
  name.SetText(GameItem::GetItemName(GameItem::GetItemType_ProductType(itemId), itemId));
}

constexpr std::string_view itemInfoName = "Popup_SimpleItemInfo";
constexpr std::string_view simpleItemInfoPath = "Prefabs/OutGame/OutGame_Common/Popup_SimpleItemInfo";

// Gives the hook DescribeItem its body; without a UI_Common the call does nothing.
const DefineHook itemInfo(DescribeItem, [](std::int32_t item, Ref<SceneObject> beside) {
  if (UI_Common::instance) UI_Common::instance->OpenPopupSimpleItemInfoLayerUI(item, beside);
});

} // namespace

void ItemTooltip::Describe(Kind<ItemTooltip>& kind) {
  kind.Operation("OnClickPanel", &ItemTooltip::OnClickPanel);
}

void ItemTooltip::OnFrame() {
  if (!currItemTr || !currItemTr->Shown() || IsTouchedBeside(*currItemTr, Object())) Close();
}

void ItemTooltip::Close() {
  if (UI_Common::instance) UI_Common::instance->ClosePopupSimpleItemInfoUI();
}

void ItemTooltip::Open(std::int32_t itemIdx, Ref<SceneObject> itemTr, float dx) {
  // The icon is compared before Fill runs, so a second touch on the same icon closes the tooltip
  // instead of filling it again. A missing icon or a Fill that finds nothing closes it too.
  if (itemTr == currItemTr || !itemTr || !Fill(itemIdx)) return Close();
  currItemTr = itemTr;
  // Takes over the icon's position first and then shifts in local coordinates, so dx and the
  // height count in the parent's units.
  Object().SetPosition(itemTr->Position());
  Object().SetLocalPosition(Object().LocalPosition() + Vec3(dx, aboveIcon, 0));
}

void UI_Popup_SimpleItemInfo::Describe(Kind<UI_Popup_SimpleItemInfo>& kind) {
  kind.Extends<ItemTooltip>();
  kind.Widget("ItemObjectSlot_Small", &UI_Popup_SimpleItemInfo::itemSlot);
  kind.Widget("ItemDesc", &UI_Popup_SimpleItemInfo::itemDesc);
}

bool UI_Popup_SimpleItemInfo::Fill(std::int32_t itemIdx) {
  ShowItem(*itemSlot, *itemDesc, itemIdx);
  return true;
}

void UI_Popup_ItemBoxInfo::Describe(Kind<UI_Popup_ItemBoxInfo>& kind) {
  kind.Extends<ItemTooltip>();
  kind.Member("list_items", &UI_Popup_ItemBoxInfo::list_items);
  kind.Member("frames", &UI_Popup_ItemBoxInfo::frames);
}

bool UI_Popup_ItemBoxInfo::Fill(std::int32_t boxId) {
  // Frame i appears from rowsOfFrame[i] rows on: with 4 items the first two frames are active and
  // the third, which needs 5, is not. A single item shows none of them.
  static constexpr std::array<std::size_t, 3> rowsOfFrame{2, 3, 5};
  const auto contents = ContentsOfBox(boxId);
  // Contents beyond the rows in list_items are left out.
  const std::size_t count = std::min(contents.size(), list_items.size());
  for (std::size_t i = 0; i < list_items.size(); ++i) {
    SceneObject& row = *list_items[i];
    row.SetActive(i < count);
    if (i >= count) continue;
    ShowItem(*FindWidget<UI_ItemObjectSlot>(row, "ItemObjectSlot_Small"), *FindWidget<Label>(row, "ItemDesc"),
             contents[i]->item_id);
    FindWidget<Label>(row, "CountDesc")->SetText(CommonMethod::GetCommaText(contents[i]->item_count));
  }
  for (std::size_t i = 0; i < std::min(frames.size(), rowsOfFrame.size()); ++i)
    frames[i]->SetActive(count >= rowsOfFrame[i]);
  // For a box without contents this is false, and Open closes the tooltip again.
  return count > 0;
}

void UI_Common::OpenPopupSimpleItemInfoUI(std::int32_t itemIdx, Ref<SceneObject> itemTr, float dx) {
  constexpr std::string_view boxInfoPath = "Prefabs/OutGame/OutGame_Common/Popup_ItemBoxInfo";
  Ref<ItemTooltip> tooltip;
  if (CommonClass::ItemInfo(itemIdx).item_kind == ItemKind::ITEM_BOX) {
    tooltip = Host<UI_Popup_ItemBoxInfo>(boxInfoPath, itemInfoName);
  } else {
    tooltip = Host<UI_Popup_SimpleItemInfo>(simpleItemInfoPath, itemInfoName);
  }
  if (tooltip) tooltip->Open(itemIdx, itemTr, dx);
}

void UI_Common::OpenPopupSimpleItemInfoLayerUI(std::int32_t itemIdx, Ref<SceneObject> itemTr) {
  // Uses the plain tooltip even for a box, so it shows the box itself and not its contents.
  const auto popup = Host<UI_Popup_SimpleItemInfo>(simpleItemInfoPath, itemInfoName);
  if (!popup) return;
  popup->Open(itemIdx, itemTr);
  popup->Object().layer = LayerNamed("UI");
}

void UI_Common::ClosePopupSimpleItemInfoUI() {
  DestroyChild(itemInfoName);
}
