/*
 * Checks the world connection from the bytes on the wire up to the question whether to reconnect.
 * The scripted server sends whole, broken or cut messages, falls silent or drops the client, and
 * the tests look at the handled ids, the log and the exit popup. Game time is moved on with Wait,
 * while Soon polls for what the sockets bring. The server's count of clients includes dropped
 * ones, so a growing number means a new connection.
 */
#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "kit/bare_field.h"
#include "kit/event_recorder.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "net/packet_error_message.h"
#include "protocol/account/session.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using Bytes = ScriptedServer::Bytes;

namespace {

class WorldConnection : public OnlineGame {
 public:
  // The manager's initialiser has already connected when this body runs, so the first client is
  // there in each test, and a further connection is number 2.
  WorldConnection() { StartHub(); }

  // Records the ids of the messages that reach the scene.
  void Play() {
    // Many tests call this first, and those that only watch the popup or the server do without it.
    manager->SetPacketProcess([this](const auto& packet) { handled.push_back(packet->protocol); });
  }
  // Takes the popup away as well, so a second call gives NONE unless a new one has appeared.
  EXIT_POPUP_TYPE Popup() { return TakeExitPopup(); }
  // Waits without taking, and takes the popup only once the expected type is shown.
  bool Asked(EXIT_POPUP_TYPE type) {
    return Soon([=] { return ShownExitPopup() == type; }) && Popup() == type;
  }

  Ref<WorldMap_PacketManager> manager = Connect();
  std::vector<WorldMap_SM_Protocol> handled;
};

Bytes operator+(Bytes one, const Bytes& other) {
  one.insert(one.end(), other.begin(), other.end());
  return one;
}

// Builds a message with a free choice of header: 4 bytes for the whole length, 4 for the id, then
// zeros. The length counts the header, so it must be at least 8.
Bytes Raw(std::uint32_t length, std::uint32_t id) {
  Bytes message(length);
  std::memcpy(message.data(), &length, 4);
  std::memcpy(message.data() + 4, &id, 4);
  return message;
}

Bytes KeepAlive() {
  return Raw(8, static_cast<std::uint32_t>(SM_SYS_KEEPALIVE));
}

Bytes SystemMessage() {
  return *Encode(*std::make_unique<Receive_SystemMsg>(SM_SYSTEM_MSG));
}

} // namespace

TEST_F(WorldConnection, DropsWhatItCantReadAndHandlesTheRest) {
  Play();
  const Bytes tooShort = Raw(10, static_cast<std::uint32_t>(SM_SYSTEM_MSG));
  // All four arrive as one run of bytes. The client has to use each length to find the next
  // message, even for the two it can't read.
  server.Send(SystemMessage() + Raw(20, 5) + tooShort + KeepAlive());
  ASSERT_TRUE(Soon([this] { return handled.size() == 2; }));
  EXPECT_THAT(handled, ElementsAre(SM_SYSTEM_MSG, SM_SYS_KEEPALIVE));
  EXPECT_TRUE(Logged("unknown kind 5"));
  EXPECT_TRUE(Logged("Dropped a SM_SYSTEM_MSG of 10 bytes"));

  // An error in a handler mustn't stop other messages.
  manager->SetPacketProcess([this](const auto& packet) {
    handled.push_back(packet->protocol);
    throw std::runtime_error("no such window");
  });
  server.Send(KeepAlive() + SystemMessage());
  // Two more ids after two errors show that the exception ended neither the batch nor the
  // connection.
  ASSERT_TRUE(Soon([this] { return handled.size() == 4; }));
  EXPECT_TRUE(Logged("no such window"));
}

TEST_F(WorldConnection, LosesNoWholeMessageWhenItIsCutInTheMiddleOfOne) {
  Play();
  Bytes half = SystemMessage();
  // Nine bytes hold the full header and a single byte of the content, so the client knows the
  // length but can't complete the message.
  half.resize(9);
  server.Send(SystemMessage() + KeepAlive() + half);
  server.Drop();
  ASSERT_TRUE(Asked(EXIT_POPUP_TYPE::RECONNECT));
  EXPECT_THAT(handled, ElementsAre(SM_SYSTEM_MSG, SM_SYS_KEEPALIVE));
  EXPECT_TRUE(Logged("closed by the other side"));

  // The client forgets the half message, so it can read the first message of the next connection. Its
  // check-in request says that a connection was lost.
  manager->DefaultReconnect();
  ASSERT_TRUE(Soon([this] { return server.Clients() == 2; }));
  server.Send(KeepAlive());
  ASSERT_TRUE(Soon([this] { return handled.size() == 3; }));
  NetworkManager::instance().sessionEntity = {.accountIdx = 5, .tokenId = 6, .nickname = {}};
  // The first check-in after the loss carries 1. The second, sent after the reconnect state was
  // updated, carries 0.
  for (const int reconnect : {1, 0}) {
    manager->SendAccountCheckIn(LOBBY_CM_ACCOUNT_CHECKIN);
    std::shared_ptr<Request_AccountCheckIn> checkin;
    ASSERT_TRUE(Soon([&] {
      return (checkin = server.Received<Request_AccountCheckIn>(LOBBY_CM_ACCOUNT_CHECKIN)) != nullptr;
    }));
    EXPECT_EQ(checkin->accountID, 5u);
    EXPECT_EQ(checkin->tokenKey, 6u);
    EXPECT_EQ(checkin->reconnect, reconnect);
    manager->UpdateReconnectState(true, false);
  }
}

TEST_F(WorldConnection, EndsWhenAMessageHasAnImpossibleLength) {
  ExpectError("unknown kind 7");
  Play();
  // A length of 3 is less than the header itself. Without a valid length the start of the next
  // message can't be found, so the client has to hang up, whereas the unknown kind before it is
  // merely skipped.
  server.Send(KeepAlive() + Raw(8, 7) + Bytes{3, 0, 0, 0});
  ASSERT_TRUE(Asked(EXIT_POPUP_TYPE::RECONNECT));
  EXPECT_THAT(handled, ElementsAre(SM_SYS_KEEPALIVE));
  EXPECT_TRUE(Logged("a message can't be 3 bytes long"));
  EXPECT_FALSE(ClientNetwork::Instance().WorldMap_IsConnect());
}

TEST_F(WorldConnection, OffersToReconnectWhenTheServerIsSilentForTooLong) {
  Play();
  manager->Connect();
  ASSERT_TRUE(Soon([this] { return server.Clients() == 2; }));
  // The client waits for no answer.
  manager->SetPacket(std::make_shared<ReceivePacket>(LOBBY_SM_HERO_LOADINFO));
  // Each wait stays a second below the limit, but together they exceed it. No popup appears, so
  // the keep-alive in between has restarted the count. Two seconds more then make one over the
  // limit.
  Wait(WorldMap_PacketManager::maxKeepAliveTime - 1);
  server.Send(KeepAlive());
  ASSERT_TRUE(Soon([this] { return handled.size() == 2; }));
  Wait(WorldMap_PacketManager::maxKeepAliveTime - 1);
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::NONE);
  Wait(2);
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::RECONNECT);
  Wait(100);
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::NONE); // the question appears only once
}

TEST_F(WorldConnection, GivesUpAfterThreeRefusedTries) {
  ExpectError("given up after 3 tries");
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenToolTip_Manual, "notice");
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::CloseToolTip_Manual, "no notice");
  // The port is held for the whole test without a server behind it, so each try is refused at
  // once.
  const ReservedPort gone;
  NetworkManager::instance().SetWorldServer("127.0.0.1", gone.Number());
  manager->Connect();
  ASSERT_TRUE(Asked(EXIT_POPUP_TYPE::RECONNECT));
  EXPECT_TRUE(Logged("Connection refused"));
  manager->DefaultReconnect();
  ASSERT_TRUE(Soon([] {
    // The tries are spread over game time, so ten frames pass with each poll.
    Frame(10);
    return ShownExitPopup() != EXIT_POPUP_TYPE::NONE;
  }));
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::RECONECT_FAIL);
  Frame(2);
  // The notice tells the player that the client is reconnecting, and it has to be closed after the
  // failure too.
  EXPECT_THAT(events.Taken(), ElementsAre("notice: 다시 연결하는 중입니다...", "no notice"));
  // One refusal comes from the first connection and three from the tries to reconnect.
  EXPECT_EQ(std::ranges::count_if(log, [](auto& line) { return line.find("refused") != line.npos; }), 4);
}

TEST_F(WorldConnection, StopsReconnectingWhenTheServerSendsThePlayerAway) {
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::CloseToolTip_Manual, "no notice");
  manager->Reconnect();
  manager->DefaultReconnect();
  // The server's message is handled before the routine has noticed the connection.
  Packet_ErrorMessage::Disconnect_Error(30);
  Wait(10);
  // The notice is closed once although two ways of reconnecting were started, and neither may
  // connect later on.
  EXPECT_THAT(events.Taken(), ElementsAre("no notice"));
  EXPECT_FALSE(Soon([] { return ClientNetwork::Instance().WorldMap_IsConnect(); }, 0.1));
}

TEST_F(WorldConnection, NoticesWhenACheckOutLeadsNowhere) {
  manager->Connect();
  ASSERT_TRUE(Soon([this] { return server.Clients() == 2; }));
  // With this flag set, the server is expected to hang up, so the drop brings no popup at first.
  manager->sendCheckout = true;
  server.Drop();
  ASSERT_TRUE(Soon([] { return ClientNetwork::Instance().worldMap.isDisconnected; }));
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::NONE);
  // If no new connection has followed within the limit, the player is asked after all.
  Wait(WorldMap_PacketManager::maxKeepAliveTime + 1);
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::RECONNECT);

  // The next connection starts without a check-out.
  manager->DefaultReconnect();
  ASSERT_TRUE(
      Soon([this] { return server.Clients() == 3 && ClientNetwork::Instance().WorldMap_IsConnect(); }));
  Frame();
  // The same drop now brings the question at once, which shows that the flag didn't outlive the
  // old connection.
  server.Drop();
  EXPECT_TRUE(Asked(EXIT_POPUP_TYPE::RECONNECT));
}

TEST_F(WorldConnection, OffersNoReconnectionAfterARefusedCheckIn) {
  Receive_AccountCheckIn refusal(LOBBY_SM_ACCOUNT_CHECKIN);
  // A result other than 0 refuses the check-in. The drop that follows then shows the failure popup
  // instead of offering another try.
  refusal.result = 1;
  server.Send(std::move(refusal));
  server.Drop();
  ASSERT_TRUE(Soon([] { return ClientNetwork::Instance().worldMap.isDisconnected; }));
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::RECONECT_FAIL);
}

TEST_F(WorldConnection, TakesNoPauseForSilence) {
  manager->Connect();
  ASSERT_TRUE(Soon([] { return ClientNetwork::Instance().WorldMap_IsConnect(); }));
  // Half a second below the limit the game returns from a pause. Another 2 seconds would exceed
  // the limit by 1.5 if the count went on, so the return must restart it.
  Wait(WorldMap_PacketManager::maxKeepAliveTime - 0.5);
  manager->OnPause(false);
  Wait(2);
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::NONE);
}

TEST_F(WorldConnection, ComesBackAfterAPause) {
  manager->OnPause(false);
  // The return from the pause sends a keep-alive, and the test waits for it so that the drop comes
  // afterwards.
  Sent<Request_KeepAlive>(CM_SYS_KEEPALIVE);
  server.Drop();
  ASSERT_TRUE(Soon([] { return ClientNetwork::Instance().worldMap.isDisconnected; }));
  Wait(1.1);
  // A loss right after a pause is repaired without asking the player.
  EXPECT_TRUE(Soon([this] { return server.Clients() == 2; }));
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::NONE);
}

TEST_F(WorldConnection, ChecksOutBeforeItGoesToAnotherServer) {
  ScriptedServer next;
  // Only the address for the next connection changes. The check-out still has to reach the server
  // the client is connected to.
  NetworkManager::instance().SetWorldServer("127.0.0.1", next.Port());
  manager->DelayDisconnectAndJoin(FIELD_CM_ACCOUNT_CHECKOUT);
  ASSERT_TRUE(Soon(
      [this] { return server.Received<Request_AccountCheckOut>(FIELD_CM_ACCOUNT_CHECKOUT) != nullptr; }));
  server.Drop(); // expected after a check-out
  Wait(0.3);
  // The client doesn't join at once: after 0.3 seconds nobody has come, and after another 0.3 the
  // new server has its client.
  EXPECT_EQ(next.Clients(), 0);
  Wait(0.3);
  EXPECT_TRUE(Soon([&] { return next.Clients() == 1; }));
  EXPECT_EQ(Popup(), EXIT_POPUP_TYPE::NONE);
}

TEST_F(WorldConnection, StaysAwayOnceItHasLeft) {
  manager->DelayDisconnectAndJoin(FIELD_CM_ACCOUNT_CHECKOUT);
  // The delayed join is already under way and has to be cancelled by this. A second is longer than
  // its delay.
  manager->Disconnect();
  Wait(1);
  EXPECT_FALSE(Soon([this] { return server.Clients() == 2; }, 0.1));
}

TEST_F(WorldConnection, KeepsItsHandlerAndDropsMessagesWhileLocked) {
  Play();
  manager->PacketProcessLock(true);
  // While locked, the manager ignores a new handler. If it took this one, the keep-alive after
  // unlocking would fail the test.
  manager->SetPacketProcess([](const auto&) { FAIL(); });
  server.Send(KeepAlive());
  ASSERT_TRUE(Soon([this] { return Logged("Dropped a SM_SYS_KEEPALIVE"); }));
  EXPECT_THAT(handled, IsEmpty());
  manager->PacketProcessLock(false);
  server.Send(KeepAlive());
  // The message sent during the lock was dropped, not kept, so the old handler gets only the later
  // one.
  EXPECT_TRUE(Soon([this] { return handled.size() == 1; }));
}

TEST_F(WorldConnection, HoldsWarpsBackWhileTheHeroFights) {
  WorldMap_PC_Controller& hero = NewObject("hero").Add<WorldMap_PC_Controller>();
  BareField(hero);
  const auto warp = [this] { manager->SendPacket(RequestPacket(FIELD_CM_POTAL_WARP)); };
  // The keep-alive serves as a marker. Messages arrive in the order of sending, so once it is
  // there, an earlier warp must be there too, and the rest of the received messages can be
  // counted.
  const auto sent = [this] {
    manager->SendPacket(Request_KeepAlive(CM_SYS_KEEPALIVE));
    Sent<Request_KeepAlive>(CM_SYS_KEEPALIVE);
    return server.Received().size();
  };
  hero.IsBattleState = true;
  warp();
  EXPECT_EQ(sent(), 0u);
  // A warp that was held back must not mark the hero as warping either, and only the one really
  // sent records its code.
  EXPECT_FALSE(hero.isWarp);
  hero.IsBattleState = false;
  warp();
  EXPECT_EQ(sent(), 1u);
  EXPECT_TRUE(hero.isWarp);
  EXPECT_EQ(hero.warpPacketCode, static_cast<int>(FIELD_CM_POTAL_WARP));
}
