/*
 * Puts gems into the sockets of an item, exchanges them, takes them out and opens further sockets.
 * The chosen gem is the first entry of the character window's selection and the chosen socket is
 * `select_gem_slot`, where sockets count from 1 and 0 means none. Buttons, question popups and
 * requests all consult IsBusy, so that one change is finished before the next begins. InitEquipGem
 * sets up the panel for a newly opened item, and UpdateEquipGem refreshes it while keeping the
 * kind of gem that was picked.
 */
#include "gear/upgrade/ui_panel_equip_gem.h"

#include "core/settings/edition.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_scroll.h"
#include "gear/items/ui_gem_info.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/upgrade/ui_popup_equip_gem.h"
#include "net/ask_once.h"
#include "net/just_answered.h"
#include "player/items/game_item.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"

COMPONENT(UI_PanelEquipGem);

using Window = UI_CharManagement;
using enum WorldMap_CM_Protocol;

namespace {

// A value from the tables is used as an index here, so the order is fixed: 0 is Cash, 1 is
// Crystal, 2 is Gold.
constexpr std::array returnCurrencies{WealthType::Cash, WealthType::Crystal, WealthType::Gold};
// While one of these is unanswered, IsBusy holds back the others.
constexpr std::array requests{CM_INVEN_EQUIP_JEWEL_MOUNT, CM_INVEN_EQUIP_JEWEL_UNMOUNT,
                              CM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN, CM_INVEN_EQUIP_JEWEL_UNLOCK};

constexpr std::string_view busy = "IDS_Jewelry_AutodelayTime_Desc";

// Returns null if no gem is selected. The character window must exist.
SharedItem PickedGem() {
  return Window::instance->GetMultiSelectItem(0);
}

// Returns the price of destroying a gem.
Cost RemovalCost() {
  return {WealthType::Gold, SystemVariable(VariableId::gemRemovalPrice)};
}

// Returns the price of taking a gem out and keeping it, or null if the tables have none.
std::optional<Cost> ReturnCost() {
  const auto price = FindSystemVariable(VariableId::gemReturnPrice);
  const auto currency = static_cast<std::size_t>(SystemVariable(VariableId::gemReturnCurrency));
  // The currency is checked before it is used as an index. A value of 3 is refused, and so is a
  // negative one, because the cast turns it into a huge number.
  if (!price || currency >= returnCurrencies.size()) return std::nullopt;
  return Cost(returnCurrencies[currency], *price);
}

} // namespace

void UI_PanelEquipGem::Describe(Kind<UI_PanelEquipGem>& kind) {
  using Self = UI_PanelEquipGem;
  kind.Widget("Group_EquipGem", &Self::group);
  kind.Widget("Group_EquipGem/Popup", &Self::equipGemPopup);
  kind.Widget("Group_EquipGem/List/lb_no_items", &Self::noItemsLabel);
  kind.Widget("Group_EquipGem/Btn_Equip", &Self::equipGemButton);
  kind.Widget("Group_EquipGem/Btn_Change", &Self::changeGemButton);
  kind.Widget("Group_EquipGem/Btn_Remove", &Self::removeGemButton);
  kind.Widget("Group_EquipGem/Btn_Remove/Price", &Self::removalPrice);
  kind.Widget("Group_EquipGem/Btn_UnMount", &Self::unmountGemButton);
  kind.Widget("Group_EquipGem/Btn_UnMount/Price", &Self::returnPrice);
  kind.Operation("OnClick_EquipGem", &Self::OnClick_EquipGem);
  kind.Operation("OnClick_ChangeGem", &Self::OnClick_ChangeGem);
  kind.Operation("OnClick_RemoveGem", &Self::OnClick_RemoveGem);
  kind.Operation("OnClick_UnMountToInvenGem", &Self::OnClick_UnMountToInvenGem);
  kind.Operation("OnClick_CombineGems", &Self::OnClick_CombineGems);
}

void UI_PanelEquipGem::OnCreate() {
  // The list belongs to the panel's own object and is added there if it is missing.
  scrollItem = Object().GetOrAdd<UI_InvenScroll>();
  scrollItem->InitInvenScroll(*group->Find("List/Scroll View"), noItemsLabel);
  // Putting in and exchanging need the same things: no request under way, a chosen socket and a
  // picked gem. The first one missing is the reason that the player sees.
  for (const auto& button : {equipGemButton, changeGemButton})
    button->AllowUnless([this] {
      if (IsBusy()) return Text(busy);
      if (select_gem_slot < 1) return Text("IDS_Inventory_Msg_NoSlotLeft");
      return PickedGem() ? std::string() : Text("IDS_Inventory_Msg_CombineGemEmpty1");
    });
  for (const auto& button : {removeGemButton, unmountGemButton})
    button->AllowUnless([this] {
      if (IsBusy()) return Text(busy);
      // An empty socket has nothing to take out. With no item open, HoldsGem returns false, so the
      // buttons are refused then too.
      return HoldsGem(select_gem_slot) ? std::string() : Text("IDS_Inventory_Msg_SocketEmpty");
    });
}

void UI_PanelEquipGem::OpenPopup(const SharedItem& item) {
  group->SetActive(true);
  removalPrice->Show(RemovalCost());
  // Without a price in the tables the label is left as it is, and OnClick_UnMountToInvenGem turns
  // the tap down.
  if (const auto price = ReturnCost()) returnPrice->Show(*price);
  InitEquipGem(item);
}

void UI_PanelEquipGem::ClosePopup() {
  // Drops both references, so the closed panel no longer keeps the item or the gem.
  itemInfo = selectOptionInfo = nullptr;
  group->SetActive(false);
}

void UI_PanelEquipGem::ClearSelect() {
  scrollItem->ClearSelect();
}

void UI_PanelEquipGem::InitEquipGem(const SharedItem& item) {
  itemInfo = item;
  // A gem picked for the previous item mustn't be shown as a preview on this one.
  selectOptionInfo = nullptr;
  equipGemPopup->InitPopup(item);
  // The list gets functions instead of finished data, so it can fetch the gems and draw the slots
  // again after a change.
  scrollItem->SetInvenScroll(
      [this] { return SortListData(); }, CHAR_MANAGEMENT_TAB::EQUIPGEM, ItemSlotSize::Big,
      [this](const SharedItem& gem, UI_ItemObjectSlot& slot) { SetSlotData(gem, slot); });
  // The count is valid only after the list has been set up above.
  const bool hasGems = scrollItem->GetItemListCount() > 0;
  // With no gem to put in, no socket is chosen in advance, even if one is free.
  const int socket = hasGems ? FreeSocket() : 0;
  SelectGemEquipSlot(socket, socket > 0);
}

// Chooses the next free socket and another gem of the same kind, so that the player can continue with one
// touch.
void UI_PanelEquipGem::UpdateEquipGem(const SharedItem& item) {
  itemInfo = item;
  equipGemPopup->UpdatePopup(item);
  const SharedItems gems = SortListData();
  const int socket = gems.empty() ? 0 : FreeSocket();
  // The picked gem has to be read before the selection is cleared, because its kind is needed for
  // the search below.
  const SharedItem picked = PickedGem();
  Window::instance->ClearMultiSelectItem();
  selectOptionInfo = nullptr;
  if (socket > 0) {
    // If nothing was picked, nothing matches, and the first gem of the list is taken. The list
    // can't be empty here, since the socket would then be 0.
    const auto same = std::ranges::find_if(
        gems, [&](const SharedItem& gem) { return picked && gem->GetTableID() == picked->GetTableID(); });
    selectOptionInfo = same == gems.end() ? gems.front() : *same;
    Window::instance->AddMultiSelectItem(selectOptionInfo);
  }
  // Comes after the new selection, because SetSlotData places the marks according to it.
  scrollItem->UpdateScroll(INVEN_SCROLL_UPDATE_TYPE::RESET);
  SelectGemEquipSlot(socket, socket > 0);
}

SharedItems UI_PanelEquipGem::SortListData() const {
  return Window::instance->SortListData(ItemCategory::GEM);
}

void UI_PanelEquipGem::SetSlotData(const SharedItem& gem, UI_ItemObjectSlot& slot) const {
  const SharedItem picked = PickedGem();
  slot.SettingSlot(CHAR_MANAGEMENT_TAB::EQUIPGEM);
  slot.SetSlotData(gem, ItemSlotSize::Big);
  // The mark compares the kind of gem, not the single piece, so each slot with the same table id
  // is marked.
  slot.ShowSelectMark(picked && picked->GetTableID() == gem->GetTableID());
}

// In an entry of `Jewels`, ID is the gem and Extra is the number of its socket. An entry with an
// ID of 0 counts as empty.
bool UI_PanelEquipGem::HoldsGem(int socket) const {
  return itemInfo && std::ranges::any_of(itemInfo->equip_item->Jewels, [socket](const VInfoInt& gem) {
           return gem.ID > 0 && gem.Extra == socket;
         });
}

// Searches from the first socket up to the item's quality grade, which is the number of open
// sockets. With grade 3 and gems in sockets 1 and 3, the result is 2. It returns 0 if all are
// taken, and the item mustn't be null.
int UI_PanelEquipGem::FreeSocket() const {
  for (int socket = 1; socket <= itemInfo->GetQualityGrade(); ++socket) {
    if (!HoldsGem(socket)) return socket;
  }
  return 0;
}

// After a gem was put in or a socket opened, the panel stays busy for one more second. Taking a
// gem out has no such pause and blocks only until the answer.
bool UI_PanelEquipGem::IsBusy() const {
  constexpr double pause = 1; // seconds after a result
  return std::ranges::any_of(requests, IsAsked) || WasJustAnswered(CM_INVEN_EQUIP_JEWEL_MOUNT, pause) ||
         WasJustAnswered(CM_INVEN_EQUIP_JEWEL_UNLOCK, pause);
}

void UI_PanelEquipGem::ShowButtons() {
  // An exchange needs both a picked gem and a full socket. In all other cases the plain button is
  // shown, and its own check tells the player what is missing.
  const bool exchanges = PickedGem() && HoldsGem(select_gem_slot);
  changeGemButton->Object().SetActive(exchanges);
  equipGemButton->Object().SetActive(!exchanges);
}

void UI_PanelEquipGem::SelectGemEquipSlot(int socket, bool isSelect) {
  // The socket is stored first, because the popup and ShowButtons below work with it.
  select_gem_slot = socket;
  equipGemPopup->SetSelectSlot(socket, isSelect);
  equipGemPopup->gemInfo->UpdateGemInfo(itemInfo);
  // The gem may be null here, which happens when the panel opens before the player has picked one.
  equipGemPopup->gemInfo->AddSelectOption(selectOptionInfo);
  equipGemPopup->ShowSelectOption(selectOptionInfo, select_gem_slot);
  ShowButtons();
}

void UI_PanelEquipGem::ChangeEquipGemInfo(bool isSelected, const SharedItem& gem) {
  // A gem without a socket has no place to go, so the tap on the list is undone and the player is
  // told why.
  if (select_gem_slot == 0) {
    Window::instance->ClearMultiSelectItem();
    return ShowTooltipText("IDS_Equipjewel_notice");
  }
  isSelected ? equipGemPopup->gemInfo->AddSelectOption(gem) : equipGemPopup->gemInfo->RemoveSelectOption();
  equipGemPopup->ShowSelectOption(selectOptionInfo, select_gem_slot);
  ShowButtons();
}

void UI_PanelEquipGem::OnClick_EquipGem() {
  const SharedItem gem = PickedGem();
  if (!gem) return ShowTooltipText("IDS_Inventory_Msg_CombineGemEmpty2");
  if (equipGemPopup->GetRemainEquipSlot() < 1 || equipGemPopup->GetIsPossibleEuqip())
    return ShowTooltipText("IDS_Inventory_Msg_NoSlotLeft");
  // A free socket loses nothing, so the request goes out without a question.
  Mount(itemInfo->GetUniqueID(), select_gem_slot, gem->GetTableID());
}

// Uses the same request as putting in a gem, but aimed at a full socket, so the player is asked
// first.
void UI_PanelEquipGem::OnClick_ChangeGem() {
  const SharedItem gem = PickedGem();
  if (!gem) return ShowTooltipText("IDS_Inventory_Msg_CombineGemEmpty2");
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_System_Message_Jewel03"),
       .text = Text("IDS_System_Message_Jewel04"),
       .onYes = AnswerTo(*this, [this, piece = itemInfo->GetUniqueID(), socket = select_gem_slot,
                                 id = gem->GetTableID()] { Mount(piece, socket, id); })});
}

void UI_PanelEquipGem::Mount(std::int64_t piece, int socket, std::int32_t gem) {
  // Checked again here because time may have passed since the question was asked: another request
  // may be open, or the last gem of this kind may be gone.
  if (IsBusy() || GameItem::instance->GetItemAmount_UniqueID(gem) < 1) return;
  Request_Inven_Equip_Jewel_Mount request(CM_INVEN_EQUIP_JEWEL_MOUNT);
  request.info = {static_cast<std::uint64_t>(piece), static_cast<std::uint8_t>(socket),
                  static_cast<std::uint32_t>(gem)};
  AskOnce(request, NoCallbacks());
}

void UI_PanelEquipGem::OnClick_RemoveGem() {
  // This way destroys the gem. The one below keeps it for a different price.
  AskToTakeOut(CM_INVEN_EQUIP_JEWEL_UNMOUNT, "IDS_System_Message_Jewel01", "IDS_System_Message_Jewel02",
               "IDS_Inventory_Button_RemoveGem", RemovalCost());
}

void UI_PanelEquipGem::OnClick_UnMountToInvenGem() {
  const auto price = ReturnCost();
  // No price in the tables means that gems can't be taken out this way, so no question is asked.
  if (!price) return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
  AskToTakeOut(CM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN, "IDS_Gem_Remove_Title", "IDS_Gem_Remove_Desc",
               "IDS_Gem_Remove_Button", *price);
}

void UI_PanelEquipGem::AskToTakeOut(WorldMap_CM_Protocol id, std::string_view title, std::string_view text,
                                    std::string_view deed, const Cost& price) {
  // The request is filled before the question opens, so the answer applies to the item and socket
  // that were chosen at that time.
  Request_Inven_Equip_Jewel_UnMount request(id);
  request.info = {static_cast<std::uint64_t>(itemInfo->GetUniqueID()),
                  static_cast<std::uint8_t>(select_gem_slot)};
  const auto takeOut = AnswerTo(*this, [this, request] {
    // The buttons were checked before the question, but another request may have started since
    // then.
    if (!IsBusy()) AskOnce(request, NoCallbacks());
  });
  // A free removal gets a popup without a price. A price of 0 leads here, while a price of 500
  // leads to the popup below that shows it.
  if (price.amount < 1)
    return CommonMethod::CreateEventOpenTitlePopup_OneBtn(
        {.title = Text(title), .text = Text(text), .onYes = takeOut});
  CommonMethod::CreateEventOpenPopupTwoButtonCost({.title = Text(title),
                                                   .text = Text(text),
                                                   .yes = Text(deed),
                                                   .onYes = takeOut,
                                                   .cost = static_cast<std::int32_t>(price.amount),
                                                   .costId = price.id});
}

void UI_PanelEquipGem::OnClick_CombineGems() {
  Window::instance->OpenUpgradeCostItemPanel(ItemCategory::GEM);
}

void UI_PanelEquipGem::OnClick_AddGemSocket() {
  const auto* row = Window::GetOptionSlotData(itemInfo->item_category, false);
  // The number of open sockets is also the index of the next one, since the price lists count from
  // 0. With 2 open sockets, index 2 is the price of the third.
  const auto open = static_cast<std::size_t>(itemInfo->GetQualityGrade());
  // Stops before the price lists are read past their end, and when the item's category has no
  // prices.
  if (!row || open >= Window::ITEM_GEM_INFO_MAX || IsBusy()) return;
  // The KW edition takes a material item as payment, the others take a currency. The popup needs
  // the matching cost type further down to show it correctly.
  const Cost cost = IsKwEdition() ? Cost(row->openItem_Types[open], row->openItem_Values[open])
                                  : Cost(row->openCost_Types[open], row->openCost_Values[open]);
  Request_Inven_Equip_Jewel_Unlock request(CM_INVEN_EQUIP_JEWEL_UNLOCK);
  request.info.item_DB_index = static_cast<std::uint64_t>(itemInfo->GetUniqueID());
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = Text("IDS_System_Chat_Notice_001"),
       .text = Text("ISD_Kestrix_AddMsg02"),
       .yes = Text("ISD_Kestrix_AddMsg04"),
       .onYes = AnswerTo(*this,
                         [this, request, cost] {
                           // The price is compared with what the player owns at the moment of the
                           // answer, since that can change while the popup is open.
                           if (!cost.CanPay()) return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
                           if (!IsBusy()) AskOnce(request, NoCallbacks());
                         }),
       .cost = static_cast<std::int32_t>(cost.amount),
       .costId = cost.id,
       .costType = IsKwEdition() ? CostType::MATERIALITEM : CostType::WEALTH});
}
