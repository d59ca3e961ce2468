#include <benchmark/benchmark.h>

#include "core/settings/game_option.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "entry/steps/create_dont_destroy.h"
#include "protocol/field/field_objects.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

constexpr std::uint32_t count = 50, firstPlayer = 10000, firstGadget = 20000;
constexpr std::uint16_t herb = 1001;
constexpr double frame = 1.0 / 60;

WorldMap_FieldManager& Meadow() {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  SetAssetFolders({"assets", "bundles"});
  NewObject("GameOption").Add<GameOption>().SetEnabled(false);
  Store().SetInt("RegionCode", 2001);
  for (const char* name : {"TableManager", "EventSystem", "SupportManager", "UIRootCommon"})
    LoadTemplate(fmt::format("Prefabs/DontDestroy/{}", name))->Copy();
  CreateDontDestroy::Load_MMOUI();
  LoadScene("Level_Mmo01_A");
  while (!WorldMap_FieldManager::instance) RunFrame(frame);
  return *WorldMap_FieldManager::instance;
}

std::size_t ObjectsIn(const SceneObject& object) {
  std::size_t objects = 1;
  for (const auto& child : object.Children()) objects += ObjectsIn(*child);
  return objects;
}

// 50 players and 50 gadgets come into sight and leave it again. Once the pools are warm, no object is made.
void FieldChurn(benchmark::State& state) {
  WorldMap_FieldManager& field = Meadow();
  const auto coming = std::make_shared<Receive_SectorNewInfo>(FIELD_SM_SECTOR_NEWINFO);
  const auto going = std::make_shared<Receive_SectorRemoveInfo>(FIELD_SM_SECTOR_REMINFO);
  for (std::uint32_t i = 0; i < count; ++i) {
    const vector2 place{90 + static_cast<float>(i % 10) * 2, 94 + static_cast<float>(i / 10) * 2};
    CSPACKET_HEROINFO hero;
    hero.object_id = firstPlayer + i;
    hero.nickName = fmt::format("Runner{}", i);
    hero.character = 10101001 + i % 4 * 1000;
    field.playerMgr->AddUserData(hero);
    coming->lst_hero.push_back({.objectID = hero.object_id, .pos = place, .dir = {}, .hp = 1, .maxHp = 1});
    coming->lst_gimmick.push_back({.objectID = firstGadget + i,
                                   .pos = {place.x, place.z + 12},
                                   .dir = {},
                                   .zenID = 1,
                                   .gimmickID = herb,
                                   .count = 1});
    going->lst_infos.insert(going->lst_infos.end(), {firstPlayer + i, firstGadget + i});
  }
  const auto visit = [&] {
    field.PacketProcess(coming);
    RunFrame(frame);
    field.PacketProcess(going);
    RunFrame(frame);
  };
  const auto objects = [&field] {
    return ObjectsIn(field.playerMgr->Object()) + ObjectsIn(field.gagetMgr->Object()) +
           ObjectsIn(*UI_WorldMap::instance->GetTranNickName());
  };
  visit();
  const std::size_t warm = objects();
  for (auto _ : state) visit();
  if (objects() != warm) state.SkipWithError("Objects were made after the pools were warm");
  Lifecycle::EndAll();
  ForgetAssets();
}
BENCHMARK(FieldChurn)->Unit(benchmark::kMillisecond);

} // namespace
