#pragma once
#include <memory>

struct RequestPacket;

// A start costs an entry, so the server is asked for one at a time: until it has refused that, or the stage
// has replaced the scene that asked.
bool StartIsAwaited();
void RequestStart(std::shared_ptr<RequestPacket> request);
template <class Request>
void RequestStart(Request request) {
  RequestStart(std::shared_ptr<RequestPacket>(std::make_shared<Request>(std::move(request))));
}
