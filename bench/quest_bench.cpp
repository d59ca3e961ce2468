// Measures what a counted kill costs a player with many quests, as the server then sends the whole list
// again.
#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "features/quest/quest_guide_manager.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/table_manager.h"

namespace {

// The first 1500 ids fill exactly 30 chains of 50, so the finished part of the list has no chain
// that breaks off in the middle.
constexpr int chains = 40, perChain = 50, finished = 1500, running = 20;

void AddQuests(TableManager& tables) {
  for (int id = 1; id <= chains * perChain; ++id) {
    TableDataQuestMMO row;
    row.reference_id = row.questID = id;
    row.repeatType = static_cast<int>(QuestRepeatType::MISSION_SUB);
    row.questType = static_cast<int>(QuestTitleType::BATTLE);
    row.count_condition = 1000;
    // Ids start at 1, so id 50 has place 49 and ends its chain with next quest 0, while id 51 has
    // place 0 and begins another with prequest 0.
    const int place = (id - 1) % perChain;
    row.questid_prequest = place == 0 ? 0 : id - 1;
    row.next_quest_id = place == perChain - 1 ? 0 : id + 1;
    tables.tableDataQuestMMO.AddData(row);
  }
}

void CountedKill(benchmark::State& state) {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  TableManager& tables = NewObject("TableManager").Add<TableManager>();
  // Empties the table first, so that the lookups meet just the rows of AddQuests.
  tables.tableDataQuestMMO = {};
  AddQuests(tables);
  const Ref<SceneObject> hud =
      LoadTemplate("Prefabs/World/QuestTracker")->CopyUnder(NewObject("Interface"), SceneObject::Place::Zero);
  hud->SetActive(true);
  QuestGuideManager& guide = NewObject("Guide").Add<QuestGuideManager>();
  Receive_Quest_Info list(WorldMap_SM_Protocol::SM_QUEST_INFO);
  for (int id = 1; id <= finished; ++id) list.lst_Doneinfo.push_back({static_cast<std::uint32_t>(id)});
  // Each unfinished chain has one quest.
  for (int chain = 0; chain < running; ++chain)
    list.lst_info.push_back({.ID = static_cast<std::uint32_t>(finished + 1 + chain * 10), .grade = 2});
  // Only one number differs between rounds: the count of the first running quest, id 1501. The
  // guide still gets all 1520 entries each time, which is the cost to measure.
  for (auto _ : state) {
    ++list.lst_info[0].value;
    guide.ReveivedQuest_Set(list);
  }
  Lifecycle::EndAll();
}
BENCHMARK(CountedKill)->Unit(benchmark::kMicrosecond);

} // namespace
