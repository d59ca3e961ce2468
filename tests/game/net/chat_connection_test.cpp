/*
 * Checks the chat connection against a scripted server: joining, the enciphered check-in,
 * reconnecting and the notices when nothing can be sent. The fixture points the client at the
 * server and gives it the public key, and CheckIn deciphers what arrives with the private one. The
 * world connection, where a test opens it, goes to the same server and counts among its clients.
 */
#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "core/settings/game_setting.h"
#include "engine/base/crypto.h"
#include "kit/event_recorder.h"
#include "kit/online_game.h"
#include "net/chat_packet_manager.h"
#include "protocol/social/chat.h"
#include "protocol/wire/enciphered_frame.h"

using enum Chat_CM_Protocol;
using enum Chat_SM_Protocol;

namespace {

class ChatConnection : public OnlineGame {
 public:
  ChatConnection() {
    NetworkManager& network = NetworkManager::instance();
    network.mobileChatIP = "127.0.0.1";
    network.chatPort = server.Port();
    network.sessionEntity = {.accountIdx = 5, .tokenId = 6, .nickname = {}};
    GameSetting::GetInstance().chatPublicKey = keys.publicKey;
  }

  // Sends one check-in and returns it as the server reads it. The first frame is taken, so no
  // other message may be waiting at the server.
  CHAT::Request_AccountCheckIn CheckIn() {
    Chat_PacketManager::instance->SendAccountCheckinRequest(REQUEST_ACCOUNT_CHECKIN);
    std::vector<ScriptedServer::Bytes> frames;
    EXPECT_TRUE(Soon([&] { return !(frames = server.Received()).empty(); }));
    CHAT::Request_AccountCheckIn checkin;
    const auto message = DecipherFrame(keys.privateKey, frames.at(0));
    // Decoding is tried only if deciphering gave exactly 25 bytes.
    EXPECT_TRUE(message && message->size() == 25 && Decode(checkin, *message));
    return checkin;
  }

  // Member initialisers run before the constructor's body, which already needs the public key.
  const RsaKeys keys = MakeRsaKeys();
};

} // namespace

TEST_F(ChatConnection, ChecksInEnciphered) {
  Chat_PacketManager::instance->ChatJoin();
  ASSERT_TRUE(Soon([this] { return server.Clients() == 1; }));
  std::vector<Chat_SM_Protocol> handled;
  Chat_PacketManager::instance->SetPacketProcess(
      [&](const auto& packet) { handled.push_back(packet->protocol); });
  server.Send(ChatReceivePacket(SM_ACCOUNT_READY_TO_CHECK_IN));
  ASSERT_TRUE(Soon([&] { return !handled.empty(); }));
  const auto checkin = CheckIn();
  EXPECT_EQ(checkin.accountID, 5u);
  EXPECT_EQ(checkin.tokenID, 6u);
  EXPECT_EQ(checkin.reconnect, 0);

  // The client reconnects automatically.
  server.Drop();
  ASSERT_TRUE(Soon([] { return ClientNetwork::Instance().chat.isDisconnected; }));
  // The new connection comes about 5 seconds after the loss. The count of clients includes the
  // dropped one, hence 2.
  Wait(5.1);
  ASSERT_TRUE(Soon([this] { return server.Clients() == 2 && ClientNetwork::Instance().Chat_IsConnect(); }));
  // Only the first check-in after a loss carries the mark.
  EXPECT_EQ(CheckIn().reconnect, 1);
  EXPECT_EQ(CheckIn().reconnect, 0);
}

TEST_F(ChatConnection, EndsWithTheSession) {
  WorldMap_PacketManager& world = Connect();
  Chat_PacketManager::instance->ChatJoin();
  ASSERT_TRUE(Soon([this] { return server.Clients() == 2; }));
  server.Drop();
  ASSERT_TRUE(Soon([] { return ClientNetwork::Instance().chat.isDisconnected; }));
  world.GoToLogin();
  // Six seconds are longer than the pause before a reconnection, so a third client would have
  // shown up by now.
  Wait(6);
  EXPECT_FALSE(Soon([this] { return server.Clients() == 3; }, 0.1));
}

TEST_F(ChatConnection, SaysWhenThereIsNone) {
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenSystemNotice, "notice");
  Chat_PacketManager::instance->SendPacket(Request_ChatChannelEnter(CM_CHAT_CHANNEL_ENTER));
  NetworkManager::instance().sessionEntity = {};
  Chat_PacketManager::instance->SendAccountCheckinRequest(REQUEST_ACCOUNT_CHECKIN);
  Frame();
  // The first notice says that the chat server can't be reached, the second, for a check-in
  // without a session, that connecting to the server failed.
  EXPECT_THAT(events.Taken(), testing::ElementsAre("notice: 채팅 서버에 연결할 수 없습니다.",
                                                   "notice: 서버 접속에 실패했습니다."));
}
