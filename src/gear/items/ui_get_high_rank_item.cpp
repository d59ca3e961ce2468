/*
 * Offers a newly gained item to the player if it beats the worn one. InitHighRankItem reads both
 * main stats, closes at once if there is no gain, and otherwise fills the labels. The popup can
 * then be closed or give way to a tooltip; the end of either runs changehighRankFinished, so that
 * the listener can go on.
 */
#include "gear/items/ui_get_high_rank_item.h"

#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/put_on.h"
#include "gear/items/ui_item_object_slot.h"
#include "hud/hud_widgets.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "player/items/outfit.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/popups/tooltips.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_GetHighRankItem);

void UI_GetHighRankItem::Describe(Kind<UI_GetHighRankItem>& kind) {
  using Self = UI_GetHighRankItem;
  kind.Widget("Popup_Group/Item_Parent", &Self::itemParent);
  kind.Widget("Popup_Group/Binds", &Self::bindsNote);
  kind.Member("popupGroup", &Self::popupGroup);
  kind.Member("tooltipStatUp", &Self::tooltipStatUp);
  kind.Member("statName", &Self::statName);
  kind.Member("statValue_equip", &Self::statValue_equip);
  kind.Member("statValue_new", &Self::statValue_new);
  kind.Member("statValue_addValue", &Self::statValue_addValue);
  kind.Member("icon_arrow", &Self::icon_arrow);
  kind.Member("arrowGap", &Self::arrowGap);
  kind.Operation("EndToolTooltip", &Self::EndToolTooltip);
  kind.Operation("OnClick_ClosePopup", &Self::OnClick_ClosePopup);
  kind.Operation("OnClick_Equip", &Self::OnClick_Equip);
}

int UI_GetHighRankItem::GetStatus(const BaseEquipItem& item) {
  // Without a main stat the result is 0 and statUp keeps its earlier value.
  if (!item.MainAbility || item.MainAbility->ID < 0) return 0;
  statUp = item.MainAbility->ID;
  // The cast drops fractions, so 12.9 counts as 12 in the comparison and in the labels.
  return static_cast<int>(item.MainAbility->Value);
}

void UI_GetHighRankItem::InitHighRankItem(const std::shared_ptr<BaseEquipItem>& item) {
  getNewItem = item;
  // Closing also runs the handlers, so even a null item lets the listener continue.
  if (!item) return OnClick_ClosePopup();
  // The slot is made for the first item and reused for later ones.
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Big);
  itemSlot->SetSlotData(MakeItem(item), ItemSlotSize::Big);

  newStat = GetStatus(*item);
  curEquipItem = UserInfo::instance().GetEquipItem_PartsType(item->EquipType);
  // This second call writes statUp again. If the worn item has a main stat, its id is the one that
  // the labels use.
  equipStat = curEquipItem ? GetStatus(*curEquipItem) : 0;
  Outfit outfit(UserInfo::instance().GetQuickEquipSlotIndex());
  // Equal stats count as no gain. The item must also pass PutOnBetter, which is tried on a local
  // Outfit built for the current quick equip slot.
  if (newStat <= equipStat || outfit.PutOnBetter({MakeItem(item)}).empty()) return OnClick_ClosePopup();
  SetShown(bindsNote, BindsWhenWorn(*item));
  SetText(statName, StatName(statUp));
  SetText(statValue_equip, ValueText(equipStat));
  SetText(statValue_new, ValueText(newStat));
  SetAddValue();
}

std::string UI_GetHighRankItem::ValueText(int value) const {
  return CommonMethod::GetOptionText(statUp, static_cast<float>(value));
}

void UI_GetHighRankItem::SetAddValue() {
  // The text must be set before Width() is read, because the arrow stands right behind it. Worn
  // 120 and new 150 give a label for 30 in brackets, with the arrow arrowGap further on.
  statValue_addValue->SetText(fmt::format("({})", ValueText(newStat - equipStat)));
  if (!icon_arrow) return;
  const Vec3 behind(statValue_addValue->Width() + arrowGap, 0, 0);
  icon_arrow->Object().SetLocalPosition(statValue_addValue->Object().LocalPosition() + behind);
}

void UI_GetHighRankItem::ShowPopupGroup(bool shown) {
  SetShown(popupGroup, shown);
}

void UI_GetHighRankItem::ShowTooltipStatUp(bool shown) {
  // The popup makes room for the tooltip, but hiding the tooltip doesn't bring the popup back.
  if (shown) ShowPopupGroup(false);
  if (!tooltipStatUp) return;
  tooltipStatUp->Object().SetActive(shown);
  // Shows the new item's full value, not the gain over the worn one.
  if (shown) tooltipStatUp->InitTooltip_StatUp(StatName(statUp), ValueText(newStat));
}

void UI_GetHighRankItem::EndToolTooltip() {
  ShowTooltipStatUp(false);
  // Resets the tween before the handlers run, since they may start the next comparison.
  if (tooltipStatUp) tooltipStatUp->ResetTween();
  changehighRankFinished.Run();
}

// Hides the popup before it calls the handlers, because they may show the next item at once.
void UI_GetHighRankItem::OnClick_ClosePopup() {
  ShowPopupGroup(false);
  changehighRankFinished.Run();
}

// Doesn't hide the popup or run changehighRankFinished itself. Further touches do nothing until
// InitHighRankItem stores another item.
void UI_GetHighRankItem::OnClick_Equip() {
  // Put the item on only once, even if the player touches the button twice.
  if (const auto piece = std::exchange(getNewItem, nullptr)) PutOn(*piece);
}
