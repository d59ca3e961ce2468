#include <benchmark/benchmark.h>

#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "entry/steps/create_dont_destroy.h"
#include "managers.h"
#include "net/packet_encoder.h"
#include "net/world_map_packet_manager.h"
#include "object_count.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

constexpr std::uint32_t count = 50, firstPlayer = 10000, firstGadget = 20000;
constexpr std::uint16_t herb = 1001;
constexpr double frame = 1.0 / 60;

WorldMap_FieldManager& Meadow() {
  SetAssetFolders({"assets", "bundles"});
  MakeManagers();
  Store().SetInt("RegionCode", 2001);
  // Without a connection the HUD stays hidden. This one leads nowhere, and the lock keeps it so.
  auto& connection = NewObject("Connection").Add<WorldMap_PacketManager>();
  connection.Object().SurviveSceneChanges();
  connection.Disconnect();
  connection.PacketProcessLock(true);
  CreateDontDestroy::Load_MMOUI();
  LoadScene("Level_Mmo01_A");
  while (!WorldMap_FieldManager::instance) RunFrame(frame);
  return *WorldMap_FieldManager::instance;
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
    return CountObjects(
        {field.playerMgr->Object(), field.gagetMgr->Object(), UI_WorldMap::instance->GetTranNickName()});
  };
  visit();
  const std::size_t warm = objects();
  for (auto _ : state) visit();
  if (objects() != warm) state.SkipWithError("Objects were made after the pools were warm");
  Lifecycle::EndAll();
  ForgetAssets();
}
BENCHMARK(FieldChurn)->Unit(benchmark::kMillisecond);

// What a server says of players who fight monsters all around the hero, within his sight.
class Melee {
 public:
  Melee(WorldMap_FieldManager& owner, std::uint32_t playerCount)
      : field(owner), players(playerCount), monsters(playerCount * 3 / 2) {
    CSPACKET_HEROINFO own = Look(players);
    own.pos = {100, 100};
    field.playerMgr->CreatePlayer(own, true);
    field.GetLocalPlayerController()->Object().SetPosition({100, 0, 100});
    Receive_SectorNewInfo sector(FIELD_SM_SECTOR_NEWINFO);
    for (std::uint32_t i = 0; i < players; ++i) {
      const CSPACKET_HEROINFO hero = Look(i);
      field.playerMgr->AddUserData(hero);
      sector.lst_hero.push_back({.objectID = hero.object_id,
                                 .pos = hero.pos,
                                 .dir = {0, 1},
                                 .hp = health,
                                 .maxHp = health,
                                 .moveSpeed = 5,
                                 .attackSpeed = 1});
    }
    for (std::uint32_t i = 0; i < monsters; ++i)
      sector.lst_monster.push_back({.objectID = firstMonster + i,
                                    .pos = Somewhere(),
                                    .dir = {},
                                    .zenID = 1 + i % 16,
                                    .hp = health,
                                    .maxHp = health,
                                    .destnation = {},
                                    .moveSpeed = 3,
                                    .attackSpeed = 1});
    Hear(sector);
  }

  // Each player strikes every other second, and each monster sets out every five.
  void PlayFrame() {
    if (frames++ % 60 == 0) InvolveHero();
    for (strikesDue += players / 2.0 * frame; strikesDue >= 1; --strikesDue) Strike(strikes++);
    for (movesDue += monsters / 5.0 * frame; movesDue >= 1; --movesDue) {
      Receive_MonsterMove step(FIELD_SM_MONMOVE);
      step.move = {firstMonster + moves++ % monsters, 1, {}, Somewhere()};
      Hear(step);
    }
    RunFrame(frame);
  }

  bool IsComplete() const {
    const auto isShown = [](const Ref<SceneObject>& unit) { return unit && unit->Shown(); };
    return std::ranges::count_if(field.monsterMgr->GetActivateMonster(), isShown) == monsters &&
           isShown(field.GetPlayer(firstPlayer)) && isShown(field.GetPlayer(firstPlayer + players - 1));
  }

  static bool IsHudLive() {
    return UI_MonsterInfo_MMO::instance->Object().Find("Body")->Shown() &&
           UI_WorldMap::instance->GetTranNickName()->Shown();
  }

 private:
  static constexpr std::uint32_t firstMonster = 30000, health = 100'000'000;
  static constexpr std::uint16_t firstBlow = 1001, bite = 10201;
  static constexpr std::uint32_t loot = 52001003;

  static vector2 Somewhere() { return {Random(88.0f, 112.0f), Random(88.0f, 112.0f)}; }

  static CSPACKET_HEROINFO Look(std::uint32_t index) {
    CSPACKET_HEROINFO hero;
    hero.object_id = firstPlayer + index;
    hero.nickName = fmt::format("Hunter{}", index);
    hero.character = 10101001;
    hero.level = 10;
    hero.hp = hero.maxHp = health;
    hero.moveSpeed = 5;
    hero.attackSpeed = 1;
    hero.pos = {100 + static_cast<float>(index % 15) - 7, 100 + static_cast<float>(index / 15) - 7};
    return hero;
  }

  void Hear(ReceivePacket& message) {
    field.PacketProcess(Packet_Encoder::GetPackets(Encode(message).value()));
  }

  void Strike(std::uint32_t number) {
    const CSPACKET_HEROINFO hero = Look(number % players);
    Receive_NormalAttack swing(FIELD_SM_NORMALATTACK);
    swing.attack = {hero.object_id, hero.pos, hero.pos, {0, 1}, firstBlow};
    Hear(swing);
    Receive_NormalStruck strike(FIELD_SM_NORMALSTRUCK);
    strike.attackerID = hero.object_id;
    strike.skillID = firstBlow;
    strike.lst_Hit.push_back(
        {.objectID = firstMonster + number % monsters, .newPos = {}, .damage = 10, .hp = health / 2});
    Hear(strike);
  }

  // The hero hits, is bitten and rewarded: his frame, the target frame and the drops have their work.
  void InvolveHero() {
    const std::uint32_t heroId = firstPlayer + players, monsterId = firstMonster + frames % monsters;
    Receive_NormalStruck blow(FIELD_SM_NORMALSTRUCK);
    blow.attackerID = heroId;
    blow.lst_Hit.push_back({.objectID = monsterId, .newPos = {}, .damage = 10, .hp = health / 2});
    field.monsterMgr->MonstersNormalAttackHit(blow, firstBlow, 1, 1, true);

    Receive_SkillStrike answer(FIELD_SM_SKILLSTRUCK);
    answer.attackerID = monsterId;
    answer.skillID = bite;
    answer.lst_info.push_back({.objectID = heroId, .newPos = {}, .damage = 10, .hp = health - frames});
    Hear(answer);

    Receive_Monster_Reward_Info reward(SM_MONSTER_REWARD_INFO);
    reward.level = 10;
    reward.addExp = reward.addGold = 30;
    reward.lst_count_item.emplace_back().item_id = loot;
    Hear(reward);
  }

  WorldMap_FieldManager& field;
  std::uint32_t players, monsters;
  std::uint32_t frames = 0, strikes = 0, moves = 0;
  double strikesDue = 0, movesDue = 0;
};

// A frame of 200 players, 300 monsters and 100 hits a second, with the HUD but without drawing: below 4 ms,
// and at most 2.5 times that of half the crowd.
void CrowdedField(benchmark::State& state) {
  Melee melee(Meadow(), static_cast<std::uint32_t>(state.range(0)));
  for (int warming = 0; warming < 120; ++warming) melee.PlayFrame();
  if (!melee.IsComplete()) state.SkipWithError("Some of the crowd are missing");
  if (!Melee::IsHudLive()) state.SkipWithError("The panels are not shown");
  for (auto _ : state) melee.PlayFrame();
  Lifecycle::EndAll();
  ForgetAssets();
}
BENCHMARK(CrowdedField)->Arg(100)->Arg(200)->Iterations(600)->Unit(benchmark::kMillisecond);

} // namespace
