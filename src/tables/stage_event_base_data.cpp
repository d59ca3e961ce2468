/*
 * Keeps the stages as records that are found by row id or by stage id. The constructor passes
 * table rows to AddStageEventData, which fills two maps: one owns the records by row id, the other
 * leads from a stage id to a row id. A search by stage id therefore takes two steps. Callers get
 * pointers or references to records that they don't own.
 */
#include "tables/stage_event_base_data.h"

#include "core/helpers/log_mgr.h"
#include "tables/rows/stage_tables.h"
#include "tables/stage_event_info.h"
#include "tables/stage_event_type.h"

StageEventBaseData::StageEventBaseData(const TableParser<TableDataStageEvent>& data)
    : stageEventMaxCount(data.GetCount()) {
  // The number of ids serves as the last id, so the ids must run from 1 without gaps: with 1, 2
  // and 5, the loop asks for 1, 2 and 3.
  for (std::int32_t id = 1; id <= stageEventMaxCount; ++id) {
    if (const auto* row = data.GetData(id)) AddStageEventData(*row);
  }
}

void StageEventBaseData::AddStageEventData(const TableDataStageEvent& tableData) {
  // If two rows share a stage id, the later one wins here, but both records stay in stageInfos.
  // Adding a row id again replaces its record, so don't keep pointers to the former one.
  stageIndexes[tableData.stageid] = tableData.reference_id;
  stageInfos[tableData.reference_id] = std::make_shared<StageEventInfo>(StageEventInfo{
      .stageID = tableData.stageid,
      .stageIconID = tableData.id_stageicon,
      .monsterTableID = tableData.monster_table,
      .stageType = GetEventType(tableData.stage_type),
      .themeIndex = tableData.theme,
      .stageIndex = tableData.stage,
      .themeTitleID = tableData.theme_title,
      .themeStoryID = tableData.theme_story,
      .stageNameID = tableData.stage_name,
      .sceneName = tableData.scene_name,
      .prefabName = tableData.event_prefab_name,
      .cost = tableData.cost,
      .mode_type = tableData.mode_type,
      .ingame_uptheme = tableData.ingame_uptheme,
      .ingame_downtheme = tableData.ingame_downtheme,
      .fn_mon_id = tableData.fn_mon_id,
      .stage_difficult = tableData.stage_difficult,
      .enemy_id = tableData.enemy_id,
      .ui_reward_type = tableData.ui_reward_type,
      .ui_reward_id = tableData.ui_reward_id,
      .drop_item_sprite = tableData.drop_item_sprite,
      .drop_info_desc = tableData.drop_info_desc,
      .nextstageid = tableData.nextstageid,
      .setpSound = tableData.setpSound,
  });
}

bool StageEventBaseData::CheckStage(std::int32_t stageID) const {
  return stageIndexes.contains(stageID);
}

const StageEventInfo& StageEventBaseData::GetStageEventData(std::int32_t stageID) const {
  // Both maps are filled together and nothing is erased, so at() finds a record for each stage id
  // that CheckStage knows.
  if (CheckStage(stageID)) return *stageInfos.at(stageIndexes.at(stageID));
  LogMgr::LogWarning(LogEnum::Default, "Not Fount dic_stageIdToIndex stageID");
  // One static record serves all failed searches, so the reference stays valid.
  static const StageEventInfo empty;
  return empty;
}

// Unlike GetStageEventData, a failed search gives null, so callers must check the result.
const StageEventInfo* StageEventBaseData::GetStageEventIndex(std::int32_t index) const {
  if (const auto found = stageInfos.find(index); found != stageInfos.end()) return found->second.get();
  LogMgr::LogError(LogEnum::Default, "[StageEventBaseData : GetStageEventIndex] Find Fail Index => {0}",
                   index);
  return nullptr;
}

std::vector<const StageEventInfo*> StageEventBaseData::GetTypeList(E_StageEventType type) const {
  std::vector<const StageEventInfo*> stages;
  // The map is sorted, so the stages come in ascending order of row id, whatever their order in
  // the table.
  for (const auto& [row, stage] : stageInfos) {
    if (stage->stageType == type) stages.push_back(stage.get());
  }
  return stages;
}

E_StageEventType StageEventBaseData::GetEventType(std::string_view typeStr) {
  using enum E_StageEventType;
  // Words must match exactly, case included: "Theme" gives THEME, but "theme" gives STORY. Some
  // words differ from the name of their type, such as "Battle" for PVE.
  static const std::map<std::string_view, E_StageEventType> types{{"Theme", THEME},
                                                                  {"WarriorTheme", WARRIOR_THEME},
                                                                  {"MachoTheme", MACHO_THEME},
                                                                  {"ArcherTheme", ARCHER_THEME},
                                                                  {"SorcererTheme", SORCERER_THEME},
                                                                  {"Bonus", BONUS},
                                                                  {"Warrior", WARRIOR},
                                                                  {"Macho", MACHO},
                                                                  {"Archer", ARCHER},
                                                                  {"Sorcerer", SORCERER},
                                                                  {"Raid", RAID},
                                                                  {"Guild", GUILD},
                                                                  {"Ordeal", ORDEAL},
                                                                  {"Battle", PVE},
                                                                  {"DayDungeon", WAYOFASCETICISM},
                                                                  {"Seal", SEAL},
                                                                  {"Tutorial", TUTORIAL}};
  const auto found = types.find(typeStr);
  return found != types.end() ? found->second : STORY;
}
