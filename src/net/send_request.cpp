/*
 * Hands requests to the packet manager, if there is one, and logs costly requests that a tap has
 * caused.
 */
#include "net/send_request.h"

#include "engine/base/cause.h"
#include "engine/base/log.h"
#include "net/world_map_packet_manager.h"
#include "protocol/wire/protocol_ids.h"
#include "protocol/wire/world_messages.h"

void SendRequest(RequestPacket& request) {
  const bool isTapped = PresentCause().number > 0;
  // This only logs; the request is still sent below.
  if (isTapped && WorldMessages().costly.contains(request.protocol))
    LogError("A second tap would pay twice: send {} with AskOnce", NameOf(request.protocol));
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->SendPacket(request);
}

void SendRequest(RequestPacket&& request) {
  // The named parameter is an lvalue here, so this calls the overload above and doesn't recurse.
  SendRequest(request);
}
