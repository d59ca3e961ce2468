/*
 * Enters the private lobby from the town, walks the leader about, and checks which person counts
 * as closest.
 */
#include "ui/menu/lobby.h"

#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "kit/town_game.h"
#include "world/town/npc_lobby_controller.h"

namespace {

using PrivateLobby = TownGame;

TEST_F(PrivateLobby, TheLeaderWalksAmongItsPeople) {
  Town().OnClickGoToLobby();
  ASSERT_TRUE(InTime([] { return Lobby::instance && Lobby::instance->GetNPCController(9101); }));
  Lobby& lobby = *Lobby::instance;
  EXPECT_FALSE(lobby.GetNPCController(9001));
  EXPECT_FALSE(lobby.label_guildwar_state->Object().Active());
  // No one is within reach at the start, which is reported as -1.
  EXPECT_EQ(lobby.GetNPCID_PlayerCloser(), -1);

  const Vec3 start = lobby.unit->Position();
  for (int frame = 0; frame < 60; ++frame) {
    lobby.GetPCController()->Move({1, 0});
    Frame();
  }
  // The leader covers 2.5 units per second, so 60 frames should add 150 times the frame time to x.
  EXPECT_NEAR(lobby.unit->Position().x - start.x, 2.5f * 60 * Time().delta, 0.2f);
  EXPECT_EQ(lobby.GetNPCID_PlayerCloser(), 9101);
  // An inactive person no longer counts, even though the leader still stands beside it.
  lobby.GetNPCController(9101)->Object().SetActive(false);
  EXPECT_EQ(lobby.GetNPCID_PlayerCloser(), -1);
}

} // namespace
