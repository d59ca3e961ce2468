#pragma once
#include <memory>

struct RequestPacket;

// A start costs an entry, so only one request is sent at a time. The next one is possible when the server has
// refused it, or in the next scene.
bool StartIsAwaited();
void RequestStart(std::shared_ptr<RequestPacket> request);
template <class Request>
void RequestStart(Request request) {
  RequestStart(std::shared_ptr<RequestPacket>(std::make_shared<Request>(std::move(request))));
}
