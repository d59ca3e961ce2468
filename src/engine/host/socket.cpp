/*
 * Runs TCP connections and listeners on one background thread, while their owners call from other
 * threads. A Socket is a thin handle: its calls post work to that thread, where a Connection
 * resolves, connects, queues sends and reads in a loop until End. Handlers hold a shared pointer
 * to their Connection, so it outlives the handle while operations are pending. Events run on the
 * socket thread under the connection's mutex, and Close removes them first, so none starts after
 * Close returns. Accepted sockets arrive connected but read nothing until Start.
 */
#include "engine/host/socket.h"

#include <netinet/tcp.h>

#include <asio.hpp>

#include <array>
#include <atomic>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/base/handlers.h"
#include "engine/base/main_queue.h"
#include "engine/host/socket_progress.h"

using asio::ip::tcp;
using namespace std::chrono_literals;

namespace {

// Covers resolving the name and connecting together, since the timer is started once for both.
constexpr auto connectTimeout = 10s;
// Limits how long a connection lingers after a failed send or after its owner has closed it.
constexpr auto lastWordsTimeout = 2s;

// Runs the callbacks of all sockets until the program ends.
class SocketThread {
 public:
  // The work guard keeps run() from returning while no operation is pending. It must exist before
  // the thread starts.
  explicit SocketThread(asio::io_context& context) : context(context), work(context.get_executor()) {
    thread = std::thread([&context] { context.run(); });
  }
  ~SocketThread() {
    // Without the stop, the work guard would keep run() going and the join would wait forever.
    context.stop();
    thread.join();
  }

 private:
  asio::io_context& context;
  asio::executor_work_guard<asio::io_context::executor_type> work;
  std::thread thread;
};

asio::io_context& Context() {
  // Never destroyed, because sockets may exist until the very end.
  static asio::io_context* const context = std::make_unique<asio::io_context>(1).release();
  // Started after the context exists. At exit its destructor stops and joins the thread, while the
  // context itself stays.
  static const SocketThread thread(*context);
  return *context;
}

// Runs work on the socket thread, and lets WaitForSockets wait for it.
void PostTraffic(auto work) {
  asio::post(Context(), std::move(work));
  SocketProgress::hasNewTraffic = true;
}

std::string ReasonOf(const asio::error_code& error) {
  return error == asio::error::eof ? "closed by the other side" : error.message();
}

} // namespace

// Exists as long as its socket, or an operation that is still running. All functions except Send, Close and
// Connected run on the socket thread.
struct Socket::Connection : std::enable_shared_from_this<Connection> {
  // Takes an unconnected socket from Socket::Connect or a connected peer from the listener; the
  // latter needs Begin right away.
  explicit Connection(tcp::socket socket) : socket(std::move(socket)) {}

  void Connect(const std::string& host, std::uint16_t port) {
    progress.Calls();
    LimitTime(connectTimeout, "no answer in time");
    resolver.async_resolve(host, std::to_string(port),
                           [self = shared_from_this()](const asio::error_code& error, const auto& addresses) {
                             if (error) return self->End(ReasonOf(error));
                             self->ConnectTo(addresses);
                           });
  }

  void ConnectTo(const tcp::resolver::results_type& addresses) {
    // The connection may have ended after the resolver finished but before this handler ran. Going
    // on would open the closed socket again.
    if (ended) return;
    asio::async_connect(socket, addresses,
                        [self = shared_from_this()](const asio::error_code& error, const tcp::endpoint&) {
                          if (error) return self->End(ReasonOf(error));
                          // Stops the connect timeout, which would otherwise end the working
                          // connection ten seconds after Connect.
                          self->timer.cancel();
                          if (self->ended) return;
                          self->Begin();
                          // Begin has already set `connected`, so a callback can send at once.
                          // Reading starts only after this event, so `received` can't come before
                          // it.
                          self->CallEvent(&SocketEvents::connected);
                          self->Receive();
                        });
  }

  void Begin() {
    asio::error_code ignored;
    // Sends small messages at once instead of collecting them into larger packets.
    socket.set_option(tcp::no_delay(true), ignored);
    progress.Stands(socket.local_endpoint(ignored).port(), socket.remote_endpoint(ignored).port());
    // Stays true from here on, unlike `connected`, which a failed send clears. FinishSending uses
    // it to tell a connection that never came about from one that still has to say goodbye.
    established = true;
    connected = true;
  }

  void Receive() {
    progress.Listens();
    socket.async_read_some(asio::buffer(buffer),
                           [self = shared_from_this()](const asio::error_code& error, std::size_t size) {
                             if (error) return self->End(ReasonOf(error));
                             // The span points into the shared buffer and is valid only during the
                             // callback. The next read, which overwrites it, starts afterwards.
                             self->CallEvent(&SocketEvents::received, std::span(self->buffer).first(size));
                             self->progress.Receives(size);
                             self->Receive();
                           });
  }

  void Send(std::vector<std::uint8_t> bytes) {
    if (ended) return;
    progress.Sends(bytes.size());
    outgoing.push_back(std::move(bytes));
    // Only one write may run at a time, or messages could mix. With three quick sends the queue
    // grows to 1, 2 and 3; only the first starts a write, and SendFirst's handler takes the others
    // in turn.
    if (outgoing.size() == 1) SendFirst();
  }

  void SendFirst() {
    // The write refers to the front message's memory, so it stays in the queue until the handler
    // removes it. Adding to the end of a deque doesn't move it.
    asio::async_write(socket, asio::buffer(outgoing.front()),
                      [self = shared_from_this()](const asio::error_code& error, std::size_t) {
                        if (error) return self->ReadToTheEnd(ReasonOf(error));
                        self->outgoing.pop_front();
                        if (!self->outgoing.empty()) return self->SendFirst();
                        // FinishSending found messages still waiting, so the goodbye was left to
                        // the last write.
                        if (self->isClosing) self->SayGoodbye();
                      });
  }

  // Called when sending has failed. Keeps reading the data that has already arrived. The failed message stays
  // first in the queue, so that no other one is tried.
  void ReadToTheEnd(const std::string& reason) {
    if (ended) return;
    connected = false;
    LimitTime(lastWordsTimeout, reason);
  }

  void FinishSending() {
    if (ended || isClosing) return;
    // Nothing can have been sent yet, so there is nothing to wait for.
    if (!established) return End({});
    isClosing = true;
    progress.Closes();
    // Ends the connection even if the other side never answers the goodbye, or if nothing is
    // reading because Start was never called.
    LimitTime(lastWordsTimeout, {});
    if (outgoing.empty()) SayGoodbye();
  }

  // Tells the other side that all data was sent. It then closes the connection, too, which also ends it here.
  void SayGoodbye() {
    asio::error_code ignored;
    // Closes only the sending direction. A pending read goes on until the other side closes, and
    // its end-of-file then calls End.
    socket.shutdown(tcp::socket::shutdown_send, ignored);
  }

  void LimitTime(std::chrono::seconds most, std::string reason) {
    // Setting a new expiry cancels the previous wait, whose handler then gets an error and does
    // nothing. So one timer serves one limit at a time, and the latest one counts.
    timer.expires_after(most);
    timer.async_wait([self = shared_from_this(), reason](const asio::error_code& error) {
      if (!error) self->End(reason);
    });
  }

  void End(std::string_view reason) {
    // Several handlers can report the end, since closing the socket makes pending operations fail
    // too. Only the first gets through, so `closed` runs at most once and keeps the original
    // reason.
    if (std::exchange(ended, true)) return;
    progress.Ends();
    connected = false;
    asio::error_code ignored;
    socket.close(ignored);
    resolver.cancel();
    timer.cancel();
    CallEvent(&SocketEvents::closed, reason);
    // Drops the callbacks together with whatever they captured, which could otherwise keep this
    // connection or its owner alive.
    Forget();
  }

  std::optional<std::chrono::milliseconds> MeasureRoundTrip() {
    tcp_info info{};
    socklen_t size = sizeof info;
    // Checked first, because the native handle is only meaningful while the socket is open.
    if (!connected || abandoned ||
        getsockopt(socket.native_handle(), IPPROTO_TCP, TCP_INFO, &info, &size) != 0)
      return std::nullopt;
    // The kernel gives microseconds. Rounding up turns 1250 into 2 milliseconds, and a short but
    // measurable time never becomes 0.
    return std::chrono::ceil<std::chrono::milliseconds>(std::chrono::microseconds(info.tcpi_rtt));
  }

  template <class Event, class... Args>
  void CallEvent(Event SocketEvents::* event, Args... args) {
    // Held during the callback, so Close on another thread waits until it has finished. The mutex
    // is recursive because a callback may call Close itself, which locks it again in Forget.
    const std::lock_guard lock(mutex);
    // Keep the callbacks alive while one of them runs, because it may close the socket, which deletes them.
    const auto held = events;
    if (held && (*held).*event) RunGuarded("a socket's event", [&] { ((*held).*event)(args...); });
  }

  void Remember(SocketEvents fresh) {
    const std::lock_guard lock(mutex);
    events = std::make_shared<SocketEvents>(std::move(fresh));
  }

  void Forget() {
    const std::lock_guard lock(mutex);
    events.reset();
  }

  tcp::socket socket;
  tcp::resolver resolver{socket.get_executor()};
  asio::steady_timer timer{socket.get_executor()};
  std::array<std::uint8_t, 16384> buffer{};
  std::deque<std::vector<std::uint8_t>> outgoing;
  // Atomic because the owner's thread reads it in Connected while the socket thread writes it. The
  // plain flags below are touched only on the socket thread.
  std::atomic<bool> connected = false;
  std::atomic<bool> abandoned = false; // the owner has closed the socket, perhaps before it was connected
  bool established = false, isClosing = false, ended = false;
  SocketProgress progress;

  std::recursive_mutex mutex; // locked while a callback runs
  std::shared_ptr<const SocketEvents> events;
};

void Socket::Connect(std::string host, std::uint16_t port, SocketEvents events) {
  // Detaches the old connection's callbacks before the new ones are set; the old connection still
  // finishes its sending by itself.
  Close();
  connection = std::make_shared<Connection>(tcp::socket(Context()));
  // Must come before the posted work, so that even an immediate failure finds its callback.
  connection->Remember(std::move(events));
  PostTraffic([connection = connection, host = std::move(host), port] { connection->Connect(host, port); });
}

void Socket::Start(SocketEvents events) {
  // For a socket handed over by a Listener, which already has a connection. The callbacks are in
  // place before the first read.
  connection->Remember(std::move(events));
  PostTraffic([connection = connection] { connection->Receive(); });
}

bool Socket::Connected() const {
  return connection && connection->connected && !connection->abandoned;
}

void Socket::Send(std::vector<std::uint8_t> bytes) {
  // Messages are dropped silently before the connection stands and after it has ended; they aren't
  // kept for later.
  if (!Connected() || bytes.empty()) return;
  PostTraffic(
      [connection = connection, bytes = std::move(bytes)]() mutable { connection->Send(std::move(bytes)); });
}

void Socket::Close() {
  if (!connection) return;
  connection->abandoned = true;
  // The owner therefore gets no `closed` event for its own Close. Messages posted earlier are
  // still sent, within the time limit.
  connection->Forget();
  PostTraffic([connection = connection] { connection->FinishSending(); });
}

struct ReservedPort::Holder {
  tcp::socket socket{Context(), tcp::v4()};
};

ReservedPort::ReservedPort() : holder(std::make_shared<Holder>()) {
  // Must be set before binding. It allows another socket with the same option to bind this port
  // while the holder keeps it.
  holder->socket.set_option(tcp::socket::reuse_address(true));
  // Port 0 lets the system choose a free one, which Number then reads back. The socket never
  // listens.
  holder->socket.bind({asio::ip::address_v4::loopback(), 0});
}

std::uint16_t ReservedPort::Number() const {
  return holder->socket.local_endpoint().port();
}

struct Listener::Acceptor : std::enable_shared_from_this<Acceptor> {
  // Binds to the loopback address, so only programs on this machine can connect. The constructor
  // throws if the port can't be bound.
  Acceptor(std::uint16_t port, std::function<void(Socket)> accepted)
      : acceptor(Context(), {asio::ip::address_v4::loopback(), port}), accepted(std::move(accepted)) {}

  void Accept() {
    acceptor.async_accept([self = shared_from_this()](const asio::error_code& error, tcp::socket peer) {
      // Closing the acceptor aborts the pending accept, which ends this loop. After other errors
      // it accepts again.
      if (error == asio::error::operation_aborted) return;
      if (!error) self->Hand(std::move(peer));
      self->Accept();
    });
  }

  void Hand(tcp::socket peer) {
    const std::lock_guard lock(mutex);
    // The listener is gone. Returning destroys the peer, which closes its connection.
    if (!accepted) return;
    Socket socket;
    socket.connection = std::make_shared<Socket::Connection>(std::move(peer));
    // The peer is connected already, so this marks it as such before the callback gets the socket
    // and may send.
    socket.connection->Begin();
    RunGuarded("a listener", [&] { accepted(std::move(socket)); });
  }

  tcp::acceptor acceptor;
  std::recursive_mutex mutex; // locked while `accepted` runs
  std::function<void(Socket)> accepted;
};

Listener::Listener(std::uint16_t port, std::function<void(Socket)> accepted)
    : acceptor(std::make_shared<Acceptor>(port, std::move(accepted))) {
  acceptor->Accept();
}

Listener::~Listener() {
  {
    // Waits for a running callback, so `accepted` isn't called after the destructor returns.
    const std::lock_guard lock(acceptor->mutex);
    acceptor->accepted = nullptr;
  }
  // The acceptor is closed on the socket thread, where its accept loop runs. The captured pointer
  // keeps it alive until then.
  PostTraffic([acceptor = acceptor] { acceptor->acceptor.close(); });
}

std::uint16_t Listener::Port() const {
  return acceptor->acceptor.local_endpoint().port();
}

void Socket::MeasureRoundTrip(RoundTrip answer) const {
  // Measures on the socket thread, where the socket is opened and closed, and answers on the main
  // thread. Without a connection the answer is empty. It bypasses PostTraffic, so a measurement
  // doesn't count as traffic.
  asio::post(Context(), [connection = connection, answer = std::move(answer)] {
    PostToMain([answer, time = connection ? connection->MeasureRoundTrip() : std::nullopt] { answer(time); });
  });
}

void PostToSocketThread(std::function<void()> work) {
  asio::post(Context(), std::move(work));
}
