/*
 * Runs the client from its start to the sign-in button and beyond, against a practice server that
 * can be told to misbehave. The patch tests publish assets as bundles, spoil a file, the version
 * list or the transfer, and then check which panel appears and which bundles are offered. The
 * sign-in tests skip patching and break the connection at a chosen message, refuse it or put the
 * player in a queue. State on disk and in the store outlives a start, which the tests use to play
 * a killed client. The last test checks the archive reader on its own.
 */
#include <gmock/gmock.h>

#include "core/resources/asset_bundle_manager.h"
#include "engine/base/archive.h"
#include "engine/base/replace_file.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/host/store.h"
#include "engine/widgets/label.h"
#include "entry/steps/entry_manager.h"
#include "kit/look.h"
#include "kit/practice_game.h"
#include "kit/temporary_folder.h"
#include "net/world_map_packet_manager.h"
#include "practice/bundle_packer.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/ui_popup_exit.h"

namespace fs = std::filesystem;
using CommonClass::VersionFile;
using CommonClass::VersionFileInfo;
using Fault = practice::Fault::Kind;
using testing::HasSubstr;

namespace {

// These widgets tell how far a start has come: a download is offered, a download or check has
// failed, the patch server gave no usable list, or the player can sign in.
constexpr const char* consent = "ConfirmDownloading";
constexpr const char* retry = "ConfirmReDownloading";
constexpr const char* noServer = "PanelConfirm";
constexpr const char* signIn = "GVLoginButton";

struct SmallDisk : Device {
  std::uint64_t FreeDiskSpace() const override { return free; }
  // The value is static so that tests can still change it after the device has been handed over.
  static inline std::uint64_t free = 0;
};

// A patch server with two bundles, "caves" and "woods", and a client that has accepted the terms.
class Patching : public TemporaryFolder, public PracticeGame {
 public:
  // TemporaryFolder has to be the first base, because its path is already needed to construct
  // PracticeGame.
  Patching() : PracticeGame(path / "patch") {
    SetDevice(std::make_unique<SmallDisk>());
    SmallDisk::free = 1 << 30;
    // Bundles that an earlier test has left would otherwise change what is offered.
    fs::remove_all(DataFolder() / "bundles");
    Store().SetInt("first_keyCheck", 1);
    Store().SetInt("LANGUAGE", static_cast<int>(e_Game_language::ENGLISH));
    GameSetting::GetInstance().showLogo = false;
    GameSetting::GetInstance().useAssetBundle = true;
    // The cave includes a template from the woods, which makes the caves bundle depend on the
    // woods bundle.
    Publish("Caves/Cave.scene", R"(<scene><include template="Things/Woods/Oak" at="Oak"/></scene>)");
    Publish("Things/Woods/Oak.template", R"(<template name="Oak"/>)");
  }

  void Publish(const fs::path& asset, std::string_view text) {
    fs::create_directories((path / "assets" / asset).parent_path());
    ReplaceFile(path / "assets" / asset, text);
    // Packing writes the version list anew along with the bundles, so a change made by ChangeList
    // lasts until the next Publish.
    ASSERT_TRUE(practice::PackBundles(path / "assets", path / "patch"));
  }
  // Edits the list and leaves the bundles alone, so that the two can disagree. The first entry is
  // the caves bundle.
  void ChangeList(const std::function<void(VersionFileInfo& first)>& change) {
    auto list = VersionFile::Read(*ReadTextFile(path / "patch/version_data.json"));
    change(list->lst_version.front());
    ReplaceFile(path / "patch/version_data.json", list->Written());
  }
  static void ChangeOneByte(const fs::path& file) {
    std::string bytes = *ReadTextFile(file);
    // Flipping one bit in the middle keeps the size, so a check of the size alone can't notice it.
    bytes[bytes.size() / 2] ^= 1;
    ReplaceFile(file, bytes);
  }

  // Starts the client as after its process was killed: only files and the store are left from the last start.
  static void Start() {
    // The old manager has to go at once, or its state in memory would survive the start.
    if (AssetBundleManager::instance) AssetBundleManager::instance->Object().DestroyNow();
    NewObject("Bundles").Add<AssetBundleManager>();
    LoadScene("Login");
    Frame(2);
  }
  static bool Shows(std::string_view widget) { return EntryManager::instance->Find(widget)->Shown(); }
  static bool Reaches(std::string_view widget) {
    return InTime([=] { return Shows(widget); });
  }
  static void Confirm(std::string_view panel) {
    ASSERT_TRUE(Reaches(panel));
    Frame(2); // an event closes the loading indicator
    Tap(fmt::format("UI Root/PanelAssetbundle/{}/DownloadButton", panel));
  }
  // Waits for the offer first, because the names are read from the manager's list of bundles still
  // to fetch.
  static std::vector<std::string> Offered() {
    EXPECT_TRUE(Reaches(consent));
    std::vector<std::string> names;
    for (const auto& info : AssetBundleManager::instance->remoteAssetBundles)
      names.push_back(info.bundle_name);
    return names;
  }
  static void PatchAll() {
    Start();
    Confirm(consent);
    ASSERT_TRUE(Reaches(signIn));
  }
};

// A client at its sign-in button, with the same patch server.
class SigningIn : public Patching {
 public:
  SigningIn() {
    // The base has switched bundles on. Switching them off before the start leads straight to the
    // sign-in button.
    GameSetting::GetInstance().useAssetBundle = false;
    Start();
    Reaches(signIn);
  }

  static void SignIn() { Tap("UI Root/PanelLogin/Foot/GVLoginButton"); }
  static void AnswerPopup(std::string_view button) {
    const auto shown = [=] {
      // The popup may not exist yet while this is polled, so the instance is checked before its
      // button.
      const auto popup = UI_PopupExit::instance;
      return popup && popup->Object().FindNamed(button)->Shown();
    };
    ASSERT_TRUE(InTime(shown));
    Wait(0.5);
    Tap(UI_PopupExit::instance->Object().FindNamed(button)->Path());
  }
};

class LosingTheServer : public SigningIn, public testing::WithParamInterface<const char*> {};

} // namespace

TEST_F(Patching, BringsScenesAndTemplatesAndThenOnlyWhatHasChanged) {
  PatchAll();
  // Nothing has changed since the download, so this start reaches the button without another
  // confirmation.
  Start();
  ASSERT_TRUE(Reaches(signIn));
  EXPECT_THAT(AssetBundleManager::instance->remoteVersionInfos[0].lst_dependencies,
              testing::ElementsAre("woods"));
  AssetBundleManager::instance->LoadScene("Cave");
  Frame();
  // The oak lies in the other bundle, so finding it shows that the dependency was loaded as well.
  EXPECT_TRUE(FindObject("Oak"));

  Publish("Things/Woods/Elm.template", "<template/>");
  Start();
  // The new template changes the woods bundle alone, and the caves must not be fetched again.
  EXPECT_THAT(Offered(), testing::ElementsAre("woods"));
}

TEST_F(Patching, FetchesTheRestAfterACutDownload) {
  ExpectError("DownloadAssetBundle Error");
  server.web.Misbehave({Fault::cut, "/patch/things/woods.unity3d"});
  Start();
  Confirm(consent);
  // After the cut, the retry leads back to an offer that lists just the bundle that failed. The
  // caves have been kept.
  Confirm(retry);
  EXPECT_THAT(Offered(), testing::ElementsAre("woods"));
  Confirm(consent);
  EXPECT_TRUE(Reaches(signIn));
}

TEST_F(Patching, GoesOnWhereAKillHasLeftIt) {
  ExpectError("DownloadAssetBundle Error");
  server.web.Misbehave({Fault::cut, "/patch/things/woods.unity3d"});
  Start();
  Confirm(consent);
  ASSERT_TRUE(Reaches(retry));
  // Starting again instead of confirming the retry must give the same offer, as the finished
  // bundle is already on the disk.
  Start();
  EXPECT_THAT(Offered(), testing::ElementsAre("woods"));
}

TEST_F(Patching, NeverLoadsADownloadThatIsNotTheListedOne) {
  ExpectError("DownloadAssetBundle Error");
  const fs::path bundle = path / "patch/caves.unity3d";
  const std::function<void()> forgeries[] = {
      [&] { ChangeOneByte(bundle); },
      [&] { // the version list fits the forged bundle, so only the hash shows the forgery
        const std::string other = *Zip({{"Cave.scene", "<scene/>"}});
        ReplaceFile(bundle, other);
        ChangeList([&](VersionFileInfo& info) { info.crc = Crc32(other), info.file_size = other.size(); });
      }};
  // The second forgery replaces the whole file and its list entry, so it doesn't depend on what
  // the first has changed.
  for (const auto& forge : forgeries) {
    forge();
    Start();
    Confirm(consent);
    EXPECT_TRUE(Reaches(retry));
    // Showing the retry panel isn't enough: the forged bundle must not be available to the game
    // either.
    EXPECT_FALSE(AssetBundleManager::instance->GetAssetBundle("caves"));
  }
}

TEST_F(Patching, OffersABundleAgainThatWasDamagedOnTheDevice) {
  ExpectError("DownloadAssetBundle Error");
  PatchAll();
  // The bundle lies in a subfolder whose name the test doesn't know, so it takes the first entry
  // found.
  ChangeOneByte(fs::directory_iterator(DataFolder() / "bundles/caves")->path() / "bundle.zip");
  Start();
  // Nothing new is published, so the damage is noticed at the start and the retry panel comes
  // before any offer.
  Confirm(retry);
  EXPECT_THAT(Offered(), testing::ElementsAre("caves"));
}

TEST_F(Patching, TakesBundlesThatShipUnlessTheyAreDamaged) {
  ExpectError("LoadAssetBundle Error");
  fs::copy(path / "patch", path / "shipped", fs::copy_options::recursive);
  // Only the shipped copy is damaged. The server's bundle stays as listed and can replace it.
  ChangeOneByte(path / "shipped/caves.unity3d");
  Start();
  // Start creates the manager, so the folder can't be set any earlier.
  AssetBundleManager::instance->streamingAssetsPath = path / "shipped";
  Confirm(retry);
  EXPECT_THAT(Offered(), testing::ElementsAre("caves"));
  // The woods weren't offered and nothing was downloaded, so this template comes from the shipped
  // bundle.
  EXPECT_TRUE(LoadTemplate("Things/Woods/Oak"));
}

TEST_F(Patching, TakesUnsoundListsForAServerThatIsAway) {
  for (const char* list : {"VersionFile Error", "DownloadManifestFile Error"}) ExpectError(list);
  // The faults are a missing list, a missing manifest, a list cut to 100 bytes, a name that is a
  // parent folder, a name used twice, an absolute path, a path that climbs up, and a file name
  // that would turn the address to another host.
  const std::function<void()> faults[] = {
      [&] { fs::remove(path / "patch/version_data.json"); },
      [&] { fs::remove(path / "patch/Android.unity3d"); },
      [&] { fs::resize_file(path / "patch/version_data.json", 100); },
      [&] { ChangeList([](auto& info) { info.bundle_name = ".."; }); },
      [&] { ChangeList([](auto& info) { info.bundle_name = "woods"; }); },
      [&] { ChangeList([](auto& info) { info.bundle_name_path = "/etc/caves"; }); },
      [&] { ChangeList([](auto& info) { info.file_name = "AssetBundles\\android\\..\\caves.manifest"; }); },
      [&] { ChangeList([](auto& info) { info.file_name = "@elsewhere.example/caves.manifest"; }); },
  };
  for (const auto& fault : faults) {
    // Packing again undoes the previous fault, so that each start meets a single one.
    practice::PackBundles(path / "assets", path / "patch");
    fault();
    Start();
    ASSERT_TRUE(Reaches(noServer)) << &fault - faults;
  }
  Wait(3);
  EXPECT_FALSE(Shows(signIn)) << "nothing goes on behind the message";
  Tap("UI Root/PanelConfirm/Frame/ButtonRetry");
  Frame();
  EXPECT_FALSE(Shows(noServer));
  // The last fault is still there, so the message goes away for the retry and then comes back.
  ASSERT_TRUE(Reaches(noServer));
  practice::PackBundles(path / "assets", path / "patch");
  Tap("UI Root/PanelConfirm/Frame/ButtonRetry");
  EXPECT_TRUE(Reaches(consent));
  // Brings the message back by hand, so that its other button can be tried as well.
  EntryManager::instance->FaillToConnectToPatchServer();
  Tap("UI Root/PanelConfirm/Frame/ButtonOK");
  EXPECT_TRUE(applicationQuits);
}

TEST_F(Patching, AsksForRoomOnTheDisk) {
  ChangeList([](VersionFileInfo& info) { info.file_size = 100 << 20; });
  // A download of 100 MB asks for 150 MB of free space. With 149 MB free the panel names the 150
  // MB and its button quits; with 151 MB it names the size of the download and goes on.
  const std::tuple<std::uint64_t, const char*, const char*, bool> cases[] = {
      {149, "LabelWarning", "150 MB", true}, {151, "LabelDesc", "100 MB", false}};
  for (const auto& [mebibytes, label, text, quits] : cases) {
    SmallDisk::free = mebibytes << 20;
    Start();
    Confirm(consent);
    EXPECT_THAT(EntryManager::instance->Find(consent)->FindNamed(label)->Get<Label>()->Text(),
                HasSubstr(text));
    // Reads the flag and resets it in one step, so that the next case starts with false.
    EXPECT_EQ(std::exchange(applicationQuits, false), quits) << mebibytes;
  }
}

TEST_F(Patching, WaitsForTheTermsAndQuitsWhenTheyAreDeclined) {
  // The fixture has stored the acceptance, so it is taken back before the start.
  Store().Delete("first_keyCheck");
  Start();
  Tap("UI Root/PanelTerms/Frame/btn_All_Select");
  EXPECT_TRUE(applicationQuits);
  EXPECT_FALSE(Store().Has("first_keyCheck"));
}

TEST_P(LosingTheServer, EndsInAnOfferToConnectAgain) {
  // The parameter is the message in whose place the connection drops.
  server.signIn.Misbehave({Fault::dropped, GetParam()});
  SignIn();
  AnswerPopup("Left");
  EXPECT_TRUE(Reaches("LogoutButton"));
}
INSTANTIATE_TEST_SUITE_P(InPlaceOf, LosingTheServer,
                         testing::Values("SM_ACCOUNT_SERVER_READY", "SM_CLIENT_VERSION_CHECK",
                                         "SM_CAPTCHA_USERINPUT", "SM_ACCOUNT_LOGIN_UNITY", "SM_WORLD_INFOS"));

TEST_F(SigningIn, BringsTheButtonBackWhenTheServerStaysAway) {
  // The refusal lasts far longer than the test, so connecting again fails too and a second popup
  // follows.
  server.signIn.Misbehave({.kind = Fault::refused, .seconds = 1000});
  ExpectError("The game server can't be reached");
  SignIn();
  AnswerPopup("Left");
  AnswerPopup("Center");
  EXPECT_TRUE(InTime([] { return FindObject(signIn) != nullptr; }));
}

TEST_F(SigningIn, QuitsWhenTheServerIsUnderMaintenance) {
  server.signIn.versionResult = Receive_Client_Version_Check::underMaintenance;
  SignIn();
  AnswerPopup("Center");
  EXPECT_TRUE(applicationQuits);
}

TEST_F(SigningIn, CountsDownTheQueueOfAFullWorld) {
  SignIn();
  ASSERT_TRUE(Reaches("LogoutButton"));
  Request_World_select choice(WorldMap_CM_Protocol::CM_WORLD_SELECT);
  choice.nWorldID = 2;
  WorldMap_PacketManager::instance->SendPacket(choice);
  ASSERT_TRUE(Reaches("PanelReady"));
  const Label& place = *EntryManager::instance->Find("PanelReady/Frame/Label")->Get<Label>();
  EXPECT_THAT(place.Text(), testing::EndsWith("3"));
  EXPECT_TRUE(InTime([&] { return place.Text().ends_with("2"); }));
  ExpectGoodLooks("UI Root/PanelReady");
  Tap("UI Root/PanelReady/Frame/CancelButton");
  // Waits longer than the queue would last, to show that a cancelled wait doesn't lead into the
  // world.
  Wait(4);
  EXPECT_FALSE(Shows("PanelReady"));
  EXPECT_EQ(ActiveScene(), "Login") << "he has left the queue";

  Receive_Waitqueue_info passed(WorldMap_SM_Protocol::SM_WAITQUEUE_INFO);
  // The player who is next has nobody ahead, so 1 is shown as 0. The space in the expected text
  // rules out a number such as 10.
  passed.nCurrentSequence = 1;
  EntryManager::instance->WaitServerLogin(passed);
  EXPECT_THAT(place.Text(), testing::EndsWith(" 0"));
}

TEST(Archive, RefusesWhatWouldLeaveItsFolderOrFillTheDisk) {
  // Four bytes fill the limit of 4 exactly and are accepted, and an empty file is kept. Below, 3 +
  // 2 = 5 bytes are too many.
  EXPECT_EQ(Unzip(*Zip({{"a/b", "1234"}, {"c", ""}}), 4), (ArchiveFiles{{"a/b", "1234"}, {"c", ""}}));
  EXPECT_FALSE(Unzip(*Zip({{"a", "123"}, {"b", "45"}}), 4));
  // One byte is well within the limit, so the path alone must cause the refusal.
  for (const char* path : {"../a", "a/../../b", "/a", "a\\b"})
    EXPECT_FALSE(Unzip(*Zip({{path, "1"}}), 4)) << path;
}
