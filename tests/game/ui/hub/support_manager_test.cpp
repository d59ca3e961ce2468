/*
 * Tests the hub that keeps the open windows and the stack of popups, together with the exit popup,
 * the move popup and the reconnection that use it. Scenes are empty files, because what matters
 * here is the name and region that the hub sees. Most steps are a back key or a tap on a popup's
 * button, followed by a look at the stack, the shown popup or the messages that reached the test
 * server.
 */
#include "core/settings/present_region.h"
#include "engine/host/application.h"
#include "engine/host/host.h"
#include "engine/widgets/label.h"
#include "entry/steps/entry_manager.h"
#include "features/popups/ui_common_move_popup.h"
#include "features/tutorial/tutorial_manager.h"
#include "gear/bag/ui_char_management.h"
#include "kit/asset_files.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "net/network_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/ui_popup_exit.h"

using enum EXIT_POPUP_TYPE;

namespace {

class Hub : public WithWindows<OnlineGame> {
 public:
  // The member files is constructed before this body runs, so the real assets are added after the
  // folder for the test's own files.
  Hub() { AddAssetFolder(ASSETS); }

  // Loads an empty scene under the given name. The region is set and the file written before
  // LoadScene, since both have to be in place when the scene starts; two frames then let it
  // settle.
  void Enter(const std::string& scene, int region = 0) {
    SetPresentRegion(region);
    files.Write("Scenes/" + scene + ".scene", "<scene/>");
    AddAssetFolder(ASSETS);
    CommonMethod::sceneName = scene;
    LoadScene(scene);
    Frame(2);
  }

  AssetFiles files;
};

} // namespace

TEST_F(Hub, StartsWithItsManagersAndNothingOpen) {
  EXPECT_TRUE(UI_CharManagement::instance);
  EXPECT_FALSE(IsWindowOpen());

  // The newcomer has to remove itself within a frame, which empties this reference, and the first
  // manager must remain the instance.
  const Ref<SupportManager> second = NewObject("Second").Add<SupportManager>();
  Frame();
  EXPECT_FALSE(second);
  EXPECT_EQ(SupportManager::instance.Get(), &hub);
}

TEST_F(Hub, AMissingWindowIsNoneAndATalkHasThePlayersAttention) {
  ExpectError("Prefabs/Nowhere");
  EXPECT_FALSE(CreateWindow("Prefabs/Nowhere"));
  EXPECT_FALSE(IsWindowOpen());
  // A talk opens no window, yet it has to count as one.
  TutorialManager::instance->TalkState = true;
  EXPECT_TRUE(IsWindowOpen());
}

TEST_F(Hub, TheBackKeyOffersToLeaveAndYesLeavesThroughTheChannel) {
  Enter("CharacterSelect_Renewal");
  Back();
  EXPECT_TRUE(IsWindowOpen());
  // The right button means no: popup, stack entry and window state must all be gone before the
  // back key is tried again.
  Tap("UI_PopupExit/Frame/Right");
  EXPECT_FALSE(IsWindowOpen() || hub.IsPopup() || IsShown("UI_PopupExit"));

  struct Listener : ChannelListener {
    static void Describe(Kind<Listener>&) {}
    // Here the application quits only when the channel reports success, so the expectation below
    // proves that yes went through the channel and didn't quit directly.
    void OnExitSuccess() override { applicationQuits = true; }
  };
  ThisHost().channel->Initialise(NewObject("Listener").Add<Listener>());
  Back();
  Tap("UI_PopupExit/Frame/Left");
  Frame(3);
  EXPECT_TRUE(applicationQuits);
}

TEST_F(Hub, TheExitPopupChangesItsFormAndKeepsItsOneEntry) {
  UI_PopupExit::Open(EXIT);
  const auto first = UI_PopupExit::instance;
  // Each type is opened over the one before. The popup must change its form in place: same
  // instance, and still one entry on the stack after four calls.
  for (const auto type : {EXIT, RECONNECT, CHECK_VERSION, UNDER_CHECKING_EXIT}) {
    ExpectGoodLooks("UI_PopupExit", [&] { UI_PopupExit::Open(type); });
  }
  EXPECT_EQ(UI_PopupExit::instance, first);
  EXPECT_EQ(hub.UI_POPUP_STACK.size(), 1);
  // This works on the last form of the loop, UNDER_CHECKING_EXIT, whose middle button quits.
  Tap("UI_PopupExit/Frame/Center");
  EXPECT_TRUE(applicationQuits);
}

TEST_F(Hub, ALostConnectionComesBackTwiceWithoutATrace) {
  Connect();
  for (int loss = 0; loss < 2; ++loss) {
    // Taken before the connection drops. Clients() has to exceed this number afterwards, so the
    // old connection can't pass for the new one.
    const int clients = server.Clients();
    server.Drop();
    ASSERT_TRUE(Soon([] { return ShownExitPopup() == RECONNECT; }));
    Tap("UI_PopupExit/Frame/Left");
    ASSERT_TRUE(
        Soon([&] { return server.Clients() > clients && ClientNetwork::Instance().WorldMap_IsConnect(); }));
    Frame(3);
    EXPECT_FALSE(hub.IsPopup() || IsWindowOpen() || IsShown("UI_Tooltip"));
  }
}

TEST_F(Hub, AFailedReconnectionStaysInFrontAndLeadsToTheTitle) {
  Connect().GoTitle();
  // A request for the ordinary exit popup must not replace the notice that the reconnection has
  // failed.
  UI_PopupExit::Open(EXIT);
  EXPECT_EQ(ShownExitPopup(), RECONECT_FAIL);
  // The popup has to survive these scene changes. The last one leaves sceneName at Town, so the
  // Login expected below can only come from the tap.
  for (const std::string scene : {"Login", "Loading", "Town"}) Enter(scene);
  Tap("UI_PopupExit/Frame/Center");
  EXPECT_EQ(CommonMethod::sceneName, "Login");
  EXPECT_TRUE(NetworkManager::instance().IsLogout);
  EXPECT_FALSE(WorldMap_PacketManager::instance);
  UI_PopupExit::Open(UNDER_CHECKING_EXIT); // often the reason for a lost connection
  EXPECT_EQ(ShownExitPopup(), UNDER_CHECKING_EXIT);
}

TEST_F(Hub, TheMovePopupWantsTicketsAndClosesInTime) {
  // The popup doesn't open for the target 999, whereas 1001 is accepted below.
  UI_CommonMovePopup::Open("Go?", 999, 0);
  EXPECT_FALSE(hub.IsPopup());
  UI_CommonMovePopup::Open("Go?", 1001, 30);
  // A second call while the popup is open must not add another entry to the stack.
  UI_CommonMovePopup::Open("Again?", 1001, 30);
  EXPECT_EQ(hub.UI_POPUP_STACK.size(), 1);
  ExpectGoodLooks("UI_CommonMovePopup");
  // The hero has no ticket yet, so the tap is answered with a tooltip and the popup stays for
  // another try.
  Tap("UI_CommonMovePopup/Frame/Warp");
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_System_TeleportFail"));
  EXPECT_TRUE(IsShown("UI_CommonMovePopup"));
  // 124 frames of 0.25 seconds make 31 seconds, just over the 30 that the popup was given.
  Frame(124, 0.25);
  EXPECT_FALSE(IsShown("UI_CommonMovePopup") || hub.IsPopup());
}

TEST_F(Hub, ATicketTakesTheHeroThereAtOnce) {
  Connect();
  Enter("Level_Mmo01_A", 2001);
  UserInfo::instance();
  // One ticket is enough. With it the same tap that failed in the previous test sends the move and
  // closes the popup.
  GameItem::instance->AddInventoryItemData(
      std::make_shared<CommonClass::ItemInfo>(CSPACKET_INVEN_COUNT_INFO{57001001, 1}), false);
  UI_CommonMovePopup::Open("Go?", 1001, 0);
  Tap("UI_CommonMovePopup/Frame/Warp");
  std::shared_ptr<Request_DirectMove> sent;
  ASSERT_TRUE(Soon([&] {
    return (sent = server.Received<Request_DirectMove>(WorldMap_CM_Protocol::FIELD_CM_ACTION_DIRECTMOVE)) !=
           nullptr;
  }));
  EXPECT_EQ(sent->baseMapObjIndex, 1001);
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(Hub, WhatTheBackKeyMeansDependsOnTheScene) {
  constexpr int town = 2100, mine = 100001, guildLobby = 1100, privateLobby = 1000;
  // The last row has the region of a town but an unknown scene and expects no popup, so the region
  // alone doesn't decide.
  const std::tuple<const char*, int, EXIT_POPUP_TYPE> scenes[] = {
      {"Level_ComLobby_A", town, EXIT},
      {"Lobby", privateLobby, EXIT},
      {"TutorialScene_FV", 0, EXIT},
      {"Level_Mmo02_A", mine, NONE},
      {"Level_GuildLobby_A(KW)", guildLobby, NONE},
      {"Elsewhere", town, NONE}};
  for (const auto& [scene, region, popup] : scenes) {
    Enter(scene, region);
    Back();
    EXPECT_EQ(TakeExitPopup(), popup) << scene;
  }
}
