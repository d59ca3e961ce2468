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

// Callbacks of a socket. They run on the socket thread, one at a time.
struct SocketEvents {
  std::function<void()> connected{};
  std::function<void(std::span<const std::uint8_t> bytes)> received{};
  // Called once, when the other side has closed the connection, or it has failed or couldn't be opened.
  std::function<void(std::string_view reason)> closed{};
};

// A TCP connection. Its owner opens it; then any thread may send and close, even inside a callback.
class Socket {
 public:
  Socket() = default;
  ~Socket() { Close(); }
  Socket(Socket&& other) noexcept = default;
  Socket& operator=(Socket&& other) noexcept {
    std::swap(connection, other.connection);
    return *this;
  }

  // Closes the previous connection first. `host` is a name or an address.
  void Connect(std::string host, std::uint16_t port, SocketEvents events);
  // Starts to receive on a socket that a listener has accepted.
  void Start(SocketEvents events);

  bool Connected() const;
  // Does nothing if there is no connection.
  void Send(std::vector<std::uint8_t> bytes);
  // Data that was sent before still arrives. If a callback is running, waits until it ends; no
  // callback runs afterwards.
  void Close();

  // Measures how long the other side needs to answer, according to the operating system. The callback runs on
  // the main thread. It receives `nullopt` if there is no connection.
  using RoundTrip = std::function<void(std::optional<std::chrono::milliseconds>)>;
  void MeasureRoundTrip(RoundTrip answer) const;

 private:
  friend class Listener;
  struct Connection;

  std::shared_ptr<Connection> connection;
};

// A free port of this machine, which no other program gets while this object exists. It refuses connections
// unless there is also a Listener.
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
  // Port 0 selects a free one. Throws if the port is in use. The callback runs on the socket thread.
  Listener(std::uint16_t port, std::function<void(Socket)> accepted);
  ~Listener();
  Listener(const Listener&) = delete;
  Listener& operator=(const Listener&) = delete;

  std::uint16_t Port() const;

 private:
  struct Acceptor;

  std::shared_ptr<Acceptor> acceptor;
};
