/*
 * Lets the player get back lost equipment for tickets or turn it into materials before the offer
 * ends. Requests and answers are separate: the buttons only send, and the packet handlers below
 * change the bag, the shortcut and the window. The window is made when a list arrives that was
 * asked for with AskForLostItems, and it then keeps its own copy of the list. After each
 * successful restoring or disassembling, the item is removed from that copy and the list is asked
 * for again with CheckLostItems.
 */
#include "gear/hero/ui_popup_restore.h"

#include "core/events/notices.h"
#include "core/events/popup_types.h"
#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "gear/hero/lost_items.h"
#include "gear/items/ui_item_object_slot.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "net/send_request.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/questions.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/price.h"

COMPONENT(UI_RestoreListItem);
COMPONENT(UI_PopupRestore);

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const PageOf<UI_PopupRestore> page(Page::LostItems,
                                   {.path = "Prefabs/OutGame/OutGame_Common/UI_PopupRestore"},
                                   AskForLostItems);

// The clock is padded to two digits: with 1 day, 3 hours, 4 minutes and 5 seconds left, it reads
// 03:04:05 after the text for the day.
std::string DaysAndClock(const TimeLeft& left) {
  return fmt::format("{} {:02}:{:02}:{:02}", Text("IDS_Time_Day", std::to_string(left.days)), left.hours,
                     left.minutes, left.seconds);
}

// Makes an item for display from the few values that a list entry has. The other fields keep their
// defaults, so the result doesn't stand for the full item, which comes with the answer to the
// restoring.
SharedItem PieceOf(const CSPACKET_RESTOREBOX_ITEM_INFO& entry) {
  CSPACKET_EQUIPITEMINFO piece;
  piece.uniqueID = entry.itemGuid;
  piece.itemID = static_cast<std::int32_t>(entry.itemCode);
  piece.quality_grade = entry.qualityGrade;
  piece.level = entry.itemLevel;
  piece.enchant_level = entry.enchantLevel;
  piece.belong = entry.belong;
  return MakeItem(piece);
}

// Returns the end of the offer in the server's local time.
DateTime EndOf(const CSPACKET_RESTOREBOX_ITEM_INFO& entry) {
  // The countdown of a row and the removal in OnFrame both use this time, so a row disappears when
  // its countdown ends.
  return UI_ServerTime::ConvertUtcTimeToServerLocalTime(
      CommonMethod::ConvertTimeStampToDateTime(entry.expireDate));
}

// Needs no callbacks, because TakeBack handles the answer wherever it arrives.
void AskToRestore(std::uint64_t piece) {
  Request_Inven_Equip_Restore request(CM_INVEN_EQUIP_RESTORE);
  request.nItemDBIndex = piece;
  AskOnce(request, NoCallbacks());
}

void AskToDisassemble(std::uint64_t piece) {
  Request_Inven_Restore_Equip_Disassemble request(CM_INVEN_RESTORE_EQUIP_DISASSEMBLE);
  request.itemDBIndex = piece;
  AskOnce(request, NoCallbacks());
}

void OnClickRestore(std::uint64_t piece) {
  const auto item = FindSystemVariable(VariableId::lostItemTicket),
             count = FindSystemVariable(VariableId::lostItemTicketCount);
  // The price consists of both values, so nothing is offered if either is missing from the table.
  if (!item || !count) return;
  const std::string ticket = GameItem::GetItemName(ProductType::MaterialItem, *item);
  // Only the item's id is captured. The row that was clicked may be gone or show another item by
  // the time the player answers.
  CommonMethod::CreateEventOpenPopupTwoButtonCost({.title = Text("IDS_Restore_Button_Title"),
                                                   .text = Text("IDS_Restore_Button_Desc", ticket, *count),
                                                   .onYes = [piece] { AskToRestore(piece); },
                                                   .cost = *count,
                                                   .costId = *item,
                                                   .costType = CostType::RESTORE_ITEM});
}

// Uses `row` only while the text is built. The callback keeps just the id, so it doesn't depend on
// the table row.
void OnClickDisassemble(std::uint64_t piece, const TableDataBaseItem& row) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Disassemble_Item"),
       .text =
           fmt::format("{}/n{}", Text("ISD_RestoreNpc_Msg02"),
                       Text("IDS_Disassemble_Desc", row.disassemble_count_min, row.disassemble_count_max)),
       .yes = Text("IDS_Disassemble_Item"),
       .onYes = [piece] { AskToDisassemble(piece); }});
}

// Puts the item back into the bag, even if the window has been closed: the player has paid for it. If the
// hero wears the item again, the server sends another message, which puts it on.
void TakeBack(const Receive_Inven_Equip_Restore& answer) {
  const SharedItem item = MakeItem(answer.equipItemInfo);
  GameItem::instance->AddInventoryItemData(item, true);
  // A set other than 0 means that the hero wears the item again, so the message doesn't mention
  // the bag.
  const bool isWorn = answer.equipItemInfo.equipSet != 0;
  CommonMethod::CreateEventOpenTooltip(Text(isWorn ? "IDS_Restore_Success" : "IDS_Restore_Success_InBag",
                                            GameItem::GetItemName(ProductType::Equip, item->GetTableID())));
  if (UI_PopupRestore::instance) UI_PopupRestore::instance->RemoveListItem(answer.equipItemInfo.uniqueID);
  // Asks for the list again, because the answer to it updates the shortcut, which should no longer
  // be marked after the last item.
  CheckLostItems();
}

void TakeMaterials(const Receive_Inven_Restore_Equip_Disassemble& answer) {
  SharedItems materials;
  // The answer lists stacks, and each becomes one entry in the popup that shows what was gained.
  for (const auto& stack : answer.listCost) materials.push_back(MakeItem(stack));
  CommonMethod::CreateEventOpenDirectGetItem(materials);
  if (UI_PopupRestore::instance) UI_PopupRestore::instance->RemoveListItem(answer.itemDBIndex);
  CheckLostItems();
}

// Marks the shortcut if there are lost items, and updates the window if it is open. Opens the window only for
// AskForLostItems, since CheckLostItems doesn't wait for its answer.
void Handle(const Receive_Inven_Equip_RestoreBox_List& lost) {
  ShowLostItemsButton(!lost.list.empty());
  if (UI_PopupRestore::instance || Asked<Request_Inven_Equip_RestoreBox_List>())
    UI_PopupRestore::Open(lost.list);
}

// Registered by a static object and not by the window, so answers are handled even if the window
// was never opened.
const PacketFamily restoring(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Inven_Equip_RestoreBox_List>({SM_INVEN_EQUIP_RESTOREBOX_LIST}, Handle);
  handlers.On<Receive_Inven_Equip_Restore>({SM_INVEN_EQUIP_RESTORE}, TakeBack);
  handlers.On<Receive_Inven_Restore_Equip_Disassemble>({SM_INVEN_RESTORE_EQUIP_DISASSEMBLE}, TakeMaterials);
});

} // namespace

// Sends the same request as AskForLostItems, but not through AskOnce. That is how Handle can tell
// them apart and leaves a closed window closed.
void CheckLostItems() {
  SendRequest(Request_Inven_Equip_RestoreBox_List(CM_INVEN_EQUIP_RESTOREBOX_LIST));
}

void AskForLostItems() {
  AskOnce(Request_Inven_Equip_RestoreBox_List(CM_INVEN_EQUIP_RESTOREBOX_LIST), NoCallbacks());
}

// Title and buttons are passed as text keys, but `text` is already translated. If there are
// results, they come first, followed by an empty line.
void OfferToRestore(const std::string& piece, const std::string& results) {
  AskPlayer({.title = "IDS_Enchant_PerfactFailTitle",
             .text = (results.empty() ? "" : results + "/n/n") + Text("IDS_Enchant_RunLost", piece),
             .yes = "IDS_Restore_Button_Title",
             .no = "IDS_System_Button_Close",
             .onYes = AskForLostItems});
}

void UI_RestoreListItem::Describe(Kind<UI_RestoreListItem>& kind) {
  using Self = UI_RestoreListItem;
  kind.Widget("SpriteFrame/ItemParent", &Self::itemParent);
  kind.Widget("SpriteFrame/LabelItemName", &Self::itemName);
  kind.Widget("SpriteFrame/LabelRemineTime", &Self::itemRemainTime);
  kind.Widget("SpriteFrame/BuyButton/LabelCost", &Self::buyCost);
  kind.Operation("OnClickButton", &Self::OnClickButton);
}

void UI_RestoreListItem::SetSlot(const CSPACKET_RESTOREBOX_ITEM_INFO& item) {
  // Kept because OnClickButton needs the id and the code of the item later.
  entry = item;
  // A row can be filled more than once, as the list is redrawn after each removal. The slot is
  // made the first time and then reused.
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Big);
  itemSlot->ShowViewOnly(PieceOf(entry), ItemSlotSize::Big);
  itemName->SetText(GameItem::GetItemName(ProductType::Equip, static_cast<std::int32_t>(entry.itemCode)));
  buyCost->Show(
      {SystemVariable(VariableId::lostItemTicket), SystemVariable(VariableId::lostItemTicketCount)});
  itemRemainTime->text = DaysAndClock;
  itemRemainTime->RunTo(EndOf(entry));
}

void UI_RestoreListItem::OnClickButton() {
  const auto* row = EquipmentRow(static_cast<std::int32_t>(entry.itemCode));
  // Equipment that has no row or gives no materials can only be restored, so the choice is
  // skipped.
  if (!row || row->disassemble_item == 0) return OnClickRestore(entry.itemGuid);
  // Here "no" is a second action, not a refusal: it leads to restoring. The player can leave
  // without a choice by the back key. The callback for "yes" reads the table row when it runs, so
  // the row has to stay loaded while the question is open.
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn(
      {.title = Text("IDS_System_Chat_Notice_001"),
       .text = Text("ISD_RestoreNpc_Msg01"),
       .yes = Text("IDS_Disassemble_Item"),
       .no = Text("IDS_Shop_RestoreItem"),
       .onYes = [piece = entry.itemGuid, row] { OnClickDisassemble(piece, *row); },
       .onNo = [piece = entry.itemGuid] { OnClickRestore(piece); },
       .backKey = BackKey::Closes});
}

void UI_PopupRestore::Describe(Kind<UI_PopupRestore>& kind) {
  kind.Widget("PanelRestoreItemsInfo/ScrollView/Grid", &UI_PopupRestore::grid);
  kind.Operation("OnClickBack", &UI_PopupRestore::OnClickBack);
}

void UI_PopupRestore::OnCreate() {
  // Lets the static Open and the packet handlers reach the window.
  instance = *this;
  backEntry.Open(UI_STATE::RESTORE, {this, &UI_PopupRestore::Close});
}

void UI_PopupRestore::Open(const std::vector<CSPACKET_RESTOREBOX_ITEM_INFO>& list) {
  // Making the window runs OnCreate, which sets `instance`, so the check has to come after this
  // line. If the window is already open, the new list replaces the old one.
  page.Make();
  if (!instance) return;
  instance->RestoreAllItemList = list;
  instance->ShowList();
}

// Removes items whose time is over.
void UI_PopupRestore::OnFrame() {
  const auto isOver = [](const auto& item) { return LeftUntil(EndOf(item)).total == 0; };
  // Fills the rows again only if something was removed, since this runs in each frame.
  if (std::erase_if(RestoreAllItemList, isOver) > 0) ShowList();
}

void UI_PopupRestore::ShowList() {
  rows.Fill(RestoreAllItemList, "Prefabs/OutGame/OutGame_Common/UI_RestoreListItem", *grid,
            [](UI_RestoreListItem& row, const CSPACKET_RESTOREBOX_ITEM_INFO& item) { row.SetSlot(item); });
}

void UI_PopupRestore::RemoveListItem(std::uint64_t itemDBId) {
  // An id that isn't in the list removes nothing, for example when the item's time has run out
  // before the answer arrived.
  std::erase_if(RestoreAllItemList, [itemDBId](const auto& item) { return item.itemGuid == itemDBId; });
  ShowList();
}
