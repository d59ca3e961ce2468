#pragma once
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/host/socket.h"
#include "protocol/wire/frame_cutter.h"

// A connection to a game server or a chat server. The socket's thread queues the received messages, and the
// main thread takes them.
class ServerConnector {
 public:
  void Join(std::string host, int port);
  // Connects to the same server again after the connection was lost.
  void Rejoin();
  // Closes the connection after sending what is still queued. Discards received messages. TakeEnd doesn't
  // report this end.
  void Disconnect();
  bool IsConnect() const { return socket.Connected(); }
  // Does nothing if there is no connection.
  void Send(std::vector<std::uint8_t> message) { socket.Send(std::move(message)); }

  void MeasureRoundTrip(Socket::RoundTrip answer) const { socket.MeasureRoundTrip(std::move(answer)); }

  std::vector<FrameCutter::Message> TakeMessages();
  // Changes with each new connection. Messages that were taken before the change belong to the old one.
  int Connection() const { return connection; }
  // Returns why the connection was lost or couldn't be opened. Returns that only once, after all messages
  // have been taken; otherwise returns `nullopt`.
  std::optional<std::string> TakeEnd();

  bool isDisconnected = false; // true after the connection was lost, until the client joins again
  bool isReconnect = false; // true if the client has to tell the server that their last connection was lost

 private:
  void Open();
  void Receive(std::span<const std::uint8_t> bytes);
  void End(std::string_view reason);

  std::string host;
  int port = 0;
  int connection = 0;
  FrameCutter cutter; // used only by the socket's thread
  std::mutex mutex; // protects the next two fields
  std::vector<FrameCutter::Message> messages;
  std::optional<std::string> end;
  Socket socket; // must be the last field: its destructor waits for callbacks that use the others
};
