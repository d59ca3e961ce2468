/*
 * Checks the game's options: their defaults, how they are stored and found again, how they act on
 * graphics, camera and hero, and how the patch server's answer changes them. Start runs the first
 * start and Restart runs a new one on the same store, so a value that survives Restart must have
 * been saved. Settings turns an option object into one list of numbers, which lets the tests
 * compare a whole set at once. The tests for the patch server run a small web server and wait
 * until the sign-in scene is reached.
 */
#include <gmock/gmock.h>

#include "core/helpers/log_mgr.h"
#include "core/resources/asset_bundle_manager.h"
#include "core/settings/config_reader.h"
#include "core/settings/game_object_localize.h"
#include "engine/drawing/camera.h"
#include "engine/host/store.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "kit/started_game.h"
#include "kit/temporary_folder.h"
#include "kit/web_server.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_unit_detect_area.h"

#include "core/settings/play_optimize.h"
#include "kit/bare_field.h"
#include "world/hero/world_map_pc_controller.h"

using testing::ElementsAre;

namespace {

class GameOptionTest : public StartedGame {
 public:
  // One test switches this log group on through the patch server's answer. It is switched off
  // here, because the setting outlives the game object.
  ~GameOptionTest() override { LogMgr::ReleaseGroup(LogEnum::Captcha); }

  // Returns the settings that the player can change, and that are saved.
  static std::vector<float> Settings(const GameOption& option) {
    // The expected lists below depend on this order. A new entry has to be inserted at the same
    // place in each of them.
    return {float(option.resolution_num),
            option.resolution.y,
            float(option.maxPlayer_step),
            float(option.maxEyesight),
            option.bgmVolume,
            option.sfxVolume,
            float(option.autoTalisman),
            float(option.graphicsOption),
            float(option.frameRateType),
            float(option.Shadow_option),
            float(option.invitation),
            float(option.vibration),
            float(option.autoPotionUse),
            float(option.autobattle_range),
            option.cameraFOV,
            float(option.autoBattleType),
            float(option.effectDrawType),
            float(option.BattleType),
            float(option.visibleWing),
            float(option.isBattleCatch),
            float(option.isHDR),
            float(option.isAutoQuestScroll),
            float(option.isAutoQuestProcess),
            float(option.isAutoBuffItem),
            float(option.isAutoRevenge),
            float(option.isAutoParty),
            float(option.isAllowCharacterView),
            float(option.isAllowCharacterName),
            float(option.findTargetType),
            float(option.isSleepMode),
            float(option.questMonsterFind),
            float(option.isShowUltimateSkill),
            float(GameOption::GetPush()),
            float(GameOption::GetNightPush())};
  }
};

} // namespace

TEST_F(GameOptionTest, HasDefaultsOnTheFirstStart) {
  const GameOption& option = Start();
  // The eyesight of 1000 follows from step 2 of the number of players, and the frame rate type 1
  // gives the 30 checked below.
  EXPECT_THAT(Settings(option), ElementsAre(2, 1080, 2, 1000, 10, 50, 1, 2, 1, 1, 1, 1, 60, 10, 35, 0, 3, 0,
                                            2, 0, 1, 1, 1, 1, 0, 0, 1, 1, 0, 0, 0, 0, 1, 1));
  EXPECT_EQ(targetFrameRate, 30);
  EXPECT_FALSE(option.Object().Find("SleepMode"));
  // The fallback of -1 shows that the first start really stored the 0.
  EXPECT_EQ(Store().GetInt("RegionCode", -1), 0);
  // The quality level and the next scene follow a little after the start.
  Wait(0.3);
  EXPECT_EQ(quality.level, 2);
  EXPECT_EQ(quality.shaderDetail, 300);
  EXPECT_EQ(ActiveScene(), "Login");
  EXPECT_TRUE(GameOption::instance);
  EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("error"))));
}

TEST_F(GameOptionTest, DrawsPlainlyWithoutAGraphicsCardUntilThePlayerChooses) {
  quality.hasGraphicsCard = false;
  // The default depends on the hardware, but a level that the player chose is kept at the next
  // start, although there is still no graphics card.
  EXPECT_EQ(Start().graphicsOption, 0);
  EXPECT_FALSE(GameOption::instance->isHDR);
  GameOption::instance->ChangeGrpahics(1, true);
  EXPECT_EQ(Restart().graphicsOption, 1);
}

TEST_F(GameOptionTest, LeavesHDROutAtTheLowestLevelUntilThePlayerChooses) {
  Start().ChangeGrpahics(0, true);
  EXPECT_FALSE(GameOption::instance->isHDR);
  // HDR that was switched off by the lowest level stays off after a restart, and comes back when
  // the level is raised.
  EXPECT_FALSE(Restart().isHDR);
  GameOption::instance->ChangeGrpahics(1, true);
  EXPECT_TRUE(GameOption::instance->isHDR);
  // From here on HDR is the player's own choice, so the lowest level no longer takes it away.
  GameOption::instance->SetHDR(true);
  GameOption::instance->ChangeGrpahics(0, true);
  EXPECT_TRUE(GameOption::instance->isHDR);
}

TEST_F(GameOptionTest, FindsThePlayersSettingsAgain) {
  const TemporaryFolder folder;
  // The store is tied to a file here and opened again from it before the restart, so the values
  // compared have gone through the file and not just through memory.
  Store() = KeyValueStore(folder.path / "store.json");
  GameOption& option = Start();
  // Each value differs from its default, so a setting that isn't saved shows up as a difference in
  // the list.
  option.SetResolution(0);
  option.SetMaxPlayer(1);
  option.SetVolume(30, 40);
  option.SetAutoTalisman(false);
  option.ChangeGrpahics(1, true);
  option.SetFrameRateType(3);
  option.SetShadow(0);
  option.SetInvitation(false);
  option.Setvibration(false);
  option.SetUse_HP(25);
  option.SetAutoBattleRange(15);
  option.SetCameraFOV(50);
  option.SetAutoBattleType(1);
  option.SetEffectDrawType(EffectDrawType::PARTY);
  option.SetBattleType(1);
  option.SetVisibleWing(0);
  option.SetBattleCatch(true);
  option.SetHDR(false);
  option.SetAutoQuestScroll(false);
  option.SetAutoQuestProcess(false);
  option.SetAutoBuffItem(false);
  option.SetAutoRevenge(true);
  option.SetAutoParty(true);
  option.SetAllowCharacterView(false);
  option.SetAllowCharacterName(false);
  option.SetFindTargetType(3);
  option.SetSleepMode(true);
  option.SetQuestMonsterFind(true);
  option.SetShowUltimateSkill(true);
  GameOption::SetPush(false);
  GameOption::SetNightPush(false);
  Store().Save();

  Store() = KeyValueStore(folder.path / "store.json");
  EXPECT_THAT(Settings(Restart()), ElementsAre(0, 450, 1, 20, 30, 40, 0, 1, 3, 0, 0, 0, 25, 15, 50, 1, 1, 1,
                                               0, 1, 0, 0, 0, 0, 1, 1, 0, 0, 3, 1, 1, 1, 0, 0));
}

TEST_F(GameOptionTest, AppliesGraphicsAtOnceAndTheResolutionAtTheNextStart) {
  SetScreenSize({2400, 1080});
  GameOption& option = Start();
  Frame(3);
  EXPECT_EQ(quality.lines, 0); // no limit at the highest resolution
  option.SetResolution(0);
  // The new resolution is only stored for now. The shader detail changes at once, and the quality
  // level a moment later.
  EXPECT_EQ(quality.lines, 0);
  option.SetShadow(0);
  Wait(0.2);
  // The level is the graphics option, plus 3 without shadows: 2 + 3 = 5 here and 0 + 3 = 3 below.
  // With shadows it was just 2 after the first start.
  EXPECT_EQ(quality.level, 5);
  option.ChangeGrpahics(0, true);
  EXPECT_EQ(quality.shaderDetail, 200);
  Wait(0.2);
  EXPECT_EQ(quality.level, 3);

  Restart();
  Frame(3);
  // The width follows the shape of the screen: 2400 * 450 / 1080 = 1000.
  EXPECT_EQ(GameOption::instance->resolution_Convert, Vec2(1000, 450));
  EXPECT_EQ(quality.lines, 450);
}

TEST_F(GameOptionTest, KeepsValuesWithinTheirBounds) {
  Store().SetInt("EFFECT_OPTION", 9);
  GameOption& option = Start();
  EXPECT_EQ(option.effectDrawType, EffectDrawType::ALL);
  // A stored number beyond the last choice is not only replaced in memory but also written back
  // corrected.
  EXPECT_EQ(Store().GetInt("EFFECT_OPTION"), 3);
  option.SetCameraFOV(100);
  EXPECT_EQ(option.GetCameraFOV(), 80);
  // The two conversions undo each other: 50 becomes 49, and 49 becomes 50 again.
  EXPECT_EQ(option.GetChangeCameraFOV(50), 49);
  EXPECT_EQ(option.GetChangeCameraDis(49), 50);
  // A volume of -1 means that this one stays as it is, so the music keeps its default of 10.
  option.SetVolume(-1, 70);
  EXPECT_EQ(Store().GetFloat("BGM"), 10);
  EXPECT_EQ(Store().GetFloat("EFFECTSOUND"), 70);
  // The target rates don't rise with the type: 2 is faster than 3. An unknown type such as 7 runs
  // at 60, yet it is stored as it was given.
  constexpr std::pair<int, int> frameRates[] = {{0, 15}, {1, 30}, {2, 90}, {3, 60}, {7, 60}};
  for (const auto& [type, target] : frameRates) {
    option.SetFrameRateType(type);
    EXPECT_EQ(targetFrameRate, target) << type;
  }
  EXPECT_EQ(Store().GetInt("FRAME_RATE_TYPE"), 7);
  constexpr std::pair<int, int> eyesights[] = {{0, 10}, {1, 20}, {2, 1000}};
  for (const auto& [step, metres] : eyesights) {
    option.SetMaxPlayer(step);
    EXPECT_EQ(option.maxEyesight, metres);
  }
}

TEST_F(GameOptionTest, TakesItsDefaultsForNumbersThatMakeNoSense) {
  const std::vector<float> defaults = Settings(Start());
  // The levels lie below and far above the valid range, and the height of 3e9 doesn't fit into an
  // int. The start must give the same settings as an empty store, and log the refused height.
  for (const int level : {-1, std::numeric_limits<int>::max()}) {
    Store().SetInt("OPTION_GRPAHICS", level);
    Store().SetFloat("RESOLUTION_Y", 3e9f);
    EXPECT_EQ(Settings(Restart()), defaults);
  }
  EXPECT_TRUE(Logged("RESOLUTION can't be"));
  float scaler = 1;
  // 1e38 still fits into a float, so it is the range of 0.1 to 10 that refuses it. The variable
  // then keeps what it held before.
  ConfigReader(nlohmann::json{{"frameScaler", 1e38}})("frameScaler", scaler, 0.1f, 10.0f);
  EXPECT_EQ(scaler, 1);
}

TEST_F(GameOptionTest, TellsTheHeroOfTheField) {
  GameOption& option = Start();
  auto& hero = NewObject("Hero").Add<WorldMap_PC_Controller>();
  BareField(hero);
  auto& area = NewObject("DetectArea", hero.Object()).Add<WorldMap_UnitDetectArea>();
  auto& reach = area.Object().Add<SphereCollider>();
  // The change has to reach the hero's area at once, since no frame runs before the check.
  option.SetAutoBattleRange(12);
  EXPECT_EQ(reach.radius, 12);
  option.SetShowUltimateSkill(true);
  EXPECT_TRUE(hero.isUseDirect_SpecialSkill);
}

TEST_F(GameOptionTest, TakesOverWhatThePatchServerSays) {
  // Only the request for the file under /live/ gets this answer; any other request gets an empty
  // one. The answer mixes good and bad entries on purpose, as a bad one must not spoil the others.
  const WebServer server([](const std::string& request) {
    return request.starts_with("GET /live/PatchConfig.Json ") ? WebServer::Ok(R"({
      "connectUrlType": "TOVREN", "showCoupon": false, "maxKeepAliveTime": 45, "showP2EUI": true,
      "inReview": "no", "inKwStage": true, "logs": ["Captcha", "Nonsense", 7],
      "selectLanguages": [[1, "kr", "IDS_Language_Korean"]],
      "Optimize": {"sceneSubTypes": [], "checkTime": 5}, "FpsEvaluationInfo": 3})")
                                                              : std::string();
  });
  // The addresses have to be set before Start, which asks for the file.
  GameSetting& setting = GameSetting::GetInstance();
  setting.assetBundleUrlList.fill(server.Url(""));
  setting.assetbundleUrlSubPath = "live";
  setting.serverUrlList[2] = "tovren:1";
  NetworkManager::instance();
  const GameOption& option = Start();
  // The answer comes over a real connection, so the test waits for the next scene instead of
  // counting frames.
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Login"; }));
  EXPECT_EQ(option.savedConnectServerID, GameSetting::CONNECT_SERVER_ID::TOVREN);
  // The answer's connectUrlType picks the entry of serverUrlList that was filled in above.
  EXPECT_EQ(NetworkManager::instance().url(), "tovren:1");
  EXPECT_FALSE(option.isShowCoupon);
  EXPECT_TRUE(option.isShowP2EUI);
  EXPECT_TRUE(option.inKwStage);
  EXPECT_TRUE(option.inReview); // "no" isn't a valid flag
  EXPECT_EQ(WorldMap_PacketManager::maxKeepAliveTime, 45);
  // The valid group takes effect although the same list contains an unknown name and a number.
  EXPECT_TRUE(LogMgr::Writes(LogEnum::Captcha, eSHOW_LOG_LEVEL::ALL));
  EXPECT_EQ(AssetBundleManager::instance->tableDataSelectLanguage->GetCount(), 1);
  EXPECT_EQ(option.playOptimize->checkTime, 5);
  // An empty list is a valid value and replaces the default list, unlike an entry of the wrong
  // type.
  EXPECT_THAT(option.playOptimize->optimizingSceneSubTypes, testing::IsEmpty());
}

TEST_F(GameOptionTest, GoesOnWithoutThePatchServer) {
  // The four answers are an error status with a readable body, JSON that breaks off, JSON that
  // isn't an object, and brackets nested 10'000 deep, which a parser that calls itself for each
  // level might not survive.
  for (const std::string& answer :
       {std::string("HTTP/1.1 404 Not Found\r\nContent-Length: 2\r\n\r\n{}"), WebServer::Ok("[1, 2"),
        WebServer::Ok("[]"),
        WebServer::Ok(R"({"showCoupon": false, "logs": )" + std::string(10'000, '[') +
                      std::string(10'000, ']') + "}")}) {
    const WebServer server([&answer](const std::string&) { return answer; });
    GameSetting::GetInstance().assetBundleUrlList.fill(server.Url(""));
    const GameOption& option = Restart();
    ASSERT_TRUE(InTime([] { return ActiveScene() == "Login"; }));
    // The last answer sets showCoupon to false before its broken part. The default of true shows
    // that such an answer is dropped as a whole and not applied halfway.
    EXPECT_TRUE(option.isShowCoupon);
  }
}

TEST_F(GameOptionTest, OnlyTheLogosOfTheBuildAreShown) {
  constexpr struct {
    const char* name;
    bool isShown, isShownInKW;
  } widgets[] = {{"LogoCenter_ch_lt_varnhold", true, true},
                 {"LogoCenter_kr_lt_varnhold", false, false},
                 {"LogoLeft_kr_lt_luma_crest", false, false},
                 {"ReviewIcon_kr_lt_varnhold", false, false},
                 {"ReviewIcon_device_language_ch_lt_varnhold", true, true}};
  GameOption& option = NewObject("Options").Add<GameOption>();
  // The name alone decides whether a widget is shown, and each one is tried in both modes.
  for (const auto& [name, isShown, isShownInKW] : widgets) {
    for (const e_Server_Mode mode : {e_Server_Mode::GLOBAL, e_Server_Mode::KW}) {
      option.servermode = mode;
      SceneObject& widget = NewObject(name);
      // The component acts as soon as it is added, so the mode has to be set before, and no frame
      // is needed.
      widget.Add<GameObjectLocalize>();
      EXPECT_EQ(widget.Active(), mode == e_Server_Mode::KW ? isShownInKW : isShown) << name;
    }
  }
}

TEST_F(GameOptionTest, ThePlayerReadsWhySettingsThatCantBeReadEndTheClient) {
  GameSetting::GetInstance().unreadFile = "my.json";
  // The client stops in its first scene and shows a message instead of going on to the sign-in.
  GameOption& option = Start();
  Wait(1);
  EXPECT_EQ(ActiveScene(), "GameOption");
  const auto frame = option.Object().Find("PanelConfirm/Frame/SpriteFrame");
  ASSERT_TRUE(frame->Shown());
  EXPECT_THAT(frame->Find("LabelContent")->Get<Label>()->Text(), testing::HasSubstr("my.json"));
  frame->Find("ButtonOK")->Get<Button>()->click.Run();
  EXPECT_FALSE(frame->Shown());
  // The flag is global, so reading it also resets it. Otherwise it would still be set for the
  // tests that follow.
  EXPECT_TRUE(std::exchange(applicationQuits, false));
}
