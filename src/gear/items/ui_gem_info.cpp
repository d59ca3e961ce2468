/*
 * Shows the sockets of an item as a list, and lets the player choose one, open a further one or
 * preview a gem. UI_GemInfo keeps the item and decides what its UI_GemInfoSlot children show. A
 * touch on a slot goes to the gem panel of UI_CharManagement, which holds the chosen socket and
 * the previewed gem, while the item's own Jewels stay untouched by previews. UI_GemItemSlot is a
 * separate cell that hands its item to the upgrade panel or popup.
 */
#include "gear/items/ui_gem_info.h"

#include "core/settings/edition.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_scroll.h"
#include "gear/bag/ui_inventory.h"
#include "gear/upgrade/ui_panel_equip_gem.h"
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"
#include "gear/upgrade/ui_popup_upgrade_cost_item.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_GemInfoSlot);
COMPONENT(UI_GemInfo);
COMPONENT(UI_GemItemSlot);

namespace {

constexpr Color previewColor = FromRgb(95, 235, 86), normalColor = FromRgb(197, 222, 233);

// Null while the window doesn't exist, so callers check the result before use. A result that isn't
// null also proves that UI_CharManagement::instance is set.
Ref<UI_PanelEquipGem> GemPanel() {
  return UI_CharManagement::instance ? UI_CharManagement::instance->equipGemPanel : nullptr;
}

std::string OptionLine(const TableDataUpgradeItem& gem) {
  return Text(gem.sub_name,
              CommonMethod::GetOptionText(gem.option_type, static_cast<float>(gem.option_value)));
}

} // namespace

void UI_GemInfoSlot::Describe(Kind<UI_GemInfoSlot>& kind) {
  using Self = UI_GemInfoSlot;
  kind.Widget(".", &Self::slotButton);
  kind.Widget("icon_gem", &Self::gemIcon);
  kind.Widget("bg_icon", &Self::bgSlot);
  kind.Widget("Group_InfoText/lb_grade", &Self::gradeLabel);
  kind.Widget("Group_InfoText/lb_option", &Self::optionLabel);
  kind.Widget("Group_NoneInfoText/lb_none_gem", &Self::noGemLabel);
  kind.Widget("Group_InfoText", &Self::infoTextObject);
  kind.Widget("Group_NoneInfoText", &Self::noInfoTextObject);
  kind.Widget("Group_Hilight", &Self::highlight);
  kind.Widget("Group_AddGemSocket", &Self::addGemSocketObject);
  kind.Widget("Group_AddGemSocket/lb_desc", &Self::descLabel);
  kind.Operation("OnClick_SelectGemSlot", &Self::OnClick_SelectGemSlot);
}

// Decides from one state which groups are visible, so that two looks can't overlap. Callers set
// the look first and then fill in the texts and sprites that belong to it.
void UI_GemInfoSlot::SetLook(Look newLook) {
  using enum Look;
  look = newLook;
  SetShown(bgSlot, look == Empty || look == Gem);
  SetShown(gemIcon, look == Gem);
  SetShown(infoTextObject, look == Gem);
  SetShown(noInfoTextObject, look == Empty || look == Closed);
  SetShown(addGemSocketObject, look == Offered);
  // A closed socket keeps its text but can't be pressed.
  slotButton->SetEnabled(look != Closed);
  // Slots take touches only inside a UI_PanelEquipGem; the same slot elsewhere is for display.
  Object().Get<TouchArea>()->SetEnabled(Object().GetAbove<UI_PanelEquipGem>() != nullptr);
}

void UI_GemInfoSlot::InitGemInfoSlot(std::int32_t gemId) {
  const auto* gem = UpgradeItemRow(gemId);
  if (!gem) return SetEmpty();
  SetLook(Look::Gem);
  SetBg(gem->grade);
  CommonMethod::SetSprite(gemIcon, gem->sprite_fullpath);
  gradeLabel->SetText(fmt::format("{} {}", GameItem::GetItemGradeName(gem->grade), Text(gem->name_kor)));
  // Colors are looked up from 0 while grades count from 1, so grade 1 asks for color 0.
  gradeLabel->color = GameItem::GetItemGradeColor(gem->grade - 1);
  optionLabel->SetText(OptionLine(*gem));
}

void UI_GemInfoSlot::SetBg(int grade) {
  // Grades below 1 use the background of grade 1.
  CommonMethod::SetSprite(bgSlot, fmt::format("UI/prefab/Item_BG/item_bg_grade_0{}", std::max(grade, 1)));
}

void UI_GemInfoSlot::SetEmpty() {
  SetLook(Look::Empty);
  CommonMethod::SetSprite(bgSlot, "UI/prefab/ItemSlot/socket");
  noGemLabel->SetText(Text("IDS_Inventory_Subtitle_GemOptionEmpty"));
  // SetAddGemSocketText dims this same label to 0.7, so a slot that turns from closed to empty
  // needs full alpha again.
  noGemLabel->SetAlpha(1);
}

void UI_GemInfoSlot::SetAddGemSocketText() {
  SetLook(Look::Closed);
  noGemLabel->SetText(Text("IDS_Item_Socket_Status"));
  noGemLabel->SetAlpha(0.7f);
}

void UI_GemInfoSlot::InitAddGemSocketSlot() {
  SetLook(Look::Offered);
  descLabel->SetText(Text("IDS_Item_Socket_Status"));
}

void UI_GemInfoSlot::SelectSlot(bool isSelect) {
  SetShown(highlight, isSelect);
}

void UI_GemInfoSlot::SetTextColor(bool isPreview) {
  optionLabel->color = isPreview ? previewColor : normalColor;
}

void UI_GemInfoSlot::OnClick_SelectGemSlot() {
  const auto panel = GemPanel();
  // GemPanel has already checked the instance, so it can be read here. In other tabs the touch
  // does nothing.
  if (!panel || UI_CharManagement::instance->CurTap != CHAR_MANAGEMENT_TAB::EQUIPGEM) return;
  // An offered socket isn't part of the item yet, so a touch asks to open it instead of selecting
  // it.
  if (look == Look::Offered) return panel->OnClick_AddGemSocket();
  panel->SelectGemEquipSlot(slotIndex, true);
}

void UI_GemInfo::Describe(Kind<UI_GemInfo>& kind) {
  kind.Member("listGemSlots", &UI_GemInfo::listGemSlots);
  kind.Widget("NoneGamSockets", &UI_GemInfo::noGemObject);
}

// Turns a socket number into a vector index: socket 1 is element 0. The null past the end is also
// what stops the loops over the slots.
Ref<UI_GemInfoSlot> UI_GemInfo::SlotAt(int index) const {
  return index >= 1 && index <= std::ssize(listGemSlots) ? listGemSlots[static_cast<std::size_t>(index - 1)]
                                                         : nullptr;
}

void UI_GemInfo::UpdateGemSlot() {
  maxSlot = itemInfo->equip_item->QualityGrade;
  useSlot = itemInfo->equip_item->UseItemGemSlot();
}

void UI_GemInfo::InitGemInfo(const SharedItem& item) {
  itemInfo = item;
  UpdateGemSlot();
  for (int index = 1; const auto slot = SlotAt(index); ++index) {
    // An item with 2 sockets shows slot 3 as closed, as a hint that more can be opened. An item
    // without sockets gets the note in noGemObject instead, and past ITEM_GEM_INFO_MAX no slot is
    // hinted at.
    const bool isNext = index == maxSlot + 1 && maxSlot > 0 && index <= UI_CharManagement::ITEM_GEM_INFO_MAX;
    slot->SetSlotIndex(index);
    slot->SelectSlot(false);
    slot->Object().SetActive(index <= maxSlot || isNext);
    if (isNext) slot->SetAddGemSocketText();
  }
  noGemObject->SetActive(maxSlot < 1);
  // PlaceGems works on the item's open sockets alone, so the closed slot set up in the loop above
  // keeps its look.
  PlaceGems();
  // In the KW edition the whole list is hidden for items of the kind MAPAE.
  Object().SetActive(!IsKwEdition() || item->item_kind != ItemKind::MAPAE);
}

void UI_GemInfo::UpdateGemInfo(const SharedItem& item) {
  // Redraws just the gems. Which slots are visible, and which one is highlighted, stays as it was.
  itemInfo = item;
  PlaceGems();
}

void UI_GemInfo::PlaceGems() {
  const BaseEquipItem& piece = *itemInfo->equip_item;
  // Empties the open sockets first, so that a removed gem disappears and a preview loses its
  // color. The gems are then put back over the empty slots.
  for (int index = 1; index <= piece.QualityGrade && SlotAt(index); ++index) {
    SlotAt(index)->SetEmpty();
    SlotAt(index)->SetTextColor(false);
  }
  for (const VInfoInt& gem : piece.Jewels) {
    // `Extra` holds the gem's socket number, counted from 1. A gem whose number has no slot, such
    // as 0, isn't drawn.
    if (const auto slot = SlotAt(gem.Extra)) slot->InitGemInfoSlot(gem.ID);
  }
}

void UI_GemInfo::SetAddGemSocketUI() {
  UpdateGemSlot();
  // With 2 sockets this offers slot 3. Unlike the closed hint of InitGemInfo it also works for an
  // item without sockets, which is offered slot 1.
  const auto next = SlotAt(maxSlot + 1);
  if (!next || maxSlot >= UI_CharManagement::ITEM_GEM_INFO_MAX) return;
  next->Object().SetActive(true);
  next->InitAddGemSocketSlot();
  // Hide the note that the item has no sockets, or it would lie behind the offered socket.
  noGemObject->SetActive(false);
}

void UI_GemInfo::SetSelectSlot(int index, bool isSelect) {
  for (int other = 1; const auto slot = SlotAt(other); ++other) {
    if (!slot->Object().Active()) continue;
    slot->SelectSlot(other == index && isSelect);
    // The slots that aren't chosen lose the preview color here. The chosen one keeps its color,
    // since it may be showing a preview.
    if (other != index) slot->SetTextColor(false);
  }
}

void UI_GemInfo::AddSelectOption(const SharedItem& selectInfo) {
  const auto panel = GemPanel();
  if (!selectInfo || !panel) return;
  // The panel remembers the gem even if the chosen socket has no slot to draw it in.
  panel->selectOptionInfo = selectInfo;
  const auto slot = SlotAt(panel->select_gem_slot);
  if (!slot) return;
  slot->InitGemInfoSlot(selectInfo->GetTableID());
  slot->SetTextColor(true);
}

void UI_GemInfo::RemoveSelectOption() {
  const auto panel = GemPanel();
  if (!panel) return;
  panel->selectOptionInfo = nullptr;
  const auto slot = SlotAt(panel->select_gem_slot);
  if (!slot) return;
  // A preview never writes to Jewels, so the item still tells what the socket really holds: its
  // mounted gem, or nothing.
  const auto& gems = itemInfo->equip_item->Jewels;
  const auto mounted = std::ranges::find(gems, panel->select_gem_slot, &VInfoInt::Extra);
  mounted == gems.end() ? slot->SetEmpty() : slot->InitGemInfoSlot(mounted->ID);
  slot->SetTextColor(false);
}

void UI_GemItemSlot::Describe(Kind<UI_GemItemSlot>& kind) {
  using Self = UI_GemItemSlot;
  kind.Widget("BG", &Self::bg);
  kind.Widget("Icon", &Self::icon);
  kind.Widget("Select", &Self::select);
  kind.Widget("Grade", &Self::grade);
  kind.Widget("Ability", &Self::ability);
  kind.Widget("Amount", &Self::amount);
  kind.Operation("OnClickGemItemSlot", &Self::OnClickGemItemSlot);
}

void UI_GemItemSlot::Initialize(const SharedItem& info) {
  itemInfo = info;
  const auto* row = UpgradeItemRow(info->GetTableID());
  // For an unknown id the old pictures stay, though itemInfo already points to the new item.
  if (!row) return;
  CommonMethod::SetSprite(bg, row->sprite_bg_small);
  SetShown(icon, false);
  SetShown(ability, false);
  CommonMethod::SetSprite(grade,
                          GameItem::GetItemIconPath(info->GetProductType(), info->GetTableID(),
                                                    CommonClass::ItemInfo::IconProperty::GradeRankPath));
  amount->SetText(std::to_string(info->GetAmount()));
}

void UI_GemItemSlot::Select(bool isSelect) {
  SetShown(select, isSelect);
}

void UI_GemItemSlot::OnClickGemItemSlot() {
  const auto window = UI_CharManagement::instance;
  if (!itemInfo || !window) return;
  // An open cost panel takes the item directly and leaves the selection of the window alone.
  // Otherwise the item replaces the window's whole selection, including its mark in the bag,
  // before the popup shows it.
  if (window->upgradeCostItemPanel->isActivePanel)
    return window->upgradeCostItemPanel->UpdateUpgradeCostItem(itemInfo);
  window->ClearMultiSelectItem();
  window->SelectedItem = itemInfo;
  window->invenPanel->scroll_item->SetSelectMark({itemInfo});
  window->upgradeCostItemPopup->UpdateUpgradeCostItem(itemInfo);
}
