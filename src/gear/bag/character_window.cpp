// Building, opening and closing the character window.
#include "combat/fight_field.h"
#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/camera.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/bag/ui_mini_status.h"
#include "gear/bag/ui_panel_buy_inven_bag.h"
#include "gear/bag/ui_panel_sell_item.h"
#include "gear/bag/ui_popup_sort_info.h"
#include "gear/hero/ui_panel_status_info.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/items/ui_view_power.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "gear/upgrade/ui_panel_combine.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "gear/upgrade/ui_panel_enchant_result.h"
#include "gear/upgrade/ui_panel_equip_gem.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "gear/upgrade/ui_panel_transcendence_result.h"
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"
#include "gear/upgrade/ui_popup_upgrade_cost_item.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/stage_popups.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_character_rotate.h"
#include "ui/widgets/ui_utility.h"

// Creates the character window from templates when it is first opened, and afterwards only shows
// and hides it. Open checks whether the window may appear, ObjectSetting builds stage, tree and
// panels in that order, and OpenInventory fills them for the leading hero. GotoLobby reverses
// OpenInventory but keeps the panels for the next time. Two flags carry the state: isBound says
// that the parts exist, and IsInventory says that the window is open. The listeners and refresh
// methods rely on IsInventory before they touch the panels.
COMPONENT(UI_CharManagement);

using CharWindow = UI_CharManagement;

namespace {

// The lambda opens the window with the default tab and sorting of Open.
const PageRow page(Page::Bag, {.disablesChat = true}, [] { CharWindow::Open(); });

constexpr int duelCategory = 9; // tab of the shop to which the button for duel coins leads

// The result is false in every case, so a caller can log and fail in one expression, as in `part
// || Fail(...)`.
bool Fail(std::string_view step) {
  LogMgr::LogError(LogEnum::Default, "UI_CharManagement - Initialize - InventoryObjSetting - {}", step);
  return false;
}

// Finds the child at that path and stores it in `part`. Returns false and logs an error if it's missing.
template <class Part>
bool Take(Ref<Part>& part, const SceneObject& top, std::string_view path) {
  // A SceneObject is the node at the path itself; any other type is a widget that has to be looked
  // up there.
  if constexpr (std::same_as<Part, SceneObject>) {
    part = top.Find(path);
  } else {
    part = FindWidget<Part>(top, path);
  }
  // Only the last step of the path is logged: "Panel_TopMenu/BackGroup/Btn_Back" gives "Btn_Back
  // is null". Without a slash, rfind returns npos, and npos + 1 wraps to 0, so "Cover" is logged
  // whole.
  return part || Fail(fmt::format("{} is null", path.substr(path.rfind('/') + 1)));
}

// Creates a panel from its own template. In some editions, the template's name ends with `edition`.
template <class Panel>
bool AddPanel(Ref<Panel>& panel, Ref<SceneObject> parent, std::string_view name,
              std::string_view edition = {}) {
  // The suffix is appended as it is, so an underscore must be part of it: "Panel_CharEquip" with
  // "KW" becomes "Panel_CharEquipKW", but with "_CN" it becomes "Panel_CharEquip_CN".
  const auto pattern = LoadTemplate(fmt::format("Prefabs/OutGame/CharacterManagement/{}{}", name, edition));
  if (!pattern) return Fail(fmt::format("{} Load Error", name));
  // If the component is missing, the copy stays in the tree. It goes away with uiBody when
  // ObjectSetting starts its next attempt.
  panel = pattern->CopyUnder(parent, SceneObject::Place::Zero)->Get<Panel>();
  return panel || Fail(fmt::format("{} - {} Component is null", name, TypeName(typeid(Panel))));
}

} // namespace

void UI_CharManagement::Describe(Kind<CharWindow>& kind) {
  kind.Operation("AllBackButton", &CharWindow::AllBackButton);
  kind.Operation("PlayTween", &CharWindow::PlayTween);
}

// Releases the figure and the light, because the window may be destroyed and created again while it is open.
void UI_CharManagement::OnDestroy() {
  ReleaseModel();
  light.reset();
}

// Only the instance and the sort data are prepared here. The widgets don't exist until the first
// successful ObjectSetting.
void UI_CharManagement::OnCreate() {
  instance = *this;
  InitInvenSortData();
}

void UI_CharManagement::Open(ItemCategory tab, ItemSortType sort) {
  // While the window is open, a second call is ignored together with its tab and sorting.
  if (!instance || instance->IsInventory) return;
  if (WorldMap_PacketManager::instance && FightField::InDungeon()) return;
  if (instance->ObjectSetting()) instance->OpenInventory(tab, sort);
}

// Returns at once after the first success, so the tree is built and the listeners are added only
// once. After a failure, isBound stays false and the next opening tries everything again.
bool UI_CharManagement::ObjectSetting() {
  if (isBound) return true;
  // Remove what a failed attempt to create the window has left.
  for (const Ref<SceneObject>& half : {character, uiBody}) {
    if (half) half->Destroy();
  }
  // The order matters: BindPanels hangs its panels below uiBody and managementGroup, which
  // BindTree provides. The chain stops at the first step that fails.
  isBound = BindStage() && BindTree() && BindPanels();
  // The listeners are added only after a complete build, because some of them use equipPanel
  // without a check, and failed attempts would otherwise add them repeatedly.
  if (isBound) FollowChanges();
  SetShown(uiBody, false);
  SetShown(character, false);
  if (!isBound)
    LogMgr::LogError(LogEnum::Default, "UI_CharManagement - Initialize - InventoryObjSetting Fail");
  return isBound;
}

// Updates the open window when the player's data changes. Changes may also come while it is closed.
void UI_CharManagement::FollowChanges() {
  // RefreshInventory checks for itself whether the window is open. The next listener has to check
  // first, or its sound would also play while the window is closed.
  OnChange(*this, Change::Bag, [this] { RefreshInventory(); });
  OnChange(*this, Change::QuickSlots, [this] {
    if (!IsInventory) return;
    SoundManager::Play(SoundDefine::FX::EQUIPITEM);
    RefreshInventory();
  });
  OnChange(*this, Change::Gains, [this] {
    if (IsInventory && equipPanel) equipPanel->SetNewMark();
  });
  OnChange(*this, Change::Level, [this] {
    if (!IsInventory) return;
    UpdateMiniStat();
    equipPanel->ShowHero();
  });
  // The popup compares the old and the new power, so UserInfo must still hold the previous value
  // in OldTotalPower when this change is announced.
  OnChange(*this, Change::Power, [this] {
    if (!IsInventory) return;
    UserInfo& user = UserInfo::instance();
    UpdateInvenCharacterTotalPower(user.GetTotalPower(true));
    OpenPopup_ViewPower(user.OldTotalPower, user.GetTotalPower(true));
  });
}

bool UI_CharManagement::BindStage() {
  const auto stage = LoadTemplate("Prefabs/OutGame/Inventory/InventoryCharacter");
  if (!stage) return Fail("InventoryCharacter Load Error");
  character = stage->CopyUnder(Object());
  return Take(charCamera, *character, "CharacterCamera");
}

bool UI_CharManagement::BindTree() {
  const auto tree = LoadTemplate(
      fmt::format("Prefabs/OutGame/Inventory/UI CharacterManagement_{}", IsKwEdition() ? "KW" : "CN"));
  if (!tree) return Fail("UI CharacterManagement Load Error");
  uiBody = tree->CopyUnder(Object());
  OpenAs(Page::Bag, *uiBody);
  const SceneObject& body = *uiBody;
  // These four are needed just to attach the handlers below, so they aren't kept as members.
  Ref<Button> back, closeAll, duelCoins;
  Ref<TouchArea> cover;
  // The search ends at the first missing part, so the log names only that one. Outside the KW
  // edition groupTicket stays null, and TopInfoSetting then does nothing.
  const bool hasAll =
      Take(cover, body, "Cover") && Take(miniStatPanel, body, "Anchor_Center/Panel_MiniStatus") &&
      Take(miniStat, body, "Anchor_Center/Panel_MiniStatus/Group_MiniStat") &&
      Take(powerPanel, body, "Anchor_Center/Panel_MiniStatus/Group_MiniStat/Stat_Power/Panel_ViewPower") &&
      Take(statusPanel, body, "Anchor_Center/Panel_Status") &&
      Take(bgDimmed, body, "Anchor_Center/Bg_Change") &&
      Take(managementGroup, body, "Anchor_Center/ManagementGroup") && Take(topBar, body, "Panel_TopMenu") &&
      Take(back, body, "Panel_TopMenu/BackGroup/Btn_Back") &&
      Take(closeAll, body, "Panel_TopMenu/BackGroup/Btn_CloseAll") &&
      Take(duelCoins, body, "Panel_TopMenu/InfoGroup/Group_PKPoint") &&
      (!IsKwEdition() || Take(groupTicket, body, "Panel_TopMenu/InfoGroup/Group_Ticket"));
  if (!hasAll) return false;
  // The model is looked up at each press and not captured, because InitCharacter replaces it.
  cover->press.Add(*this, [this] {
    if (const auto turning = curCharModel ? curCharModel->Get<UI_CharacterRotate>() : nullptr)
      turning->OnPointerDown();
  });
  back->click.Add(*this, [this] { BackButtonClick(); });
  closeAll->click.Add(*this, [this] { AllBackButton(); });
  duelCoins->click.Add(*this, [] { OpenShopAt(duelCategory); });
  return true;
}

// Creates the panels in their drawing order: later ones lie on top.
bool UI_CharManagement::BindPanels() {
  // This needs no check: BindTree has already found several children below the same node.
  const Ref<SceneObject> center = uiBody->Find("Anchor_Center");
  const bool isKw = IsKwEdition();
  // Some templates have a variant for the KW edition only: "Panel_Enchant" becomes
  // "Panel_Enchant_KW" there and keeps its plain name elsewhere.
  const std::string_view kwOnly = isKw ? "_KW" : "";
  Ref<Button> status;
  // The operands run from left to right, which keeps the drawing order and lets Take search
  // equipPanel right after it was created. The bag's panel goes below managementGroup, so it
  // slides in with that group.
  const bool hasAll = AddPanel(equipPanel, center, "Panel_CharEquip", isKw ? "KW" : "_CN") &&
                      Take(status, equipPanel->Object(), "Btn_Status") &&
                      AddPanel(invenPanel, managementGroup, "Panel_Inven", isKw ? "_KW" : "_CN") &&
                      AddPanel(reinforcePanel, center, "Panel_Reinforce", "_CN") &&
                      AddPanel(combinePanel, center, "Panel_Combine") &&
                      AddPanel(equipGemPanel, center, "Panel_EquipGem", "_CN") &&
                      AddPanel(upgradeCostItemPanel, center, "Panel_Materials") &&
                      AddPanel(upgradeCostItemPopup, center, "Panel_UpgradeCostItem", kwOnly) &&
                      AddPanel(buyInvenPopup, center, "Panel_BuyInvenBag") &&
                      AddPanel(panel_itemChangeOption, center, "Panel_ChangeOption") &&
                      AddPanel(panel_SellItem, center, "Panel_SellItem") &&
                      AddPanel(panel_enchantItem, center, "Panel_Enchant", kwOnly) &&
                      AddPanel(panel_enchantResult, center, "Panel_Enchant_Result") &&
                      AddPanel(panel_transcendence, center, "Panel_Transcendence") &&
                      AddPanel(panel_transcendenceResult, center, "Panel_Transcendence_Result") &&
                      AddPanel(etcItemPopup, center, "Panel_EtcItemPopup") &&
                      AddPanel(sortInfoPopup, center, "Panel_SortInfo") &&
                      AddPopups(center, isKw ? "_KW" : "CN");
  if (hasAll) status->click.Add(*this, [this] { OnClick_StatusInfo(); });
  return hasAll;
}

// One template holds both popups, so AddPanel, which takes a single component from the top of a
// copy, can't be used. BindPanels calls this last, so that the popups cover the other panels.
bool UI_CharManagement::AddPopups(Ref<SceneObject> center, std::string_view edition) {
  const auto pair =
      LoadTemplate(fmt::format("Prefabs/OutGame/CharacterManagement/Panel_ItemPopup{}", edition));
  if (!pair) return Fail("Panel_ItemPopup Load Error");
  const SceneObject& popups = *pair->CopyUnder(center, SceneObject::Place::Zero);
  if (!Take(selectPopup, popups, "Popup_ItemInfo_Select") ||
      !Take(equipPopup, popups, "Popup_ItemInfo_Equip"))
    return false;
  for (const auto& popup : {selectPopup, equipPopup}) {
    Ref<Button> close;
    if (!Take(close, popup->Object(), "Group_ItemInfo/Frame/Btn_Close")) return false;
    // Closing a popup takes the same path as the back button in the top bar.
    close->click.Add(*this, [this] { BackButtonClick(); });
  }
  return true;
}

// May only be called after ObjectSetting has succeeded, because the parts are used here without
// checks.
void UI_CharManagement::OpenInventory(ItemCategory tab, ItemSortType sort) {
  if (IsLessonRunning()) tab = ItemCategory::ARMS;
  // This must come before RefreshStats, which returns at once while the flag is false.
  IsInventory = true;
  light.emplace();
  CommonMethod::CreateEventCloseNotice();
  CommonMethod::CreateEventClosePopupAreaName();
  if (GameOption::instance) charCamera->highRange = GameOption::instance->isHDR;
  // These hidden slots are made anew for each opening, and GotoLobby destroys them.
  itemCloneBig = MakeClone(ItemSlotSize::Big);
  itemCloneSmall = MakeClone(ItemSlotSize::Small);
  uiBody->SetActive(true);
  character->SetActive(true);

  // NONE keeps the tab of the last visit.
  if (tab != ItemCategory::NONE) category_tab = tab;
  initSortType = sort;
  sendType = eINVEN_PACKET_SEND_TYPE::NONE;
  // The hero and the set are stored before the figure and the panels are filled: InitCharacter
  // depends on curCharId, and RefreshStats reads both.
  curCharId = UserInfo::instance().Account().LeaderCharater;
  select_quick_equip = UserInfo::instance().GetQuickEquipSlotIndex();
  InitCharacter(curCharId);
  equipPanel->InitSlotData();
  windowEntry.Open(UI_STATE::INVEN, {this, &CharWindow::BackButton});
  ShowTap(CHAR_MANAGEMENT_TAB::INVEN, true);
  RefreshStats();
  TopInfoSetting();
  StartRoutine(PlayTween());
}

// Returns null if the slot can't be created; otherwise a hidden slot below the window's own
// object.
Ref<SceneObject> UI_CharManagement::MakeClone(ItemSlotSize size) {
  const auto slot = UI_ItemObjectSlot::MakeUnder(Object(), size);
  if (!slot) return {};
  slot->Object().SetActive(false);
  return slot->Object();
}

Ref<SceneObject> UI_CharManagement::GetItemSlot(ItemSlotSize size) const {
  return size == ItemSlotSize::Big ? itemCloneBig : itemCloneSmall;
}

// Does nothing if the window is already closed, so several ways of leaving may call it.
void UI_CharManagement::GotoLobby() {
  if (!IsInventory) return;
  UserInfo::instance().beforeSceneName.clear();
  // The count has to be cleared before the next line may switch the tab, or it would be cleared
  // for a tab that the player wasn't looking at.
  GameItem::instance->ClearNewItemCount(category_tab);
  // A costume tab isn't remembered. The next opening with NONE then starts at the tab used before
  // it.
  if (GameItem::IsCostumeCategory(category_tab)) category_tab = equipPanel->beforeInvenTab;
  CloseHostedPopups();
  ClearMultiSelectItem();
  Layout(CHAR_MANAGEMENT_TAB::INVEN);
  invenPanel->ClearInven();
  // From here on, the refresh methods and most listeners ignore changes until the next opening.
  IsInventory = false;
  SelectedItem = SelectEquipItem = CompareSelectItem = nullptr;

  ReleaseModel();
  for (const Ref<SceneObject>& clone : {itemCloneBig, itemCloneSmall}) {
    if (clone) clone->Destroy();
  }
  uiBody->SetActive(false);
  character->SetActive(false);
  for (BackEntry* entry : {&tabEntry, &windowEntry}) entry->Remove();
  light.reset();
  if (UI_MainCategory::instance) UI_MainCategory::instance->Exit_MainCategory(false);
}

void UI_CharManagement::AllBackButton() {
  GotoLobby();
}

// Shows the number of tickets. The top bar updates the currencies itself.
void UI_CharManagement::TopInfoSetting() {
  // Without the ticket group or the system variable there is nothing to show, and the top bar
  // keeps its other contents.
  const auto ticket = FindSystemVariable(VariableId::topBarTicket);
  if (!groupTicket || !ticket) return;
  CommonMethod::SetSprite(FindWidget<Sprite>(*groupTicket, "Icon_Ticket"),
                          GameItem::GetIconSpritePath(GameItem::GetItemType_ProductType(*ticket), *ticket));
  if (const auto count = FindWidget<Label>(*groupTicket, "LB_Ticket")) ShowHeld(*count, *ticket);
}
