#pragma once
// The tower, the weekly trials and the sealed memories: a file each beside this.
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
  void Layout(StateCodec& io); // without stages that the tables no longer have

  bool hasBegun = false;
  std::uint32_t floor = 0; // the highest that is cleared
  std::map<E_WayOfAsceticismType, std::uint32_t> weekly; // the last stage cleared of each kind
  std::map<std::uint32_t, std::uint8_t> memories; // stars of those cleared, whose ids tell their class
  std::set<std::uint32_t> rewardedThemes;
};

// For tests to change, too.
TrialProgress& TrialsOf(Player& player);

// As if he had cleared it with all stars, if it is a trial's stage.
void ClearTrial(Player& player, std::uint32_t stage);
// Once, for all stars of the theme's stages. Empty when no reward is due.
std::span<const CSPACKET_INVEN_COUNT_INFO> ClaimMemories(Player& player, std::uint32_t theme);

// Begins a trial's stage, which the leader plays alone. The three answers name their fields differently.
template <class Start, class Record, class Stats>
void StartAlone(WorldService& world, WorldGuest& guest, const auto& request, SingleDungeonType content,
                Start start, Record Start::* record, Stats Start::* stats) {
  const auto play = BeginPlay(world, guest, request, content, request.info.nStageID);
  if (!play) return;
  const Hero& hero = guest.player->Leader();
  start.sInfo = *play;
  start.*record = RecordOf(hero);
  start.*stats = StatsOf(hero);
  start.listSkill = hero.skills.known;
  world.Send(guest, start);
}

// Once for each memory: points of one of two kinds.
void PayPoints(Hero& hero, const TableDataStageResultSeal& memory);

// What the end of a floor and of a weekly trial tell alike.
void TellEnd(Player& player, SingleDungeonType content, const CSPACKET_SINGLE_DUNGEON_FINISH_INFO& report,
             auto& result) {
  TellEntries(player, content, result);
  result.nStageClearTime = report.nStageClearTime;
  result.nTotalGold = player.Leader().purse.Amount(WealthType::Gold);
  result.nTotalExp = player.Leader().totalExp;
}

} // namespace practice
