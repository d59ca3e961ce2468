/*
 * Runs the popup that rerolls an item's random options and sells further ones. `OpenChangeOption`
 * stores the item and resets grades and locks; `UpdateOptionData` then takes the options, draws
 * them and works out the price. Line i of `listSlots` belongs to entry i of `listOptionData`, and
 * the price and the list of unlocked options both depend on that match. `Change` checks the price
 * and the locks before it sends a reroll. While `isAuto` is true, the confirm button, cancelling
 * and adding an option are blocked.
 */
#include "gear/upgrade/ui_panel_change_option.h"

#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_slot_item_change_option.h"
#include "gear/upgrade/ui_wanted_option.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PanelChangeOption);

using Window = UI_CharManagement;
using enum WorldMap_CM_Protocol;

namespace {

// The currency decides which column holds the price. For other currencies, `randoption_cost` is
// taken if it is at least 1, otherwise `randoption_cost_cashB`: with 0 and 30 in them, the price
// is 30.
std::int32_t BasePrice(const TableDataBaseItem& row) {
  switch (WealthType{row.rand_wealth_type}) {
    case WealthType::Cash:
      return row.randoption_cost_cashB;
    case WealthType::Crystal:
      return row.randoption_cost;
    case WealthType::Gold:
      return row.randoption_cost_cashC;
    default:
      return row.randoption_cost >= 1 ? row.randoption_cost : row.randoption_cost_cashB;
  }
}

} // namespace

void UI_PanelChangeOption::Describe(Kind<UI_PanelChangeOption>& kind) {
  using Self = UI_PanelChangeOption;
  kind.Widget("Popup_ChangeOption", &Self::changeOptionPopup);
  kind.Member("listSlots", &Self::listSlots);
  kind.Widget("Popup_ChangeOption/Frame/ConfirmButton", &Self::changeButton);
  kind.Widget("Popup_ChangeOption/Frame/ConfirmButton/Price", &Self::cost);
  kind.Widget("Popup_ChangeOption/Frame/AutoConfirmButton/Icon", &Self::wealthAutoIcon);
  kind.Widget("Popup_ChangeOption/Frame/AutoConfirmButton/Label", &Self::autoChangeStatusLabel);
  kind.Widget("Popup_ChangeOption/Frame/Loading", &Self::loadingObject);
  kind.Widget("Popup_ChangeOption/StatusInfo/Grade/Value", &Self::gradeLabel);
  kind.Widget("Popup_ChangeOption/StatusInfo/ScrollView/Table", &Self::wantedOptions);
  kind.Operation("OnTouch_Confirm", &Self::OnTouch_Confirm);
  kind.Operation("OnTouch_AutoConfirm", &Self::OnTouch_AutoConfirm);
  kind.Operation("OnTouch_Cancel", &Self::OnTouch_Cancel);
  kind.Operation("OnClick_GradeLeft", &Self::OnClick_GradeLeft);
  kind.Operation("OnClick_GradeRight", &Self::OnClick_GradeRight);
}

void UI_PanelChangeOption::OnCreate() {
  changeButton->AllowUnless([this] {
    // Repeated rerolls block the button before anything else is checked. A lack of money isn't
    // tested here; `Change` reports it on the press.
    const std::string_view obstacle = isAuto ? "IDS_Jewelry_AutodelayTime_Desc" : WhyNotChange();
    return obstacle.empty() ? std::string() : Text(obstacle);
  });
}

void UI_PanelChangeOption::OpenChangeOption(std::int64_t uniqueId, std::int32_t tableId,
                                            const std::vector<RStatV>& options, eITEM_POPUP_TYPE type) {
  using enum eSlotGrade;
  // Comes before the new ids are stored, so that repeated rerolls begun for the previous item
  // don't go on with this one.
  StopAuto();
  itemId = uniqueId;
  tableItemId = tableId;
  popupType = type;
  const auto* row = EquipmentRow(tableId);
  if (IsKwEdition()) {
    minGrade = UNCOMMON;
    // The row's highest grade is raised to `UNCOMMON` if it is lower, so the range is never empty.
    // A row with 4 gives `UNCOMMON` to `EPIC`, with `EPIC` selected at first; without a row,
    // `UNCOMMON` is the only grade.
    selectGrade = maxGrade = std::max(UNCOMMON, row ? eSlotGrade{row->randomoption_maxgrade} : UNCOMMON);
  } else {
    minGrade = selectGrade = COMMON;
    maxGrade = LEGENDARY;
  }
  changeOptionPopup->SetActive(true);
  InitWantedOptions();
  // The locks of the previous item have to go before `UpdateOptionData`, which counts them into
  // the price.
  for (const auto& slot : listSlots) slot->isLock = false;
  UpdateOptionData(options);
  backEntry.Open(UI_POPUP_STATE::OPTION_CHANGE, {this, &UI_PanelChangeOption::CloseChangeOption});
}

void UI_PanelChangeOption::CloseChangeOption() {
  StopAuto();
  backEntry.Remove();
  changeOptionPopup->SetActive(false);
}

bool UI_PanelChangeOption::Shows(std::int64_t uniqueId) const {
  // The popup's reference is tested too, so the question can be asked before it is set.
  return changeOptionPopup && changeOptionPopup->Active() && itemId == uniqueId;
}

void UI_PanelChangeOption::UpdateOptionData(const std::vector<RStatV>& options) {
  listOptionData = options;
  // Options beyond the last line are dropped, because `CalculateCost` and `UnlockedSlots` use an
  // option's index to find its line.
  if (options.size() > listSlots.size()) listOptionData.resize(listSlots.size());
  ShowOptions();
  CalculateCost();
}

// Lists the options. The line after the last one sells one more option.
void UI_PanelChangeOption::ShowOptions() {
  const std::size_t count = listOptionData.size();
  for (std::size_t i = 0; i < listSlots.size(); ++i) {
    UI_SlotItemChangeOption& slot = *listSlots[i];
    slot.Object().SetActive(i <= count);
    if (i < count) slot.InitSlot(static_cast<int>(i), listOptionData[i], *this);
    if (i == count) slot.InitAddOptionSlot(static_cast<int>(i), *this);
  }
}

// Adds a surcharge for each locked option to the base price: a base of 100 with locked options at
// 20 and 30 costs 150. A locked option without a row adds nothing, and an item without a row
// leaves the shown price as it was.
void UI_PanelChangeOption::CalculateCost() {
  const auto* row = EquipmentRow(tableItemId);
  if (!row) return;
  std::int64_t sum = BasePrice(*row);
  for (std::size_t i = 0; i < listOptionData.size(); ++i) {
    const auto* option = TableManager::instance->tableDataRandomOption.GetData(listOptionData[i].ID);
    if (option && listSlots[i]->isLock) sum += option->add_randoption_cost;
  }
  cost->Show({row->rand_wealth_type, sum});
  CommonMethod::SetSprite(wealthAutoIcon,
                          GameItem::GetIconSpritePath(ProductType::Goods, row->rand_wealth_type));
}

std::vector<int> UI_PanelChangeOption::UnlockedSlots() const {
  std::vector<int> slots;
  for (std::size_t i = 0; i < listOptionData.size(); ++i) {
    // The lock is found by the line's index, but the request needs the option's `Extra`, so that
    // is what the list holds.
    if (!listSlots[i]->isLock) slots.push_back(listOptionData[i].Extra);
  }
  return slots;
}

std::string_view UI_PanelChangeOption::WhyNotChange() const {
  // Tested first, because an empty list has no unlocked options either and would otherwise get the
  // text about locks.
  if (listOptionData.empty()) return "IDS_Inventory_Msg_NoRandomOptions";
  return UnlockedSlots().empty() ? "IDS_Status_Msg_ChangeOptionAllLocked" : "";
}

bool UI_PanelChangeOption::Change() {
  // Too little money is reported ahead of any other obstacle.
  const std::string_view obstacle = cost->CanPay() ? WhyNotChange() : "IDS_Status_Msg_NotEnoughCash";
  if (!obstacle.empty()) {
    ShowTooltipText(obstacle);
    return false;
  }
  // Both are set before the request goes out, so that the window has them when the answer arrives.
  Window::instance->detailPopupState = popupType;
  Window::instance->sendType = eINVEN_PACKET_SEND_TYPE::CHANGE_RANDOMOPTION;
  const Request_Inven_Equip_Option_Change request(CM_INVEN_EQUIP_OPTION_CHANGE,
                                                  static_cast<std::uint64_t>(itemId), UnlockedSlots());
  // Also returns true if nothing new was sent because a reroll is still waiting for its answer, so
  // a caller doesn't take the wait for a failure. If the request fails, repeated rerolls stop.
  return AskOnce(request, {.owner = *this, .answered = Nothing, .otherwise = [this] { StopAuto(); }}) ||
         IsAsked(CM_INVEN_EQUIP_OPTION_CHANGE);
}

void UI_PanelChangeOption::OnTouch_Cancel() {
  if (!isAuto) backEntry.Close();
}

void UI_PanelChangeOption::OnClick_AddOption() {
  const SharedItem item = GameItem::instance->GetInventoryItem(itemId);
  const auto* row = item ? Window::GetOptionSlotData(item->item_category, true) : nullptr;
  // The number of options is also the index of the next one's price: with 2 options, entry 2 of
  // the cost lists applies. Hence the test below that a line is still free.
  const std::size_t count = listOptionData.size();
  if (!row || count >= listSlots.size() || isAuto || IsAsked(CM_INVEN_EQUIP_OPTION_UNLOCK)) return;
  const Cost price(row->openCost_Types[count], row->openCost_Values[count]);
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = Text("IDS_System_Chat_Notice_001"),
       .text = Text("ISD_Kestrix_AddMsg01"),
       .yes = Text("ISD_Kestrix_AddMsg03"),
       .onYes = AnswerTo(*this,
                         [this, price, id = itemId] {
                           // Checked when the player answers, since his money may have changed
                           // while the question was open.
                           if (!price.CanPay()) return ShowTooltipText("IDS_Status_Msg_NotEnoughCash");
                           Window::instance->detailPopupState = popupType;
                           Window::instance->sendType = eINVEN_PACKET_SEND_TYPE::CHANGE_RANDOMOPTION;
                           Request_Inven_Equip_Option_Unlock request(CM_INVEN_EQUIP_OPTION_UNLOCK);
                           // Uses the id kept when the question was opened, as `itemId` may belong
                           // to another item by now.
                           request.info.item_DB_index = static_cast<std::uint64_t>(id);
                           AskOnce(request, NoCallbacks());
                         }),
       .cost = static_cast<std::int32_t>(price.amount),
       .costId = price.id});
}
