// Where the monkey once found no way on.
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "engine/widgets/tap_target.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "practice/world/travel.h"

namespace {

using enum practice::Fault::Kind;

class DeadEnd : public TownGame {
 protected:
  static bool Reaches(std::string_view scene) {
    return InTime([scene] { return ActiveScene() == scene; });
  }
  static void ExpectWayToSignIn() {
    TapWhenShown("UI_PopupExit/Frame/Center");
    EXPECT_TRUE(InTime([] { return IsShown("GVLoginButton"); }));
  }
};

TEST_F(DeadEnd, DeniedEntriesLeadToTheSignIn) {
  server.world.Misbehave({denied, "CM_ACCOUNT_CHECKIN_WEBLOBBY"});
  SupportManager::instance->OnClickStory();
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
  practice::SendRegionWarp(server.world, Guest(), 2001, {100, 100});
  ExpectWayToSignIn();
}

TEST_F(DeadEnd, AContentThatIsDeniedIsLeftAgain) {
  server.world.Misbehave({denied, "CM_BASIC_INFO_GROW"});
  const auto before = Hero();
  SupportManager::instance->OnClickStory();
  EXPECT_TRUE(InTime([&] { return Hero() && !before; }));
}

TEST_F(DeadEnd, AContentThatNeitherOpensNorLetsGoLeadsToTheSignIn) {
  for (const auto request : {"CM_BASIC_INFO_GROW", "CM_DUNGEON_LEAVE"})
    server.world.Misbehave({denied, request});
  SupportManager::instance->OnClickStory();
  ExpectWayToSignIn();
}

using DeniedWorld = RoadGame;

TEST_F(DeniedWorld, CanBeChosenAgain) {
  server.signIn.Misbehave({denied, "CM_WORLD_SELECT"});
  SignIn(Who::Veteran);
  TapWhenShown("ServerListScrollItemKestrix");
  Confirm();
  Wait(1);
  ChooseWorld();
}

// It has no server, so it must not offer what needs one.
TEST_F(DeadEnd, ThePrivateLobbyOnlyLeadsToTheTown) {
  Town().OnClickGoToLobby();
  ASSERT_TRUE(Reaches("Lobby"));
  for (const auto& button : FindShown("UI/Menu")->GetAllBelow<Button>())
    EXPECT_EQ(button->Object().name, "Town");
}

} // namespace
