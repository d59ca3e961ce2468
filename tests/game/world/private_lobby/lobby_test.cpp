/*
 * Checks the private lobby, which SetUp() enters from the town: walking, finding the nearest
 * character to talk to, and the two ways back. Tests may use the lobby at once because SetUp()
 * waits until both it and its character 9101 exist.
 */
#include "world/private_lobby/lobby.h"

#include "app/developer/look_check.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "kit/party_move.h"
#include "kit/town_game.h"
#include "world/town/npc_lobby_controller.h"
#include "world/travel/portal_trigger_kinds.h"

namespace {

class PrivateLobby : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    Town().OnClickGoToLobby();
    ASSERT_TRUE(InTime([] { return Lobby::instance && Lobby::instance->GetNPCController(9101); }));
  }
};

TEST_F(PrivateLobby, TheLeaderWalksAmongItsPeople) {
  Lobby& lobby = *Lobby::instance;
  EXPECT_FALSE(lobby.GetNPCController(9001));
  EXPECT_FALSE(lobby.label_guildwar_state->Object().Active());
  EXPECT_EQ(lobby.GetNPCID_PlayerCloser(), -1);

  const Vec3 start = lobby.unit->Position();
  for (int frame = 0; frame < 60; ++frame) {
    lobby.GetPCController()->Move({1, 0});
    Frame();
  }
  // The speed is 2.5 units a second. With frames of 1/60 second, for example, 60 of them take the
  // leader 2.5 units along x, which brings him close enough to 9101.
  EXPECT_NEAR(lobby.unit->Position().x - start.x, 2.5f * 60 * Time().delta, 0.2f);
  EXPECT_EQ(lobby.GetNPCID_PlayerCloser(), 9101);
  // An inactive character must not be offered, even though the leader still stands beside it.
  lobby.GetNPCController(9101)->Object().SetActive(false);
  EXPECT_EQ(lobby.GetNPCID_PlayerCloser(), -1);
}

TEST_F(PrivateLobby, ItsButtonWaitsForThePartyAndItsGateLeadsToTheTown) {
  Wait(1);
  const PartyMove move;
  TapWhenShown("UI/Menu/Town");
  Wait(0.5);
  EXPECT_TRUE(FindText("IDS_Party_Msg_Deny"));
  ASSERT_EQ(ActiveScene(), "Lobby");

  FindInScene<PortalTrigger_Single>()->GoToMMOLobby();
  EXPECT_TRUE(InTime([] { return static_cast<bool>(Hero()); }));
}

} // namespace
