// Measures the ranking of a free battle while everybody fights.
#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "features/free_battle/free_battle_hours.h"
#include "features/free_battle/ui_pvp_arena.h"
#include "managers.h"
#include "player/records_of.h"
#include "protocol/content/free_battle.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/support_manager.h"

namespace {

// A frame in which one player has killed another. With 50 players this happens 20 times a second.
void CountKills(benchmark::State& state) {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  MakeManagers();
  // Set by hand, as no server announces the event here.
  ThisAccount().Of<FreeBattleHours>().isEventTime = true;
  const auto board = LoadTemplate("Prefabs/World/FreeBattle")->CopyUnder(SupportManager::instance->Object());
  const auto arena = board->Get<UI_PvpArena>();
  arena->SetRightUI(
      LoadTemplate("Prefabs/World/PvPModeRight")->CopyUnder(SupportManager::instance->Object()));
  arena->OnOff_UI(true);
  const auto players = static_cast<std::uint32_t>(state.range(0));
  Receive_FreeBattle_KillCount_Changed change(WorldMap_SM_Protocol::SM_FREEBATTLE_KILLCOUNT_CHANGED);
  for (std::uint32_t kills = 0; auto _ : state) {
    // 7 shares no factor with 10 or 50, so everybody scores once before anyone scores again. With
    // 10 players the order is 0, 7, 4, 1, 8, 5, 2, 9, 6, 3.
    const std::uint32_t player = kills * 7 % players;
    // Scores start spread out and rise by about one each time round, so the ranks keep changing.
    // With 10 players and kills at 13, player is 1: id 2 gets 14 / 10 + 1 + 1 = 3 kills.
    change.m_sInfo = {player + 1, "Fighter", ++kills / players + player % 5 + 1};
    arena->KillCountChanged(change);
    RunFrame(1.0 / 60);
  }
  // Guards against timing a board that ignored the changes.
  if (arena->Ranking().empty()) state.SkipWithError("nobody is ranked");
  Lifecycle::EndAll();
}
BENCHMARK(CountKills)->Arg(10)->Arg(50)->Unit(benchmark::kMicrosecond);

} // namespace
