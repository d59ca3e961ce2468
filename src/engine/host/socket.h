#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// What happens to a socket. These calls come on the socket thread, one at a time.
struct SocketEvents {
  std::function<void()> connected{};
  std::function<void(std::span<const std::uint8_t> bytes)> received{};
  // Once, when the other side has closed the connection, or it failed or never came about.
  std::function<void(std::string_view reason)> closed{};
};

// A TCP connection. Its owner connects it; any thread may then send and close, its own events included.
class Socket {
 public:
  Socket() = default;
  ~Socket() { Close(); }
  Socket(Socket&& other) noexcept = default;
  Socket& operator=(Socket&& other) noexcept {
    std::swap(connection, other.connection);
    return *this;
  }

  // Closes what was there before. The host is a name or an address.
  void Connect(std::string host, std::uint16_t port, SocketEvents events);
  // Begins to receive on a socket that a listener has accepted.
  void Start(SocketEvents events);

  bool Connected() const;
  // Dropped when there is no connection.
  void Send(std::vector<std::uint8_t> bytes);
  // What was sent before still goes out. Waits for an event that is running; none comes afterwards.
  void Close();

  // How long the other side takes to answer, as the system has seen it. Told on the main thread; none when
  // there is no connection.
  using RoundTrip = std::function<void(std::optional<std::chrono::milliseconds>)>;
  void MeasureRoundTrip(RoundTrip answer) const;

 private:
  friend class Listener;
  struct Connection;

  std::shared_ptr<Connection> connection;
};

// A free port of this machine that is given to nobody else meanwhile. It refuses connections, except while a
// Listener is there.
class ReservedPort {
 public:
  ReservedPort();

  std::uint16_t Number() const;

 private:
  struct Holder;

  std::shared_ptr<Holder> holder;
};

// Accepts connections from this machine.
class Listener {
 public:
  // Port 0 takes a free one. Throws when the port is taken. The call comes on the socket thread.
  Listener(std::uint16_t port, std::function<void(Socket)> accepted);
  ~Listener();
  Listener(const Listener&) = delete;
  Listener& operator=(const Listener&) = delete;

  std::uint16_t Port() const;

 private:
  struct Acceptor;

  std::shared_ptr<Acceptor> acceptor;
};
