// Tabs of the character window, and where the back key leads from each.
#include "engine/animation/tween.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/button.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/bag/ui_panel_sell_item.h"
#include "gear/gear_hooks.h"
#include "gear/hero/ui_panel_status_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "gear/upgrade/ui_panel_combine.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "gear/upgrade/ui_panel_enchant_result.h"
#include "gear/upgrade/ui_panel_equip_gem.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "gear/upgrade/ui_panel_transcendence_result.h"
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "tables/system_values.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/notice_manager.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

using CharWindow = UI_CharManagement;

namespace {

constexpr std::int32_t ticketCommand = 79; // 1: the tab of gems shows the number of tickets

// What ShowTitle and ShowTap need to know about a tab. The defaults count: a tab given with only a
// title, such as INVEN, has no entry on the back stack and shows the help of INVEN_MANAGER.
struct TabHead {
  std::string_view title; // empty: keep the previous tab's title
  UI_POPUP_STATE entry = UI_POPUP_STATE::NONE; // NONE: the tab has no entry on the back stack
  HelperType help = HelperType::INVEN_MANAGER;
};

// Tabs without a case, such as ENCHANT_RESULT, get the empty head: the old title stays, but the
// help goes back to INVEN_MANAGER.
TabHead HeadOf(CHAR_MANAGEMENT_TAB tab) {
  using enum CHAR_MANAGEMENT_TAB;
  switch (tab) {
    case INVEN:
      return {"IDS_Inventory_MenuTitle_Inven"};
    case REINFORCE:
      return {"IDS_Inventory_MenuTitle_LevelUp", UI_POPUP_STATE::INVEN_REINFORCE,
              HelperType::INVEN_ITEMLEVELUP};
    case COMBINE:
      return {"IDS_Inventory_MenuTitle_Upgrade", UI_POPUP_STATE::INVEN_COMBINE,
              HelperType::INVEN_ADVENCEMENT};
    case EQUIPGEM:
      return {"IDS_Inventory_MenuTitle_ManageGem", UI_POPUP_STATE::INVEN_EQUIPGEM, HelperType::JEWEL_MANAGER};
    case INVEN_DETAIL_POPUP:
      return {"IDS_Inventory_MenuTitle_Inven", UI_POPUP_STATE::INVEN_DETAIL_POPUP};
    case EQUIP_DETAIL_POPUP:
      return {"IDS_Inventory_MenuTitle_Inven", UI_POPUP_STATE::EQUIP_DETAIL_POPUP};
    case STATUS_INFO:
      return {"IDS_Inventory_Main_Status", UI_POPUP_STATE::STATUS_INFO, HelperType::INVEN_STATUS};
    case SELL_ITEM:
      return {"IDS_Inventory_MenuTitle_Sell", UI_POPUP_STATE::SELL};
    case ENCHANT:
      return {"IDS_Inventory_MenuTitle_Enchant", UI_POPUP_STATE::ENCHANT, HelperType::INVEN_ENCHANT};
    case ALL_DISASSEMBLE:
      return {"IDS_Decomposition_All", UI_POPUP_STATE::ALL_DISASSEMBLE};
    case TRANSCENDENCE:
      return {{}, UI_POPUP_STATE::TRANSCENDENCE}; // the title depends on the kind of transcendence (TitleOf)
    default:
      return {};
  }
}

// Any type except OPTION and GEMSOCKET gets the restore title. ShowTap never comes here with
// SELECT, since it returns before it sets a title.
std::string_view TitleOf(Transcendence_Type type) {
  if (type == Transcendence_Type::OPTION) return "IDS_Transcendence_Button2";
  if (type == Transcendence_Type::GEMSOCKET) return "IDS_Transcendence_Button3";
  return "IDS_Restore_Title";
}

// The two detail popups lie over the bag, so Layout must keep the bag and the equipment shown for
// them too.
bool ShowsBag(CHAR_MANAGEMENT_TAB tab) {
  using enum CHAR_MANAGEMENT_TAB;
  return tab == INVEN || tab == INVEN_DETAIL_POPUP || tab == EQUIP_DETAIL_POPUP;
}

bool IsResult(CHAR_MANAGEMENT_TAB tab) {
  return tab == CHAR_MANAGEMENT_TAB::ENCHANT_RESULT || tab == CHAR_MANAGEMENT_TAB::TRANSCENDENCE_RESULT;
}

} // namespace

// Switches the window to a tab: first closes what belongs to other tabs, then sets the title and
// layout, opens the panel and adjusts the back stack. `isInit` matters for two tabs: INVEN builds
// its list anew instead of refreshing it, and ENCHANT gets its own back stack entry.
void UI_CharManagement::ShowTap(CHAR_MANAGEMENT_TAB tab, bool isInit) {
  using enum CHAR_MANAGEMENT_TAB;
  // With SELECT, CurTap, the layout and the back stack all stay as they were, so the back key
  // still belongs to the tab underneath.
  const bool isChoice =
      tab == TRANSCENDENCE && panel_transcendence->transcendenceType == Transcendence_Type::SELECT;
  if (isChoice) return OpenPanel(tab); // the choice between the kinds opens over the item's popup
  // Stored before the checks below, so the tab is remembered even if the window is not open. For
  // this reason CurTap alone does not prove that a tab is on screen.
  CurTap = tab;
  if (sendType == eINVEN_PACKET_SEND_TYPE::STATUS) // the player has opened another tab before the answer came
    sendType = eINVEN_PACKET_SEND_TYPE::NONE;
  // NONE and UPGRADE_COST_ITEM_POPUP are only remembered. The panels of the previous tab stay as
  // they are.
  if (!IsInventory || !isBound || tab == NONE || tab == UPGRADE_COST_ITEM_POPUP) return;
  if (tab != INVEN || upgradeCostItemPanel->isActivePanel) CloseHostedPopups();
  // A selection of several items survives only while the tab is REINFORCE.
  if (tab != REINFORCE) ClearMultiSelectItem();
  ShowTitle(tab);
  Layout(tab);
  OpenPanel(tab);
  if (tab == INVEN && isInit) invenPanel->InitInventory(category_tab, item_slot_size, true);
  if (tab == INVEN && !isInit) invenPanel->UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
  // The detail popups show the character too, but it cannot be rotated there.
  tab == INVEN || tab == STATUS_INFO ? ActiveCharacterRotate() : DeactiveCharacterRotate();

  // Result tabs have no entry in HeadOf either. Without the early return below, going from ENCHANT
  // to ENCHANT_RESULT would remove the entry of ENCHANT.
  const UI_POPUP_STATE entry = HeadOf(tab).entry;
  if (IsResult(tab) || (tab == ENCHANT && !isInit)) return; // keep the back stack's entry of the previous tab
  if (entry == UI_POPUP_STATE::NONE) return tabEntry.Remove();
  tabEntry.Open(entry, {this, &CharWindow::BackButton});
}

void UI_CharManagement::ShowTitle(CHAR_MANAGEMENT_TAB tab) {
  using enum CHAR_MANAGEMENT_TAB;
  const TabHead head = HeadOf(tab);
  const std::string_view title =
      tab == TRANSCENDENCE ? TitleOf(panel_transcendence->transcendenceType) : head.title;
  // A result tab has no title of its own, so the bar keeps the one of the tab that led to it. The
  // help is set in every case.
  if (!title.empty()) topBar->SetTitle(title);
  topBar->help = head.help;
  const SceneObject& bar = topBar->Object();
  // The back and close-all buttons are children of BackGroup, so a result tab offers neither of
  // them.
  SetShown(bar.Find("BackGroup"), !IsResult(tab));
  SetShown(bar.Find("InfoGroup"), !IsResult(tab) && tab != STATUS_INFO);
  // The sprite follows BackButton: from INVEN it leaves the window, from other tabs it normally
  // returns to the bag.
  if (const auto back = FindWidget<Button>(bar, "BackGroup/Btn_Back"))
    back->SetSprite(Button::State::Normal, tab == INVEN ? "Btn_Exit_01" : "Btn_Back_01");
  SetShown(bar.Find("BackGroup/Btn_CloseAll"), tab != INVEN);
  SetShown(groupTicket, tab == EQUIPGEM && CommandNumber(ticketCommand) == 1);
}

// Shows the panel of the tab and the parts around it. Hides all other panels.
void UI_CharManagement::Layout(CHAR_MANAGEMENT_TAB tab) {
  using enum CHAR_MANAGEMENT_TAB;
  const bool showsBag = ShowsBag(tab);
  SetShown(managementGroup, showsBag);
  SetShown(equipPanel, showsBag);
  SetShown(miniStatPanel, showsBag);
  SetShown(character, showsBag || tab == STATUS_INFO);
  charCamera->Object().Get<PositionTween>()->Play(tab == STATUS_INFO);
  SetShown(bgDimmed, tab == REINFORCE || tab == COMBINE || tab == EQUIPGEM);
  SetShown(statusPanel, tab == STATUS_INFO);
  if (tab != STATUS_INFO) statusPanel->DropPlan();

  // Closed on every switch, even to the same tab, because no tab here keeps it open.
  panel_itemChangeOption->CloseChangeOption();
  if (tab != REINFORCE) reinforcePanel->ClosePopup();
  if (tab != COMBINE) combinePanel->ClosePopup();
  if (tab != EQUIPGEM) equipGemPanel->ClosePopup();
  // SELL_ITEM and ALL_DISASSEMBLE share this panel, so a switch between them must not close it.
  if (tab != SELL_ITEM && tab != ALL_DISASSEMBLE) panel_SellItem->ClosePopup();
  // The enchant panel stays open under its result, since ShowEnchantResult plays the slot effect
  // on it.
  if (tab != ENCHANT && tab != ENCHANT_RESULT) panel_enchantItem->ClosePopup();
  if (tab != ENCHANT_RESULT) panel_enchantResult->ClosePopup();
  // Kept open for the result as well: ShowTranscendenceResult still reads the kind of
  // transcendence from this panel.
  if (tab != TRANSCENDENCE && tab != TRANSCENDENCE_RESULT) panel_transcendence->CloseEvent();
  if (tab != TRANSCENDENCE_RESULT) panel_transcendenceResult->ClosePopup();
  // A comparison shows the popup of the bag's item beside that of the equipped one.
  // detailPopupState must therefore be set before ShowTap is called.
  const bool compares = tab == EQUIP_DETAIL_POPUP && detailPopupState == eITEM_POPUP_TYPE::COMPARE;
  if (tab != INVEN_DETAIL_POPUP && !compares) selectPopup->ClosePopupInfo();
  if (tab != EQUIP_DETAIL_POPUP) equipPopup->ClosePopupInfo();
}

// Opens the panel for tabs whose data the window already holds. Result tabs are not handled here:
// ShowEnchantResult and ShowTranscendenceResult open those panels themselves, with the data of the
// answer.
void UI_CharManagement::OpenPanel(CHAR_MANAGEMENT_TAB tab) {
  using enum CHAR_MANAGEMENT_TAB;
  if (tab == STATUS_INFO) return statusPanel->InitStatusInfo(curCharId, true);
  if (tab == SELL_ITEM || tab == ALL_DISASSEMBLE)
    return panel_SellItem->OpenPopup(category_tab, item_slot_size);
  if (tab == EQUIP_DETAIL_POPUP) return equipPopup->OpenPopupInfo(SelectEquipItem, detailPopupState);
  // The tabs above do not use SelectedItem, those below need it. Without an item the layout has
  // changed, but no panel opens.
  if (!SelectedItem) return;
  if (tab == INVEN_DETAIL_POPUP) selectPopup->OpenPopupInfo(SelectedItem, eITEM_POPUP_TYPE::SELECT);
  if (tab == REINFORCE && SelectedItem->GetUniqueID() > 0) reinforcePanel->OpenPopup(SelectedItem);
  if (tab == COMBINE) combinePanel->OpenPopup(SelectedItem);
  if (tab == EQUIPGEM) equipGemPanel->OpenPopup(SelectedItem);
  if (tab == ENCHANT) panel_enchantItem->OpenPopup(SelectedItem);
  if (tab == TRANSCENDENCE) panel_transcendence->OpenPopup(SelectedItem);
}

void UI_CharManagement::ShowEnchantResult(ITEM_ENCHANT_RESULT result, bool isGuard, SharedItem before,
                                          SharedItem after) {
  ShowTap(CHAR_MANAGEMENT_TAB::ENCHANT_RESULT, true);
  // ShowTap stores CurTap even for a closed window, so both conditions are needed before the
  // panels are touched.
  if (!IsInventory || CurTap != CHAR_MANAGEMENT_TAB::ENCHANT_RESULT) return;
  panel_enchantItem->ShowSlotEffect();
  panel_enchantResult->OpenPopup(result, isGuard, before, after);
}

void UI_CharManagement::CloseEnchantResult() {
  if (panel_enchantResult) panel_enchantResult->ClosePopup();
}

void UI_CharManagement::ShowTranscendenceResult(int result, SharedItem item, SharedItem after,
                                                SharedItem used) {
  ShowTap(CHAR_MANAGEMENT_TAB::TRANSCENDENCE_RESULT, true);
  if (!IsInventory || CurTap != CHAR_MANAGEMENT_TAB::TRANSCENDENCE_RESULT) return;
  panel_transcendenceResult->OpenPopup(result, item, panel_transcendence->transcendenceType, after, used);
}

// Passes false, so the list of the bag is refreshed and not built anew. INVEN has no entry, so the
// back stack entry of the tab is removed too.
void UI_CharManagement::GotoInven() {
  ShowTap(CHAR_MANAGEMENT_TAB::INVEN, false);
}

// Returns to the popup from which the player opened the tab.
void UI_CharManagement::GotoItemInfoPopup() {
  using enum eITEM_POPUP_TYPE;
  // The state and the item are read before GotoInven, which closes the popups, so nothing that
  // happens there can change where the player returns to.
  const eITEM_POPUP_TYPE from = detailPopupState;
  const SharedItem item = from == COMPARE ? CompareSelectItem : SelectedItem;
  GotoInven();
  if (!item) return;
  // Only EQUIP reopens the popup of the equipped item. A comparison returns to the bag's item,
  // here CompareSelectItem. Without an item the player stays in the bag.
  from == EQUIP ? OpenEquipPopup(item, EQUIP) : OpenSelectPopup(item);
}

void UI_CharManagement::GotoCombine() {
  ShowTap(CHAR_MANAGEMENT_TAB::COMBINE, true);
}

// Goes one step back. EQUIPGEM is tested first, so it returns to the item's popup even for a
// guest. REINFORCE, for example, leads to the bag, but to the lobby if another screen has opened
// the window.
void UI_CharManagement::BackButton() {
  if (!IsInventory) return;
  category_selltab = ItemCategory::NONE;
  const bool isGuest = !UserInfo::instance().beforeSceneName.empty(); // another screen has opened this window
  if (CurTap == CHAR_MANAGEMENT_TAB::EQUIPGEM) {
    GotoItemInfoPopup();
  } else if (CurTap == CHAR_MANAGEMENT_TAB::INVEN || isGuest) {
    GotoLobby();
  } else {
    GotoInven();
  }
  UpdateNpcCard();
  RefreshRedDot(NoticeType::ITEM);
}

// Called by the back and close buttons. Also closes the item's popup, unlike BackButton, which the back key
// calls.
void UI_CharManagement::BackButtonClick() {
  // While the cost popup is open, a click closes only that popup. The tab changes with the next
  // click.
  if (upgradeCostItemPanel->isActivePanel) return CloseUpgradeCostItemPopup();
  CloseUpgradeCostItemPopup();
  CloseEtcItemPopup();
  // Removed before BackButton, which may reopen the item's popup. In the reverse order, an entry
  // opened for that popup would be lost.
  tabEntry.Remove();
  BackButton();
  // BackButton may have left the window or opened a popup, so the list is reset only if the bag is
  // really the current tab.
  if (IsInventory && CurTap == CHAR_MANAGEMENT_TAB::INVEN) invenPanel->ResetInventory(category_tab);
}
