/*
 * Keeps the player's progress and choices in two kinds of trial, Annihilation and Defence. Init
 * indexes the stage rows by kind, difficulty and number, and has to run before SetData, which uses
 * that index but doesn't fill it. Both replies go through TakeProgress, which finds the next stage
 * of either kind, and SetStage, which then chooses a stage for each difficulty reached. The
 * lobby's choices change the selected kind, difficulty and stage, and the lookups lead from them
 * back to a table row. Which kinds can be selected depends on the weekday.
 */
#include "stage/trials/way_of_asceticism_data.h"

#include "core/helpers/log_mgr.h"
#include "core/helpers/ui_server_time.h"
#include "player/reset_on_sign_in.h"
#include "protocol/content/weekly_trials.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

using Row = WayOfAsceticismData::Row;
using enum E_WayOfAsceticismType;

namespace {

constexpr std::array bothTypes{Annihilation, Defence};

const TableParser<Row>& Stages() {
  return TableManager::instance->tableDataStageResultDayDungeon;
}

// Returns the stage after that one, or the kind's first stage if the id is 0.
const Row* StageAfter(E_WayOfAsceticismType type, std::int32_t referenceId) {
  if (referenceId != 0) {
    const Row* cleared = Stages().GetData(referenceId);
    // Null means that nothing follows, or that a row is missing. TakeProgress then falls back on
    // what the server sent.
    return cleared && cleared->NextStageID > 0 ? Stages().GetData(cleared->NextStageID) : nullptr;
  }
  const auto rows = Stages().GetDatas();
  // This is the first in table order, whatever its difficulty and number, so a kind's opening
  // stage has to precede its others in the table.
  const auto first = std::ranges::find(rows, static_cast<std::int32_t>(type), &Row::DayChallengeType);
  return first == rows.end() ? nullptr : *first;
}

const ResetOnSignIn noTrials(&WayOfAsceticismData::Reset);

} // namespace

void WayOfAsceticismData::Reset() {
  dic_stage_result.clear();
  // This also empties the chosen difficulties, so the next Init takes them from the new progress.
  progress.clear();
}

// The parameter is generic so that one body serves both replies. Both kinds have to be taken
// before SetStage, which reads the progress of both.
void WayOfAsceticismData::TakeProgress(const auto& info) {
  TakeProgress(Annihilation, info.nAnnihilGrade, info.nAnnihilStage);
  TakeProgress(Defence, info.nDefenceGrade, info.nDefenceStage);
  SetStage();
}

void WayOfAsceticismData::Init(const Receive_Basic_Info_Week& reply) {
  for (const Row* row : Stages().GetEnumerator())
    dic_stage_result[{Type{row->DayChallengeType}, row->Difficulty, row->StageID}] = row;
  // A provisional choice: SetStage, called through TakeProgress, changes to Defence if
  // Annihilation is closed today.
  selected_type = Annihilation;
  TakeProgress(reply.sInfo);
}

void WayOfAsceticismData::SetData(const Receive_Game_Finish_Week& reply) {
  TakeProgress(reply.sInfo);
}

void WayOfAsceticismData::TakeProgress(Type type, std::uint32_t grade, std::uint32_t lastCleared) {
  const Row* next = StageAfter(type, static_cast<std::int32_t>(lastCleared));
  Progress& kind = progress[type];
  // The difficulty comes from the next stage, not from the server's grade. If the last stage of
  // difficulty 1 leads to a stage of difficulty 2, clearing it raises the difficulty to 2 at once.
  kind.difficulty = next ? next->Difficulty : static_cast<int>(grade);
  kind.last_stage_reference_id = next ? next->reference_id : static_cast<std::int32_t>(lastCleared);
  // Set just once, so a later reply doesn't override the difficulty that the player has chosen
  // since.
  if (!kind.selected_difficulty) kind.selected_difficulty = kind.difficulty;
}

void WayOfAsceticismData::SetStage() {
  for (const Type type : bothTypes) {
    Progress& kind = progress[type];
    // The assignment drops earlier choices. With difficulty 3 reached, 3 gets the stage to play
    // next, while 1 and 2 get their stage number 1.
    kind.selected_stage_reference_id = {{kind.difficulty, kind.last_stage_reference_id}};
    // Search the rows, because the tables may have fewer difficulties than the server says.
    for (const auto& [place, row] : dic_stage_result) {
      if (std::get<Type>(place) == type && row->StageID == 1 && row->Difficulty < kind.difficulty)
        kind.selected_stage_reference_id[row->Difficulty] = row->reference_id;
    }
  }
  SetSelectedType();
  PrintLog();
}

bool WayOfAsceticismData::GetEnableType(Type type) {
  // Rounding down to days removes the time of day. The encoding counts from Sunday as 0 to
  // Saturday as 6.
  const std::chrono::weekday today(std::chrono::floor<std::chrono::days>(UI_ServerTime::ServerToday()));
  return IsOpenOn(type, static_cast<int>(today.c_encoding()));
}

void WayOfAsceticismData::SetSelectedType() {
  // Changes to the other kind without testing it, which relies on at least one of the two being
  // open on any day.
  if (!GetEnableType(selected_type)) selected_type = selected_type == Defence ? Annihilation : Defence;
}

bool WayOfAsceticismData::SetSelectedType(Type type) {
  // A closed kind leaves the selection as it was, and the caller gets false.
  if (GetEnableType(type)) selected_type = type;
  return GetEnableType(type);
}

void WayOfAsceticismData::InitGameStart() {
  // The time limit comes from the selected stage, so the stage has to be chosen before this call.
  // Without one, the remaining time is 0.
  const Row* stage = GetSelectedTableData();
  game_start = false;
  play_total_time = play_time = 0;
  remained_time = stage ? static_cast<float>(stage->LimitTime) : 0;
}

void WayOfAsceticismData::SetStageDifficulty(ThemeDifficultyButtonType arrow) {
  const int wanted = GetSelectedDifficulty() + (arrow == ThemeDifficultyButtonType::Next ? 1 : -1);
  // A step out of range changes nothing: at difficulty 1, going back gives 0 and is ignored.
  if (wanted >= 1 && wanted <= GetDifficulty()) Selected().selected_difficulty = wanted;
}

const Row* WayOfAsceticismData::Find(Type type, int difficulty, int number) {
  const auto found = dic_stage_result.find({type, difficulty, number});
  return found == dic_stage_result.end() ? nullptr : found->second;
}

void WayOfAsceticismData::SetSelectedStageReferenceID(Type type, int difficulty, int number) {
  const Row* row = Find(type, difficulty, number);
  progress[type].selected_stage_reference_id[difficulty] = row ? row->reference_id : number;
}

void WayOfAsceticismData::SetSelectedStageReferenceID(int number) {
  SetSelectedStageReferenceID(selected_type, GetSelectedDifficulty(), number);
}

void WayOfAsceticismData::SelectStage(std::int32_t referenceId) {
  const Row* row = Stages().GetData(referenceId);
  // The kind has to be selected first, then the difficulty, then the stage, because each is stored
  // under the ones before it. An unknown stage or a closed kind changes none of them.
  if (!row || !SetSelectedType(Type{row->DayChallengeType})) return;
  Selected().selected_difficulty = row->Difficulty;
  SetSelectedStageReferenceID(row->StageID);
}

std::int32_t WayOfAsceticismData::GetSelectedStageReferenceId() {
  return Selected().selected_stage_reference_id[GetSelectedDifficulty()];
}

const Row* WayOfAsceticismData::GetSelectedTableData(Type type, int number) {
  return Find(type, progress[type].selected_difficulty.value_or(0), number);
}

bool WayOfAsceticismData::CheckIsNextStage(int number) {
  const Row* row = GetSelectedTableData(number);
  return row && row->NextStageID != 0;
}

void WayOfAsceticismData::SetNextState(int number) {
  if (!CheckIsNextStage(number)) return;
  // The id is read before SetStage, which replaces the chosen stages and may change the kind.
  // SelectStage has to come last, or SetStage would overwrite its choice.
  const std::int32_t next = GetSelectedTableData(number)->NextStageID;
  SetStage();
  SelectStage(next);
}

std::optional<EntryPayment> WayOfAsceticismData::Payment() {
  const auto* rules = EntryPayment::RulesOf(SingleDungeonType::DAYDUNGEON);
  return rules ? std::optional(EntryPayment(*rules, EntryPayment::OfferCash2)) : std::nullopt;
}

bool WayOfAsceticismData::CheckIsRemainEnterCount() {
  const auto left = Payment();
  // One of the three is enough. Tickets count only if they pay for a whole entry: with a
  // ticket_entercount of 2, a single ticket doesn't help.
  return left &&
         (left->rechargesLeft > 0 || left->tickets >= left->rules.ticket_entercount || left->freePlays > 0);
}

void WayOfAsceticismData::PrintLog() {
  const auto logBoth = [](std::string_view field, auto valueOf) {
    for (const Type type : bothTypes)
      LogMgr::Log(LogEnum::Default, "{0}<E_WayOfAsceticismType.{1}> : {2}", field, NameOf(type),
                  valueOf(type));
  };
  LogMgr::Log(LogEnum::Default, "AsceticismTypeCount : {0}", AsceticismTypeCount);
  LogMgr::Log(LogEnum::Default, "AsceticismStageLastStageID : {0}", AsceticismStageLastStageID);
  logBoth("enable_type", GetEnableType);
  LogMgr::Log(LogEnum::Default, "selected_type : {0}", NameOf(selected_type));
  logBoth("difficulty", [](Type type) { return progress[type].difficulty; });
  // A difficulty that hasn't been chosen yet is logged as 0.
  logBoth("selected_difficulty", [](Type type) { return progress[type].selected_difficulty.value_or(0); });
  for (const Type type : bothTypes) {
    for (const auto& [difficulty, id] : progress[type].selected_stage_reference_id) {
      LogMgr::Log(LogEnum::Default, "selected_stage_reference_id[E_WayOfAsceticismType.{0}][{1}] : {2}",
                  NameOf(type), difficulty, id);
    }
  }
  logBoth("last_stage_reference_id", [](Type type) { return progress[type].last_stage_reference_id; });
}
