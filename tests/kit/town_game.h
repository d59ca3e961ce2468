#pragma once
#include "kit/road_game.h"
#include "kit/wire_player.h"
#include "protocol/wire/protocol_ids.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

// The veteran stands in the town, without bots.
class TownGame : public RoadGame {
 public:
  TownGame() { server.world.botCount = 0; }
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
    ASSERT_TRUE(InTime([] { return Hero() && Town().dic_players_nick.contains("Veteran"); }));
    Frame(5);
  }

  static WorldMapLobby& Town() { return *WorldMapLobby::instance; }
  static Ref<WorldMap_PC_LobbyController> Hero() {
    return WorldMapLobby::instance ? Town().GetLocalPlayerController() : nullptr;
  }
  static Ref<WorldMap_PC_LobbyController> Figure(const std::string& nickname) {
    const auto found = Town().dic_players_nick.find(nickname);
    return found == Town().dic_players_nick.end() ? nullptr : Town().GetPlayerInfo(found->second);
  }

  // Returns the distance along the ground.
  static float DistanceTo(Ref<Component> figure, float x, float z) {
    const Vec3 position = figure->Object().Position();
    return glm::distance(Vec2(position.x, position.z), Vec2(x, z));
  }

  // Returns the server's side of a player's connection.
  practice::WorldClient& Client(const std::string& nickname = "Veteran") {
    for (practice::WorldClient& client : server.world.Playing()) {
      if (client.player->nickname == nickname) return client;
    }
    throw std::runtime_error(nickname + " doesn't play");
  }
  // Lets the server send this message to the veteran.
  void Handle(ReceivePacket& message) {
    server.world.Send(Client(), message);
    Frame(3);
  }

  // Adds another player, who has entered the town.
  std::unique_ptr<WirePlayer> Neighbour(const std::string& nickname) {
    auto other = std::make_unique<WirePlayer>(server, nickname);
    other->JoinChat(nickname);
    other->world.Send(Request_AccountCheckOut(WorldMap_CM_Protocol::LOBBY_CM_ACCOUNT_CHECKOUT));
    other->world.Send(other->CheckInRequest());
    Frame(3);
    return other;
  }
};
