#pragma once
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/host/socket.h"
#include "protocol/wire/frame_cutter.h"

// A connection to a game server or a chat server. The socket thread queues its messages; the main thread
// takes them.
class ServerConnector {
 public:
  void Join(std::string host, int port);
  // Goes to the same server again, after the connection was lost.
  void Rejoin();
  // What was sent before still goes out; what has come and hasn't been taken is void. This is no end that
  // TakeEnd tells of.
  void Disconnect();
  bool IsConnect() const { return socket.Connected(); }
  // Dropped while there is no connection.
  void Send(std::vector<std::uint8_t> message) { socket.Send(std::move(message)); }

  void MeasureRoundTrip(Socket::RoundTrip answer) const { socket.MeasureRoundTrip(std::move(answer)); }

  std::vector<FrameCutter::Message> TakeMessages();
  // Another number: another connection, to which messages taken before don't belong.
  int Connection() const { return connection; }
  // Why the connection has ended by itself, or never came about: once, when all its messages have been taken.
  std::optional<std::string> TakeEnd();

  bool isDisconnected = false; // it has ended by itself, and hasn't been joined anew
  bool isReconnect = false; // the server is to know that the last connection to it was lost

 private:
  void Open();
  void Receive(std::span<const std::uint8_t> bytes);
  void End(std::string_view reason);

  std::string host;
  int port = 0;
  int connection = 0;
  FrameCutter cutter; // for the socket thread alone
  std::mutex mutex; // of the two that follow
  std::vector<FrameCutter::Message> messages;
  std::optional<std::string> end;
  Socket socket; // the last field: it waits for its events, which use the others
};
