#pragma once
// The tower, the weekly trials and the sealed memories. Each of them has a file in this directory.
#include <set>

#include "practice/player/tables.h"
#include "practice/single/single_play.h"
#include "tables/rows/result_tables.h"

enum class E_WayOfAsceticismType : std::int32_t;

namespace practice {

extern const Table<TableDataStageResultTrial> floorTable;
extern const Table<TableDataStageResultDayDungeon> weeklyTable;
extern const Table<TableDataStageResultSeal> memoryTable;

struct TrialProgress {
  static constexpr std::string_view savedAs = "trials";
  void Layout(StateCodec& io); // leaves out stages that the tables no longer have

  bool hasBegun = false;
  std::uint32_t floor = 0; // highest floor that was cleared
  std::map<E_WayOfAsceticismType, std::uint32_t> weekly; // last cleared stage of each kind
  std::map<std::uint32_t, std::uint8_t> memories; // stars of cleared memories, whose ids contain their class
  std::set<std::uint32_t> rewardedThemes;
};

// Returns the player's progress, which tests may change.
TrialProgress& TrialsOf(Player& player);

// Clears the stage with all stars, if it belongs to a trial.
void ClearTrial(Player& player, std::uint32_t stage);
// Returns the reward for all stars of a theme, which is paid once. Returns an empty list if no reward is due.
std::span<const CSPACKET_INVEN_COUNT_INFO> ClaimMemories(Player& player, std::uint32_t theme);

// Starts a stage of a trial for the leader alone. The answers of the three trials only differ in the names of
// their fields.
template <class Start, class Record, class Stats>
void StartAlone(WorldService& world, WorldClient& client, const auto& request, SingleDungeonType content,
                Start start, Record Start::* record, Stats Start::* stats) {
  const auto play = BeginPlay(world, client, request, content, request.info.nStageID);
  if (!play) return;
  const Hero& hero = client.player->Leader();
  start.sInfo = *play;
  start.*record = RecordOf(hero);
  start.*stats = StatsOf(hero);
  start.listSkill = hero.skills.known;
  world.Send(client, start);
}

// Gives the memory's points, which are paid once.
void PayPoints(Hero& hero, const TableDataStageResultSeal& memory,
               e_Server_Mode edition = e_Server_Mode::GLOBAL);

// Fills the fields that the results of the tower and of weekly trials have in common.
void FillEnd(Player& player, SingleDungeonType content, const CSPACKET_SINGLE_DUNGEON_FINISH_INFO& report,
             auto& result) {
  FillEntries(player, content, result);
  result.nStageClearTime = report.nStageClearTime;
  result.nTotalGold = player.Leader().purse.Amount(WealthType::Gold);
  result.nTotalExp = player.Leader().totalExp;
}

} // namespace practice
