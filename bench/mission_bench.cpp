// Measures how long the tab of achievements takes each time that it is built.
#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "player/account/mission_progress.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"

namespace {

// 1,000 / 10 gives 100 chains. perChain must be at least 2: a remainder by 1 is never 1, and all
// achievements would form a single chain.
constexpr int achievements = 1'000, perChain = 10;

void BuildAchievements(benchmark::State& state) {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  TableManager& tables = NewObject("TableManager").Add<TableManager>();
  // Emptied first, so that the table holds just the rows made here.
  tables.tableDataQuestAchieve = {};
  Receive_Achievement_Info list(WorldMap_SM_Protocol::SM_ACHIEVEMENT_INFO);
  for (int id = 1; id <= achievements; ++id) {
    TableDataQuestAchieve row;
    row.reference_id = row.questID = id;
    // 11 starts a chain with preQuest 0, 12 follows 11, and 20 follows 19 and ends the chain.
    row.preQuest = id % perChain == 1 ? 0 : id - 1;
    row.count_condition = 100;
    tables.tableDataQuestAchieve.AddData(row);
    // The second number runs from 0 to 199, on both sides of the count_condition of 100.
    list.lst_info.push_back({static_cast<std::uint32_t>(id), static_cast<std::uint32_t>(id % 200)});
  }
  MissionProgress& progress = MissionProgress::instance();
  progress.Reveived_Achievement_Info(list);
  for (auto _ : state) benchmark::DoNotOptimize(progress.Achievements());
  Lifecycle::EndAll();
}
BENCHMARK(BuildAchievements)->Unit(benchmark::kMicrosecond);

} // namespace
