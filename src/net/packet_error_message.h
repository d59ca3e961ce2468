#pragma once
#include <cstdint>

#include "core/events/callbacks.h"
#include "net/err_packet.h"

struct Receive_Error;
struct Receive_Error2;
struct Receive_Error3;
namespace CHAT {
struct Receive_Error;
}

// Tells the player why the server refuses a request or closes the connection.
class Packet_ErrorMessage {
 public:
  static void Receive_Error(const struct ::Receive_Error& error);
  static void Receive_Error(const struct ::Receive_Error2& error);
  static void Receive_Error(const struct CHAT::Receive_Error& error);
  static void Receive_Error(E_ERR_PACKET error);
  static void ReceiveError3(const struct ::Receive_Error3& error);
  static void Disconnect_Error(std::uint8_t reason);

  // Returns what to do when this error arrives. For most errors, that shows their text.
  static VoidPDelegate<E_ERR_PACKET> GetErrorMessageFunction(E_ERR_PACKET error);
};
