#include "net/refused_request.h"

#include "protocol/account/session.h"

std::optional<WorldMap_CM_Protocol> RefusedRequest(const ReceivePacket& message) {
  std::optional<WorldMap_CM_Protocol> request;
  const auto read = [&request](const auto* error) {
    if (error) request = WorldMap_CM_Protocol{error->packetID};
  };
  read(dynamic_cast<const Receive_Error*>(&message));
  read(dynamic_cast<const Receive_Error2*>(&message));
  read(dynamic_cast<const Receive_Error3*>(&message));
  return request;
}
