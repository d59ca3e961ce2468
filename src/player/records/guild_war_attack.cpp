// Sets up the enemy of an attack in a guild war, from what the server has sent of the other guild's defence.
#include "player/records/guild_war_records.h"
#include "protocol/guild/guild_kinds.h"
#include "protocol/guild/guild_war_records.h"

namespace {

using enum GuildStrengthType;
using Places = std::vector<RES_GuildWarSettingEntity>;

// A full defence has exactly this many towers and as many soldiers.
constexpr std::size_t towerPlaces = 6;

// Works on its own copy, so the caller's list keeps all kinds, and the places that remain keep
// their order.
Places PlacesOf(GuildStrengthType kind, Places places) {
  std::erase_if(places, [kind](const auto& place) { return GuildStrengthType{place.type} != kind; });
  return places;
}

// AddTower and SetUp return the first fault in the defence, or an empty text.

std::string AddTower(RES_GUILDWAR_ENEMY_ATTACK_START& enemy, const RES_GuildWarSettingEntity& place,
                     const std::vector<RES_GuildWarUnitEntity>& units, const Places& soldiers) {
  if (std::ranges::count(enemy.Towers, place.slot, &GWTowerInfo::Location) > 0)
    return fmt::format("Place {} has two towers", place.slot);
  const auto unit = std::ranges::find(units, place.id, &RES_GuildWarUnitEntity::warUnitId);
  if (unit == units.end()) return fmt::format("The enemy has no tower {}", place.id);
  // A tower is manned by the soldier whose slot number equals its own: the tower in slot 4 takes
  // the soldier in slot 4.
  const auto soldier = std::ranges::find(soldiers, place.slot, &RES_GuildWarSettingEntity::slot);
  if (soldier == soldiers.end()) return fmt::format("Place {} has no soldier", place.slot);
  enemy.Towers.push_back({.ID = place.id,
                          .TowerID = place.id,
                          .Level = unit->warUnitLevel,
                          .Exp = unit->warUnitExp,
                          .Location = place.slot,
                          .Mercenary = {soldier->id},
                          .MercenaryLv = {}});
  return {};
}

std::string SetUp(RES_GUILDWAR_ENEMY_ATTACK_START& enemy, const Places& places,
                  const std::vector<RES_GuildWarUnitEntity>& units) {
  const Places towers = PlacesOf(Tower, places), soldiers = PlacesOf(Soldier, places);
  // Six of each, with AddTower refusing a repeated tower slot, means that every tower gets a
  // soldier of its own: soldiers in slots 1, 1, 2, 3, 4 and 5 would leave at least one tower
  // without a soldier.
  if (towers.size() != towerPlaces || soldiers.size() != towerPlaces)
    return "The enemy's defence has empty places";
  // Generals are optional, but emplace refuses a second one for the same slot.
  for (const auto& general : PlacesOf(General, places)) {
    if (!enemy.Guardians.emplace(general.slot, general.id).second)
      return fmt::format("Place {} has two generals", general.slot);
  }
  for (const auto& tower : towers) {
    if (std::string fault = AddTower(enemy, tower, units, soldiers); !fault.empty()) return fault;
  }
  for (const auto& unit : units) {
    if (!enemy.Mercernarys.emplace(unit.warUnitId, unit.warUnitLevel).second)
      return fmt::format("The enemy has unit {} twice", unit.warUnitId);
  }
  return {};
}

} // namespace

// SetUp fills Towers, Guardians and Mercernarys while the members are still being initialised, so
// the class must declare them before debug_log, and debug_log before init_success.
RES_GUILDWAR_ENEMY_ATTACK_START::RES_GUILDWAR_ENEMY_ATTACK_START(
    const RES_GuildWarBattleStartDataContainer& start)
    : debug_log(SetUp(*this, start.opponentGuildWarSettingList, start.opponentGuildWarUnitList)),
      init_success(debug_log.empty()) {
  // After a fault the lists may be partly filled, so check init_success before using them.
  if (init_success) Character = start.opponentStatus;
}
