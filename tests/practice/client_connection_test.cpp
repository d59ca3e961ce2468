// Connects a client's ServerConnector with the practice server's ports, without the rest of either program.
#include "practice/client_connection.h"

#include "kit/wait_until.h"
#include "net/server_connector.h"
#include "practice/service_ports.h"

namespace {

// Sends back everything that it receives.
class EchoService : public practice::ServicePorts {
 public:
  // One turn of the service: it admits newcomers, queues for each client what has arrived from
  // him, and then flushes. A client whose flush reports failure is dropped, so an empty list means
  // that everybody has gone.
  void Update() {
    for (auto& arrival : Admit(0)) clients.emplace_back(std::move(arrival.socket));
    for (auto& client : clients) client.Send(client.Take());
    clients.remove_if([](auto& client) { return !client.Flush(0); });
  }

  std::list<practice::ClientConnection> clients;
};

// The first four bytes are overwritten with the length of the whole message, themselves included:
// 1000. The rest repeats the content.
std::vector<std::uint8_t> Message(std::uint8_t content) {
  std::vector<std::uint8_t> message(1'000, content);
  const auto length = static_cast<std::uint32_t>(message.size());
  std::memcpy(message.data(), &length, sizeof(length));
  return message;
}

} // namespace

TEST(ClientConnection, LosesNoMessageWhileBothSidesSend) {
  EchoService service;
  ServerConnector client;
  for (int visit = 0; visit < 5; ++visit) {
    client.Join("127.0.0.1", service.Port());
    ASSERT_TRUE(WaitUntil([&] { return client.IsConnect(); }));
    std::vector<FrameCutter::Message> sent, received;
    const auto exchange = [&] {
      if (sent.size() < 200) {
        // The content is the message's number, 0 to 199, which fits into a byte, so a lost or
        // exchanged message would show in the comparison.
        sent.push_back(Message(static_cast<std::uint8_t>(sent.size())));
        client.Send(sent.back());
      }
      service.Update();
      std::ranges::move(client.TakeMessages(), std::back_inserter(received));
      return received.size() == 200;
    };
    ASSERT_TRUE(WaitUntil(exchange));
    EXPECT_EQ(received, sent);
    // A message is still on its way when the client leaves; the service must let go of him all the
    // same before the next visit.
    client.Send(Message(1));
    client.Disconnect();
    ASSERT_TRUE(WaitUntil([&] { return service.Update(), service.clients.empty(); }));
  }
}

TEST(ClientConnection, EndsForTheClientAfterItsLastMessage) {
  EchoService service;
  ServerConnector client;
  client.Join("127.0.0.1", service.Port());
  ASSERT_TRUE(WaitUntil([&] { return service.Update(), !service.clients.empty(); }));
  service.clients.front().Send(Message(1));
  service.clients.front().Close();
  std::size_t messages = 0;
  ASSERT_TRUE(WaitUntil([&] {
    service.Update();
    // The end is asked for before the messages are taken. If it were reported ahead of the last
    // message, the count would stay at 0.
    if (client.TakeEnd()) return true;
    messages += client.TakeMessages().size();
    return false;
  }));
  EXPECT_EQ(messages, 1u);
  EXPECT_TRUE(client.isDisconnected);
}
