/*
 * Plays the sign-in captcha against the test server, in a town and at the login gate. AskedIn()
 * loads a scene, makes the server ask, routes packets to Handle() and waits for the picture.
 * Handle() keeps the latest captcha key, by which a test looks up the solution for Answer() to
 * type and confirm.
 */
#include "engine/host/application.h"
#include "engine/scene/assets.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/tap_target.h"
#include "entry/sign_in/entry_login.h"
#include "entry/steps/entry_manager.h"
#include "kit/asset_files.h"
#include "kit/look.h"
#include "kit/practice_game.h"
#include "kit/window_game.h"
#include "net/network_manager.h"
#include "net/packet_handlers.h"
#include "net/world_map_packet_manager.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/open_windows.h"

using enum WorldMap_SM_Protocol;

namespace {

// The server's sign-in asks for a captcha. The client handles the message as in a town.
class Captcha : public WithWindows<PracticeGame> {
 public:
  void AskedIn(const std::string& scene) {
    // Both scenes are empty, so the name alone sets a town apart from the gate. The file has to
    // exist before LoadScene().
    files.Write("Scenes/" + scene + ".scene", "<scene/>");
    AddAssetFolder(ASSETS);
    LoadScene(scene);
    Frame(2);
    server.signIn.asksCaptcha = true;
    EntryManager::TCP_Net_Setting();
    WorldMap_PacketManager::instance->SetPacketProcess([this](const auto& packet) { Handle(packet); });
    ASSERT_TRUE(Soon([] { return Shown() != nullptr; }));
  }

  void Handle(const std::shared_ptr<ReceivePacket>& packet) {
    // A new key replaces the old one, so after a wrong answer Picture(key) and Solution(key)
    // belong to the picture now on show.
    if (const auto asked = std::dynamic_pointer_cast<Receive_Captcha_Key>(packet)) key = asked->captchaKey;
    hasSignedIn |= packet->protocol == SM_WORLD_INFOS;
    if (packet->protocol == SM_CAPTCHA_KEY || packet->protocol == SM_CAPTCHA_USERINPUT) {
      PacketHandlers::OfTown().Handle(packet);
    } else if (key.empty()) {
      // Other packets lead to a version check until the first key has come. Without the test for
      // an empty key, those that follow a right answer would send it again.
      WorldMap_PacketManager::instance->SendPacket(
          Request_Client_Version_Check(WorldMap_CM_Protocol::CM_CLIENT_VERSION_CHECK));
    }
  }

  static std::shared_ptr<Texture> Shown() {
    const auto picture = FindShown("Texure_Captcha");
    return picture ? picture->Get<Picture>()->texture : nullptr;
  }

  // Answers the captcha, and waits until the client shows another picture, or none.
  static void Answer(std::string_view text) {
    // Holding the old texture keeps its address from being used again, so a new picture is sure to
    // compare as different.
    const auto before = Shown();
    Tap("Panel_Captcha/Frame/InputLabel");
    Type(text);
    Tap("Panel_Captcha/Frame/Btn_Confirm");
    ASSERT_TRUE(Soon([&] { return Shown() != before; }));
  }

  AssetFiles files;
  std::string key;
  bool hasSignedIn = false;
};

} // namespace

TEST_F(Captcha, InPlayAWrongAnswerBringsAnotherAndTheRightOneClosesIt) {
  AskedIn("Town");
  EXPECT_TRUE(IsWindowOpen());
  ExpectGoodLooks("Panel_Captcha");
  Answer("wrong");
  EXPECT_EQ(Shown()->picture.pixels, server.realm.captchas.Picture(key)->pixels);
  EXPECT_EQ(TextAt("Panel_Captcha/Frame/InputLabel"), "");
  const auto before = Shown();
  Tap("Panel_Captcha/Frame/Btn_Refresh");
  ASSERT_TRUE(Soon([&] { return Shown() != before; }));
  EXPECT_NE(Shown()->picture.pixels, before->picture.pixels);
  // Characters that can't be part of an answer are removed.
  Answer(" -" + *server.realm.captchas.Solution(key));
  EXPECT_FALSE(IsWindowOpen());
  // Four seconds outlast the three after which failed answers end the game.
  Wait(4);
  EXPECT_FALSE(applicationQuits);
}

TEST_F(Captcha, TheThirdWrongAnswerEndsTheGameThreeSecondsLater) {
  AskedIn("Town");
  for (int i = 0; i < 3; ++i) Answer("wrong");
  Wait(2.8);
  EXPECT_TRUE(IsShown("UI_TitlePopup_OneButton"));
  EXPECT_FALSE(applicationQuits);
  Wait(0.4);
  EXPECT_TRUE(applicationQuits);
}

TEST_F(Captcha, AtTheGateTheRightAnswerSignsIn) {
  AskedIn("Login");
  EntryManager& entry = NewObject("Entry").Add<EntryManager>();
  entry.SetEnabled(false); // there is no title to show
  entry.ChangeComponent(std::make_unique<EntryLoginWOS>());
  NetworkManager::instance().userId = "player";
  Answer(*server.realm.captchas.Solution(key));
  EXPECT_TRUE(Soon([this] { return hasSignedIn; }));
}

TEST_F(Captcha, AtTheGateTimeRunsOut) {
  AskedIn("Login");
  WorldMap_PacketManager::instance->Disconnect();
  // The panel is still up after 178 steps and gone after 181, but the game ends only by the 184th:
  // closing and quitting are separate moments.
  Frame(178, 1);
  EXPECT_TRUE(IsShown("Panel_Captcha"));
  Frame(3, 1);
  EXPECT_FALSE(IsShown("Panel_Captcha") || applicationQuits);
  Frame(3, 1);
  EXPECT_TRUE(applicationQuits);
}
