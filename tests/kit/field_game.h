#pragma once
#include "engine/scene/scene.h"
#include "kit/town_game.h"
#include "practice/field/zone.h"
#include "practice/player/starting_kits.h"
#include "practice/world/travel/travel.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"

// The veteran stands in the middle of the meadow, without bots.
class FieldGame : public TownGame {
 public:
  static constexpr std::int32_t meadow = 2001, shore = 2002, hill = 2003;

  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  }

  static WorldMap_FieldManager& Owner() { return *WorldMap_FieldManager::instance; }
  static WorldMap_PlayerManager& Players() { return *Owner().playerMgr; }
  static Ref<WorldMap_PC_Controller> Hero() {
    return WorldMap_FieldManager::instance ? Owner().GetLocalPlayerController() : nullptr;
  }
  // The server's side of the field in which the hero stands.
  practice::Zone Zone() { return {server.world, *Client().place}; }

  // Waits until a hero other than the present one stands in a field.
  bool Arrives() {
    const auto before = Hero();
    if (!InTime([&] { return Hero() && Hero() != before; })) return false;
    Frame(5);
    return true;
  }
  bool TravelTo(std::int32_t region, vector2 position) {
    practice::SendRegionWarp(server.world, Client(), region, position);
    return Arrives();
  }

  // Adds another warrior who has no client. Move him with server.world.Move.
  std::shared_ptr<practice::Player> Stranger(const std::string& nickname, vector2 position,
                                             decltype(&practice::NewHero) make = practice::NewHero) {
    constexpr std::int32_t warrior = 10101001;
    const auto player = std::make_shared<practice::Player>(Client().player->world);
    player->nickname = nickname;
    player->heroes.push_back(make(warrior));
    player->Choose(warrior);
    player->location.position = position;
    server.world.Enter(*Client().place, player);
    Frame(3);
    return player;
  }
};
