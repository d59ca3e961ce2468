// The windows of the mounts.
#include "core/global_util.h"
#include "net/send_request.h"
#include "player/items/game_item.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/support_manager.h"
#include "ui/rewards/ui_common_item_info.h"
#include "world/travel/vehicle_manager.h"
#include "world/windows/ui_vehicle_manager.h"

namespace {

// OpenWindow and CloseWindow get the same description, so that closing refers to the very window
// that was opened.
constexpr HubWindow vehicleWindow{
    .path = "Prefabs/OutGame/OutGame_Common/UI_Vehicle_CN", .stopsChat = true, .hidesJoystick = true};

} // namespace

// Only asks the server. The window itself is opened by OpenVehicleUI.
void SupportManager::OpenVehicle() {
  SendRequest(Request_VehiclInfo(WorldMap_CM_Protocol::CM_VEHICLE_INFO));
}

void SupportManager::OpenVehicleUI() {
  if (UI_VehicleManager::instance) return; // two taps bring two answers
  if (const auto window = OpenWindow(vehicleWindow)) window->Get<UI_VehicleManager>()->Initialize();
}

void SupportManager::CloseVehicle() {
  CloseWindow(vehicleWindow);
}

// Doesn't depend on the window of the mounts. If the template can't be loaded, CreateWindow
// returns null and nothing is shown.
void SupportManager::OpenVehicleInfo(std::int32_t id) {
  if (const auto window = CreateWindow("Prefabs/OutGame/OutGame_Common/UI_CommonItemInfo"))
    window->Get<UI_CommonItemInfo>()->init(id);
}

// One reason is enough: a summon item among the player's items, or a mount that can gain a level.
// A manager that doesn't exist yet counts as no reason.
bool SupportManager::IsShowDirtyMarkVehicle() const {
  if (GameItem::instance && !GameItem::instance->GetFindItems_Kind(ItemKind::SUMMON_ITEM, false).empty())
    return true;
  const auto vehicles = GlobalUtil::GetVehicleManager();
  return vehicles && vehicles->IsEnableLevelUp();
}
