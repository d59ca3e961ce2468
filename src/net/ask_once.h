#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "protocol/wire/packet.h"

// What costs or gives is asked once. After a request has gone out this way, another of its id isn't sent
// until the server has answered or refused it, or the connection is lost; whichever window asked, and whether
// it is open, closed or opened anew.
//
//   if (AskOnce(request)) …                     // in the window, which then waits for the data to change
//   const auto* asked = Asked<Request_Buy>();   // in the answer's handler: what was bought
enum class AskEnd { Answered, Refused, Lost };

// Who has more to do at the end than to let the button go, mostly `*this`: it hears of it after the answer's
// handler has run, and never once it is gone. `std::nullopt` is for functions that hold on to nothing.
struct AskHearer {
  std::optional<Ref<Component>> owner;
  std::function<void(AskEnd)> ended;
};

// False when nothing was sent: one is out, or there is no connection. The answer is named as the request is,
// or has the next number; any other has to be named.
bool AskOnce(std::shared_ptr<RequestPacket> request, AskHearer hearer = {},
             std::vector<WorldMap_SM_Protocol> answers = {});
template <std::derived_from<RequestPacket> Request>
bool AskOnce(Request request, AskHearer hearer = {}, std::vector<WorldMap_SM_Protocol> answers = {}) {
  return AskOnce(std::make_shared<Request>(std::move(request)), std::move(hearer), std::move(answers));
}

// Whether a request of that id is out. `DimButton` asks this by itself.
bool IsAsked(WorldMap_CM_Protocol request);

// The request that the message now handled answers; none when it comes unasked. A class derived from the
// message's can carry what the server needn't know.
const RequestPacket* AskedRequest();
template <std::derived_from<RequestPacket> Request>
const Request* Asked() {
  return dynamic_cast<const Request*>(AskedRequest());
}

// While a message is handled: for the connection alone.
class AskAnswer {
 public:
  explicit AskAnswer(const ReceivePacket& message);
  ~AskAnswer();
  AskAnswer(const AskAnswer&) = delete;
  AskAnswer& operator=(const AskAnswer&) = delete;
};
