/*
 * Opens a fading tooltip with an item slot on OpenTooltipItem and closes it on CloseTooltipItem.
 * EventOpen passes on the text, then fills a slot that it makes once and reuses for later events.
 */
#include "gear/items/ui_tooltip_item.h"

#include "core/helpers/game_objects.h"
#include "engine/widgets/label.h"
#include "gear/items/ui_item_object_slot.h"

COMPONENT(UI_Tooltip_Item);

using enum CommonEvent;

void UI_Tooltip_Item::Describe(Kind<UI_Tooltip_Item>& kind) {
  kind.Extends<FadingTooltip>();
  kind.Widget("SpriteFrame/LabelContent", &UI_Tooltip_Item::contentLabel);
  kind.Widget("SpriteFrame/Item_Parent", &UI_Tooltip_Item::itemParent);
}

void UI_Tooltip_Item::RegisterEventObject() {
  Listen(OpenTooltipItem, &UI_Tooltip_Item::EventOpen);
  Listen(CloseTooltipItem, &UI_Tooltip_Item::Close);
}

void UI_Tooltip_Item::EventOpen(const EventParam& param) {
  // A parameter of another type is ignored before anything on screen changes.
  if (param.param.FitFor<EventParamTooltipItem>() != Value::Fit::Exact) return;
  const auto item = param.param.As<EventParamTooltipItem>();
  ShowText(item.textString);
  if (!itemSlot) itemSlot = CommonMethod::MakeItemObjectSlot(ItemSlotSize::Small);
  // Without a slot the text still shows, and the next event tries again.
  if (!itemSlot) return;
  itemSlot->Object().SetParent(itemParent);
  itemSlot->Object().SetActive(true);
  CommonMethod::ResetTransfrom(itemSlot->Object());
  itemSlot->ShowViewOnly(item.itemInfo, ItemSlotSize::Small);
}
