/*
 * Breaks the connection at chosen points on the way into the game and checks that the offer to
 * reconnect leads somewhere useful. DropInPlaceOf() makes the practice servers hang up where they
 * would have sent a named answer, while other tests report the loss straight to the client.
 * ReconnectTo() then accepts the offer and waits for the widget where the player goes on. Faults
 * are set just before the request they concern, so that earlier steps pass undisturbed.
 */
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "net/server_requests.h"
#include "net/world_map_packet_manager.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/known_ids.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/menu/ui_main_category.h"
#include "world/messages/receivers.h"

namespace {

class LosingTheWorld : public RoadGame {
 public:
  void DropInPlaceOf(const char* answer) {
    // Set on both servers, so a test needs to name just the answer and not the server that sends
    // it.
    server.signIn.Misbehave({practice::Fault::Kind::dropped, answer});
    server.world.Misbehave({practice::Fault::Kind::dropped, answer});
  }
  // Accepts the offer to reconnect, and waits until the player can continue at that widget.
  static void ReconnectTo(std::string_view widget) {
    // A failure here leaves this helper only; the test that called it goes on.
    ASSERT_TRUE(InTime([] { return ShownExitPopup() == EXIT_POPUP_TYPE::RECONNECT; }));
    Wait(0.5);
    Tap(UI_PopupExit::instance->Object().FindNamed("Left")->Path());
    // The widget may still be on the screen from before the break, so checking at once could
    // succeed before the reconnection has even begun.
    Wait(1);
    EXPECT_TRUE(InTime([=] { return IsShown(widget) && !IsShown("UI_PanelLoading"); }));
    EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::NONE);
  }
};

// The lost answer, and the widget at which the player continues.
using Station = std::pair<const char*, const char*>;
class LosingTheWayIn : public LosingTheWorld, public testing::WithParamInterface<Station> {};

} // namespace

TEST_P(LosingTheWayIn, EndsInAnOfferToConnectAgain) {
  SignIn(Who::Veteran);
  // Has to come before the server is chosen, because that request sets off the answers to be lost.
  DropInPlaceOf(GetParam().first);
  CommonMethod::SendServerSelect(2, "Cedar");
  ReconnectTo(GetParam().second);
  EXPECT_FALSE(IsShown("PanelReady")) << "the place in the queue is lost";
}
// Answers lost before the world is reached lead back to the server list, later ones to the choice
// of hero. The answer also names the test.
INSTANTIATE_TEST_SUITE_P(InPlaceOf, LosingTheWayIn,
                         testing::Values(Station{"SM_WAITQUEUE_INFO", "ButtonServerList"},
                                         Station{"SM_WORLD_CONNECT_INFO", "ButtonServerList"},
                                         Station{"LOBBY_SM_SERVER_READY", "Btn_Select"},
                                         Station{"LOBBY_SM_ACCOUNT_CHECKIN", "Btn_Select"},
                                         Station{"SM_ACCOUNT_CHARACTER_LIST", "Btn_Select"}),
                         [](const auto& station) { return std::string(station.param.first); });

TEST_F(LosingTheWorld, AtTheChoiceOfHeroBackStillLeadsToTheSignIn) {
  SignIn(Who::Veteran);
  ChooseWorld();
  WorldMap_PacketManager::instance->OnDisconnected("cut");
  ReconnectTo("Btn_Select");
  // Reconnecting loads scenes again, but the way back must still be the login and not a scene
  // passed in between.
  EXPECT_EQ(WorldMap_PacketManager::instance->preSceneName, "Login");
}

TEST_F(LosingTheWorld, AtTheCreationTheNewHeroStillComesToTown) {
  SignIn(Who::Newcomer);
  ChooseWorld();
  // Set after the world is chosen, so it hits the answer that follows the creation. The hero has
  // to reach the town without being made a second time.
  DropInPlaceOf("SM_MAP_WEB_ENTER");
  MakeHero("Newbie");
  ReconnectTo("UI_MMOCN");
  AwaitTown();
}

// The connection breaks while the player changes the hero. He has visited the story before.
class LosingTheChange : public LosingTheWorld, public testing::WithParamInterface<const char*> {};

TEST_P(LosingTheChange, LeadsToTheTownAsThatHeroAllTheSame) {
  EnterTownAsVeteran();
  // This choice outlives the visit, and it must not draw the reconnecting player away from the
  // town.
  SingleDungeonData::instance().SetDungeonContentsType(SingleDungeonType::STORY);
  TapWhenShown("btn_Extend");
  UI_MainCategory::instance->ClosePanel(eEventDelegate::CHARACTER_CHANGE);
  TapWhenShown("Classes/Class2");
  DropInPlaceOf(GetParam());
  TapWhenShown("Btn_Select");
  ReconnectTo("UI_MMOCN");
  AwaitTown();
  // The server's record decides: the new hero must lead, whichever of the two answers was lost.
  EXPECT_EQ(server.world.Playing().front().player->leader,
            static_cast<std::uint32_t>(practice::heroClasses[2]));
}
INSTANTIATE_TEST_SUITE_P(InPlaceOf, LosingTheChange,
                         testing::Values("SM_HERO_CHARACTER_CHANGE", "SM_MAP_WEB_ENTER"),
                         [](const auto& answer) { return std::string(answer.param); });

// The hero is where he left the game last time. That place has its own check-in request.
using Place = std::pair<std::int32_t, WorldMap_CM_Protocol>;
class LosingTheChoice : public LosingTheWorld, public testing::WithParamInterface<Place> {};

TEST_P(LosingTheChoice, LetsHimChooseAllTheSame) {
  const auto& [region, checkIn] = GetParam();
  EnterTownAsVeteran();
  practice::SendRegionWarp(server.world, server.world.Playing().front(), region, {100, 100});
  // Copies the region's request into the lambda under a new name, since not all compilers capture
  // a structured binding directly.
  ASSERT_TRUE(InTime(
      [this, door = checkIn] { return server.world.TimesReceived(door) == 1 && WorldHero() != nullptr; }));
  TapWhenShown("btn_Extend");
  UI_MainCategory::instance->ClosePanel(eEventDelegate::CHARACTER_CHANGE);
  for (int times = 1; times <= 2; ++times) {
    ASSERT_TRUE(InTime([] { return IsShown("Classes/Class2"); }));
    WorldMap_PacketManager::instance->OnDisconnected("cut");
    ReconnectTo("Classes/Class2");
    // Arriving counted one check-in and each reconnection must add exactly one, so the count is 2
    // after the first break and 3 after the second.
    EXPECT_EQ(server.world.TimesReceived(checkIn), 1 + times);
  }
  TapWhenShown("Classes/Class2");
  TapWhenShown("Btn_Select");
  AwaitTown();
}
INSTANTIATE_TEST_SUITE_P(
    In, LosingTheChoice,
    testing::Values(Place{FieldGame::meadow, WorldMap_CM_Protocol::FIELD_CM_ACCOUNT_CHECKIN},
                    Place{guildLobbyRegion, WorldMap_CM_Protocol::CM_ACCOUNT_CHECKIN_WEBLOBBY}));
