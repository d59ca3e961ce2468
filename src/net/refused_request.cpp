/*
 * Recognises a refusal by the message's dynamic type and copies out the refused request's ID and
 * the error code.
 */
#include "net/refused_request.h"

#include "protocol/account/session.h"

std::optional<Refusal> RefusedRequest(const ReceivePacket& message) {
  std::optional<Refusal> refusal;
  const auto read = [&refusal](const auto* error) {
    if (error) refusal = {WorldMap_CM_Protocol{error->packetID}, error->errorCode};
  };
  // A cast to a type that the message doesn't have gives null, which leaves the result of an
  // earlier match in place.
  read(dynamic_cast<const Receive_Error*>(&message));
  read(dynamic_cast<const Receive_Error2*>(&message));
  read(dynamic_cast<const Receive_Error3*>(&message));
  return refusal;
}
