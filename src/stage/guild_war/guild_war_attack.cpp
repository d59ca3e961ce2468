#include "stage/guild_war/guild_war_attack.h"

#include "combat/units/unit_data.h"
#include "core/common_method.h"
#include "features/guild_war/ui_guild_war_data.h"
#include "player/account/user_info.h"
#include "protocol/guild/guild_war.h"
#include "protocol/guild/guild_war_records.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

namespace {

using Fault = std::optional<std::string>;
using Settings = std::vector<CSPACKET_Guild_War_Setting>;

enum UnitKind : std::uint16_t { General = 1, Tower, Soldier };

Settings PlacesOf(UnitKind kind, Settings places) {
  std::erase_if(places, [kind](const auto& place) { return place.type != kind; });
  return places;
}

Fault AddTower(RES_GUILDWAR_ENEMY_ATTACK_START& enemy, const CSPACKET_Guild_War_Setting& place,
               const std::vector<CSPACKET_Guild_War_Unit>& units, const Settings& soldiers) {
  if (std::ranges::count(enemy.Towers, place.slot, &GWTowerInfo::Location) > 0)
    return fmt::format("타워셋팅중 대장에 슬롯이 중복되었습니다. 중복셋팅된 슬롯 값 : {}", place.slot);
  const auto unit = std::ranges::find(units, place.id, &CSPACKET_Guild_War_Unit::warUnitId);
  if (unit == units.end()) return fmt::format("ID : {} 의 유닛정보가 없습니다.", place.id);
  const auto soldier = std::ranges::find(soldiers, place.slot, &CSPACKET_Guild_War_Setting::slot);
  if (soldier == soldiers.end()) return fmt::format("SlotID : {} 의 셋팅된 병사정보가 없습니다.", place.slot);
  enemy.Towers.push_back({.ID = static_cast<std::int32_t>(place.id),
                          .TowerID = static_cast<std::int32_t>(place.id),
                          .Level = static_cast<std::int32_t>(unit->warUnitLevel),
                          .Exp = static_cast<std::int32_t>(unit->warUnitExp),
                          .Location = place.slot,
                          .Mercenary = {static_cast<std::int32_t>(soldier->id)},
                          .MercenaryLv = {}});
  return {};
}

Fault SetUpDefence(RES_GUILDWAR_ENEMY_ATTACK_START& enemy, const Receive_Guild_War_Battle_Start& start) {
  const Settings& places = start.m_listDestGuildWarSetting;
  const Settings towers = PlacesOf(Tower, places), soldiers = PlacesOf(Soldier, places);
  if (towers.size() != UI_GuildWarData::TOWER_NUM || soldiers.size() != UI_GuildWarData::TOWER_NUM)
    return "잘못된 병력정보가 날라왔습니다. 빈슬롯 존재합니다.";
  for (const auto& general : PlacesOf(General, places)) {
    if (!enemy.Guardians.emplace(general.slot, general.id).second)
      return fmt::format("대장셋팅중 대장에 슬롯이 중복되었습니다. 중복셋팅된 슬롯 값 : {}", general.slot);
  }
  for (const auto& tower : towers) {
    if (auto fault = AddTower(enemy, tower, start.m_listDestGuildWarUnit, soldiers)) return fault;
  }
  for (const auto& unit : start.m_listDestGuildWarUnit) {
    if (!enemy.Mercernarys.emplace(unit.warUnitId, unit.warUnitLevel).second)
      return fmt::format("중복된 아이디값이 셋팅되었습니다. ID : {}", unit.warUnitId);
  }
  enemy.Character = std::make_shared<CharacterStatus>(start.m_destInfo);
  return {};
}

} // namespace

void EnterGuildWarBattle(const Receive_Guild_War_Battle_Start& start) {
  const auto enemy = std::make_shared<RES_GUILDWAR_ENEMY_ATTACK_START>();
  if (const Fault fault = SetUpDefence(*enemy, start))
    return CommonMethod::CreateEventOpenPopup_OneBtn(*fault);
  UserInfo::instance().attack_guild_war_enemy = enemy;

  TableManager& tables = *TableManager::instance;
  const StageEventInfo& stage = *tables.stageEventBaseData.GetTypeList(E_StageEventType::GUILD).at(0);
  Main::SetStageInfo(stage);
  tables.LoadStageMonster(*enemy);
  SingleDungeonData& team = *UserInfo::instance().singleDungeon;
  team.ClearTeamStatus(); // the attacker fights alone, whoever was with him in his last stage
  team.SetCharacterData_Guild(start.m_myInfo);
  CommonMethod::LoadLevel(stage.sceneName, true);
}

bool IsDefendingHero(const UnitData& unit) {
  return unit.IsHero() && unit.unitName() == UI_GuildWarData::GetClickedMember().nick_name;
}
