#pragma once
#include <memory>

struct RequestPacket;

// A start costs an entry, so only one request is sent at a time. After that, a new request is only possible
// if the server refuses the first one, or in the next scene. Nothing starts while the player is leaving,
// either.
bool StartIsAwaited();
void RequestStart(std::shared_ptr<RequestPacket> request);
template <class Request>
void RequestStart(Request request) {
  RequestStart(std::shared_ptr<RequestPacket>(std::make_shared<Request>(std::move(request))));
}
