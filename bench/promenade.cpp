/*
 * Plays the server's part in a busy town, where runners circle while reports of their moves arrive
 * in turns. The constructor enters the town and creates the figures; PlayFrame then hands over the
 * reports that are due and runs one frame. PlaceAndWay computes positions from the time alone, so
 * nothing is stored per runner.
 */
#include "promenade.h"

#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "entry/steps/create_dont_destroy.h"
#include "managers.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"

namespace {

constexpr int framesBetweenReports = 12;
constexpr double frame = 1.0 / 60;

// Each player runs at a hero's speed, on a circle of its own.
std::pair<vector2, vector2> PlaceAndWay(int player, double seconds) {
  const float radius = 3 + static_cast<float>(player % 10) * 0.5f;
  // The speed is 6 units a second, so at radius 3 the angle grows by 2 a second. Players 1 and 11
  // share radius 3.5 but start at different angles.
  const float angle = static_cast<float>(player + seconds * 6 / radius);
  return {{100 + radius * std::cos(angle), 101 + radius * std::sin(angle)},
          {-std::sin(angle), std::cos(angle)}};
}

CSPACKET_LOBBY_HEROINFO Figure(int player) {
  CSPACKET_LOBBY_HEROINFO hero;
  hero.object_id = player;
  hero.nickName = fmt::format("Runner{}", player);
  hero.character = 10101001 + player % 4 * 1000;
  hero.level = 1;
  std::tie(hero.pos, hero.dir) = PlaceAndWay(player, 0);
  return hero;
}

WorldMapLobby& EnterTown() {
  SetAssetFolders({"assets", "bundles"});
  MakeManagers();
  Store().SetInt("RegionCode", 2100);
  ConnectToNobody();
  CreateDontDestroy::Load_MMOUI();
  LoadScene("Level_ComLobby_A");
  while (!WorldMapLobby::instance) RunFrame(frame);
  return *WorldMapLobby::instance;
}

} // namespace

Promenade::Promenade(int playerCount) : players(playerCount), town(EnterTown()) {
  // The hero takes the number after the runners, so PlayFrame sends no moves for him.
  town.CreatePlayer(Figure(players + 1), true);
  for (int player = 1; player <= players; ++player) town.CreatePlayer(Figure(player), false);
}

void Promenade::PlayFrame() {
  // Twelve frames share the reports: frame 0 serves players 1, 13 and 25, frame 1 serves 2, 14 and
  // 26. A player is thus reported five times a second.
  for (int player = 1 + frames % framesBetweenReports; player <= players; player += framesBetweenReports) {
    const auto move = std::make_shared<Receive_Move>(WorldMap_SM_Protocol::LOBBY_SM_HERO_MAPMOVE);
    move->objectID = player;
    std::tie(move->pos, move->dir) = PlaceAndWay(player, frames * frame);
    town.PacketProcess(move);
  }
  RunFrame(frame);
  ++frames;
}
