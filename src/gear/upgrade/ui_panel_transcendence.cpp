/*
 * Lets the player use up another item for an option, a socket or an enchant level. OpenPopup works
 * in two rounds: while transcendenceType is SELECT it only shows the choice popup. Choose then
 * stores the type and has the window show the tab, and an OpenPopup with a type set goes on to
 * InitObject, which fills the list and the popup. The list depends on selectItem and
 * transcendenceType, so both must be set before it is filled. CloseEvent resets them, and the next
 * OpenPopup asks for the type again.
 */
#include "gear/upgrade/ui_panel_transcendence.h"

#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_scroll.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/upgrade/ui_popup_transcendence.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"

COMPONENT(UI_PanelTranscendence);

using Window = UI_CharManagement;
using enum Transcendence_Type;

namespace {

std::string_view TitleOf(Transcendence_Type type) {
  // OPTION gets the last title. SELECT would get it too, but InitObject runs only after a type was
  // chosen.
  return type == ENCHANT     ? "IDS_Restore_Title_List"
         : type == GEMSOCKET ? "IDS_Transcendence_List2"
                             : "IDS_Transcendence_List1";
}

} // namespace

bool IsFull(Transcendence_Type type, const BaseEquipItem& piece) {
  // QualityGrade serves as the socket count here. ENCHANT matches neither case, so it is never
  // full.
  return (type == OPTION && std::ssize(piece.RandomAbility) >= Window::ITEM_RANDOM_OPTION_MAX) ||
         (type == GEMSOCKET && piece.QualityGrade >= Window::ITEM_GEM_INFO_MAX);
}

void UI_PanelTranscendence::Describe(Kind<UI_PanelTranscendence>& kind) {
  using Self = UI_PanelTranscendence;
  kind.Widget("Group_Transcendence", &Self::transcendenceGroup);
  kind.Widget("Group_Transcendence/Popup", &Self::transcendencePopup);
  kind.Widget("Group_Transcendence/List/Title", &Self::optionTitleLabel);
  kind.Widget("Group_Transcendence/List/lb_no_items", &Self::scrollNoItemLabel);
  kind.Widget("Popup_SelectTranscendence", &Self::selectTranscendencePopup);
  kind.Widget("Popup_SelectTranscendence/Group_SelectTranscendence/EnchantGroup/LB_EnchantInfo",
              &Self::enchantNote);
  kind.Operation("OnClick_OptionTranscendence", &Self::OnClick_OptionTranscendence);
  kind.Operation("OnClick_GemTranscendence", &Self::OnClick_GemTranscendence);
  kind.Operation("OnClick_EnchantTranscendence", &Self::OnClick_EnchantTranscendence);
  kind.Operation("ClosePopup", &Self::ClosePopup);
}

void UI_PanelTranscendence::OnCreate() {
  scrollItem = Object().GetOrAdd<UI_InvenScroll>();
  scrollItem->InitInvenScroll(*transcendenceGroup->Find("List/Scroll View"), scrollNoItemLabel);
}

void UI_PanelTranscendence::OpenPopup(const SharedItem& item) {
  selectItem = item;
  if (transcendenceType != SELECT) return InitObject();
  selectTranscendencePopup->SetActive(true);
  enchantNote->SetText(Text("IDS_Message_Enchant_Title", SystemVariable(VariableId::transcendLeastAhead)));
  choiceEntry.Open(UI_POPUP_STATE::TRANSCENDENCE_SELECT_POPUP, {this, &UI_PanelTranscendence::CloseChoice});
}

void UI_PanelTranscendence::CloseChoice() {
  selectTranscendencePopup->SetActive(false);
  // The item is dropped together with the popup, so after a choice it has to be handed to
  // OpenPopup again.
  selectItem = nullptr;
}

void UI_PanelTranscendence::Choose(Transcendence_Type type) {
  // Closing comes first because it runs CloseChoice, which clears selectItem. Done after ShowTap,
  // it would wipe an item that a new OpenPopup had stored.
  choiceEntry.Close();
  transcendenceType = type;
  Window::instance->ShowTap(CHAR_MANAGEMENT_TAB::TRANSCENDENCE, true);
}

void UI_PanelTranscendence::CloseEvent() {
  choiceEntry.Close();
  transcendenceGroup->SetActive(false);
  transcendenceType = SELECT;
  selectItem = nullptr;
}

void UI_PanelTranscendence::InitObject() {
  transcendenceGroup->SetActive(true);
  optionTitleLabel->SetText(Text(TitleOf(transcendenceType)));
  scrollNoItemLabel->Get<Label>()->SetText(
      Text(transcendenceType == ENCHANT ? "IDS_Transcendence_NoPiece" : "IDS_Inven_Not_Item"));
  scrollItem->SetInvenScroll(
      [this] { return SortListData(); }, CHAR_MANAGEMENT_TAB::TRANSCENDENCE, ItemSlotSize::Big,
      [this](const SharedItem& item, UI_ItemObjectSlot& slot) { SetSlotData(item, slot); });
  transcendencePopup->InitPopup(transcendenceType, selectItem);
}

// Lists the scrolls first, then the items that can be used up.
SharedItems UI_PanelTranscendence::SortListData() const {
  using enum ItemKind;
  SharedItems items;
  const auto add = [&items](ItemKind kind) {
    for (const SharedItem& scroll : GameItem::instance->GetFindItems_Kind(kind, true))
      items.push_back(scroll);
  };
  // Scrolls are listed by kind alone; IsEligible tests only the items that follow them.
  if (transcendenceType == ENCHANT) {
    add(TRANSCENDENCE_ENCHANT_SCROLL);
  } else {
    add(TRANSCENDENCE_RATE_SCROLL);
    add(TRANSCENDENCE_PROTECT_SCROLL);
  }
  for (const SharedItem& item : Window::instance->SortListData(selectItem->item_category)) {
    if (IsEligible(*item)) items.push_back(item);
  }
  return items;
}

bool UI_PanelTranscendence::IsEligible(const CommonClass::ItemInfo& candidate) const {
  const auto* main = EquipmentRow(selectItem->GetTableID());
  const auto* row = EquipmentRow(candidate.GetTableID());
  // A missing table row on either side rules the candidate out. The grade range comes from the
  // selected piece's row and includes both ends: with 3 to 5, grades 3 and 5 pass and 6 does not.
  // A value of 1 in transcendsOnlyItsLike also demands the same table id.
  if (!main || !row || row->transcendence_condition_type == 0 || !GameItem::instance->IsSpare(candidate) ||
      candidate.GetUniqueID() == selectItem->GetUniqueID() ||
      candidate.grade < main->transcendence_rank_min || candidate.grade > main->transcendence_rank_max ||
      candidate.item_variety == ItemVariety::SELL || candidate.item_variety == ItemVariety::LEVLE ||
      (SystemVariable(VariableId::transcendsOnlyItsLike) == 1 &&
       candidate.GetTableID() != selectItem->GetTableID()))
    return false;
  if (transcendenceType != ENCHANT) return true;
  const std::int32_t level = candidate.equip_item->enchant_level;
  const auto most = FindSystemVariable(VariableId::transcendMostAhead),
             least = FindSystemVariable(VariableId::transcendLeastAhead);
  // A limit whose variable is missing is skipped. With an enchant_max_level of 10 and most at 2,
  // level 12 passes (10 <= 10) and 13 does not. With least at 1 and the selected piece at level 5,
  // level 7 passes (6 > 5) and 6 does not, since 5 > 5 is false.
  return (!most || level - *most <= main->enchant_max_level) &&
         (!least || level - *least > selectItem->equip_item->enchant_level);
}

void UI_PanelTranscendence::SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const {
  slot.SettingSlot(CHAR_MANAGEMENT_TAB::TRANSCENDENCE);
  slot.SetSlotData(item, ItemSlotSize::Big);
  slot.ShowSelectMark(Window::instance->IsPicked(item));
  slot.SetIconInfo(true);
}

void UI_PanelTranscendence::ChangeMaterialItem(const SharedItems& materials) {
  transcendencePopup->ChangeMaterialItemSlot(materials);
}
