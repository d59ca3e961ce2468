/*
 * Plays the message sequence of a client against the practice server, from sign-in to the town and
 * the chat. The constructor signs in first and keeps the answer in way; its addresses open the two
 * connections, and its account id and token serve for the later check-ins. EnterTown and JoinChat
 * build on CheckIn. Expect demands the very next message, while Await skips others, so the choice
 * between them decides how strict a step is.
 */
#include "kit/wire_player.h"

#include "protocol/wire/enciphered_frame.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Every answer is taken with Expect, so an additional or reordered message fails the test here.
// The connection is local and isn't needed once the world's connect info has arrived.
Receive_World_Connect_info SignIn(std::uint16_t port, const std::string& account, std::uint16_t world) {
  WireClient client(port);
  client.Expect(SM_ACCOUNT_SERVER_READY);
  client.Send(Request_Client_Version_Check(CM_CLIENT_VERSION_CHECK));
  client.Expect(SM_CLIENT_VERSION_CHECK);
  client.Expect(SM_CAPTCHA_USERINPUT);
  Request_Account_login_unity login(CM_ACCOUNT_LOGIN_UNITY);
  login.accountName = account;
  client.Send(login);
  client.Expect(SM_ACCOUNT_LOGIN_UNITY);
  client.Expect(SM_WORLD_INFOS);
  Request_World_select choice(CM_WORLD_SELECT);
  choice.nWorldID = world;
  client.Send(choice);
  return client.Expect<Receive_World_Connect_info>(SM_WORLD_CONNECT_INFO);
}

} // namespace

WirePlayer::WirePlayer(const practice::PracticeServer& server, const std::string& account,
                       std::uint16_t worldId)
    : WirePlayer(server.signIn.Port(), account, worldId) {}

// Only way is initialized here. It is declared before world and chat, whose initializers read
// their ports from it, so that order must stay.
WirePlayer::WirePlayer(std::uint16_t signInPort, const std::string& account, std::uint16_t worldId)
    : way(SignIn(signInPort, account, worldId)) {
  world.Expect(LOBBY_SM_SERVER_READY);
  chat.Expect<ChatReceivePacket>(Chat_SM_Protocol::SM_ACCOUNT_READY_TO_CHECK_IN);
}

Request_AccountCheckIn WirePlayer::CheckInRequest() const {
  Request_AccountCheckIn request(LOBBY_CM_ACCOUNT_CHECKIN);
  request.accountID = way.accountIdx;
  request.tokenKey = way.tokenId;
  return request;
}

Receive_Account_Character_List WirePlayer::CheckIn() {
  world.Send(CheckInRequest());
  EXPECT_EQ(world.Expect<Receive_AccountCheckIn>(LOBBY_SM_ACCOUNT_CHECKIN).result, 0);
  return world.Expect<Receive_Account_Character_List>(SM_ACCOUNT_CHARACTER_LIST);
}

void WirePlayer::AskForHero(E_CHARACTER heroClass, const std::string& nickname) {
  Request_Character_create request(CM_CHARACTER_CREATE);
  request.info = {.nCharacter = static_cast<std::uint32_t>(heroClass), .wstrNickName = nickname};
  world.Send(request);
}

void WirePlayer::EnterTown(const std::string& nickname) {
  Request_Account_Character_Select choice(CM_ACCOUNT_CHARACTER_SELECT);
  choice.nCharacter = CheckIn().lastCharType;
  // CheckIn has already run above in both cases. With a nickname, the request for a new hero
  // replaces the choice, which then isn't sent.
  nickname.empty() ? world.Send(choice) : AskForHero(E_CHARACTER::LONG_SWARD, nickname);
  world.Await(SM_MAP_WEB_ENTER);
  Arrive();
}

void WirePlayer::Arrive() {
  world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
  world.Send(CheckInRequest());
  ReceiveAll();
}

void WirePlayer::ReceiveAll() {
  // Await drops whatever lies before this answer, so messages that came earlier can't disturb a
  // later Expect.
  world.Send(RequestServerGmtOffset(CM_SERVER_GMTOFF));
  world.Await(SM_SERVER_GMTOFF);
}

void WirePlayer::JoinChat(const std::string& nickname) {
  CheckIn();
  AskForHero(E_CHARACTER::BOW, nickname);
  world.Expect(SM_CHARACTER_CREATE);
  world.Expect(SM_MAP_WEB_ENTER);
  EnterChat();
}

void WirePlayer::EnterChat() {
  CHAT::Request_AccountCheckIn checkin(Chat_CM_Protocol::REQUEST_ACCOUNT_CHECKIN);
  checkin.accountID = way.accountIdx;
  checkin.tokenID = way.tokenId;
  // This frame goes straight to the connector because it is enciphered after encoding, whereas
  // WireClient::Send would only encode it.
  chat.connector.Send(EncipherFrame(GameSetting::GetInstance().chatPublicKey, *Encode(checkin)).value());
  EXPECT_EQ(chat.Expect<CHAT::Receive_AccountCheckIn>(Chat_SM_Protocol::RESPONSE_ACCOUNT_CHECKIN).result, 0);
  chat.Expect<ChatReceivePacket>(Chat_SM_Protocol::SM_CHAT_READY_TO_CHANNEL_ENTER);
  chat.Send(Request_ChatChannelEnter(Chat_CM_Protocol::CM_CHAT_CHANNEL_ENTER));
  chat.Expect<ChatReceivePacket>(Chat_SM_Protocol::SM_CHAT_CHANNEL_ENTER);
}
