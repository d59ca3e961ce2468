#pragma once
#include <deque>

#include "kit/practice_game.h"
#include "net/world_map_connector.h"

// A connection to one of the practice server's services over which the test itself speaks.
class WireClient {
 public:
  explicit WireClient(int port) {
    connector.Join("127.0.0.1", port);
    EXPECT_TRUE(HeadlessGame::Soon([this] { return connector.IsConnect(); }));
  }

  void Send(Packet& request) { connector.Send(*Encode(request)); }
  void Send(Packet&& request) { Send(request); }

  // The next message, which must be of that id.
  template <class Message = ReceivePacket, class Id>
  Message Expect(Id id) {
    Message message(id);
    const bool came = HeadlessGame::Soon([this] {
      std::ranges::move(connector.TakeMessages(), std::back_inserter(inbox));
      return !inbox.empty();
    });
    if (!came) throw std::runtime_error("no " + NameOf(id) + " has come");
    EXPECT_TRUE(Decode(message, inbox.front()));
    EXPECT_EQ(NameOf(Id{message.header.m_message}), NameOf(id));
    inbox.pop_front();
    return message;
  }

  bool IsSentAway() {
    return HeadlessGame::Soon([this] { return connector.TakeEnd().has_value(); });
  }

  WorldMapConnector connector;

 private:
  std::deque<FrameCutter::Message> inbox;
};
