/*
 * Keeps the leader's stars and open stages in the sealed memories as shared static data.
 * BuildThemes makes the themes and stages from the table, Init marks what the server reports as
 * reached, and Update adds one finished stage and prepares the effects for the lobby. Stages are
 * shared pointers, so the effects point to the same objects as the themes. Whenever grades change,
 * SetThemeInfo has to run again to renew the sums.
 */
#include "stage/modes/sealed_memory_data.h"

#include "core/helpers/common_data.h"
#include "player/account/user_info.h"
#include "player/reset_on_sign_in.h"
#include "protocol/content/sealed_memories.h"
#include "stage/run/main.h"
#include "stage/run/web_stage_results.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

namespace {

std::int32_t LeaderClass() {
  return UserInfo::instance().Account().LeaderCharater;
}

std::vector<const TableDataStageResultSeal*> RowsOfLeader() {
  auto rows = TableManager::instance->tableDataStageResultSeal.GetEnumerator();
  std::erase_if(rows, [](const auto* row) { return row->stage_type != LeaderClass(); });
  return rows;
}

// Returns the stage after the last one that has been played, or 0 if there is none. The server doesn't list
// it, but it is open.
std::int32_t StageAfter(const std::vector<VInfo>& reached) {
  if (reached.empty()) {
    const auto rows = RowsOfLeader();
    return rows.empty() ? 0 : rows.front()->reference_id;
  }
  // The last entry counts as the furthest one, so the server's list has to be in the order of
  // play.
  const auto* last = TableManager::instance->tableDataStageResultSeal.GetData(reached.back().ID);
  return last ? last->next_stage : 0;
}

SealedMemoryData::Stage StageOf(const SealedMemoryTheme& theme, std::int32_t id) {
  const auto found = std::ranges::find(theme.lst_stage_result_seal, id, &SealedMemoryStage::stage_id);
  return found == theme.lst_stage_result_seal.end() ? nullptr : *found;
}

const ResetOnSignIn noMemories([] { SealedMemoryData::Init(); });

} // namespace

void SealedMemoryTheme::SetThemeInfo() {
  if (lst_stage_result_seal.empty()) return;
  // Start from 0, because this runs again after each result and the sums would otherwise grow.
  clear_count = clear_max_count = 0;
  for (const auto& stage : lst_stage_result_seal) {
    clear_count += stage->clear_grade;
    clear_max_count += CommonData::Sealedmemory_stage_clear_grade_count;
  }
  const TableDataStageResultSeal& first = *lst_stage_result_seal.front()->table;
  theme_id = first.theme_id;
  title = first.stage_main_title;
  main_desc = first.stage_story;
  sub_desc = first.stage_category;
  path_sprite = first.stage_image;
}

void SealedMemoryData::Init() {
  dic_theme.clear();
  curr_leader_character.reset();
  selected_theme_id = selected_stage_id = 0;
  stage_reward = stage_clear = stage_open = nullptr;
}

void SealedMemoryData::BuildThemes() {
  // An empty optional equals no class, so the first call builds the themes. Later calls for the
  // same class keep the stages and their grades.
  if (curr_leader_character == LeaderClass()) return;
  Init(); // also forget another class's first clear, or the lobby would wait for its effect for ever
  curr_leader_character = LeaderClass();
  for (const auto* row : RowsOfLeader()) {
    Theme& theme = dic_theme[row->theme_id];
    if (!theme) theme = std::make_shared<SealedMemoryTheme>();
    theme->lst_stage_result_seal.push_back(
        std::make_shared<SealedMemoryStage>(SealedMemoryStage{.stage_id = row->reference_id, .table = row}));
  }
}

void SealedMemoryData::Init(const Receive_Basic_Info_Memory& info) {
  RES_SEAL_STONE_STAGE_INFO open;
  for (const auto& stage : info.listStage)
    open.StageList.push_back({.ID = static_cast<std::int32_t>(stage.nStageID), .Value = stage.nGrade});
  // The next stage is added without stars: after 2 played stages the list has 3 entries, unless
  // the last one has no successor.
  if (const std::int32_t next = StageAfter(open.StageList)) open.StageList.push_back({.ID = next});
  for (const auto& theme : info.listTheme) open.ThemeReward.push_back(theme.nThemeID);
  Init(open);
}

void SealedMemoryData::Init(const RES_SEAL_STONE_STAGE_INFO& info) {
  BuildThemes();
  selected_theme_id = 0;
  for (const auto& [id, theme] : dic_theme) {
    for (const Stage& stage : theme->lst_stage_result_seal) {
      const auto reached = std::ranges::find(info.StageList, stage->stage_id, &VInfo::ID);
      // A stage that isn't listed keeps its former state.
      if (reached == info.StageList.end()) continue;
      stage->clear_grade = reached->Value;
      stage->enable = true;
      // The theme with the highest id among those with an open stage ends up selected.
      selected_theme_id = std::max(selected_theme_id, id);
    }
    theme->SetThemeInfo();
    theme->theme_reward = std::ranges::count(info.ThemeReward, id) > 0;
  }
}

void SealedMemoryData::Update(const Receive_Game_Finish_Memory& result) {
  Update(result.sInfo.nStageClearGrade, static_cast<std::int32_t>(result.sInfo.nNextStageID));
}

void SealedMemoryData::Update(const RES_SEAL_STONE_STAGE_RESULT& result) {
  Update(result.ClearGrade, result.NextStage);
}

void SealedMemoryData::Update(std::int32_t grade, std::int32_t nextStage) {
  if (!curr_leader_character) return ShowTooltipText("IDS_Memory_NotFromHere");
  stage_reward = stage_clear = stage_open = nullptr;
  for (const auto& [id, theme] : dic_theme) {
    if (const Stage played = StageOf(*theme, Main::stageId)) {
      // Tested before the next line raises the grade, or a first clear would go unnoticed. A grade
      // of 2 followed by 1 stays 2.
      if (played->clear_grade < 1) stage_reward = stage_clear = played;
      played->clear_grade = std::max(played->clear_grade, grade);
    }
    if (const Stage next = StageOf(*theme, nextStage)) {
      next->enable = true;
      // stage_clear may come from an earlier turn of the loop, if the next stage opens another
      // theme. So the played stage's theme must not come later in dic_theme.
      if (stage_clear) stage_open = next;
      SetSelectedThemeID(id);
    }
    theme->SetThemeInfo();
  }
}

void SealedMemoryData::SetSelectedThemeIDByScrollIndex(int scrollIndex) {
  // Keeps the thousands and sets the hundreds: with 2300 selected, index 1 gives 2000 + 200 =
  // 2200. An index above 8 would run into the thousands.
  selected_theme_id = selected_theme_id / 1000 * 1000 + 100 * (scrollIndex + 1);
}

int SealedMemoryData::GetSelecteThemeIDToScollIndex() {
  // The reverse: 2200 / 100 = 22, its last digit is 2, and less 1 gives index 1. With nothing
  // selected the result is -1.
  return GetSelectedThemeID() / 100 % 10 - 1;
}

SealedMemoryData::Theme SealedMemoryData::FindTheme(std::int32_t id) {
  return dic_theme.contains(id) ? dic_theme.at(id) : nullptr;
}
