/*
 * Runs the popup that lists the spare skill books, with one page for equipping and one for
 * selling. InitSkillBook stores the skill, its book and the page, then redraws everything from
 * them; opening the popup and changing the page both go through it. Touches on the list change
 * listMultiSelectedItems, which feeds the marks, the selling price and the equip and sell
 * requests. The click handlers that send requests leave the list and the picks as they are, so a
 * later InitSkillBook has to bring in the new state.
 */
#include "gear/skills/ui_panel_skill_book.h"

#include "core/settings/edition.h"
#include "engine/scene/kind.h"
#include "gear/items/item_tabs.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/skills/ui_skill_book_info.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_identity.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "protocol/hero/skill_books.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/price.h"

COMPONENT(UI_PanelSkillBook);

using enum WorldMap_CM_Protocol;
using enum SkillBook_InvenTab;

void UI_PanelSkillBook::Describe(Kind<UI_PanelSkillBook>& kind) {
  using Self = UI_PanelSkillBook;
  kind.Extends<SkillPopup>();
  kind.Widget("Group_Popup/Frame/EquipInfo", &Self::equipInfo);
  kind.Widget("Group_Popup/Frame/Group_Inven", &Self::bagButtons);
  kind.Widget("Group_Popup/Frame/Group_Inven/btn_equip", &Self::equipButton);
  kind.Widget("Group_Popup/Frame/Group_Inven/btn_unEquip", &Self::unEquipButton);
  kind.Widget("Group_Popup/Frame/Group_Sell", &Self::sellButtons);
  kind.Widget("Group_Popup/Frame/Group_Sell/lb_costSell", &Self::costSellLabel);
  kind.Widget("Group_Popup/Frame/List/Grid", &Self::grid);
  kind.Operation("OnClick_EquipBook", &Self::OnClick_EquipBook);
  kind.Operation("OnClick_UnEquipBook", &Self::OnClick_UnEquipBook);
  kind.Operation("OnClick_OpenSell", &Self::OnClick_OpenSell);
  kind.Operation("OnClick_Sell_SkillBook", &Self::OnClick_Sell_SkillBook);
  kind.Operation("OnClick_Sell_CancelSkillBook", &Self::OnClick_Sell_CancelSkillBook);
}

// Filters a local list, so the bag itself isn't changed. Items without skill book data are dropped
// too, which means each listed book has details to show.
SharedItems UI_PanelSkillBook::Spare() {
  SharedItems books = GameItem::instance->GetFindItems_Kind(ItemKind::SKILL_BOOK, false);
  std::erase_if(books, [](const SharedItem& book) { return book->isEquip || !book->skill_book; });
  return books;
}

void UI_PanelSkillBook::OpenPopup(std::int32_t skill, const std::shared_ptr<SecretBook>& equipped,
                                  SkillBook_InvenTab tab) {
  // An equipped book is reason enough to open the popup even when the list would be empty, because
  // the player can still take that book off.
  if (!equipped && Spare().empty()) return ShowTooltipText("IDS_SkilBook_Message_None");
  Open(UI_POPUP_STATE::SKILL_BOOK);
  // InitSkillBook keeps the picks, so those from the last time must go before it draws the marks
  // and the price.
  listMultiSelectedItems.clear();
  InitSkillBook(skill, equipped, tab);
}

// The fields are set first because ShowList reads curTab and Show reads equipBookInfo. Picks
// survive this call, so a refresh keeps the marks and the sum.
void UI_PanelSkillBook::InitSkillBook(std::int32_t skill, const std::shared_ptr<SecretBook>& equipped,
                                      SkillBook_InvenTab tab) {
  skillId = skill;
  equipBookInfo = equipped;
  curTab = tab;
  bagButtons->SetActive(tab == INVEN);
  sellButtons->SetActive(tab == SELL);
  ShowList();
  // With an equipped book this shows its details and the button to remove it. Without one the book
  // is null and the equip button appears.
  Show(equipBookInfo, !equipBookInfo);
  UpdateSellCost();
}

void UI_PanelSkillBook::ShowList() {
  slots.Fill(Spare(),
             IsKwEdition() ? "Prefabs/OutGame/CharacterManagement/ItemObjectSlot_Small_KW"
                           : "Prefabs/OutGame/CharacterManagement/ItemObjectSlot_Small",
             *grid, [this](UI_ItemObjectSlot& slot, const SharedItem& book) {
               slot.SettingSlot(curTab);
               slot.SetSlotData(book, ItemSlotSize::Small);
               slot.SetNewMark(IsMarkedNew(*book));
               // The mark is worked out from the picks each time, so refilling the list doesn't
               // lose it.
               slot.ShowSelectMark(std::ranges::count(listMultiSelectedItems, book) > 0);
             });
}

// Exactly one of the two buttons is active after each call.
void UI_PanelSkillBook::Show(const std::shared_ptr<SecretBook>& book, bool canEquip) {
  equipInfo->InitItemStatusInfo(book);
  equipButton->SetActive(canEquip);
  unEquipButton->SetActive(!canEquip);
}

void UI_PanelSkillBook::ClearMultiSelectItem() {
  for (std::size_t i = 0; i < slots.Count(); ++i) slots[i].ShowSelectMark(false);
  listMultiSelectedItems.clear();
}

// Keeps the picks free of duplicates. Otherwise a book would be counted twice in the price and
// sent twice in the sell request.
bool UI_PanelSkillBook::AddMultiSelectItem(const SharedItem& book) {
  if (std::ranges::count(listMultiSelectedItems, book) > 0) return false;
  listMultiSelectedItems.push_back(book);
  return true;
}

bool UI_PanelSkillBook::SubtractMultiSelectItem(const SharedItem& book) {
  return std::erase(listMultiSelectedItems, book) > 0;
}

// Falling back to the equipped book also switches the button to removing, since `canEquip` is true
// only for a book from the list.
void UI_PanelSkillBook::ShowSelectItem(const SharedItem& book) {
  Show(book ? book->skill_book : equipBookInfo, book != nullptr);
}

// Either side of the comparison may be null: the skill may have no book, and the touched item may
// be missing.
void UI_PanelSkillBook::ShowCompare(bool isShow, const SharedItem& book) {
  equipInfo->SetAddValue(isShow, equipBookInfo.get(), book ? book->skill_book.get() : nullptr);
}

void UI_PanelSkillBook::UpdateSellCost() {
  // Adds up in 64 bits, and a book without a table row adds nothing. Two books worth 500 and 300
  // give 800, and no picks give 0.
  std::int64_t sum = 0;
  for (const SharedItem& book : listMultiSelectedItems) {
    if (const auto* row = SkillBookRow(book->GetTableID())) sum += row->sell_value;
  }
  // The label shows one currency for the whole sum. It comes from the first row of the table,
  // which relies on all books having the same sell_type.
  const auto* first = TableManager::instance->tableDataSkillSecretBook.GetDataByIndex(0);
  if (first) costSellLabel->Show({first->sell_type, sum});
}

void UI_PanelSkillBook::OnClick_EquipBook() {
  if (listMultiSelectedItems.empty()) return ShowTooltipText("IDS_SkilBook_Message_NoneSelect");
  // A skill takes one book, so only the first pick is sent, together with the skill that receives
  // it.
  Request_Inven_SkillBook_EquipItem request(CM_INVEN_SKILLBOOK_EQUIPITEM);
  request.info = {static_cast<std::uint64_t>(listMultiSelectedItems.front()->GetUniqueID()),
                  static_cast<std::uint32_t>(skillId)};
  AskOnce(request, NoCallbacks());
}

void UI_PanelSkillBook::OnClick_UnEquipBook() {
  if (!equipBookInfo) return ShowTooltipText("IDS_SkillBook_Message_NoneEquip");
  Request_Inven_SkillBook_UnEquipItem request(CM_INVEN_SKILLBOOK_UNEQUIPITEM);
  request.info.skill_id = static_cast<std::uint32_t>(skillId);
  AskOnce(request, NoCallbacks());
}

void UI_PanelSkillBook::OnClick_OpenSell() {
  // Picks don't carry over between the pages. They are cleared before the redraw so that the new
  // page starts without marks and with a sum of 0.
  listMultiSelectedItems.clear();
  InitSkillBook(skillId, equipBookInfo, SELL);
}

void UI_PanelSkillBook::OnClick_Sell_CancelSkillBook() {
  listMultiSelectedItems.clear();
  InitSkillBook(skillId, equipBookInfo, INVEN);
}

void UI_PanelSkillBook::OnClick_Sell_SkillBook() {
  // An empty list is tested before an empty choice, as it would otherwise get the message about
  // choosing a book.
  if (slots.Count() == 0) return ShowTooltipText("IDS_SkilBook_Message_NoneSell");
  if (listMultiSelectedItems.empty()) return ShowTooltipText("IDS_SkilBook_Message_SellNoChoice");
  Request_Inven_SkillBook_SellItem request(CM_INVEN_SKILLBOOK_SELLITEM);
  for (const SharedItem& book : listMultiSelectedItems)
    request.item_list.push_back(static_cast<std::uint64_t>(book->GetUniqueID()));
  AskOnce(request, NoCallbacks());
}
