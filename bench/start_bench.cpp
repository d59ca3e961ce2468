#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "core/settings/game_setting.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "entry/steps/entry_manager.h"
#include "practice/bundle_packer.h"
#include "practice/lockstep.h"
#include "practice/practice_server.h"

namespace {

// Frames follow one another without waiting, so the intended pauses of logo and patching take no time.
bool StartToSignIn(practice::PracticeServer& server) {
  constexpr int mostFrames = 1000;
  SetAssetFolders({"assets"});
  LoadScene("GameOption");
  for (int frame = 0; frame < mostFrames; ++frame) {
    RunFrame(1.0 / 60);
    practice::UpdateInStep(server, 1.0 / 60);
    if (FindObject("GVLoginButton")) return true;
    if (FindObject("ConfirmDownloading")) EntryManager::instance->onConfirmDownloading();
  }
  return false;
}

void Quit() {
  Lifecycle::EndAll();
  ForgetAssets();
}

// From the start of the client to the sign-in button, with all bundles installed. This must take less than 1
// s.
void SecondStart(benchmark::State& state) {
  const auto folder = std::filesystem::temp_directory_path() / "start_bench";
  setenv("CLIENT_DATA", (folder / "data").c_str(), 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  practice::PackBundles("bundles", folder / "patch");
  practice::PracticeServer server(folder / "patch");
  SetAssetFolders({"assets"});
  GameSetting::GetInstance().Read(server.ClientSettings().dump());
  Store().SetInt("first_keyCheck", 1);
  StartToSignIn(server);
  for (auto _ : state) {
    state.PauseTiming();
    Quit();
    state.ResumeTiming();
    if (!StartToSignIn(server)) state.SkipWithError("the sign-in button never came");
  }
  Quit();
  std::filesystem::remove_all(folder);
}
BENCHMARK(SecondStart)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

} // namespace
