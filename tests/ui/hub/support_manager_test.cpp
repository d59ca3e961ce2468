/*
 * Drives the support manager of a running game through popups, the back key, lost connections and
 * warps. Tests open popups either directly or by pressing Back, tap their buttons by path, and
 * then read the popup stack, the visible objects or the packets that reached the test server.
 * IsSupport, IsPopup and the stack must agree with what is on screen, so many tests check them
 * together. Network results arrive over several frames and are awaited with Soon.
 */
#include "core/common_method.h"
#include "engine/drawing/visual.h"
#include "engine/host/application.h"
#include "engine/host/host.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "features/bag/ui_char_management.h"
#include "features/tutorial/tutorial_manager.h"
#include "kit/asset_files.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/ui_popup_exit.h"

using enum EXIT_POPUP_TYPE;

namespace {

class Hub : public WithWindows<OnlineGame> {
 public:
  Hub() { AddAssetFolder(ASSETS); }

  // Puts the game into a named scene that needs no real asset: an empty scene file is written
  // first, because LoadScene must find one. The region is stored and sceneName set before loading,
  // so that code running during the load already sees both.
  void Enter(const std::string& scene, int region = 0) {
    Store().SetInt("RegionCode", region);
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
  EXPECT_TRUE(hub.CharManagerInit);
  EXPECT_FALSE(hub.IsSupport());
  EXPECT_FALSE(hub.FirstInitCheck);

  // A second manager stands in for the duplicate that a reload can meet. The reload must drop it
  // and keep the first, whereas the inventory window is replaced by a new instance.
  const Ref<SupportManager> second = NewObject("Second").Add<SupportManager>();
  const Ref<UI_CharManagement> inventory = UI_CharManagement::instance;
  hub.ReloadManagers();
  Frame();
  EXPECT_FALSE(second);
  EXPECT_EQ(SupportManager::instance.Get(), &hub);
  EXPECT_FALSE(inventory);
  EXPECT_TRUE(UI_CharManagement::instance);
}

TEST_F(Hub, AMissingWindowIsNoneAndATalkHasThePlayersAttention) {
  ExpectError("Prefabs/Nowhere");
  EXPECT_FALSE(hub.CreateWindow("Prefabs/Nowhere"));
  EXPECT_FALSE(hub.IsSupport());
  TutorialManager::instance->TalkState = true;
  EXPECT_TRUE(hub.IsSupport());
}

TEST_F(Hub, TheSceneGetsItsLightBackAfterTwoWindows) {
  const Ref<SceneObject> world = Template(R"(<template>
    <daylight at="Sun" tag="World_Light" ambient="8090A0"/>
    <camera at="Eye" tag="MainCamera"/></template>)")
                                     ->Copy();
  const Color own = Daylight::instance->light.ambient;
  // The second call comes while the dimmed light is already in force. If it saved the present
  // ambient as the scene's own, closing both windows would restore 45, 45, 45 instead of the
  // original colour.
  hub.SceneSetting(PopupName::Store, false);
  hub.SceneSetting(PopupName::Inventory, false);
  EXPECT_EQ(Daylight::instance->light.ambient, FromRgb(45, 45, 45));
  EXPECT_FALSE(world->Find("Sun")->Active() || world->Find("Eye")->Active());
  hub.SceneSetting(PopupName::Inventory, true);
  hub.SceneSetting(PopupName::Store, true);
  EXPECT_EQ(Daylight::instance->light.ambient, own);
  EXPECT_TRUE(world->Find("Sun")->Active() && world->Find("Eye")->Active());
}

TEST_F(Hub, TheBackKeyOffersToLeaveAndYesLeavesThroughTheChannel) {
  Enter("CharacterSelect_Renewal");
  Back();
  EXPECT_TRUE(hub.IsSupport());
  Tap("UI_PopupExit/Frame/Right");
  EXPECT_FALSE(hub.IsSupport() || hub.IsPopup() || IsShown("UI_PopupExit"));

  // Reports the end of the channel's exit by setting the flag that the test reads, so the flag
  // shows that the Yes button's request went through the channel and came back.
  struct Listener : ChannelListener {
    static void Describe(Kind<Listener>&) {}
    void OnExitSuccess() override { applicationQuits = true; }
  };
  ThisHost().channel->Initialise(NewObject("Listener").Add<Listener>());
  Back();
  Tap("UI_PopupExit/Frame/Left");
  // The exit is given a few frames to pass through the channel before the flag is read.
  Frame(3);
  EXPECT_TRUE(applicationQuits);
}

TEST_F(Hub, TheExitPopupChangesItsFormAndKeepsItsOneEntry) {
  hub.OpenExitPopup(EXIT);
  // Kept to show that later calls reuse this same popup object and only change its form, without
  // pushing another stack entry.
  const auto first = hub.exitPopupCom;
  for (const auto type : {EXIT, RECONNECT, CHECK_VERSION, UNDER_CHECKING_EXIT}) {
    ExpectGoodLooks("UI_PopupExit", [&] { hub.OpenExitPopup(type); });
  }
  EXPECT_EQ(hub.exitPopupCom, first);
  EXPECT_EQ(hub.UI_POPUP_STACK.size(), 1);
  Tap("UI_PopupExit/Frame/Center");
  EXPECT_TRUE(applicationQuits);
}

TEST_F(Hub, ALostConnectionComesBackTwiceWithoutATrace) {
  Connect();
  for (int loss = 0; loss < 2; ++loss) {
    // Counted before the drop, so that a higher number afterwards proves a new connection and not
    // the old one still being listed.
    const int clients = server.Clients();
    server.Drop();
    ASSERT_TRUE(Soon([] { return ShownExitPopup() == RECONNECT; }));
    Tap("UI_PopupExit/Frame/Left");
    ASSERT_TRUE(
        Soon([&] { return server.Clients() > clients && ClientNetwork::Instance().WorldMap_IsConnect(); }));
    Frame(3);
    // Nothing may be left over from the first loss, or the second round would start with a popup
    // or tooltip already open.
    EXPECT_FALSE(hub.IsPopup() || hub.IsSupport() || IsShown("UI_Tooltip"));
  }
}

TEST_F(Hub, AFailedReconnectionStaysInFrontAndLeadsToTheTitle) {
  Connect().GoTitle();
  // An ordinary exit request must not replace the failure popup, which stays in front through the
  // scene changes below until its button is tapped.
  hub.OpenExitPopup(EXIT);
  EXPECT_EQ(ShownExitPopup(), RECONECT_FAIL);
  for (const std::string scene : {"Login", "Loading", "Town"}) Enter(scene);
  Tap("UI_PopupExit/Frame/Center");
  EXPECT_EQ(CommonMethod::sceneName, "Login");
  EXPECT_TRUE(hub.IsLogout);
  EXPECT_FALSE(WorldMap_PacketManager::instance);
}

TEST_F(Hub, TheMovePopupWantsTicketsAndClosesInTime) {
  // Destination 999 is refused without a popup, while 1001 is accepted. Asking again while the
  // popup is open must not add a second stack entry.
  hub.OpenWarpMovePopup("Go?", 999, 0);
  EXPECT_FALSE(hub.IsPopup());
  hub.OpenWarpMovePopup("Go?", 1001, 30);
  hub.OpenWarpMovePopup("Again?", 1001, 30);
  EXPECT_EQ(hub.UI_POPUP_STACK.size(), 1);
  ExpectGoodLooks("UI_CommonMovePopup");
  // The hero has no ticket here, so the tap only brings up the failure tooltip and the popup stays
  // open.
  Tap("UI_CommonMovePopup/Frame/Warp");
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_System_TeleportFail"));
  EXPECT_TRUE(IsShown("UI_CommonMovePopup"));
  // 124 frames of 0.25 seconds make 31 seconds, just past the limit of 30 given when the popup was
  // opened.
  Frame(124, 0.25);
  EXPECT_FALSE(IsShown("UI_CommonMovePopup") || hub.IsPopup());
}

TEST_F(Hub, ATicketTakesTheHeroThereAtOnce) {
  Connect();
  Enter("Level_Mmo01_A", 2001);
  UserInfo::instance();
  // One ticket goes straight into the bag, which is what lets the same tap that failed without it
  // send a move request.
  GameItem::instance->AddInventoryItemData(
      std::make_shared<CommonClass::ItemInfo>(CSPACKET_INVEN_COUNT_INFO{57001001, 1}), false);
  hub.OpenWarpMovePopup("Go?", 1001, 0);
  Tap("UI_CommonMovePopup/Frame/Warp");
  std::shared_ptr<Request_DirectMove> sent;
  ASSERT_TRUE(Soon([&] {
    // The packet is stored inside the condition, so the one that ended the wait is the one
    // examined below.
    return (sent = server.Received<Request_DirectMove>(WorldMap_CM_Protocol::FIELD_CM_ACTION_DIRECTMOVE)) !=
           nullptr;
  }));
  EXPECT_EQ(sent->baseMapObjIndex, 1001);
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(Hub, WhatTheBackKeyMeansDependsOnTheScene) {
  constexpr int town = 2100, mine = 100001, guildLobby = 1100;
  // EXIT means that Back offers to leave the game there, NONE that no exit popup appears. Town
  // region 2100 occurs with both results, so the region alone does not decide.
  const std::tuple<const char*, int, EXIT_POPUP_TYPE> scenes[] = {
      {"Level_ComLobby_A", town, EXIT},
      {"TutorialScene_FV", 0, EXIT},
      {"Level_Mmo02_A", mine, NONE},
      {"Level_GuildLobby_A(KW)", guildLobby, NONE},
      {"Elsewhere", town, NONE}};
  for (const auto& [scene, region, popup] : scenes) {
    Enter(scene, region);
    Back();
    // The popup is taken away as it is read, so the next scene starts without one.
    EXPECT_EQ(TakeExitPopup(), popup) << scene;
  }
}
