/*
 * Keeps the tables of the tower, the weekly trials and the memories, and the progress that all
 * three share in one record per player. Loading drops stages that are missing in the tables.
 * `TrialsOf` gives a new record its first stages, while `ClearTrial` enters a stage as cleared
 * without a play.
 */
#include "practice/single/trials.h"

#include "tables/rows/kinds/weekly_trial_type.h"

namespace practice {

const Table<TableDataStageResultTrial> floorTable("Kestrix/StageResult_Trial");
const Table<TableDataStageResultDayDungeon> weeklyTable("Kestrix/StageResult_DayDungeon");
const Table<TableDataStageResultSeal> memoryTable("Kestrix/StageResult_Seal");

void TrialProgress::Layout(StateCodec& io) {
  io(hasBegun, floor, weekly, memories, rewardedThemes);
  if (!io.Reads()) return;
  floor = LastStageUpTo(floor, floorTable);
  std::erase_if(weekly, [](const auto& stage) { return !weeklyTable->GetData(stage.second); });
  std::erase_if(memories, [](const auto& stage) { return !memoryTable->GetData(stage.first); });
}

void ClearTrial(Player& player, std::uint32_t stage) {
  TrialProgress& progress = player.Of<TrialProgress>();
  // Without this mark, a later first call of `TrialsOf` could replace the stages entered here with
  // the starting ones.
  progress.hasBegun = true;
  if (floorTable->GetData(stage)) progress.floor = std::max(progress.floor, stage);
  if (const auto* trial = weeklyTable->GetData(stage)) {
    std::uint32_t& last = progress.weekly[E_WayOfAsceticismType{trial->DayChallengeType}];
    last = std::max(last, stage);
  }
  if (const auto* memory = memoryTable->GetData(stage)) {
    // The points go to the hero whose class the memory names, who need not be the leader.
    PayPoints(player.HeroOf(static_cast<std::uint32_t>(memory->stage_type)), *memory);
    progress.memories[stage] = allStars;
  }
}

// A player whose hero was created with a high level has cleared the first stages.
TrialProgress& TrialsOf(Player& player) {
  TrialProgress& progress = player.Of<TrialProgress>();
  // The mark is set at the first call for every player, so the starting stages are given at most
  // once.
  if (std::exchange(progress.hasBegun, true) || !player.Leader().IsGrown()) return progress;
  using enum E_WayOfAsceticismType;
  progress.floor = 30000002;
  progress.weekly = {{Defence, 1000102}, {Annihilation, 2000102}};
  progress.memories = {{1101, 3}, {1102, 3}};
  return progress;
}

} // namespace practice
