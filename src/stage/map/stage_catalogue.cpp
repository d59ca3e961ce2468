// The stage map's records of all themes and stages, with the player's progress in them.
#include "core/helpers/log_mgr.h"
#include "player/account/account_record.h"
#include "player/account/user_info.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/text_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

using enum E_StageEventType;

namespace {

// Ties a class to its two kinds of records: `theme` is the type of its themes, `stage` the type of
// the stages in them.
struct Scenario {
  std::string_view className;
  E_StageEventType theme, stage;
};
constexpr Scenario story{"", THEME, STORY};
// The names are compared with the text that the hero's name_eng leads to, so they must match it
// exactly.
constexpr Scenario classScenarios[] = {{"Warrior", WARRIOR_THEME, WARRIOR},
                                       {"Macho", MACHO_THEME, MACHO},
                                       {"Archer", ARCHER_THEME, ARCHER},
                                       {"Sorcerer", SORCERER_THEME, SORCERER}};

// Returns the scenario of the leader's class, or the story if the class has no stages of its own.
Scenario LeaderScenario(std::string_view asker, std::string_view fallback) {
  const auto& tables = *TableManager::instance;
  // The lookup can end early in three ways: the leader has no row, his name has no text, or no
  // scenario has that name. Each of them logs a warning and falls back to the story.
  const auto* hero = tables.tableBaseCharacter.GetData(UserInfo::instance().Account().LeaderCharater);
  const auto* name = hero ? tables.tableLocalize.GetData(hero->name_eng) : nullptr;
  if (name) {
    const auto found = std::ranges::find(classScenarios, name->text, &Scenario::className);
    if (found != std::end(classScenarios)) return *found;
  }
  LogMgr::LogWarning(LogEnum::Default, "[scStageUIMgr :{}] {}", asker,
                     name ? fallback : "localize table is null");
  return story;
}

E_StageEventType ThemeTypeOf(E_ScenarioType scenario) {
  return scenario == E_ScenarioType::MAIN_SCENARIO ? THEME : scStageUIMgr::GetCharacterThemeType();
}

template <class Map>
const typename Map::mapped_type* Filled(const Map* map, typename Map::key_type key) {
  // Passes null on, so calls can be nested to go down through maps in maps. A missing type,
  // difficulty or theme, or an empty one, ends in null, and unlike operator[] the search adds no
  // entries.
  return map && map->contains(key) && !map->at(key).empty() ? &map->at(key) : nullptr;
}

// Returns the stages that can be played now. The one that was just cleared is among them until the map has
// shown its stars.
std::array<std::int32_t, 3> CurrentStages() {
  const auto& clear = SingleDungeonData::instance().clearStageInfo;
  // The same stage may be in here twice, for example if the class's tale hasn't begun. The callers
  // only ask whether a stage is among them. Without a cleared stage the last place is 0.
  return {scStageUIMgr::GetPlayStage(E_ScenarioType::MAIN_SCENARIO),
          scStageUIMgr::GetPlayStage(E_ScenarioType::SUB_SCENARIO), clear ? clear->ID : 0};
}

// Returns the stage after the one that was just cleared. This next stage stays locked until the map has shown
// how it opens.
std::int32_t StageThatOpens() {
  const auto& clear = SingleDungeonData::instance().clearStageInfo;
  return clear ? TableManager::instance->stageEventBaseData.GetStageEventData(clear->ID).nextstageid : 0;
}

template <class List>
const List& OrEmpty(const List* list, std::string_view asker, const std::string& what) {
  // There is one empty list for each type of list. It is static because the caller gets a
  // reference that must outlive this call.
  static const List empty;
  if (!list) LogMgr::LogError(LogEnum::Default, "[scStageUIMgr : {}] Not Found Theme {}", asker, what);
  return list ? *list : empty;
}

} // namespace

void scStageUIMgr::CreateThemeStageInfo() {
  for (int place = 1; place <= TableManager::instance->stageEventBaseData.stageEventMaxCount; ++place) {
    ThemeStageInfo record;
    record.Initialize(place);
    // The operators create the maps on the way down. Within a theme the records keep the order of
    // the table.
    themeInfos[record.stageType][record.stageDifficult][record.themeIndex].push_back(record);
  }
}

void scStageUIMgr::NotePlayStage() {
  SingleDungeonData& data = SingleDungeonData::instance();
  // UpdateThemeStageInfo goes through this list alone, so a stage to play without an entry would
  // never be marked as current. The check keeps a second call from adding it twice.
  if (std::ranges::count(data.Stage, data.PlayStage, &StageInfo::ID) == 0)
    data.Stage.emplace_back().ID = data.PlayStage;
}

// Writes the player's progress into the records. Call it after CreateThemeStageInfo, since entries
// without a record are skipped, and before UpdateAllTheme, which sums up the result.
void scStageUIMgr::UpdateThemeStageInfo() {
  NotePlayStage();
  const auto current = CurrentStages();
  const std::int32_t opening = StageThatOpens();
  for (const StageInfo& entry : SingleDungeonData::instance().Stage) {
    ThemeStageInfo* record = FindRecord(entry.ID);
    // The next stage is passed over, so its record stays locked. If it has been cleared before,
    // the player has only repeated the stage in front of it, and it is updated like the others.
    if (!record || (entry.ID == opening && !entry.IsClear)) continue;
    // A bonus stage is closed until the next day when it has been won.
    const bool isCurrent =
        record->stageType == BONUS ? !entry.IsClear : std::ranges::count(current, entry.ID) > 0;
    // The entry's own ID marks the stage as current, 0 doesn't. If 12 can be played and the
    // entries are 11 and 12, the record of 11 gets 0 and that of 12 gets 12.
    record->UpdateStageInfo(&entry, isCurrent ? entry.ID : 0);
  }
}

void scStageUIMgr::UpdateAllTheme() {
  UpdateThemeInfo(THEME);
  // All classes are updated, not just the leader's.
  for (const Scenario& scenario : classScenarios) UpdateThemeInfo(scenario.theme);
}

void scStageUIMgr::UpdateThemeInfo(E_StageEventType type) {
  const auto isCurrent = [current = CurrentStages()](const ThemeStageInfo& stage) {
    // The stage that is about to open can be the one to play while its record is still locked. It
    // doesn't make its theme current until then.
    return !stage.isLock && std::ranges::count(current, stage.stageID) > 0;
  };
  for (auto& [difficulty, themes] : themeInfos[type]) {
    for (auto& [number, theme] : themes) {
      const ThemeStages& stages = GetThemeStageList(GetThemeTypeToStageType(type), number, difficulty);
      // The first record of a theme's list is the theme itself. If of three stages the first is
      // cleared and the second is current, the theme is neither cleared nor locked, but current.
      // Without any stages it would count as both cleared and locked, because all_of is true for
      // an empty list.
      theme.front().UpdateThemeInfo(std::ranges::all_of(stages, &ThemeStageInfo::isClear),
                                    std::ranges::all_of(stages, &ThemeStageInfo::isLock),
                                    std::ranges::any_of(stages, isCurrent));
    }
  }
}

E_StageEventType scStageUIMgr::GetCharacterThemeType() {
  return LeaderScenario("GetCharacterThemeType", "Default Theme => THEME").theme;
}

E_StageEventType scStageUIMgr::GetCharacterStageType() {
  return LeaderScenario("GetCharacterStageType", "Default Character Stage => STORY").stage;
}

E_StageEventType scStageUIMgr::GetThemeTypeToStageType(E_StageEventType type) {
  const auto found = std::ranges::find(classScenarios, type, &Scenario::theme);
  // A type that isn't a class's theme, such as THEME, gives STORY.
  return found == std::end(classScenarios) ? STORY : found->stage;
}

E_StageEventType scStageUIMgr::GetCurrentThemeType(E_ScenarioType scenarioType) {
  return scenarioType == mainScenario ? STORY : GetCharacterStageType();
}

// The main story has its stage to play in PlayStage. For the tale it is worked out from the
// player's entries, which relies on later stages having higher IDs.
std::int32_t scStageUIMgr::GetPlayStage(E_ScenarioType scenarioType) {
  const SingleDungeonData& data = SingleDungeonData::instance();
  if (scenarioType == mainScenario) return data.PlayStage;
  const E_StageEventType own = GetCharacterStageType();
  std::int32_t last = 0;
  for (const StageInfo& entry : data.Stage) {
    const StageEventInfo& row = TableManager::instance->stageEventBaseData.GetStageEventData(entry.ID);
    // With entries 101 from the story and 2003 and 2005 from the leader's tale, the result is
    // 2005. If the class has no tale, `own` is STORY and the story's highest entry is taken.
    if (row.stageType == own) last = std::max(last, entry.ID);
  }
  return last != 0 ? last : data.PlayStage; // the player hasn't begun this class's own story
}

const ThemeList& scStageUIMgr::GetThemeList(E_StageEventType eventType, int difficult) const {
  return OrEmpty(Filled(Filled(&themeInfos, eventType), difficult), "GetThemeStageList",
                 fmt::format("List=> {}", NameOf(eventType)));
}

const ThemeList& scStageUIMgr::GetThemeList(E_ScenarioType scenarioType, int difficult) const {
  // For the tale, the result depends on the class of the current leader.
  return GetThemeList(ThemeTypeOf(scenarioType), difficult);
}

const ThemeStages* scStageUIMgr::FindStages(E_StageEventType type, int theme, int difficulty) const {
  return Filled(Filled(Filled(&themeInfos, type), difficulty), theme);
}

const ThemeStages& scStageUIMgr::GetThemeStageList(E_StageEventType type, int tempThemeIndex,
                                                   int difficult) const {
  return OrEmpty(FindStages(type, tempThemeIndex, difficult), "GetThemeStageList",
                 fmt::format("Stage Index => {}{}", NameOf(type), tempThemeIndex));
}

const ThemeStages& scStageUIMgr::GetThemeBonusStageList(int tempThemeIndex, int difficult) const {
  return OrEmpty(FindStages(BONUS, tempThemeIndex, difficult), "GetThemeBonusStageList",
                 fmt::format("Bonus Stage Index => {}", tempThemeIndex));
}

ThemeStageInfo* scStageUIMgr::FindRecord(std::int32_t id) {
  const StageEventInfo& row = TableManager::instance->stageEventBaseData.GetStageEventData(id);
  // The check comes first because the operators below would add empty entries for a theme that
  // doesn't exist.
  if (!FindStages(row.stageType, row.themeIndex, row.stage_difficult)) return nullptr;
  ThemeStages& records = themeInfos[row.stageType][row.stage_difficult][row.themeIndex];
  const auto found = std::ranges::find(records, id, &ThemeStageInfo::stageID);
  return found == records.end() ? nullptr : &*found;
}

ThemeStageInfo scStageUIMgr::GetStageInfo(std::int32_t stageID) {
  const ThemeStageInfo* record = FindRecord(stageID);
  // The caller gets a copy, so changes to it don't reach the stored record. An unknown stage gives
  // a default record.
  return record ? *record : ThemeStageInfo();
}

void scStageUIMgr::UpdateStageInfo(const StageInfo& clearStage, E_ScenarioType scenarioType) {
  ThemeStageInfo* record = FindRecord(clearStage.ID);
  if (!record) return;
  record->UpdateStageInfo(&clearStage, GetPlayStage(scenarioType));
  StageInfo best = clearStage;
  // Once the record is updated, its grade goes back into the player's entry. If the stage was
  // cleared with 1 but the record holds 3, the entry gets 3. Without an entry for this ID, nothing
  // is replaced.
  best.ClearGrade = record->clearGrade;
  std::ranges::replace(SingleDungeonData::instance().Stage, best.ID, best, &StageInfo::ID);
}

ThemeStageInfo scStageUIMgr::AddNewStage(std::int32_t addStageID) {
  if (ThemeStageInfo* record = FindRecord(addStageID)) record->AddNewStage();
  // The record is read again after the change, so the copy shows the new state.
  return GetStageInfo(addStageID);
}
