// The player's mounts, and those that he could get.
#include "engine/base/log.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/vehicle_manager.h"
#include "world/travel/vehicle_window.h"
#include "world/world_hooks.h"

namespace {

const TableDataVehicleInfo* VehicleRow(std::int32_t id) {
  return TableManager::instance->tableDataVehicleInfo.GetData(id);
}

const TableDataVehicleStatus* LevelRow(std::int32_t id, int level) {
  return TableManager::instance->tableDataVehicleStatus.GetData(id, level);
}

void LogUpdateFail(std::string_view reason) {
  LogWarning("[VehicleManager : UpdateInfo] Update Fail. {}", reason);
}

} // namespace

// Joins a mount's fixed row with the numbers of one level. A null row gives a default VehicleInfo.
// If the level has no status row, the mount is still built, but with a moveSpeed of 0 and no
// bonuses. The idx starts as notOwned, and UpdateInfo overwrites it for mounts that the server
// lists.
VehicleInfo VehicleManager::CreateVehicleInfo(const TableDataVehicleInfo* row, int level, bool summon) {
  if (!row) return {};
  const auto* status = LevelRow(row->id, level);
  return {.id = row->id,
          .idx = VehicleInfo::notOwned,
          .groupId = row->groupID,
          .name = Text(row->name),
          .spriteName = row->spriteName,
          .prefabName = row->prefabName,
          .grade = row->grade,
          .level = level,
          .levelLimite = row->levelLimite,
          .summon = summon,
          .unlockLevel = row->unlockLevel,
          .unlockItemID = row->unlockItemID,
          .unlockItemCount = row->unlockItemCount,
          .boardingStatusRate = row->boardingStatusRate,
          .unloadStatusRate = row->unloadStatusRate,
          .upgradeItemID = row->upgradeItemID,
          .upgradeItemCount = row->upgradeItemCount,
          .nextGradeID = row->nextGradeID,
          .moveSpeed = status ? status->moveSpeed : 0,
          .lst_status = GetStatus(row->id, level)};
}

std::vector<VehicleStatusValue> VehicleManager::GetStatus(std::int32_t id, int level) {
  const auto* row = LevelRow(id, level);
  return row ? GetStatus(*row) : std::vector<VehicleStatusValue>();
}

std::vector<VehicleStatusValue> VehicleManager::GetStatus(const TableDataVehicleStatus& row) {
  std::vector<VehicleStatusValue> bonuses;
  // The two columns run in parallel: statusValue[i] belongs to statusID[i], so a row needs at
  // least as many values as IDs.
  for (std::size_t i = 0; i < row.statusID.size(); ++i)
    bonuses.push_back({row.statusID[i], static_cast<float>(row.statusValue[i])});
  return bonuses;
}

// Returns 0 if the table has no row for that level, just as GetLEvelUpCost does for the count.
std::int32_t VehicleManager::GetLevelUpCostID(std::int32_t id, int level) {
  const auto* row = LevelRow(id, level);
  return row ? row->levelupItemID : 0;
}

int VehicleManager::GetLEvelUpCost(std::int32_t id, int level) {
  const auto* row = LevelRow(id, level);
  return row ? row->levelupItemCount : 0;
}

// Enters one mount for each group, at level 1 and not summoned. The first ID of a group in table
// order wins, because try_emplace fails for the later ones. If 101 and 102 share a group, 101
// stands for it and 102 gets no entry until UpdateInfo brings it in.
void VehicleManager::SaveBaseData() {
  for (const auto id : TableManager::instance->tableDataVehicleInfo.GetIDList()) {
    const auto* row = VehicleRow(id);
    if (groups.try_emplace(row->groupID, id).second) vehicleInfos[id] = CreateVehicleInfo(row, 1, false);
  }
}

void VehicleManager::LearnMounts() {
  // The exchange sets the flag and tests its old value, so the request goes out once.
  // UpdateVehicleInfo sets the flag too, so nothing is asked once a list has arrived.
  if (std::exchange(hasAsked, true)) return;
  // Must be cleared before the answer arrives: UpdateVehicleInfo reads it to decide whether to
  // open the window, then sets it back to true for later lists.
  opensWindow = false;
  SendRequest(Request_VehiclInfo(WorldMap_CM_Protocol::CM_VEHICLE_INFO));
}

void VehicleManager::UpdateVehicleInfo(const Receive_VehicleInfo& owned) {
  Initialize();
  // Has to come before the loop. UpdateInfo replaces the entry that stands for a group, and
  // rejects a mount whose group isn't there yet.
  SaveBaseData();
  for (const CSPACKET_VEHICLE& vehicle : owned.lst_vehicleInfo) UpdateInfo(vehicle);
  hasAsked = true;
  if (std::exchange(opensWindow, true)) OpenVehicleWindow();
  RefreshRedDot(NoticeType::VEHICLE);
}

// Puts the received mount in the place of the one that stood for its group, so a group keeps a
// single entry. If 101 stands for the group and 102 arrives, 101 is erased, 102 is stored and the
// group points to 102. If the same ID arrives again, its entry is rebuilt with the new level.
void VehicleManager::UpdateInfo(const CSPACKET_VEHICLE& vehicle) {
  const auto* row = VehicleRow(vehicle.id);
  if (!row) return LogUpdateFail("Not Found TableInfo");
  const auto group = groups.find(row->groupID);
  if (group == groups.end()) return LogUpdateFail("Find Group");
  // The erase is also the last check. After it nothing returns early, so the group isn't left
  // without an entry.
  if (vehicleInfos.erase(group->second) == 0) return LogUpdateFail("No Matching ID");

  VehicleInfo& info = vehicleInfos[row->id] = CreateVehicleInfo(row, vehicle.level, true);
  info.idx = vehicle.dbIndex;
  info.isRide = vehicle.equip == 1;
  group->second = row->id;
}

void VehicleManager::UpdateItemInfo(const CSPACKET_VEHICLE& vehicle, bool itemIDChange) {
  // Must be read before UpdateInfo, which makes the group point to the new ID. When 101 becomes
  // 102, the window receives 101 as the former ID along with the info of 102.
  const std::int32_t formerID = GetVehicleIDToGroup(vehicle.id);
  UpdateInfo(vehicle);
  const VehicleInfo info = GetVehicleInfo(vehicle.id);
  if (info.id != 0 && VehicleWindow::instance)
    VehicleWindow::instance->UpdateItem(formerID, info, itemIDChange);
}

void VehicleManager::LevelUp(const CSPACKET_VEHICLE& vehicle) {
  // The window is told first, while vehicleInfos still holds the old level. UpdateItemInfo then
  // stores the new one.
  if (VehicleWindow::instance) VehicleWindow::instance->LevelUp(vehicle.id, vehicle.level);
  UpdateItemInfo(vehicle, false);
}

// The server names the mount by its index, which GetVehicleID turns into a table ID. An unknown
// index gives 0: the hero still receives that 0 and the list is still refreshed, but the window's
// Change is skipped.
void VehicleManager::Change(const Receive_Vehicle_Change& change) {
  const std::int32_t id = GetVehicleID(change.vehicleIndex);
  if (id == 0) LogWarning("Vehicle Id = 0");
  if (auto* hero = WorldHero()) hero->SetVehicleID(id);

  std::vector<VehicleInfo> all;
  for (auto& [key, info] : vehicleInfos) {
    // Written for every entry, so the mount ridden before loses its mark without having to be
    // looked up. The copy for the window is taken after this.
    info.isRide = key == id;
    all.push_back(info);
  }
  const auto window = VehicleWindow::instance;
  if (!window) return;
  window->UpdateAllItem(all);
  if (id > 0) window->Change();
}

VehicleInfo VehicleManager::GetVehicleInfo(std::int32_t id) const {
  const auto found = vehicleInfos.find(id);
  return found == vehicleInfos.end() ? VehicleInfo() : found->second;
}

// Searches entry by entry, since the map is keyed by table ID and not by the server's index.
// Returns 0 if no mount has that index.
std::int32_t VehicleManager::GetVehicleID(std::uint64_t index) const {
  for (const auto& [id, info] : vehicleInfos) {
    if (info.idx == index) return id;
  }
  return 0;
}

// Returns the ID that now stands for the group of this mount, which can differ from the argument:
// once 102 has replaced 101, asking for 101 gives 102.
std::int32_t VehicleManager::GetVehicleIDToGroup(std::int32_t id) const {
  const auto* row = VehicleRow(id);
  if (!row) return 0;
  if (const auto group = groups.find(row->groupID); group != groups.end()) return group->second;
  LogUpdateFail("Find Group");
  return 0;
}

int VehicleManager::GetVehicleCount() const {
  return static_cast<int>(
      std::ranges::count_if(vehicleInfos, [](const auto& entry) { return entry.second.summon; }));
}

// For a mount that isn't summoned, this asks whether it can be unlocked: the player's level and
// the item count must both suffice. For a summoned one, it asks whether the next level can be paid
// for.
bool VehicleManager::CanImprove(const VehicleInfo& info) {
  if (!GameItem::instance) return false;
  if (!info.summon)
    return UserInfo::instance().GetLevel() >= info.unlockLevel &&
           GameItem::instance->GetItemCount(ProductType::MaterialItem, info.unlockItemID) >=
               info.unlockItemCount;
  // The cost of the next level is in the row of the current level. At the limit, for example level
  // 10 of 10, the row stays null and the answer is false.
  const auto* row = info.level < info.levelLimite ? LevelRow(info.id, info.level) : nullptr;
  // At least one item is required even if the table's count is 0. Otherwise 0 >= 0 would report an
  // improvement to a player who has no such item.
  return row &&
         GameItem::instance->GetItemAmount_UniqueID(row->levelupItemID) >= std::max(row->levelupItemCount, 1);
}

bool VehicleManager::CanImproveAny() const {
  return std::ranges::any_of(vehicleInfos | std::views::values, CanImprove);
}

// Unlike CanImproveAny, this ignores mounts that could merely be unlocked.
bool VehicleManager::IsEnableLevelUp() const {
  return std::ranges::any_of(vehicleInfos | std::views::values,
                             [](const VehicleInfo& info) { return info.summon && CanImprove(info); });
}
