// Handles the buttons in the popup of equipment, and the server's answers.
#include "engine/base/color.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/put_on.h"
#include "gear/items/quest_gate.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/items/using_up.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/wallet_board.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/items/inventory.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

using enum WorldMap_CM_Protocol;
using CommonClass::ItemInfo;
using Window = UI_CharManagement;

namespace {

constexpr Color rowColor = FromRgb(160, 160, 160), reachedColor = FromRgb(75, 255, 100);

// Costumes have a set of their own. Other items go to the set selected in the window, so callers
// have to check Window::instance first.
std::uint8_t SetOf(const ItemInfo& item) {
  return static_cast<std::uint8_t>(item.isCostume ? Window::costume_quick_equip
                                                  : Window::instance->select_quick_equip);
}

// Reads the selected set at the moment of the call, so the request keeps its target if the
// selection changes later.
Request_Equip_Equip ToWear(const ItemInfo& item) {
  Request_Equip_Equip request(CM_INVEN_EQUIP_EQUIP);
  request.info = {.item_DB_index = static_cast<std::uint64_t>(item.GetUniqueID()),
                  .equip_set = SetOf(item),
                  .equip_type = static_cast<std::uint8_t>(item.item_kind)};
  return request;
}

// Returns the lowest enchant level of the worn set, or 0 if a part has no item.
int EnchantLevelOfSet() {
  // Starts above any real level, so the first part replaces it. Levels 7, 5 and 9 give 5, and a
  // single empty part brings the result down to 0.
  int lowest = std::numeric_limits<int>::max();
  for (int part = 0; part < Window::EQUIP_ITEM_MAX; ++part) {
    const auto worn =
        GameItem::instance->GetQuickEquipItemData(Window::instance->select_quick_equip, ItemKind{part});
    lowest = std::min(lowest, worn && worn->equip_item ? worn->equip_item->enchant_level : 0);
  }
  return lowest;
}

// The table stores rates in hundredths, so 250 is shown as 2.5. The weapon text takes the grade
// and one value, the set text the grade and two.
std::string RowText(const TableDataEnchantAddAbility& row, bool isWeapon) {
  const auto hundredths = [](std::int32_t value) { return Format("{0}", static_cast<float>(value) * 0.01f); };
  const std::vector<std::string> weapon{std::to_string(row.grade), hundredths(row.att_rate)};
  const std::vector<std::string> set{std::to_string(row.grade), hundredths(row.option1Value),
                                     hundredths(row.option2Value)};
  return isWeapon ? Text("IDS_ChEnchant_LevelMsg_01", weapon) : Text("IDS_ChEnchant_LevelMsg_02", set);
}

} // namespace

// IsInert has to stay the first check, since the code after it uses itemInfo without a null check
// of its own. The window notes the popup and the kind of request before anything is sent, because
// the answer arrives later and NetworkComplete tells the kinds apart.
void UI_PopupItemInfo::EquipItem() {
  if (IsInert() || !Window::instance || !itemInfo->equip_item) return;
  Window::instance->detailPopupState = popupType;
  Window::instance->sendType = eINVEN_PACKET_SEND_TYPE::EQUIP;
  // An item that binds when worn needs the player's consent first. During a lesson the question is
  // skipped, so that the request goes out at once.
  if (!BindsWhenWorn(*itemInfo->equip_item) || IsLessonRunning()) {
    AskOnce(ToWear(*itemInfo), NoCallbacks());
    return;
  }
  // The request is built now and not in the callback, so a yes applies to the item and set of the
  // moment when the button was pressed.
  AskPlayer({.text = Text("IDS_Itme_attribution_Desc02"),
             .onYes = [request = ToWear(*itemInfo)] { AskOnce(request, NoCallbacks()); }});
}

// The request names the set and the part instead of the item, so it takes off whatever that place
// holds.
void UI_PopupItemInfo::TakeOffItem() {
  if (IsInert() || !Window::instance || LockedByQuest(TeachingQuest::Combining)) return;
  Window::instance->detailPopupState = popupType;
  Window::instance->sendType = eINVEN_PACKET_SEND_TYPE::TAKEOFF;
  Request_EquipItem_UnEquip request(CM_EQUIPITEM_UNEQUIP);
  request.info = {.equip_set = SetOf(*itemInfo), .equip_type = static_cast<std::uint8_t>(partType)};
  AskOnce(request, NoCallbacks());
}

// Common path of the buttons that lead to another tab. The item is handed over in SelectedItem, so
// it has to be set before the tab opens.
void UI_PopupItemInfo::ShowPage(CHAR_MANAGEMENT_TAB page) {
  if (IsInert() || !Window::instance) return;
  Window::instance->detailPopupState = popupType;
  Window::instance->SelectedItem = itemInfo;
  Window::instance->ShowTap(page, true);
}

void UI_PopupItemInfo::OnClick_ReinforceItem() {
  ShowPage(CHAR_MANAGEMENT_TAB::REINFORCE);
}

// Refuses only an item that is at its highest level and also has no next grade. At level 30 of 30
// with an upgrade_id of 0 the notice appears; at level 29, or with a valid upgrade_id, the tab
// opens. Without a row in either table the button does nothing.
void UI_PopupItemInfo::OnClick_CombineItem() {
  if (IsInert()) return;
  const auto* row = EquipmentRow(itemInfo->GetTableID());
  const auto* step = TableManager::instance->tableDataItemLevelUpInfo.GetData(itemInfo->GetTableID());
  if (!row || !step) return;
  if (itemInfo->GetLevel() >= row->maxlv && step->upgrade_id < 1)
    return ShowTooltipText("IDS_Inventory_Msg_ReachGradeLimit");
  ShowPage(CHAR_MANAGEMENT_TAB::COMBINE);
}

void UI_PopupItemInfo::OnClick_EquipGem() {
  ShowPage(CHAR_MANAGEMENT_TAB::EQUIPGEM);
}

void UI_PopupItemInfo::OnClick_SelectTranscendence() {
  ShowPage(CHAR_MANAGEMENT_TAB::TRANSCENDENCE);
}

// Enchanting needs the server, so without a packet manager the player gets a notice. An item
// without a token goes straight to the tab, while one with a token takes the way through the
// wallet.
void UI_PopupItemInfo::OnClick_EnchantItem() {
  if (IsInert() || !Window::instance) return;
  if (!WorldMap_PacketManager::instance) return ShowTooltipText("IDS_SingleDungeon_EnchantFail");
  if (itemInfo->GetNftItemState() == ItemInfo::NftItemState::NonNftItem)
    return ShowPage(CHAR_MANAGEMENT_TAB::ENCHANT);
  // The item has a token, so the player's wallet has to confirm first.
  Window::instance->detailPopupState = popupType;
  // This path doesn't go through ShowPage, so the popup state and the item are noted here.
  Window::instance->SelectedItem = itemInfo;
  AskPlayer({.text = Text("IDS_Item_Enchant_Certification"),
             .yes = "IDS_Trade_Btn_Password_Certification",
             .onYes = AnswerTo(*this, [id = itemInfo->GetUniqueID()] {
               // Ask has to come before LinkWallet, because the confirmation can arrive during
               // that call and needs to find the question. The token is looked up when the player
               // agrees, not when the question opens.
               KestrixBlackboard::Ask(id,
                                      GameItem::instance->GetNftLockedToken(static_cast<std::uint64_t>(id)));
               KestrixBlackboard::LinkWallet(); // the stand-in for a wallet confirms at once
             })});
}

// Hands the item's present options to the panel. OnOptionsChanged passes on the new ones after a
// change.
void UI_PopupItemInfo::OnClick_ChangeRandomOption() {
  const auto panel = Window::instance ? Window::instance->panel_itemChangeOption : nullptr;
  if (IsInert() || !panel || !itemInfo->equip_item) return;
  panel->OpenChangeOption(itemInfo->GetUniqueID(), itemInfo->GetTableID(),
                          itemInfo->equip_item->RandomAbility, popupType);
}

// Sends the wanted state, the opposite of the present one. The item itself stays unchanged until
// RefreshLockState applies the result.
void UI_PopupItemInfo::OnClick_LockItem() {
  if (IsInert()) return;
  Request_Inven_Equip_ItemLock request(CM_INVEN_EQUIP_ITEMLOCK);
  request.itemIndex = static_cast<std::uint64_t>(itemInfo->GetUniqueID());
  request.itemLock = !itemInfo->GetLock();
  SendRequest(request);
}

// The callback keeps the id alone, so it shares the item that was asked about even if the popup
// shows another one by then.
void UI_PopupItemInfo::OnClick_ShareItem() {
  if (IsInert()) return;
  AskPlayer({.title = "IDS_Chat_Equip_Information",
             .text = Text("IDS_Chat_Equip_Information_Notic"),
             .onYes = [id = itemInfo->GetUniqueID()] {
               Request_Inven_Share_ItemInfo request(CM_INVEN_SHARE_ITEMINFO);
               request.nItemDBIndex = static_cast<std::uint64_t>(id);
               SendRequest(request);
             }});
}

void UI_PopupItemInfo::OnClick_DisassembleItem() {
  constexpr std::string_view title = "IDS_Disassemble_Item";
  if (IsInert()) return;
  // An item that isn't spare ends here with a message, before the player is asked anything.
  if (!GameItem::instance->IsSpare(*itemInfo))
    return CommonMethod::CreateEventOpenTitlePopup_OneBtn(
        {.title = Text(title), .text = Text("IDS_Disassemble_Error")});
  std::vector<std::string> pieces;
  // Without a table row the list stays empty, and the text gets no numbers for the yield.
  if (const auto* row = EquipmentRow(itemInfo->GetTableID()))
    pieces = {std::to_string(row->disassemble_count_min), std::to_string(row->disassemble_count_max)};
  // If the item doesn't count as precious, the list of names is empty and the plain item name
  // takes its place.
  std::string name = NamesOfPrecious({itemInfo});
  if (name.empty()) name = GameItem::GetItemName(ProductType::Equip, itemInfo->GetTableID());
  AskPlayer({.title = title,
             .text = fmt::format("{}/n{}", name, Text("IDS_Disassemble_Desc", pieces)),
             .yes = "SysMsg_Yes",
             .no = "SysMsg_No",
             .onYes = [id = itemInfo->GetUniqueID()] {
               Request_Inven_Equip_Disassemble request(CM_INVEN_EQUIP_DISASSEMBLE);
               // The request takes a list of items; this button sends a list of one.
               request.listEquips = {static_cast<std::uint64_t>(id)};
               AskOnce(request, NoCallbacks());
             }});
}

// The fee depends on the item's enchant level. Without a fee row for that level the popup doesn't
// open.
void UI_PopupItemInfo::OnClick_ReleaseBelong() {
  const auto* fee =
      itemInfo && itemInfo->equip_item
          ? TableManager::instance->tableDataItemAttribution.GetData(itemInfo->equip_item->enchant_level)
          : nullptr;
  if (!fee) return;
  releasePrice->Show({fee->fee_value, fee->fee_count});
  releaseBelongPopup->SetActive(true);
  releaseEntry.Open(UI_POPUP_STATE::RELEASE_BELONG, {this, &UI_PopupItemInfo::OnClickReleaseBelongClose});
}

// Leaves the popup open. RefreshBelongInfo closes it once the item is released.
void UI_PopupItemInfo::OnClick_ReleaseBelongOk() {
  if (IsInert()) return;
  Reuqest_Inven_Equip_Unbelong request(CM_INVEN_EQUIP_UNBELONG);
  request.itemidx = static_cast<std::uint64_t>(itemInfo->GetUniqueID());
  AskOnce(request, NoCallbacks());
}

// Serves as the close button, as the callback given to releaseEntry and as the last step of
// RefreshBelongInfo, so it can also run when the popup is already closed.
void UI_PopupItemInfo::OnClickReleaseBelongClose() {
  releaseEntry.Remove();
  releaseBelongPopup->SetActive(false);
}

// The rows are filled in before the popup becomes visible, so the previous item's values don't
// show.
void UI_PopupItemInfo::OnClick_ReinforceStat() {
  if (IsInert() || !Window::instance || !itemInfo->equip_item) return;
  ShowEnchantRows();
  reinforceStatPopup->SetActive(true);
  statEntry.Open(UI_POPUP_STATE::REINFORCE_STAT, {this, &UI_PopupItemInfo::OnClick_ReinforceStatClose});
}

void UI_PopupItemInfo::OnClick_ReinforceStatClose() {
  statEntry.Remove();
  reinforceStatPopup->SetActive(false);
}

// Lists what the enchant level of a weapon gives, or the lowest enchant level of the whole set of armour.
void UI_PopupItemInfo::ShowEnchantRows() {
  // These are values of the column type, which separates the rows for weapons from those for whole
  // sets.
  constexpr int weaponRows = 1, setRows = 10;
  const bool isWeapon = ItemKind{itemInfo->equip_item->EquipType} == ItemKind::WEAPON;
  const int level = isWeapon ? itemInfo->equip_item->enchant_level : EnchantLevelOfSet();
  // Lines are reused between items, and the table may have fewer matching rows than there are
  // lines, so all are hidden first.
  for (const Ref<Label>& line : arr_lbl) SetShown(line, false);
  Ref<Label> reached;
  auto line = arr_lbl.begin();
  for (const auto* row : TableManager::instance->tableDataEnchantAddAbility.GetDatas()) {
    if (row->type != (isWeapon ? weaponRows : setRows)) continue;
    // Rows beyond the last line of the popup are left out.
    if (line == arr_lbl.end()) break;
    (*line)->SetText(RowText(*row, isWeapon));
    (*line)->color = rowColor;
    SetShown(*line, true);
    // Each row that the level reaches replaces the one before, so the last of them gets the
    // colour. With grades 3, 6 and 9 and level 7, that is the row of grade 6. This relies on the
    // table listing grades in ascending order.
    if (row->grade <= level) reached = *line;
    ++line;
  }
  if (reached) reached->color = reachedColor;
  // The layout comes last, when it is settled which lines are visible.
  statTable->Reposition();
}

// Changed options keep the popup open and redraw it. After wearing or taking off, the bag is
// refreshed and the popup closes; other types are ignored here.
void UI_PopupItemInfo::NetworkComplete(eINVEN_PACKET_SEND_TYPE type) {
  using enum eINVEN_PACKET_SEND_TYPE;
  if (type == CHANGE_RANDOMOPTION) return OnOptionsChanged();
  const auto window = Window::instance;
  if (!window || (type != EQUIP && type != TAKEOFF)) return;
  // Empties the slot of the part that this popup was opened for. After wearing, the refresh alone
  // has to bring the new item into view.
  if (type == TAKEOFF && window->equipPanel) window->equipPanel->SetSlotData(partType, nullptr);
  window->RefreshInventory();
  if (type == EQUIP) window->CloseSelectPopup();
  window->CloseEquipPopup();
}

// Fetches the item from the inventory again, since itemInfo may still hold the old options. If the
// item is gone or isn't equipment, the popup stays as it is.
void UI_PopupItemInfo::OnOptionsChanged() {
  if (!itemInfo) return;
  const std::int64_t id = itemInfo->GetUniqueID();
  const SharedItem item = GameItem::instance->GetInventoryItem(id);
  if (!item || !item->equip_item) return;
  SetInfoData(item);
  randomOptionInfo->InitItemRandomStatusInfo(*item->equip_item);
  const auto panel = Window::instance ? Window::instance->panel_itemChangeOption : nullptr;
  // The panel may have been opened for another item, whose options must not be overwritten.
  if (panel && panel->Shows(id)) panel->UpdateOptionData(item->equip_item->RandomAbility);
}

// The answer may arrive when the popup already shows another item, so the id is compared before
// anything changes.
void UI_PopupItemInfo::RefreshLockState(std::int64_t itemId, bool isLocked) {
  if (!itemInfo || itemInfo->GetUniqueID() != itemId) return;
  itemInfo->SetLock(isLocked);
  statusInfo->InitItemStatusInfo(itemInfo);
  ShowLockCaption();
}

// Clears the binding first, so that the status and the buttons are redrawn from the new state, and
// then closes the fee popup. Answers about other items are ignored.
void UI_PopupItemInfo::RefreshBelongInfo(std::int64_t itemId) {
  if (!itemInfo || itemInfo->GetUniqueID() != itemId) return;
  itemInfo->SetBelong(0);
  statusInfo->InitItemStatusInfo(itemInfo);
  SetButtons();
  OnClickReleaseBelongClose();
}
