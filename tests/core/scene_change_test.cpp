/*
 * Checks what the shared helpers for changing scenes, opening the shop and showing help do in
 * different situations. Most tests start without a connection or window and then add the component
 * that makes the difference, since the helpers find it through its static instance. Popups are
 * noted by an event recorder, whose notes are complete only after a frame has run the posted
 * events.
 */
#include <gmock/gmock.h>

#include "core/common_method.h"
#include "core/event_params.h"
#include "core/scene_type.h"
#include "entry/ui_loading.h"
#include "features/shop/ui_store_manager.h"
#include "kit/event_recorder.h"
#include "kit/own_tables.h"
#include "net/cmd_result.h"
#include "net/packet_process_result.h"
#include "net/world_map_packet_manager.h"
#include "protocol/shop_catalogue.h"
#include "ui/helper_type.h"
#include "ui/ui_common.h"

using testing::ElementsAre;
using CM = CommonMethod;

namespace {

class SceneChangeTest : public OwnTables {
 public:
  void Listen(CommonEvent event, std::string name) {
    events.Listen(eEventMainKey::EMK_COMMON_UI, event, std::move(name));
  }
  EventRecorder events;
};

} // namespace

TEST_F(SceneChangeTest, TheWayBackSkipsTheSignIn) {
  CM::GoPreScene(); // offline there is no way back
  auto& connection = NewObject("Network").Add<WorldMap_PacketManager>();
  connection.preSceneName = "Login";
  CM::GoPreScene();
  // Going back to the sign-in is refused, so the connection must not be locked for a change of
  // scene.
  EXPECT_FALSE(connection.packetProcessLock);
  connection.preSceneName = "Level_A";
  CM::GoPreScene();
  EXPECT_TRUE(connection.packetProcessLock);
  // The scene that is being left becomes the new way back.
  EXPECT_EQ(connection.preSceneName, ActiveScene());
  EXPECT_EQ(CM::sceneName, "Level_A");
  EXPECT_EQ(UI_Loading::nextSceneName, "Level_A");
}

TEST_F(SceneChangeTest, OnlyPlayersOfTheSharedWorldLeaveIt) {
  NewObject("Network").Add<WorldMap_PacketManager>();
  // Without the UI there is no lobby type to ask, and the connection stays.
  CM::Disconnect_WorldMap();
  EXPECT_TRUE(WorldMap_PacketManager::instance);
  auto& windows = NewObject("UI").Add<UI_Common>();
  windows.curLobbyType = UI_LOBBY_TYPE::GUILD;
  CM::Disconnect_WorldMap();
  EXPECT_TRUE(WorldMap_PacketManager::instance);
  // Only this lobby type drops the connection. In the guild's lobby it has just stayed.
  windows.curLobbyType = UI_LOBBY_TYPE::MMO;
  CM::Disconnect_WorldMap();
  EXPECT_FALSE(WorldMap_PacketManager::instance);
}

TEST_F(SceneChangeTest, AFailedWebCommandOffersTheSignIn) {
  Common("Localize_kr", "IDS_System_NotConnect02,Too late\n");
  Load();
  Listen(CommonEvent::OpenTitlePopupOneBtn, "popup");
  CM::WebRevonnect(Ref_CmdResult::SERVER_TIMEOUT);
  CM::WebRevonnect(Ref_CmdResult::CONNECT_ERROR); // has no text here
  // Not a failure of the connection, so it opens no popup. Of the three results, only the first
  // may show one.
  CM::WebRevonnect(Ref_CmdResult::MAX_LEVEL);
  Frame();
  EXPECT_THAT(events.Taken(), ElementsAre("popup: Too late"));
}

TEST_F(SceneChangeTest, TheShopOpensWithItsCatalogue) {
  const auto catalogue = std::make_shared<Receive_Shop_All_Infos>();
  // True if somebody was waiting for the catalogue. The answer uses up the request, so each call
  // tells only of requests made since the last one.
  const auto asked = [&] { return PacketProcessResult::RecvResult("SM_SHOP_ALLINFOS", catalogue); };
  CM::GoShop();
  // Without a connection, nothing is asked for.
  EXPECT_FALSE(asked());
  NewObject("Network").Add<WorldMap_PacketManager>();
  CM::GoShop();
  EXPECT_TRUE(asked());
  NewObject("Shop").Add<UI_StoreManager>().IsShop = true;
  CM::GoMissionStore();
  // The shop is already there, so its catalogue isn't asked for again.
  EXPECT_FALSE(asked());
}

TEST_F(SceneChangeTest, HelpWithoutAPageSaysSo) {
  Common("Localize_kr", "IDS_Button_NotUsed,Not in use\n");
  // The first row has no address, so its help shows the popup. The second has one and opens the
  // page.
  Publisher("Helper_kr", "1,1,,TITLE,\n2,2,,TITLE,https://help\n");
  Load();
  Listen(CommonEvent::OpenTitlePopupOneBtn, "popup");
  Listen(CommonEvent::OpenPopupEvent, "page");
  CM::CallHelper(HelperType::INVEN_MANAGER);
  CM::CallHelper(HelperType::INVEN_ADVENCEMENT);
  // There is no epilogue of this number. It is only logged and adds no event to the two above.
  CM::ShowEpilogue(3);
  Frame();
  EXPECT_THAT(events.Taken(), ElementsAre("popup: Not in use", "page"));
  EXPECT_TRUE(Logged("셋팅되지 않은 Epilogue 번호임 : 3"));
}
