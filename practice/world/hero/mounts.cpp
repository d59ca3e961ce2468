// A hero's mounts: summoning, feeding, upgrading and choosing them. Riding is in looks.cpp.
#include "practice/world/hero/mounts.h"

#include "practice/field/buffs.h"
#include "practice/field/zone.h"
#include "practice/player/tables.h"
#include "practice/world/bots/companions.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/hero/looks.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "practice/world_service.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/status_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataVehicleInfo> vehicleTable("Kestrix/BaseInfo_Vehicle");
const TwoKeyTable<TableDataVehicleStatus> levelTable("Kestrix/LevelUpInfo_Vehicle");

// A hero's mounts by group. He can have one mount of each group.
struct Stable : std::map<std::uint64_t, CSPACKET_VEHICLE> {
  static constexpr std::string_view savedAs = "stable";
  void Layout(StateCodec& io) {
    io(static_cast<map&>(*this));
    // Drops mounts whose id has no row in the table. Feed, AddMounts and MountLevels look up the
    // row of each mount without testing for it.
    std::erase_if(*this, [](const auto& mount) { return !vehicleTable->GetData(mount.second.id); });
    // Lowers a level that has no row to the next one that has. If the rows of a mount end at level
    // 25, a level of 30 becomes 25. Level 1 is kept without a test.
    for (auto& [group, mount] : *this) {
      while (mount.level > 1 && !levelTable->GetData(mount.id, mount.level)) --mount.level;
    }
  }
};

// The mount's dbIndex is its group, not its id. It therefore stays the same when an upgrade
// changes the id, and equals the mount's key in the stable.
CSPACKET_VEHICLE Foal(const TableDataVehicleInfo& row) {
  return {.dbIndex = static_cast<std::uint64_t>(row.groupID),
          .id = static_cast<std::uint32_t>(row.id),
          .level = 1};
}

// Returns the hero's mounts, including the one that he had from the start. Marks the chosen one.
Stable& StableOf(Hero& hero) {
  Stable& stable = hero.Of<Stable>();
  const auto* chosen = vehicleTable->GetData(hero.mount);
  // Adds the chosen mount only if its group is still empty, so a mount that has grown is not
  // replaced by a new one.
  if (chosen) stable.try_emplace(chosen->groupID, Foal(*chosen));
  // An id without a row counts as no chosen mount from here on.
  if (!chosen) hero.mount = 0;
  // The marks are set again at each call, so hero.mount alone decides which mount is chosen. Code
  // that changes hero.mount needn't touch them.
  for (auto& [group, mount] : stable) mount.equip = mount.id == hero.mount;
  return stable;
}

// Returns null if the hero has no mount of this group. The pointer leads into the stable itself,
// so changes through it last, and adding other mounts to the map doesn't invalidate it.
CSPACKET_VEHICLE* Owned(WorldClient& client, std::uint64_t index) {
  Stable& stable = StableOf(client.player->Leader());
  const auto found = stable.find(index);
  return found == stable.end() ? nullptr : &found->second;
}

// The hero must own the mount, because the result of Owned is used without a test. Looking it up
// again also renews its mark, so the client gets the state after the change.
template <class Answer>
void SendMount(WorldService& world, WorldClient& client, WorldMap_SM_Protocol id, std::uint64_t index) {
  Answer answer(id);
  answer.vehicleInfo = *Owned(client, index);
  world.Send(client, answer);
}

void ListMounts(WorldService& world, WorldClient& client, const Request_VehiclInfo&) {
  Receive_VehicleInfo list(SM_VEHICLE_INFO);
  for (const auto& [group, mount] : StableOf(client.player->Leader())) list.lst_vehicleInfo.push_back(mount);
  world.Send(client, list);
}

void Summon(WorldService& world, WorldClient& client, Place&, const Request_Vehicle_Summon& request) {
  Hero& hero = client.player->Leader();
  // Here, vehicleIndex is the id of a table row. In the requests to feed, upgrade and choose, it
  // is the mount's group.
  const auto* row = vehicleTable->GetData(request.vehicleIndex);
  // Only the lowest grade can be summoned, and only one mount of each group. Higher grades come
  // from Upgrade.
  if (!row || row->grade != 1 || Owned(client, row->groupID))
    return world.Refuse(client, request, Refusal::NotNow);
  if (hero.Level() < row->unlockLevel) return world.Refuse(client, request, Refusal::LevelTooLow);
  if (!Trade(world, client, request, {.price = {ItemAmount(row->unlockItemID, row->unlockItemCount)}}))
    return;
  Stable& stable = StableOf(hero);
  // Must come before the new mount is added, while the stable can still be empty. The first mount
  // is chosen at once; later ones leave the choice alone.
  if (stable.empty()) hero.mount = row->id;
  stable[row->groupID] = Foal(*row);
  SendMount<Receive_Vehicle_Summon>(world, client, SM_VEHICLE_SUMMON, row->groupID);
  SendStrength(world, client);
  CountFor(world, *client.player, eQuestIdTutorial::SUMMON_VEHICLE_HORSE);
}

void Feed(WorldService& world, WorldClient& client, Place&, const Request_Vehicle_LevelUp& request) {
  auto* mount = Owned(client, request.vehicleIndex);
  // Feeding ends at the level limit of the grade. Upgrade asks for that same level, so one takes
  // over where the other stops.
  if (!mount || mount->level >= vehicleTable.Row(mount->id).levelLimite)
    return world.Refuse(client, request, Refusal::NotNow);
  // The row of the present level holds the price of the next: going from level 3 to 4 costs what
  // row 3 says.
  const TableDataVehicleStatus& level = levelTable.Row(mount->id, mount->level);
  if (!Trade(world, client, request, {.price = {ItemAmount(level.levelupItemID, level.levelupItemCount)}}))
    return;
  ++mount->level;
  SendMount<Receive_Vehicle_LevelUp>(world, client, SM_VEHICLE_LEVELUP, mount->dbIndex);
  SendStrength(world, client);
  CountFor(world, *client.player, eQuestIdTutorial::RAISE_MOUNT);
}

// Changes the chosen mount. If the hero is riding, he gets off first.
void Ride(WorldService& world, WorldClient& client, Place& place, std::uint32_t id) {
  // Getting off comes first, so that a hero whose mount becomes 0 doesn't go on riding without
  // one. It also means that the riders' message and stats are sent while the old mount is still
  // chosen.
  if (client.player->Leader().isRiding) Dismount(world, client, place);
  client.player->Leader().mount = id;
}

void Upgrade(WorldService& world, WorldClient& client, Place& place, const Request_Vehicle_Upgrade& request) {
  auto* mount = Owned(client, request.vehicleIndex);
  const auto* row = mount ? vehicleTable->GetData(mount->id) : nullptr;
  // A nextGradeID of 0 marks the last grade. Lower grades must have reached their level limit.
  if (!row || row->nextGradeID == 0 || mount->level < row->levelLimite)
    return world.Refuse(client, request, Refusal::NotNow);
  if (!Trade(world, client, request, {.price = {ItemAmount(row->upgradeItemID, row->upgradeItemCount)}}))
    return;
  // The mount keeps its place in the stable and starts again at level 1 under the id of the next
  // grade.
  mount->id = row->nextGradeID;
  mount->level = 1;
  // The mark still comes from Owned, before the id changed. Without this step, hero.mount would
  // keep the old id, which no longer matches a mount in the stable, and the hero would have none
  // marked as chosen.
  if (mount->equip) Ride(world, client, place, mount->id);
  SendMount<Receive_Vehicle_Upgrade>(world, client, SM_VEHICLE_UPGRADE, mount->dbIndex);
  SendStrength(world, client);
  CountFor(world, *client.player, eQuestIdTutorial::UPGRADE_MOUNT);
}

// Chooses the mount. If the mount was already chosen, the hero has no chosen mount afterwards.
void Choose(WorldService& world, WorldClient& client, Place& place, const Request_Vehicle_Change& request) {
  const auto* mount = Owned(client, request.vehicleIndex);
  if (!mount) return world.Refuse(client, request, Refusal::NotOwned);
  // The mark is still the old one in the message below, too. Only StableOf renews it, and Ride
  // sets the new id after the hero has got off. So both lines come to the same choice, with 0 for
  // none.
  Ride(world, client, place, mount->equip ? 0 : mount->id);
  Receive_Vehicle_Change change(SM_VEHICLE_CHANGE);
  change.vehicleIndex = mount->equip ? 0 : mount->dbIndex;
  world.Send(client, change);
  SendStrength(world, client);
}

bool IsInTown(const WorldClient& client) {
  return client.place && client.place->Kind() == PlaceKind::Town;
}

Receive_Hero_SpeedChange SpeedOf(Player& player) {
  Receive_Hero_SpeedChange speed(SM_HERO_SPEEDCHANGED);
  speed.objectID = player.location.objectId;
  speed.moveSpeed = RunningSpeed(player);
  speed.attackSpeed = player.Leader().Class().base_attack_speed;
  return speed;
}

// Sends the speeds of all riders, because a town's clients show a hero at walking speed until they receive
// his speed.
void SendRidersSpeeds(WorldService& world, WorldClient& client) {
  if (!IsInTown(client)) return;
  for (const auto& player : client.place->present) {
    if (!player->Leader().isRiding) continue;
    Receive_Hero_SpeedChange speed = SpeedOf(*player);
    player == client.player ? world.SendToAll(*client.place, speed) : world.Send(client, speed);
  }
}

const WorldFeature mounts([](WorldService& world) {
  world.OnEntry(SendRidersSpeeds);
  world.On(CM_VEHICLE_INFO, ListMounts);
  world.On(CM_VEHICLE_SUMMON, Summon);
  world.On(CM_VEHICLE_LEVELUP, Feed);
  world.On(CM_VEHICLE_UPGRADE, Upgrade);
  world.On(CM_VEHICLE_CHANGE, Choose);
});

} // namespace

void SendStrength(WorldService& world, WorldClient& client) {
  SendBattlePower(world, client);
  SendHealth(world, client);
  if (IsInTown(client)) SendSpeed(world, *client.place, *client.player); // in a field, SendHealth sends it
}

// In a field, SettleAbilities does the work, and nothing is sent here. Elsewhere, the speed comes
// from the class and the mount alone.
void SendSpeed(WorldService& world, Place& place, Player& player) {
  if (place.Kind() == PlaceKind::Field) {
    Zone zone(world, place);
    return SettleAbilities(zone, player.location.objectId);
  }
  Receive_Hero_SpeedChange speed = SpeedOf(player);
  world.SendToAll(place, speed);
}

void AddMounts(std::map<std::int32_t, float>& sums, const Hero& hero, bool isRiding) {
  // Works on a copy, because the hero is const and StableOf would change him. The mount from the
  // start must therefore be added here as well.
  Stable stable = hero.Of<Stable>();
  const auto* chosen = vehicleTable->GetData(hero.mount);
  if (chosen) stable.try_emplace(chosen->groupID, Foal(*chosen));
  for (const auto& [group, mount] : stable) {
    const TableDataVehicleInfo& row = vehicleTable.Row(mount.id);
    // Uses the parameter instead of hero.isRiding, because a hero can count as walking in a stage
    // although he came there riding.
    const bool isRidden = isRiding && mount.id == hero.mount;
    // The rates are in ten-thousandths. With a rate of 2500, the share is 0.25, and a stat of 40
    // adds 10.
    const float share = static_cast<float>(isRidden ? row.boardingStatusRate : row.unloadStatusRate) / 10000;
    const TableDataVehicleStatus& level = levelTable.Row(mount.id, mount.level);
    for (std::size_t i = 0; i < level.statusID.size(); ++i)
      sums[level.statusID[i]] += share * static_cast<float>(level.statusValue[i]);
  }
}

std::uint32_t MountLevels(Hero& hero) {
  std::uint32_t levels = 0;
  for (const auto& [group, mount] : StableOf(hero)) {
    levels += mount.level;
    // An upgrade needs the full level and then starts at 1, so the limits of the lower grades
    // count as reached. With limits of 10 and 20 below it, a third grade at level 4 gives 4 + 10 +
    // 20 = 34.
    for (const auto* row : vehicleTable->GetDatas()) {
      const bool isLower =
          std::cmp_equal(row->groupID, group) && row->grade < vehicleTable.Row(mount.id).grade;
      if (isLower) levels += static_cast<std::uint32_t>(row->levelLimite);
    }
  }
  return levels;
}

std::optional<bool> HasMountOf(Hero& hero, std::int32_t item) {
  const auto rows = vehicleTable->GetDatas();
  const auto row = std::ranges::find_if(
      rows, [item](const auto* mount) { return mount->grade == 1 && mount->unlockItemID == item; });
  if (row == rows.end()) return std::nullopt;
  // Looks for the group, not the id, so a mount that has since been upgraded still counts as the
  // one from this item.
  return StableOf(hero).contains(static_cast<std::uint64_t>((*row)->groupID));
}

float RunningSpeed(Player& player) {
  Hero& hero = player.Leader();
  float percent = 100;
  for (const auto& [group, mount] : StableOf(hero)) {
    // Mount speeds are percentage points on top of 100. A class speed of 4 with a mount of 50
    // gives 4 * 150 / 100 = 6. Idle mounts add nothing.
    if (hero.isRiding && mount.equip) percent += levelTable.Row(mount.id, mount.level).moveSpeed;
  }
  const float own = hero.Class().base_move_speed * percent / 100;
  // Only players without a client look for a leader. A leader with a client therefore ends the
  // recursion below.
  const auto party = player.hasClient ? nullptr : PartyOf(player);
  const auto leader = party ? LeaderOfBots(*party) : nullptr;
  // The larger speed counts, so a bot is never slower than its own class and mount allow.
  return leader ? std::max(own, RunningSpeed(*leader)) : own;
}

} // namespace practice
