/*
 * Lists the player's items for one of two uses and hands the choice on. A journal row takes the
 * choice from the character window's selection and selectItem, and Register sends it to the server
 * after a question. Crafting collects it in picks, which confirming copies to savedSelectedItems
 * before an event announces it. Both ways of opening set selectInvenItemType before ShowItems,
 * because the marks and the register button depend on it. ClosePopup empties the journal's state
 * and the window's selection, but leaves the choice for crafting.
 */
#include "gear/bag/ui_popup_select_inven_item.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/books/journal_data.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/using_up.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_identity.h"
#include "player/records_of.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"

COMPONENT(UI_PopupSelectInvenItem);

using CommonClass::ItemInfo;
using enum SelectInvenItemType;
using enum WorldMap_CM_Protocol;

namespace {

auto IdOf(const SharedItem& item) {
  return item->GetUniqueID();
}

SharedItems InSelection() {
  return UI_CharManagement::instance ? UI_CharManagement::instance->listMultiSelectedItems : SharedItems();
}

// Decides which warning SetSelectItem shows. Level 2 is enough to count as improved, and so is a
// piece of equipment at level 1 with +1.
bool IsImproved(const ItemInfo& item) {
  const auto& piece = item.equip_item;
  return item.GetLevel() > 1 || (piece && (piece->enchant_level > 0 || piece->UseItemGemSlot() > 0));
}

} // namespace

void UI_PopupSelectInvenItem::Describe(Kind<UI_PopupSelectInvenItem>& kind) {
  using Self = UI_PopupSelectInvenItem;
  kind.Widget("Tab/txt_Count", &Self::tabCountLabel);
  kind.Widget("Empty", &Self::emptyText);
  kind.Widget("Bottom/btn_ChangeSlotSize", &Self::changeSlotSizeButton);
  kind.Widget("Bottom/btn_Regist", &Self::registerButton);
  kind.Operation("OnClick_Regist", &Self::OnClick_Regist);
  kind.Operation("OnClick_Close", &Self::ClosePopup);
  kind.Operation("OnClick_ChangeSlotSize", &Self::OnClick_ChangeSlotSize);
}

void UI_PopupSelectInvenItem::OnCreate() {
  scrollView = Object().GetOrAdd<UI_InvenScroll>();
  scrollView->InitInvenScroll(*Object().Find("ScrollView"));
  // An empty text allows the button; another text is the reason why it is refused.
  registerButton->AllowUnless([this] {
    // The player may also confirm an empty choice, which removes the materials that he has registered.
    const bool hasPicked = selectInvenItemType == NormalMakeItem
                               ? !picks.empty() || !savedSelectedItems.empty()
                               : selectItem != nullptr;
    return hasPicked ? std::string() : Text("IDS_Inventory_Msg_SellNoSelected");
  });
}

void UI_PopupSelectInvenItem::OpenPopup(const TableDataJournalItemList& row, int remain) {
  SharedItems found = ThisHero().Of<UI_JournalItemBookData>().GetCanRegisterItemList(row);
  // With nothing to register the popup isn't opened, and the picks for crafting survive, since
  // they are cleared only after this check.
  if (found.empty()) return;
  ClearSavedSelecedItems();
  ++opening;
  selectInvenItemType = JournalItemBook;
  tableData = &row;
  remainRegisterValue = remain;
  selectItem = nullptr;
  ShowItems(std::move(found));
}

void UI_PopupSelectInvenItem::OpenPopupOnNormalMakeItem(SharedItem material) {
  SharedItems found = GameItem::instance->GetFindItemsFromTableID(material->GetTableID());
  // Starts with the saved picks. Those that the search by table id didn't return are added below,
  // compared by unique id so that none is listed twice.
  picks = GetSavedSelectedItems();
  for (const SharedItem& item : picks) {
    if (std::ranges::count(found, IdOf(item), IdOf) == 0) found.push_back(item);
  }
  // For a +3 material, +3 and +5 pass and +2 is dropped. Items without equipment data have no
  // level to compare, so only secret books among them pass. In both cases the item must also be
  // spare.
  const int least = material->equip_item ? material->equip_item->enchant_level : 0;
  std::erase_if(found, [least](const SharedItem& item) {
    const bool fits = item->equip_item ? item->equip_item->enchant_level >= least
                                       : item->GetProductType() == ProductType::SecretBook;
    return !fits || !GameItem::instance->IsSpare(*item);
  });
  selectInvenItemType = NormalMakeItem;
  const std::string name = GameItem::GetItemName(material->GetProductType(), material->GetTableID());
  emptyText->SetText(Text("IDS_NMake_NoSpare", least > 0 ? fmt::format("{} +{}", name, least) : name));
  ShowItems(std::move(found));
}

// Also redraws an open popup: OnClick_ChangeSlotSize passes the member `items` itself. That works
// because the list is taken by value, so its contents are in `found` before `items` is assigned.
void UI_PopupSelectInvenItem::ShowItems(SharedItems found) {
  Object().SetActive(true);
  items = std::move(found);
  changeSlotSizeButton->SetSprite(Button::State::Normal,
                                  curSlotSize == ItemSlotSize::Big ? "btn_list_01" : "btn_list_02");
  scrollView->SetInvenScroll(
      [this] { return items; }, CHAR_MANAGEMENT_TAB::NONE, curSlotSize,
      [this](const SharedItem& item, UI_ItemObjectSlot& slot) { SetItemSlotData(item, slot); });
  tabCountLabel->SetText(std::to_string(items.size()));
  emptyText->Object().SetActive(items.empty());
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_PopupSelectInvenItem::ClosePopup});
}

void UI_PopupSelectInvenItem::SetItemSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const {
  slot.SetSlotData(item, curSlotSize);
  slot.SetNewMark(false);
  slot.SetIconInfo(true);
  slot.ShowSelectMark(IsPicked(item));
}

bool UI_PopupSelectInvenItem::IsPicked(const SharedItem& item) const {
  const SharedItems picked = selectInvenItemType == NormalMakeItem ? picks : InSelection();
  // The item touched last counts as picked even if the selection doesn't contain it.
  return item == selectItem || std::ranges::count(picked, IdOf(item), IdOf) > 0;
}

void UI_PopupSelectInvenItem::SetSelectItem(SharedItem item, bool isOpenWarningPopup) {
  selectItem = std::move(item);
  if (!selectItem || !isOpenWarningPopup) return;
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Collect_Notice_Title"),
       .text = Text(IsImproved(*selectItem) ? "IDS_Collect_Notice_01" : "IDS_Collect_Notice_02")});
}

void UI_PopupSelectInvenItem::ClearSelectItem() {
  scrollView->ClearSelect();
  selectItem = nullptr;
}

void UI_PopupSelectInvenItem::Pick(const SharedItem& item, bool isPicked) {
  // Removing the item first keeps it from being stored twice when it is picked again.
  std::erase_if(picks, [&item](const SharedItem& other) { return IdOf(other) == IdOf(item); });
  if (isPicked) picks.push_back(item);
}

const SharedItems& UI_PopupSelectInvenItem::GetSavedSelectedItems() {
  // The saved list outlives the popup, so items may have been sold or used since. Those that are
  // missing or no longer spare are dropped for good.
  std::erase_if(savedSelectedItems, [](const SharedItem& item) {
    const SharedItem held =
        GameItem::instance->GetInventoryItem(item->GetProductType(), IdOf(item), item->GetTableID());
    return !held || !GameItem::instance->IsSpare(*held);
  });
  return savedSelectedItems;
}

void UI_PopupSelectInvenItem::OnClick_Regist() {
  if (selectInvenItemType == JournalItemBook) return Register();
  // Saved before the event goes out, so that whoever handles it finds the new picks. An empty list
  // is stored too and takes back an earlier choice.
  savedSelectedItems = picks;
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_NORMAL_MAKE_ITEM,
                                               CommonEvent::NormalMakeItemMaterialSelected);
  ClosePopup();
}

// Hands over all marked items, not only the last one that was touched.
void UI_PopupSelectInvenItem::Register() {
  if (!selectItem || !tableData) return;
  // The answer may arrive after the popup was closed or opened for another row. Asked during
  // opening 3 and answered during opening 4, it closes nothing.
  const AskCallbacks closes{*this,
                            [this, asked = opening] {
                              if (tableData && opening == asked) ClosePopup();
                            },
                            UI_JournalItemBookData::ReadAnew};
  const auto book = static_cast<std::uint32_t>(tableData->two_key);
  const SharedItems picked = InSelection();
  // Unique items are sent by their own ids, so several fit into one request.
  if (IsUnique(*selectItem) && picked.size() > 1) {
    RequestItemBookRegisterMulti request(CM_ITEMBOOK_REGISTER_MULTI);
    request.itemBookID = book;
    for (const SharedItem& item : picked)
      request.listItemDBIdx.push_back(static_cast<std::uint64_t>(IdOf(item)));
    return AskToUseUp(picked, [request, closes] { AskOnce(request, closes); });
  }
  // Reached with several items only if they aren't unique; then, and if the selection is empty,
  // the item touched last is sent.
  const SharedItem& item = picked.size() == 1 ? picked.front() : selectItem;
  RequestItemBookRegister request(CM_ITEMBOOK_REGISTER);
  request.itemBookID = book;
  if (IsUnique(*item)) {
    request.itemDBIdx = static_cast<std::uint64_t>(IdOf(item));
  } else {
    request.itemID = static_cast<std::uint32_t>(item->GetTableID());
    // A stack is sent by table id and amount, limited to what the row still takes: with 50 held
    // and 30 open, 30 are sent.
    request.itemValue = static_cast<std::uint16_t>(std::min(item->GetAmount(), remainRegisterValue));
  }
  AskToUseUp({item}, [request, closes] { AskOnce(request, closes); });
}

void UI_PopupSelectInvenItem::ClosePopup() {
  backEntry.Remove();
  if (scrollView) scrollView->ClearScroll();
  // Without a row, a late answer to Register finds nothing to close.
  tableData = nullptr;
  selectItem = nullptr;
  items.clear();
  if (UI_CharManagement::instance) UI_CharManagement::instance->listMultiSelectedItems.clear();
  Object().SetActive(false);
}

void UI_PopupSelectInvenItem::OnClick_ChangeSlotSize() {
  curSlotSize = curSlotSize == ItemSlotSize::Big ? ItemSlotSize::Small : ItemSlotSize::Big;
  ShowItems(std::move(items));
}
