/*
 * Combines a unit's id, level and material with the rows that the tables have for it. The getters
 * look their rows up again on each call, so the object holds only three numbers. A missing row
 * reads as 0 or an empty text instead of failing.
 */
#include "player/social/guild_strength_mercenary.h"

#include "player/records/guild_records.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

namespace {

const TableDataLevelUpExpWarUnit* LevelRow(std::int32_t unit, std::int32_t level) {
  return TableManager::instance->tableDataLevelUpExpWarUnit.GetData(unit, level);
}

// Returns a field of the row, or the field's zero value if there is no row.
template <class Row, class Field>
Field Of(const Row* row, Field Row::* field) {
  return row ? row->*field : Field{};
}

const TableDataBaseInfoWarUnit* UnitRow(std::int32_t unit) {
  return TableManager::instance->tableDataBaseInfoWarUnit.GetData(unit);
}

const TableDataBaseMonster* MonsterRow(std::int32_t unit) {
  return TableManager::instance->tableBaseMonster.GetData(unit);
}

} // namespace

GuildStrengthMercenary::GuildStrengthMercenary(const RES_GuildWarUnitEntity& unit)
    : GuildStrengthMercenary(unit.warUnitId, unit.warUnitLevel, unit.warUnitExp) {}

GuildStrengthType GuildStrengthMercenary::GetMercenaryType() const {
  // A unit without a row has an empty type, which ends up as None.
  const std::string type = Of(UnitRow(id), &TableDataBaseInfoWarUnit::type);
  if (type == "tower") return GuildStrengthType::Tower;
  if (type == "merc") return GuildStrengthType::Soldier;
  return type == "mboss" ? GuildStrengthType::General : GuildStrengthType::None;
}

std::string GuildStrengthMercenary::GetLevelToString() const {
  return fmt::format("{:02}", level);
}

// Rows for levels 0 to 10 count 11, which gives 10. A level without a row gives 0, so IsMaxLevel
// is then true for any level from 0 up.
std::int32_t GuildStrengthMercenary::GetMaxLevel() const {
  // Subtract one, because the table also has a row for level 0.
  return LevelRow(id, level) ? TableManager::instance->tableDataLevelUpExpWarUnit.GetCount(id) - 1 : 0;
}

// At the highest level there is no next row, so this is 0 and IsMaterialFull is true for any exp
// from 0 up. IsMaxLevel tells that case from a unit that is ready to rise.
std::int32_t GuildStrengthMercenary::GetNecessaryMaterial() const {
  return Of(LevelRow(id, level + 1), &TableDataLevelUpExpWarUnit::material_value);
}

std::int32_t GuildStrengthMercenary::GetNecessaryGold() const {
  return Of(LevelRow(id, level + 1), &TableDataLevelUpExpWarUnit::upgrade_cost);
}

// Reads the row of the current level, unlike the costs, so it still gives an id at the highest
// level.
std::int32_t GuildStrengthMercenary::GetMaterialID() const {
  return Of(LevelRow(id, level), &TableDataLevelUpExpWarUnit::material_id);
}

std::int32_t GuildStrengthMercenary::GetBaseStatusID() const {
  return Of(UnitRow(id), &TableDataBaseInfoWarUnit::status_id);
}

// Passes the name through Text, whereas GetMonsterDesc leaves that to its caller.
std::string GuildStrengthMercenary::GetMonsterName() const {
  const auto* monster = MonsterRow(id);
  return monster ? Text(monster->name_kor) : "";
}

std::string GuildStrengthMercenary::GetMonsterDesc() const {
  return Of(UnitRow(id), &TableDataBaseInfoWarUnit::desc);
}

std::string GuildStrengthMercenary::GetSmallSpritePath() const {
  return Of(MonsterRow(id), &TableDataBaseMonster::image_name);
}

std::string GuildStrengthMercenary::GetLargeSpritePath() const {
  return Of(MonsterRow(id), &TableDataBaseMonster::sprite_name_1);
}

std::string GuildStrengthMercenary::GetGSpritePath() const {
  return Of(MonsterRow(id), &TableDataBaseMonster::sprite_name_g);
}
