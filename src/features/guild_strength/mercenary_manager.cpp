/*
 * Joins the table of all war units with the guild's own units from the server, and remembers a
 * selected id for each kind. Initialize loads the data through Update and then picks a selection,
 * while a later Update replaces the units but keeps the ids. Pointers and references to units
 * therefore become invalid with each Update and must be fetched again.
 */
#include "features/guild_strength/mercenary_manager.h"

#include "core/helpers/log_mgr.h"
#include "player/records/guild_records.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

using enum GuildStrengthType;

bool MercenaryManager::Initialize(const RES_GuildTowerInfoDataContainer& towers) {
  Update(towers);
  for (const GuildStrengthType type : {Tower, Soldier, General}) {
    const auto& units = GetMercenaryList(type);
    const auto first = std::ranges::find_if_not(units, &GuildStrengthMercenary::IsLock);
    // Kinds are handled in the order of the loop, so those before the failing one already have
    // their new selection.
    if (first == units.end()) {
      LogMgr::LogWarning(LogEnum::GuildStrength, "Server Data is error, check the monster level");
      return false;
    }
    ChooseMercenary(type, first->GetID());
  }
  return true;
}

void MercenaryManager::Update(const RES_GuildTowerInfoDataContainer& towers) {
  for (UnitsOfKind& kind : kinds) kind.units.clear();
  for (const auto* row : TableManager::instance->tableDataBaseInfoWarUnit.GetDatas()) {
    const std::int32_t id = row->reference_id;
    const auto& known = towers.guildWarUnitList;
    const auto found = std::ranges::find(known, id, &RES_GuildWarUnitEntity::warUnitId);
    // A unit that the server doesn't list gets level 0. One that the server lists but the table
    // lacks is left out.
    const auto unit =
        found == known.end() ? GuildStrengthMercenary(id, 0, 0) : GuildStrengthMercenary(*found);
    Of(unit.GetMercenaryType()).units.push_back(unit);
  }
  const RES_CharacterInjectionEntity& daily = towers.characterInjectionEntity;
  Of(Tower).daily = daily.towerValue;
  Of(Soldier).daily = daily.mercValue;
  Of(General).daily = daily.mercBossValue;
}

const GuildStrengthMercenary* MercenaryManager::GetClickedMercenary(GuildStrengthType type) const {
  const auto& units = GetMercenaryList(type);
  const auto clicked = std::ranges::find(units, Of(type).clicked, &GuildStrengthMercenary::GetID);
  return clicked == units.end() ? nullptr : &*clicked;
}

void MercenaryManager::ClickedMercenary(GuildStrengthType type, std::int32_t id) {
  // The id 0 stands for no selection: clicking unit 7 twice stores 7 and then 0.
  ChooseMercenary(type, Of(type).clicked == id ? 0 : id);
}
