/*
 * Checks the shared methods that change scenes, leave the shared world and open popups or help
 * pages. The tests write small tables, load them, call one method and then look at what it leaves
 * behind: static fields of the loading page, log entries, recorded events and objects that exist
 * or are gone. Target scenes needn't exist, since a request for them is enough. Tables have to be
 * loaded before the call that reads them, and a frame has to run before the recorded events are
 * taken.
 */
#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "core/events/event_params.h"
#include "entry/resources/ui_loading.h"
#include "entry/steps/create_dont_destroy.h"
#include "features/tutorial/epilogue_manager.h"
#include "kit/event_recorder.h"
#include "kit/own_tables.h"
#include "net/server_requests.h"
#include "net/web/cmd_result.h"
#include "net/world_map_packet_manager.h"
#include "player/account/played_stage.h"
#include "tables/rows/kinds/scene_type.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/ui_common.h"
#include "world/windows/ui_world_map.h"

using testing::ElementsAre;
namespace CM = CommonMethod;

namespace {

class SceneChangeTest : public OwnTables {
 public:
  void Listen(CommonEvent event, std::string name) {
    events.Listen(eEventMainKey::EMK_COMMON_UI, event, std::move(name));
  }
  // Checks that the log contains these lines in this order.
  void ExpectLogged(const std::vector<std::string>& lines) {
    // The search goes on from the entry found last, so other entries may stand between the
    // expected ones. A failed assertion leaves this helper alone, and the test itself runs on.
    auto from = log.begin();
    for (const std::string& line : lines) {
      from = std::find_if(from, log.end(), [&](const auto& said) { return said.find(line) != said.npos; });
      ASSERT_NE(from, log.end()) << line;
    }
  }
  EventRecorder events;
};

// Logs when its object is created and destroyed.
class Bell : public Component {
 public:
  static void Describe(Kind<Bell>&) {}
  void OnEnable() override { LogInformation("{} comes", Object().name); }
  void OnDisable() override { LogInformation("{} goes", Object().name); }
};
COMPONENT(Bell);

} // namespace

TEST_F(SceneChangeTest, WindowsGoWithTheirScene) {
  AllowErrors("there is no scene"); // the scene only has to be requested
  Publisher("Scene_total", "1,Field,,5\n2,Arena,,9\n");
  Load();
  // The template holds a Bell, so the log shows when the windows are created from it and when they
  // go.
  files.Write("prefabs/dontdestroy/UI_MMOCN.template", R"(<template name="UI_MMOCN"><Bell/></template>)");
  // The stage type is static and would outlast this test, so the last line sets it back.
  PlayedStage::type = E_StageEventType::STORY;
  EventSystemObject::instance->log = true;
  NewObject("Common").Add<UI_Common>();
  SceneObject& map = NewObject("Map");
  map.Add<UI_WorldMap>();
  map.Add<Bell>();

  // The log writes events as numbers, so the expected entry is built from the enum values.
  const std::string closing =
      fmt::format("RegisterEvent MainKey : {}, SubKey : {}", static_cast<int>(eEventMainKey::EMK_COMMON_UI),
                  static_cast<int>(CommonEvent::ClosePopup_Victory));
  CM::LoadLevel("Field", true);
  // The order matters here: the new windows come before the old scene's objects go, and the
  // closing event follows both.
  ExpectLogged({"LoadLevel : Field, isShowLoadPage : true", "UI_MMOCN(Clone) comes", "Map goes", closing});
  EXPECT_EQ(UI_Loading::nextSceneName, "Field");
  EXPECT_EQ(UI_Loading::nextSceneType, E_SceneType::FIELD);
  const Ref<SceneObject> windows = CreateDontDestroy::joystick_mmo;
  CM::LoadLevel("Field", true);
  // A second load of the same scene keeps the windows that are already there instead of making new
  // ones.
  EXPECT_EQ(CreateDontDestroy::joystick_mmo, windows);

  log.clear();
  CM::LoadLevel("Arena", false);
  ExpectLogged({"UI_MMOCN goes", closing});
  EXPECT_FALSE(CreateDontDestroy::joystick_mmo);
  EXPECT_EQ(UI_Loading::nextSceneName, "Field"); // there was no loading page
  PlayedStage::type = E_StageEventType::NONE;
}

TEST_F(SceneChangeTest, TheWayBackSkipsTheSignIn) {
  AllowErrors("there is no scene"); // the scene only has to be requested
  CM::GoPreScene(); // offline there is no way back
  auto& connection = NewObject("Network").Add<WorldMap_PacketManager>();
  connection.preSceneName = "Login";
  // The sign-in scene doesn't count as a way back, so no request starts and the lock stays open.
  CM::GoPreScene();
  EXPECT_FALSE(connection.packetProcessLock);
  connection.preSceneName = "Level_A";
  // The second tap must change nothing. The first one has stored the active scene as the previous
  // one, so handling another tap would ask for that scene and sceneName would no longer be
  // Level_A.
  for (int tap = 0; tap < 2; ++tap) CM::GoPreScene();
  EXPECT_TRUE(connection.packetProcessLock);
  EXPECT_EQ(connection.preSceneName, ActiveScene());
  EXPECT_EQ(CM::sceneName, "Level_A");
  EXPECT_EQ(UI_Loading::nextSceneName, "Level_A");
}

TEST_F(SceneChangeTest, OnlyPlayersOfTheSharedWorldLeaveIt) {
  NewObject("Network").Add<WorldMap_PacketManager>();
  CM::Disconnect_WorldMap();
  // Without UI_Common there is no lobby type to go by, and the connection stays. It also stays for
  // GUILD and goes for MMO.
  EXPECT_TRUE(WorldMap_PacketManager::instance);
  auto& windows = NewObject("UI").Add<UI_Common>();
  windows.curLobbyType = UI_LOBBY_TYPE::GUILD;
  CM::Disconnect_WorldMap();
  EXPECT_TRUE(WorldMap_PacketManager::instance);
  windows.curLobbyType = UI_LOBBY_TYPE::MMO;
  CM::Disconnect_WorldMap();
  EXPECT_FALSE(WorldMap_PacketManager::instance);
}

TEST_F(SceneChangeTest, AFailedWebCommandOffersTheSignIn) {
  Common("Localize_kr", "IDS_System_NotConnect02,Too late\n");
  Load();
  Listen(CommonEvent::OpenTitlePopupOneBtn, "popup");
  CM::WebRevonnect(Ref_CmdResult::SERVER_TIMEOUT);
  CM::WebRevonnect(Ref_CmdResult::CONNECT_ERROR); // the test's table has no text for this error
  CM::WebRevonnect(Ref_CmdResult::MAX_LEVEL);
  Frame();
  // Three errors lead to a single popup, so an error without a text must not open an empty one.
  EXPECT_THAT(events.Taken(), ElementsAre("popup: Too late"));
}

TEST_F(SceneChangeTest, HelpWithoutAPageSaysSo) {
  Common("Localize_kr", "IDS_Button_NotUsed,Not in use\n");
  // The first row has no address and the second has one. The first help call therefore ends in the
  // popup and the second opens a page.
  Publisher("Helper_kr", "1,1,,TITLE,\n2,2,,TITLE,https://help\n");
  Load();
  Listen(CommonEvent::OpenTitlePopupOneBtn, "popup");
  Listen(CommonEvent::OpenPopupEvent, "page");
  CM::CallHelper(HelperType::INVEN_MANAGER);
  CM::CallHelper(HelperType::INVEN_ADVENCEMENT);
  // A missing epilogue is written to the log and adds no event to the two expected below.
  CM::ShowEpilogue(3);
  Frame();
  EXPECT_THAT(events.Taken(), ElementsAre("popup: Not in use", "page"));
  EXPECT_TRUE(Logged("There is no epilogue 3"));
}
