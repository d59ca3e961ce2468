/*
 * Plays the server's side of a sign-in and checks the client's answers, from the version check
 * through the list of worlds to the characters. The client starts at one scripted server and is
 * then sent to a second one, which gets the check-in with the values from the connect message.
 * What the client has learned is read from the NetworkManager singleton. The messages have to be
 * sent in this order, because each answer checked here follows from the message before it. A
 * second test ends the connection from the server's side.
 */
#include <gmock/gmock.h>

#include "engine/host/application.h"
#include "entry/sign_in/entry_login.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "protocol/account/account.h"
#include "protocol/account/session.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

class SignIn : public OnlineGame {
 public:
  SignIn() {
    EntryManager& entry = NewObject("title").Add<EntryManager>();
    entry.SetEnabled(false); // there is no title to show
    entry.ChangeComponent(std::make_unique<EntryLoginWOS>());
    network.userId = "player";
  }

  NetworkManager& network = NetworkManager::instance();
};

} // namespace

TEST_F(SignIn, LeadsFromTheFirstConnectionToTheCharactersOfTheWorld) {
  StartHub();
  AllowErrors("there is no scene"); // the scene only has to be requested
  Connect();
  applicationVersion = {2, 3, 4, 5};
  server.Send(Receive_ServerReady(SM_ACCOUNT_SERVER_READY));
  EXPECT_EQ(Sent<Request_Client_Version_Check>(CM_CLIENT_VERSION_CHECK).nVersion3, 4);

  server.Send(Receive_Client_Version_Check(SM_CLIENT_VERSION_CHECK));
  server.Send(Receive_Captcha_UserInput(SM_CAPTCHA_USERINPUT));
  EXPECT_EQ(Sent<Request_Account_login_unity>(CM_ACCOUNT_LOGIN_UNITY).accountName, "player");

  Receive_World_infos worlds(SM_WORLD_INFOS);
  // The last world's number becomes the server ID, and that world is the one listed for the
  // account, here 2 and Cedar.
  worlds.nLastWorldId = 2;
  worlds.listWorlds = {{.nWorldID = 1, .wstrWorldName = "Birch"}, {.nWorldID = 2, .wstrWorldName = "Cedar"}};
  server.Send(std::move(worlds));
  ASSERT_TRUE(Soon([this] { return network.lst_world.size() == 2; }));
  EXPECT_EQ(network.serverID, "2");
  ASSERT_EQ(network.lst_account_world.size(), 1u);
  EXPECT_EQ(network.lst_account_world[0].nickname, "Cedar");

  // The world's server is another one. Messages that the first server has sent before are still handled,
  // later ones aren't.
  ScriptedServer world;
  Receive_World_Connect_info connect(SM_WORLD_CONNECT_INFO);
  connect.cookie = 11;
  connect.accountIdx = 12;
  connect.tokenId = 13;
  connect.worldAddress = world.Address();
  connect.userId = 14;
  connect.worldType = 1;
  Receive_Login_Attend_Info attendance(SM_LOGIN_ATTEND_INFO);
  attendance.nFirst = 1;
  auto words = *Encode(attendance);
  attendance.nFirst = 0;
  // The three messages leave as one block: attendance with nFirst 1, the connect message,
  // attendance with nFirst 0. If the last one were handled too, firstLogin would be false below.
  for (const auto& message : {*Encode(connect), *Encode(attendance)})
    words.insert(words.end(), message.begin(), message.end());
  server.Send(std::move(words));
  server.Drop();
  // The first server has dropped the client, so the client at this second server shows that the
  // address in the connect message was followed.
  ASSERT_TRUE(Soon([&] { return world.Clients() == 1; }));
  EXPECT_TRUE(UserInfo::instance().Account().firstLogin);
  EXPECT_EQ(network.cookie, "11");
  EXPECT_EQ(network.userId, "14");
  EXPECT_EQ(network.worldType, NetworkManager::WorldType::HardCore);

  world.Send(Receive_ServerReady(LOBBY_SM_SERVER_READY));
  // The check-in repeats accountIdx 12 and tokenId 13 from the connect message, and reconnect is 0
  // for a first entry.
  const auto checkin = Sent<Request_AccountCheckIn>(world, LOBBY_CM_ACCOUNT_CHECKIN);
  EXPECT_EQ(checkin.accountID, 12u);
  EXPECT_EQ(checkin.tokenKey, 13u);
  EXPECT_EQ(checkin.reconnect, 0);

  Receive_Account_Character_List characters(SM_ACCOUNT_CHARACTER_LIST);
  characters.info = {{.characterType = 10101001}};
  characters.lastCharType = 10101001;
  characters.nickName = "Aru";
  world.Send(std::move(characters));
  EXPECT_TRUE(Soon([&] { return TextAt("CharacterNickname") == "Aru"; }));
  EXPECT_EQ(network.sessionEntity.nickname, "Aru");

  world.Send(Receive_KEEPALIVE(SM_SYS_KEEPALIVE));
  // The answer's content doesn't matter, so the result isn't used. The call waits for the answer
  // to arrive.
  Sent<Request_KeepAlive>(world, CM_SYS_KEEPALIVE);
}

TEST_F(SignIn, SendsAPlayerToTheTitleWhenTheServerEndsTheConnection) {
  StartHub();
  Connect();
  Receive_Disconnect_info info(SM_DISCONNECT_INFO);
  info.nCode = 10;
  server.Send(std::move(info));
  server.Drop();
  ASSERT_TRUE(Soon([this] { return Logged("ends the connection for reason 10"); }));
  Wait(1);
  EXPECT_FALSE(ClientNetwork::Instance().WorldMap_IsConnect());
  // The announced end must not be taken for a lost connection, which would offer to connect again.
  EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::NONE);
}
