/*
 * Connects sockets over the local machine and checks what arrives, how a connection ends and which
 * callbacks may still come. Echo plays the other side, and Record gathers a socket's events in
 * atomics that the test polls with WaitUntil. A Record is declared before the socket that reports
 * to it, so it outlives that socket.
 */
#include "engine/host/socket.h"

#include <asio.hpp>

#include <atomic>
#include <future>
#include <thread>

#include "kit/wait_until.h"

namespace {

using Bytes = std::vector<std::uint8_t>;

// Sends back everything that it receives, and closes the connection when it receives a 0.
class Echo {
 public:
  std::uint16_t Port() const { return listener.Port(); }

 private:
  // The shared pointer gives the socket a fixed address, and the list keeps it alive. The callback
  // holds only a plain pointer, because a shared one inside the socket's own callback would make
  // the socket own itself.
  void Accept(Socket accepted) {
    auto peer = std::make_shared<Socket>(std::move(accepted));
    peers.push_back(peer);
    peer->Start({.received = [peer = peer.get()](std::span<const std::uint8_t> bytes) {
      // Looks at the last byte of each piece only, so a 0 closes the connection when it ends what
      // has just arrived.
      if (bytes.back() == 0) return peer->Close();
      peer->Send(Bytes(bytes.begin(), bytes.end()));
    }});
  }

  std::vector<std::shared_ptr<Socket>> peers;
  // Declared after the list, so it is destroyed first and accepts nobody once the list goes. Port
  // 0 lets the system choose a free port.
  Listener listener{0, [this](Socket peer) { Accept(std::move(peer)); }};
};

// Stores what a socket reports, for the main thread.
struct Record {
  SocketEvents Events() {
    return {.connected = [this] { connected = true; },
            .received =
                [this](std::span<const std::uint8_t> bytes) {
                  // The sum grows before the size, so a test that has seen the full size can rely
                  // on the sum.
                  for (const std::uint8_t byte : bytes) sum += byte;
                  size += bytes.size();
                },
            .closed =
                [this](std::string_view why) {
                  // The text isn't atomic. It is written before the counter rises, so whoever has
                  // seen the counter change may read it.
                  reason = why;
                  ++closed;
                }};
  }

  std::atomic<bool> connected = false;
  std::atomic<std::size_t> size = 0;
  std::atomic<std::size_t> sum = 0;
  std::string reason;
  std::atomic<int> closed = 0;
};

} // namespace

TEST(Socket, CarriesBytesBothWaysUntilTheOtherSideCloses) {
  const Echo echo;
  Record record;
  Socket socket;
  socket.Send({1}); // dropped
  socket.Connect("localhost", echo.Port(), record.Events());
  ASSERT_TRUE(WaitUntil([&] { return record.connected.load(); }));
  EXPECT_TRUE(socket.Connected());
  for (int i = 0; i < 100; ++i) socket.Send(Bytes(10'000, 3));
  // 100 pieces of 10,000 bytes make 1,000,000, and as each byte is 3 the sum is 3,000,000. A byte
  // left over from the Send before the connection would spoil both numbers.
  ASSERT_TRUE(WaitUntil([&] { return record.size == 1'000'000; }));
  EXPECT_EQ(record.sum, 3'000'000u);
  socket.Send({0});
  ASSERT_TRUE(WaitUntil([&] { return record.closed == 1; }));
  EXPECT_EQ(record.reason, "closed by the other side");
  EXPECT_FALSE(socket.Connected());
}

TEST(Socket, SaysWhyItFailed) {
  const ReservedPort port;
  for (const auto& [host, reason] : std::map<std::string, std::string>{
           {"127.0.0.1", "Connection refused"}, {"no host's name", "Host not found"}}) {
    Record record;
    Socket socket;
    socket.Connect(host, port.Number(), record.Events());
    ASSERT_TRUE(WaitUntil([&] { return record.closed == 1; }));
    EXPECT_THAT(record.reason, testing::StartsWith(reason));
    // A failed attempt is reported by the closed event alone, with no connected event before it.
    EXPECT_FALSE(record.connected);
  }
}

TEST(Socket, IsRefusedAtAReservedPortUntilSomebodyListens) {
  const ReservedPort port;
  Record early, late;
  Socket first, second;
  first.Connect("127.0.0.1", port.Number(), early.Events());
  ASSERT_TRUE(WaitUntil([&] { return early.closed > 0; }));
  EXPECT_FALSE(early.connected);

  // The listener takes the very port number that is still reserved, and from then on the same
  // address accepts callers.
  const Listener listener(port.Number(), [](Socket) {});
  second.Connect("127.0.0.1", port.Number(), late.Events());
  EXPECT_TRUE(WaitUntil([&] { return late.connected.load(); }));
}

TEST(Socket, StillSendsItsLastWordsWhenClosed) {
  std::atomic<std::size_t> size = 0;
  std::atomic<bool> ended = false;
  Socket peer;
  const Listener listener(0, [&](Socket accepted) {
    peer = std::move(accepted);
    peer.Start({.received = [&](auto bytes) { size += bytes.size(); },
                .closed = [&](std::string_view) { ended = true; }});
  });
  Record record;
  Socket socket;
  socket.Connect("127.0.0.1", listener.Port(), record.Events());
  // A Send before the connection stands would be dropped, so the test has to wait here.
  ASSERT_TRUE(WaitUntil([&] { return socket.Connected(); }));
  socket.Send(Bytes(5'000'000, 1));
  // Connected() turns false at once, yet all 5,000,000 bytes queued before this call must arrive
  // before the other side sees the end.
  socket.Close();
  EXPECT_FALSE(socket.Connected());
  EXPECT_TRUE(WaitUntil([&] { return ended.load(); }));
  EXPECT_EQ(size, 5'000'000u);
  // The side that calls Close() gets no closed event; only the other side does.
  EXPECT_EQ(record.closed, 0);
  peer.Close();
}

TEST(Socket, GivesAllThatHasComeBeforeItEnds) {
  using asio::ip::tcp;
  asio::io_context context;
  tcp::acceptor acceptor(context, {asio::ip::address_v4::loopback(), 0});
  Record record;
  Socket socket;
  SocketEvents events = record.Events();
  std::promise<void> gone;
  // Holds back the first bytes until the peer has gone, then passes them to the original callback,
  // which is copied before it is replaced. The future is shared because a plain one can't be
  // copied along with the events.
  events.received = [&, note = events.received, left = gone.get_future().share()](auto bytes) {
    left.wait();
    note(bytes);
    socket.Send({1}); // fails, because the peer has closed the connection
  };
  socket.Connect("127.0.0.1", acceptor.local_endpoint().port(), events);
  tcp::socket peer = acceptor.accept();
  const std::size_t size = asio::write(peer, asio::buffer(Bytes(60'000, 1)));
  peer.close();
  // Comes after the close, so that the Send inside the callback meets a connection that has ended.
  gone.set_value();
  ASSERT_TRUE(WaitUntil([&] { return record.closed == 1; }));
  // The failed Send must not throw away bytes that have arrived but haven't been read.
  EXPECT_EQ(record.size, size);
}

TEST(Socket, ClosesFromAnySideAtAnyTime) {
  const Echo echo;
  // The rounds mix three closers: the callback in every third, the other thread in every second
  // and this thread in all, so round 6 has all three. The pause grows from 0 to 995 microseconds,
  // which moves the last close across the different stages of connecting.
  for (int i = 0; i < 200; ++i) {
    auto record = std::make_unique<Record>();
    Socket socket;
    SocketEvents events = record->Events();
    if (i % 3 == 0) events.received = [&](auto) { socket.Close(); };
    socket.Connect("127.0.0.1", echo.Port(), events);
    std::thread other([&] {
      for (int n = 0; n < 20; ++n) socket.Send({1, static_cast<std::uint8_t>(n % 10)});
      if (i % 2 == 0) socket.Close();
    });
    std::this_thread::sleep_for(std::chrono::microseconds(i * 5));
    // Must not return while a callback is still running elsewhere, because the record that it
    // writes to is destroyed next.
    socket.Close();
    record.reset(); // no callback may come any more
    other.join();
  }
}

TEST(Socket, MeasuresTheRoundTrip) {
  const Echo echo;
  Socket socket;
  std::vector<std::optional<std::chrono::milliseconds>> answers;
  const auto measure = [&] {
    socket.MeasureRoundTrip([&](auto time) { answers.push_back(time); });
    return WaitUntil([&, before = answers.size()] { return answers.size() > before; });
  };
  // Without a connection the callback still has to come, with an empty answer; otherwise a caller
  // would wait forever.
  ASSERT_TRUE(measure());
  socket.Connect("127.0.0.1", echo.Port(), {});
  ASSERT_TRUE(WaitUntil([&] { return socket.Connected(); }));
  ASSERT_TRUE(measure());
  EXPECT_EQ(answers[0], std::nullopt);
  ASSERT_TRUE(answers[1]);
  EXPECT_LT(*answers[1], std::chrono::seconds(1));
}
