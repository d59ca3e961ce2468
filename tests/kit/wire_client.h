#pragma once
#include <deque>

#include "kit/practice_game.h"
#include "net/server_connector.h"

// A connection to one of the practice server's services, over which the test sends messages itself.
class WireClient {
 public:
  explicit WireClient(int port) {
    connector.Join("127.0.0.1", port);
    EXPECT_TRUE(HeadlessGame::Soon([this] { return connector.IsConnect(); }));
  }

  void Send(Packet& request) { connector.Send(*Encode(request)); }
  void Send(Packet&& request) { Send(request); }

  // Returns the next message, which must have that id.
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

  // Returns the next message with that id, and drops those before it.
  template <class Message = ReceivePacket, class Id>
  Message Await(Id id) {
    const auto isOther = [id](const auto& message) {
      return MessageId(message) != static_cast<std::uint32_t>(id);
    };
    HeadlessGame::Soon([&] {
      std::ranges::move(connector.TakeMessages(), std::back_inserter(inbox));
      while (!inbox.empty() && isOther(inbox.front())) inbox.pop_front();
      return !inbox.empty();
    });
    return Expect<Message>(id);
  }

  // Takes all messages with that id that have come so far, and keeps the others. Returns the last one, or
  // `nullopt`.
  template <class Message = ReceivePacket, class Id>
  std::optional<Message> TakeLast(Id id) {
    std::ranges::move(connector.TakeMessages(), std::back_inserter(inbox));
    std::optional<Message> last;
    std::erase_if(inbox, [&](const auto& message) {
      const bool isWanted = MessageId(message) == static_cast<std::uint32_t>(id);
      if (isWanted) EXPECT_TRUE(Decode(last.emplace(id), message));
      return isWanted;
    });
    return last;
  }

  bool IsSentAway() {
    return HeadlessGame::Soon([this] { return connector.TakeEnd().has_value(); });
  }

  ServerConnector connector;

 private:
  std::deque<FrameCutter::Message> inbox;
};
