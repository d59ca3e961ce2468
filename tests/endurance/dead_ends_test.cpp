// Situations in which the monkey once found no way to continue.
#include "engine/host/host.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "engine/widgets/tap_target.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "ui/menu/enter_content.h"
#include "world/travel/ask_for_ticket.h"

namespace {

using enum practice::Fault::Kind;

// Drives the client into failures of the practice server and checks that a player still gets out,
// mostly by way of the exit popup back to the sign-in. A test first arms a fault with Misbehave,
// naming the message it strikes, and only then triggers the step that sends or awaits that
// message; armed later, the fault could miss it. The helpers here supply the trigger and the check
// that the tests share.
class DeadEnd : public TownGame {
 protected:
  static bool Reaches(std::string_view scene) {
    return InTime([scene] { return ActiveScene() == scene; });
  }
  // The practice server sends this warp by itself, so the client makes no request that could fail
  // before the field is entered.
  void GoToField() { practice::SendRegionWarp(server.world, Client(), 2001, {100, 100}); }
  // Leaves the client at the login button, so a test can go on from there with another sign-in.
  static void ExpectWayToSignIn() {
    TapWhenShown("UI_PopupExit/Frame/Center");
    EXPECT_TRUE(InTime([] { return IsShown("GVLoginButton"); }));
  }
};

// Three denials in a row, each starting from the sign-in that the previous one led to. The first
// two checks are therefore wrapped: after a fatal failure, the later steps would start from the
// wrong screen.
TEST_F(DeadEnd, DeniedEntriesLeadToTheSignIn) {
  server.world.Misbehave({denied, "CM_ACCOUNT_CHECKIN_WEBLOBBY"});
  EnterContent(SingleDungeonType::STORY);
  ASSERT_NO_FATAL_FAILURE(ExpectWayToSignIn());

  server.signIn.Misbehave({denied, "CM_CLIENT_VERSION_CHECK"});
  TapWhenShown("GVLoginButton");
  ASSERT_NO_FATAL_FAILURE(ExpectWayToSignIn());

  server.world.Misbehave({denied, "LOBBY_CM_ACCOUNT_CHECKIN"});
  SignIn(Who::Veteran);
  TapWhenShown("ButtonTouch");
  ExpectWayToSignIn();
}

TEST_F(DeadEnd, AFieldThatKeepsItsHeroBackLeadsToTheSignIn) {
  server.world.Misbehave({denied, "FIELD_CM_ZONE_ALLINFO_RELOAD"});
  GoToField();
  ExpectWayToSignIn();
}

TEST_F(DeadEnd, ATownThatKeepsItsHeroBackLeadsToTheSignIn) {
  // The town is already loaded, so this denial strikes only when its data is requested again after
  // the reconnection.
  server.world.Misbehave({denied, "LOBBY_CM_LOBBYINFO"});
  Client().Close();
  TapWhenShown("UI_PopupExit/Frame/Left"); // reconnects; then the server denies the town's data
  ExpectWayToSignIn();
}

TEST_F(DeadEnd, AFieldWithoutRoomLeadsToTheSignIn) {
  server.world.Misbehave({garbled, "FIELD_SM_ACCOUNT_ENTER_ROOM"});
  GoToField();
  ExpectWayToSignIn();
}

TEST_F(DeadEnd, AContentThatIsDeniedIsLeftAgain) {
  server.world.Misbehave({denied, "CM_BASIC_INFO_GROW"});
  const auto before = Hero();
  EnterContent(SingleDungeonType::STORY);
  // A hero alone proves nothing, as the old one may still stand there. The earlier handle must
  // also have become empty, which shows that the town was left and entered anew.
  EXPECT_TRUE(InTime([&] { return Hero() && !before; }));
}

TEST_F(DeadEnd, AContentThatNeitherOpensNorLetsGoLeadsToTheSignIn) {
  // With only the entry denied, the client returns to town, as in the test above. Denying the way
  // out too leaves just the sign-in.
  for (const auto request : {"CM_BASIC_INFO_GROW", "CM_DUNGEON_LEAVE"})
    server.world.Misbehave({denied, request});
  EnterContent(SingleDungeonType::STORY);
  ExpectWayToSignIn();
}

TEST_F(DeadEnd, APrivateLobbyThatLosesTheConnectionLeadsToTheSignIn) {
  Town().OnClickGoToLobby();
  ASSERT_TRUE(Reaches("Lobby"));
  server.world.Misbehave({cut, "LOBBY_SM_SERVER_READY"});
  TapWhenShown("UI/Menu/Trial");
  TapWhenShown("UI_PopupExit/Frame/Right");
  ASSERT_TRUE(Reaches("Login"));
  SignIn(Who::Veteran); // nothing covers the title
}

// Requests without an answer, although the connection works and keep-alives arrive.
class Unanswered : public DeadEnd {
 protected:
  // Lets 60 frames of 0.5 s pass, which is 30 s, and expects no popup yet: giving up too early is
  // a failure as well. Only then does it wait for the popup.
  static void ExpectToGiveUp() {
    Frame(60, 0.5);
    EXPECT_FALSE(IsShown("UI_PopupExit"));
    ExpectWayToSignIn();
  }
};

TEST_F(Unanswered, HeroIsGivenUp) {
  server.world.Misbehave({missing, "LOBBY_SM_HERO_LOADINFO"});
  practice::SendRegionWarp(server.world, Client(), guildLobbyRegion, {100, 100});
  ExpectToGiveUp();
}

TEST_F(Unanswered, WarpFromAMenuIsGivenUp) {
  server.world.Misbehave({missing, "LOBBY_SM_REGION_WARP"});
  WarpToRegion(mineRegion);
  ExpectToGiveUp();
}

TEST_F(Unanswered, TownWithoutItsHeroIsGivenUp) {
  // No fault is armed here; the client itself has to notice that its hero is gone.
  Hero()->Object().Destroy();
  ExpectToGiveUp();
}

TEST_F(Unanswered, ContentAndSignInAreGivenUp) {
  server.world.Misbehave({missing, "SM_BASIC_INFO_GROW"});
  EnterContent(SingleDungeonType::STORY);
  ASSERT_NO_FATAL_FAILURE(ExpectToGiveUp());

  server.signIn.Misbehave({missing, "SM_ACCOUNT_SERVER_READY"});
  // Answers at once with 0, so that the sign-in goes on without a person.
  SetAskPerson([](const auto&, const auto&, const auto& answer) { answer(0); });
  TapWhenShown("GVLoginButton");
  ExpectToGiveUp();
}

TEST_F(Unanswered, ContentIsGivenUpThoughAGateRefusesMeanwhile) {
  server.world.Misbehave({missing, "SM_BASIC_INFO_GROW"});
  EnterContent(SingleDungeonType::STORY);
  // The gate's refusal comes 10 s into the wait and belongs to another request, so it must not
  // pass for the content's answer. After 26 s more, the content has waited 36 s.
  Frame(20, 0.5);
  SendRequest(Request_MapPortalWarp(WorldMap_CM_Protocol::LOBBY_CM_MAP_PORTALWARP));
  Frame(52, 0.5);
  ExpectWayToSignIn();
}

TEST_F(Unanswered, RequestIsGivenUpHoweverOftenItIsRepeated) {
  // Four requests 10 s apart: at the end the first is 40 s old, but the last only 10 s. The popup
  // shows only if repeating a request doesn't start the wait afresh.
  for (int asked = 0; asked < 4; ++asked) {
    server.world.Misbehave({missing, "SM_ERROR"}); // the hero stands at no portal
    SendRequest(Request_MapPortalWarp(WorldMap_CM_Protocol::LOBBY_CM_MAP_PORTALWARP));
    Frame(20, 0.5);
  }
  EXPECT_TRUE(IsShown("UI_PopupExit"));
}

TEST_F(Unanswered, IsNotWhatComesLateOrIsRefused) {
  server.world.Misbehave({denied, "LOBBY_CM_MAP_PORTALWARP"});
  SendRequest(Request_MapPortalWarp(WorldMap_CM_Protocol::LOBBY_CM_MAP_PORTALWARP));
  // A refusal is an answer too, so 40 s later nothing may count as unanswered.
  Frame(80, 0.5);
  for (const auto answer : {"SM_ACCOUNT_CHECKIN_WEBLOBBY", "SM_BASIC_INFO_GROW"})
    server.world.Misbehave({late, answer, 20});
  EnterContent(SingleDungeonType::STORY);
  Frame(170, 0.5);
  EXPECT_EQ(ActiveScene(), "StageSelectTemp4");
  EXPECT_FALSE(IsShown("UI_PopupExit"));
}

using DeniedWorld = RoadGame;

TEST_F(DeniedWorld, CanBeChosenAgain) {
  server.signIn.Misbehave({denied, "CM_WORLD_SELECT"});
  SignIn(Who::Veteran);
  TapWhenShown("ServerListScrollItemKestrix");
  Confirm();
  // Gives the denial time to arrive before the world is chosen again.
  Wait(1);
  ChooseWorld();
}

// Giving up the first attempt must not spoil the next: the second sign-in has to get as far as the
// selection button.
TEST_F(DeniedWorld, StaysGivenUpThoughItsHeroesCome) {
  server.world.Misbehave({garbled, "LOBBY_SM_ACCOUNT_CHECKIN"});
  SignIn(Who::Veteran);
  TapWhenShown("ServerListScrollItemKestrix");
  Confirm();
  TapWhenShown("UI_PopupExit/Frame/Center");
  Wait(1); // the title is loaded again
  SignIn(Who::Veteran);
  TapWhenShown("ButtonTouch");
  EXPECT_TRUE(InTime([] { return IsShown("Btn_Select"); }));
}

} // namespace
