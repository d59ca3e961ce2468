#include <benchmark/benchmark.h>

#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "entry/steps/create_dont_destroy.h"
#include "managers.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "world/town/world_map_lobby.h"

namespace {

constexpr int figures = 100;
constexpr int framesBetweenReports = 12; // five a second of each: 500 in all
constexpr double frame = 1.0 / 60;

// Each runs at a hero's speed on a circle of its own, before the camera.
std::pair<vector2, vector2> PlaceAndWay(int figure, double seconds) {
  const float radius = 3 + static_cast<float>(figure % 10) * 0.5f;
  const float angle = static_cast<float>(figure + seconds * 6 / radius);
  return {{100 + radius * std::cos(angle), 101 + radius * std::sin(angle)},
          {-std::sin(angle), std::cos(angle)}};
}

WorldMapLobby& CrowdedTown() {
  SetAssetFolders({"assets", "bundles"});
  MakeManagers();
  Store().SetInt("RegionCode", 2100);
  CreateDontDestroy::Load_MMOUI();
  LoadScene("Level_ComLobby_A");
  while (!WorldMapLobby::instance) RunFrame(frame);
  for (int figure = 1; figure <= figures; ++figure) {
    CSPACKET_LOBBY_HEROINFO hero;
    hero.object_id = figure;
    hero.nickName = fmt::format("Runner{}", figure);
    hero.character = 10101001 + figure % 4 * 1000;
    hero.level = 1;
    std::tie(hero.pos, hero.dir) = PlaceAndWay(figure, 0);
    WorldMapLobby::instance->CreatePlayer(hero, false);
  }
  return *WorldMapLobby::instance;
}

// A frame of 100 running figures with their tags, without drawing. It must stay below 2 ms.
void TownFrame(benchmark::State& state) {
  WorldMapLobby& town = CrowdedTown();
  int frames = 0;
  for (auto _ : state) {
    for (int figure = 1 + frames % framesBetweenReports; figure <= figures; figure += framesBetweenReports) {
      const auto move = std::make_shared<Receive_Move>(WorldMap_SM_Protocol::LOBBY_SM_HERO_MAPMOVE);
      move->objectID = figure;
      std::tie(move->pos, move->dir) = PlaceAndWay(figure, frames * frame);
      town.PacketProcess(move);
    }
    RunFrame(frame);
    ++frames;
  }
  Lifecycle::EndAll();
  ForgetAssets();
}
BENCHMARK(TownFrame)->Unit(benchmark::kMillisecond);

} // namespace
