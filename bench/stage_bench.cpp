/*
 * Measures by its own clock how long a stage takes to load. A made-up server reply goes to
 * SingleDungeonData, and frames then run without waiting until Main exists. Each round builds the
 * managers before the clock starts and tears everything down after it has stopped, so neither
 * counts. The run is marked as failed if parts of the stage are missing or the limit is exceeded.
 */
#include <benchmark/benchmark.h>

#include "combat/team/character_manager.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "managers.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "protocol/content/story.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_manager.h"

namespace {

constexpr double frame = 1.0 / 60, limitSeconds = 0.5;

// From the server's answer to the start of a stage until the stage is ready behind its banner. None of its
// assets have been read before.
void StageStart(benchmark::State& state) {
  SetAssetFolders({"assets", "bundles"});
  // One reply serves all rounds. The stage's number is the benchmark's argument, 101 or 403.
  const auto reply = std::make_shared<Receive_Game_Start_Grow>(WorldMap_SM_Protocol::SM_GAME_START_GROW);
  reply->sInfo.nStageID = static_cast<std::uint32_t>(state.range(0));
  reply->sCharMain.nCharacter = static_cast<std::uint32_t>(E_CHARACTER::LONG_SWARD);
  reply->sCharSub.nCharacter = static_cast<std::uint32_t>(E_CHARACTER::BOW);
  reply->sCharMain.nCharacterLevel = reply->sCharSub.nCharacterLevel = 50;

  for (auto _ : state) {
    MakeManagers();
    UserInfo::instance().Account().LeaderCharater = static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD);
    UserInfo::instance().Account().NickName = "Runner"; // the team is saved under this name
    RunFrame(frame);

    const auto replied = std::chrono::steady_clock::now();
    SingleDungeonData::instance().PacketProcess(reply);
    // Gives up after 600 frames, 10 s of game time, so that a stage that doesn't load ends in the
    // error below and not in an endless loop.
    for (int frames = 0; !Main::instance && frames < 600; ++frames) RunFrame(frame);
    RunFrame(frame); // calls Start on all components
    const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - replied).count();
    // UseManualTime makes the benchmark count only what is reported here.
    state.SetIterationTime(seconds);

    if (!StageManager::instance || !CharacterManager::instance->GetSwapCharacter()) {
      state.SkipWithError("The stage lacks its events or its heroes");
    } else if (seconds > limitSeconds) {
      state.SkipWithError(fmt::format("The stage took {:.2f} s", seconds).c_str());
    }
    Lifecycle::EndAll();
    // Without this, the second and third round would find the assets of the first in memory.
    ForgetAssets();
  }
  PlayedStage::type = E_StageEventType::NONE;
}
BENCHMARK(StageStart)->Arg(101)->Arg(403)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
