/*
 * Runs the window that lists the mounts, previews the chosen one and sends the requests to summon,
 * grow and ride it. A touched row sets selectVehicleID, which the buttons, the preview and the
 * handlers of answers read. Rows are found by their name, which is the mount's id as text, so both
 * must change together. The request buttons don't alter the mount's data here; the new values
 * arrive through UpdateAllItem, UpdateItem and LevelUp. While isShowMaxStatus is on, the panel
 * shows the highest grade instead of the real state.
 */
#include "features/mounts/ui_vehicle_manager.h"

#include "engine/animation/animator.h"
#include "engine/base/date.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/touch_area.h"
#include "features/limited_offers/limited_offers.h"
#include "features/limited_offers/ui_popup_store_listitem.h"
#include "features/shop/go_shop.h"
#include "features/shop/store_data.h"
#include "gear/hero/character_view_manager.h"
#include "net/ask_once.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/page.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/top_bar.h"
#include "world/hero/local_player.h"
#include "world/travel/quest_guide.h"
#include "world/travel/vehicle_manager.h"
#include "world/world_hooks.h"

COMPONENT(UI_VehicleManager);

using enum WorldMap_CM_Protocol;

namespace {

const PageOf<UI_VehicleManager> mountsPage(Page::Mounts,
                                           {.path = "Prefabs/OutGame/OutGame_Common/UI_Vehicle_CN",
                                            .disablesChat = true,
                                            .hidesJoystick = true},
                                           UI_VehicleManager::Ask);
const DefineHook mounts(OpenVehicleWindow, &UI_VehicleManager::Open);

constexpr double levelUpSeconds = 2.5;
constexpr std::int32_t shopCategoryCommand = 7, onVehicleLevelUp = 7, brownHorseHorn = 52004001;
constexpr std::int32_t mirasRemedy = 11101; // quest whose reward is the Brown Horse Horn

// Sends a request that costs something or changes the chosen mount. While it is pending, further taps don't
// send it again.
template <class Request>
void AskFor(WorldMap_CM_Protocol id, decltype(Request::vehicleIndex) vehicle) {
  Request request(id);
  request.vehicleIndex = vehicle;
  AskOnce(request, NoCallbacks());
}

} // namespace

void UI_VehicleManager::Describe(Kind<UI_VehicleManager>& kind) {
  using Self = UI_VehicleManager;
  kind.Widget("VehicleList/Grid", &Self::scrollViewParent);
  kind.Widget("VehicleList/spt_selectFrame", &Self::selectFrame);
  kind.Widget("Buttons/btn_Summon", &Self::summonButton);
  kind.Widget("Buttons/btn_LevelUp", &Self::levelUpButton);
  kind.Widget("Buttons/btn_Ride", &Self::rideButton);
  kind.Widget("Buttons/btn_ShowMaxStatus", &Self::showMaxStatusButton);
  kind.Widget("CharacterView", &Self::view);
  kind.Member("callableColor", &Self::callableColor);
  kind.Member("lockedColor", &Self::lockedColor);
  kind.Operation("OnClick_Summon", &Self::OnClick_Summon);
  kind.Operation("OnClick_LevelUp", &Self::OnClick_LevelUp);
  kind.Operation("OnClick_Ride", &Self::OnClick_Ride);
  kind.Operation("OnClick_ShowMaxStatus", &Self::OnClick_ShowMaxStatus);
  kind.Operation("OnClick_Helper", &Self::OnClick_Helper);
  kind.Operation("CloseVehicle", &Self::CloseVehicle);
}

void UI_VehicleManager::OnCreate() {
  // Sets the pointer of the base class and the one of this class together; Close clears both.
  VehicleWindow::instance = instance = *this;
  // Ids are collected in the order of the table, and GetMaxGradeVehicleInfo takes the last one, so
  // the rows of a group must stand from the lowest grade to the highest.
  for (const auto* row : TableManager::instance->tableDataVehicleInfo.GetDatas())
    vehicleGroups[row->groupID].push_back(row->id);
  // The buttons show how much material is held, so a change in the bag has to redraw them.
  OnChange(*this, Change::Bag, [this] { UpdateButtonState(CommonMethod::GetVehicleInfo(selectVehicleID)); });
}

void UI_VehicleManager::Ask() {
  if (const auto vehicles = VehicleManager::OfScene()) vehicles->OpenWindowWithList();
  AskOnce(Request_VehiclInfo(WorldMap_CM_Protocol::CM_VEHICLE_INFO), NoCallbacks());
}

void UI_VehicleManager::Open() {
  if (const auto window = mountsPage.Make()) window->Initialize();
}

// The rows must exist first: CreateItems also picks the first selectVehicleID, which the last call
// needs to find its row. With no rows, that call ends at its null check.
void UI_VehicleManager::Initialize() {
  CreateItems();
  backEntry.Open(UI_STATE::VEHICLE, {this, &UI_VehicleManager::Close});
  UpdateVehicleCount();
  OnClickVehicleItem(FindItem(selectVehicleID));
}

void UI_VehicleManager::Close() {
  // Cleared before the window is taken down, so nothing reaches it through these pointers from
  // here on.
  VehicleWindow::instance = instance = nullptr;
  view->CloseVehicleView();
  Object().Destroy();
}

// The list.

Ref<SceneObject> UI_VehicleManager::FindItem(std::int32_t id) const {
  return scrollViewParent->Find(std::to_string(id));
}

void UI_VehicleManager::CreateItems() {
  const auto pattern = LoadTemplate("Prefabs/OutGame/OutGame_Common/VehicleItem");
  if (!pattern) return;
  for (const auto* row : TableManager::instance->tableDataVehicleInfo.GetDatas()) {
    const VehicleInfo info = CommonMethod::GetVehicleInfo(row->id);
    // An info with id 0 means there is no mount to show for this row of the table, so it gets no
    // item, just like a row that is switched off.
    if (row->switchOnOff == 0 || info.id == 0) continue;
    SceneObject& item = *pattern->CopyUnder(scrollViewParent, SceneObject::Place::Zero);
    // FindItem looks for this name, and the touch handlers turn it back into the id, so it has to
    // be a plain number.
    item.name = std::to_string(info.id);
    UpdateVehicleItem(item, info);
    RegisterEvent(item);
    if (selectVehicleID == 0) selectVehicleID = info.id;
  }
  scrollViewParent->Get<GridLayout>()->Reposition();
}

void UI_VehicleManager::RegisterEvent(SceneObject& item) {
  // Captures the row and not its id, because UpdateItem can rename the row. OnClickVehicleSlot
  // then reads the name at the moment of the touch.
  item.Get<TouchArea>()->click.Add(*this, [this, row = Ref<SceneObject>(item)] { OnClickVehicleSlot(*row); });
}

void UI_VehicleManager::OnClickVehicleSlot(SceneObject& item) {
  selectVehicleID = std::stoi(item.name);
  // The preview stays on while the player moves through the list. True makes it redraw the buttons
  // and the frame too, since another mount is chosen now.
  isShowMaxStatus ? UpdateMaxStatus(true) : OnClickVehicleItem(item);
}

void UI_VehicleManager::OnClickVehicleItem(Ref<SceneObject> item) {
  if (!item) return;
  selectVehicleID = std::stoi(item->name);
  const VehicleInfo info = CommonMethod::GetVehicleInfo(selectVehicleID);
  if (info.id == 0) return;
  UpdateVehicleStatus(info);
  // Hides the added values that a preview may have left beside the bonuses.
  SetCompareStatus(false, info, info);
  UpdateButtonState(info);
  UpdateSelectFrame(item->Position());
  ShowModel(info);
}

void UI_VehicleManager::ShowModel(const VehicleInfo& info) {
  view->CloseVehicleView();
  view->OpenVehicleVeiw(info);
  SetVehicleModel("select");
}

void UI_VehicleManager::SetVehicleModel(std::string_view stateName) {
  const auto model = view->GetCurrentModel();
  // Without a model, or with one that has no Animator, nothing is played.
  if (const auto animator = model ? model->Get<Animator>() : nullptr) animator->Play(stateName);
}

// Returns the highest grade of the mount's group, for the preview.

const TableDataVehicleInfo* UI_VehicleManager::GetMaxGradeVehicleInfo(std::int32_t id) const {
  // The integer division clears the last three digits, so 12034 becomes 12000. The result must
  // equal the groupID under which OnCreate filed the mount.
  const auto group = vehicleGroups.find(id / 1000 * 1000);
  if (group == vehicleGroups.end()) return nullptr;
  return TableManager::instance->tableDataVehicleInfo.GetData(group->second.back());
}

void UI_VehicleManager::OnClick_ShowMaxStatus() {
  isShowMaxStatus = !isShowMaxStatus;
  UpdateLabel(showMaxStatusButton->Object().Find("lbl_Text"),
              Text(isShowMaxStatus ? "IDS_Ingame_Btn_ToLobby" : "IDS_Vehicle_Display_MaxGrade"));
  isShowMaxStatus ? UpdateMaxStatus(false) : OnClickVehicleItem(FindItem(selectVehicleID));
}

// Pass true when another row was touched. When only the preview is switched on, the selection
// stays, and so do the frame and the buttons.
void UI_VehicleManager::UpdateMaxStatus(bool isChangeButtonState) {
  const auto item = FindItem(selectVehicleID);
  const auto* highest = GetMaxGradeVehicleInfo(selectVehicleID);
  if (!item || !highest) return;
  const VehicleInfo current = CommonMethod::GetVehicleInfo(selectVehicleID);
  // The preview stands at the last level of the highest grade, but keeps whether the player has
  // summoned the mount.
  const VehicleInfo preview =
      VehicleManager::CreateVehicleInfo(highest, highest->levelLimite, current.summon);
  UpdateVehicleStatus(preview);
  SetCompareStatus(true, current, preview);
  if (isChangeButtonState) {
    // The buttons act on the mount as it is, so they get its current state and not the preview.
    UpdateButtonState(current);
    UpdateSelectFrame(item->Position());
  }
  ShowModel(preview);
}

// Requests.

void UI_VehicleManager::OnClick_Summon() {
  const auto* row = TableManager::instance->tableDataVehicleInfo.GetData(selectVehicleID);
  if (!row) return;
  if (Held(row->unlockItemID) < row->unlockItemCount) {
    // The horn is also a quest reward, so until that quest is completed the question has a text of
    // its own. The store is offered in both cases.
    const bool comes = row->unlockItemID == brownHorseHorn && QuestGuide::instance &&
                       !QuestGuide::instance->IsCompleteQuest(mirasRemedy);
    return OfferStore(comes ? "IDS_Vehicle_HornComes" : "IDS_Enchant_WanningMsg_02", row->unlockItemID,
                      "IDS_System_Button_Cancel", "IDS_Shop_Move_Button_01");
  }
  // This request carries the id from the table, while those for growing and riding carry info.idx.
  AskFor<Request_Vehicle_Summon>(CM_VEHICLE_SUMMON, selectVehicleID);
  // The call is a toggle, so it may run only while the preview is on; it brings the real values
  // back.
  if (isShowMaxStatus) OnClick_ShowMaxStatus();
}

void UI_VehicleManager::OnClick_LevelUp() {
  const VehicleInfo info = CommonMethod::GetVehicleInfo(selectVehicleID);
  if (info.id == 0) return;
  const Cost cost = GetLevelUpCost(info);
  if (cost.material == 0) return;
  if (Held(cost.material) < cost.amount)
    return OfferStore("IDS_Notice_growth_shortage", cost.material, "SysMsg_No", "SysMsg_Yes");

  // One button serves two requests: at level 9 of 10 it asks for the next level, at 10 of 10 for
  // the next grade. GetLevelUpCost divides the cases by the same comparison, so the material
  // checked above belongs to the request sent here. Change both together.
  if (info.level < info.levelLimite) {
    AskFor<Request_Vehicle_LevelUp>(CM_VEHICLE_LEVELUP, info.idx);
  } else {
    AskFor<Request_Vehicle_Upgrade>(CM_VEHICLE_UPGRADE, info.idx);
  }
  if (isShowMaxStatus) OnClick_ShowMaxStatus();
}

// Chooses the mount for riding. If it is chosen already, the same request puts it away.
void UI_VehicleManager::OnClick_Ride() {
  const VehicleInfo info = CommonMethod::GetVehicleInfo(selectVehicleID);
  if (info.id != 0) AskFor<Request_Vehicle_Change>(CM_VEHICLE_CHANGE, info.idx);
}

void UI_VehicleManager::OnClick_Helper() {
  CommonMethod::CallHelper(HelperType::VEHICLE);
}

void UI_VehicleManager::OfferStore(std::string_view question, std::int32_t material, std::string_view no,
                                   std::string_view yes) {
  namespace CM = CommonMethod;
  CM::CreateEventOpenTitlePopup_TwoBtn(
      {.title = Text("IDS_System_Chat_Notice_001"),
       .text = Text(question, GameItem::GetItemName(ProductType::MaterialItem, material)),
       .yes = Text(yes),
       .no = Text(no),
       .onYes = [material] {
         // The category comes from the command's number, or from showshopcategory if there is
         // none. The material is captured by value because the answer comes after OfferStore has
         // returned.
         OpenShopAt(CommandNumber(shopCategoryCommand).value_or(CommonMethod::showshopcategory), material);
       }});
}

// Answers.

void UI_VehicleManager::UpdateAllItem(std::span<const VehicleInfo> vehicles) {
  for (const VehicleInfo& info : vehicles) {
    const auto item = FindItem(info.id);
    if (!item) continue;
    UpdateVehicleItem(*item, info);
    // Only the chosen mount touches the panel and the buttons. During a preview the bonuses keep
    // showing the highest grade, but the buttons still follow the real state.
    if (info.id != selectVehicleID) continue;
    if (!isShowMaxStatus) UpdateVehicleStatus(info);
    UpdateButtonState(info);
  }
}

void UI_VehicleManager::UpdateItem(std::int32_t itemID, const VehicleInfo& info, bool itemNameChange) {
  const auto item = FindItem(itemID);
  if (!item) return;
  // itemID is the name the row has had so far. If a mount goes from 1001 to 1002, the row must be
  // renamed before the last line looks for 1002; that line then also moves the selection to the
  // new id.
  if (itemNameChange) item->name = std::to_string(info.id);
  UpdateVehicleItem(*item, info);
  UpdateVehicleCount();
  OnClickVehicleItem(FindItem(info.id));
}

void UI_VehicleManager::LevelUp(std::int32_t id, int newLevel) {
  const auto pattern = LoadTemplate("Prefabs/OutGame/OutGame_Common/Panel_Vehicle_LevelUp");
  if (!pattern) return;
  // Removes the panel of an earlier level-up, so that two of them don't lie on top of each other.
  OnClickLevelUpPanel();
  levelupPanel = pattern->CopyUnder(Object(), SceneObject::Place::Zero);
  SetLevelUpValues(*levelupPanel, id, newLevel);
  levelupPanel->GetBelow<TouchArea>()->click.Add(*this, [this] { OnClickLevelUpPanel(); });
  InitVehicleItem(VehicleManager::GetGroupID(id));
  // Without this the earlier timer would close the new panel too soon: after a second level-up 2
  // seconds later, it would be gone in half a second.
  levelUpTimer.Stop();
  levelUpTimer = StartRoutine(CloseLevelUpPanelSoon());
}

Routine UI_VehicleManager::CloseLevelUpPanelSoon() {
  co_await Seconds(levelUpSeconds);
  OnClickLevelUpPanel();
}

void UI_VehicleManager::OnClickLevelUpPanel() {
  // The touch, the timer and the next level-up all come here, so there may be no panel left to
  // destroy.
  if (levelupPanel) levelupPanel->Destroy();
}

void UI_VehicleManager::InitVehicleItem(std::int32_t groupId) {
  for (const auto* offer : TableManager::instance->tableDataEventMissionLimitShop.GetDatas()) {
    // The offer must be meant for level-ups and for exactly this group of mounts.
    if (offer->conditionType != onVehicleLevelUp || offer->conditionIdx != groupId) continue;
    if (UI_PopupStoreListitem::isBuyFinish(offer->group_id) || HasOfferStarted(*offer)) continue;
    // The first offer that fits and is neither bought nor started ends the search, even if the
    // store doesn't sell it. So one level-up starts at most one offer.
    if (StoreData::Sells(limitedPackages, offer->ShopId)) StartOffer(*offer);
    return;
  }
}
