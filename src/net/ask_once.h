#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "protocol/wire/packet.h"

// Sends a request that costs, gives or changes something, and makes sure that it isn't sent twice. Until the
// server has answered or refused it, or the connection is lost, another request with the same id isn't sent.
// That also applies to other windows, and to a window that was closed and opened again.
//
//   AskOnce(request, {.owner = *this,
//                     .answered = [this](const Receive_Rivals& answer) { Show(answer.rivals); },
//                     .otherwise = [this] { Refresh(); }});
//   AskOnce(request, NoCallbacks());              // in a window that only waits for the data to change
//   const auto* asked = Asked<Request_Buy>();   // in the answer's handler: what was bought
//
// The caller has to name both callbacks, or the code doesn't compile.

struct AskFailure {
  bool isLost = false; // no answer came, but the server may have carried out the request
  std::int32_t error = 0; // the server's reason for refusing the request
};

// A callback that takes the message or the failure, or has no parameter.
template <class Outcome>
class AskFollowUp {
 public:
  template <class Function>
    requires(!std::derived_from<Function, AskFollowUp>)
  AskFollowUp(Function function) {
    if constexpr (std::same_as<Function, std::function<void()>>) {
      if (!function) return;
    }
    if constexpr (std::invocable<Function&>) {
      call = [function = std::move(function)](Outcome) mutable { function(); };
    } else {
      call = Take(std::function(std::move(function)));
    }
  }

  void operator()(Outcome outcome) const {
    if (call) call(outcome);
  }

 private:
  static auto Take(std::function<void(Outcome)> function) { return function; }
  // Called only if the message is of this class.
  template <class Message>
  static auto Take(std::function<void(const Message&)> function) {
    return [function = std::move(function)](Outcome outcome) {
      if (const auto* message = dynamic_cast<const Message*>(&outcome)) function(*message);
    };
  }

  std::function<void(Outcome)> call;
};

// Callbacks for the end of a request. They run after the message's own handler, and only if `owner` still
// exists. Use `std::nullopt` as the owner if the callbacks refer to no object.
struct AskCallbacks {
  std::optional<Ref<Component>> owner{};
  AskFollowUp<const ReceivePacket&> answered;
  AskFollowUp<AskFailure> otherwise; // usually requests the list again
};

// A callback that does nothing.
constexpr auto Nothing = [] {};

// No callbacks, for requests that change the bag, the hero, his goods, quests or skills. The answer's handler
// changes the data, and windows are notified of that. If the answer is lost, the server sends all of this
// data again.
inline AskCallbacks NoCallbacks() {
  return {std::nullopt, Nothing, Nothing};
}

// Returns false if nothing was sent, because the same request is unanswered or there is no connection. Pass
// `answers` if the table of messages lists none for the request.
bool AskOnce(std::shared_ptr<RequestPacket> request, AskCallbacks callbacks,
             std::vector<WorldMap_SM_Protocol> answers = {});
template <std::derived_from<RequestPacket> Request>
bool AskOnce(Request request, AskCallbacks callbacks, std::vector<WorldMap_SM_Protocol> answers = {}) {
  return AskOnce(std::make_shared<Request>(std::move(request)), std::move(callbacks), std::move(answers));
}
// For requests that only read data. JoinAsked waits for the answer if the same request is unanswered, and
// returns false otherwise. AskOrJoin then sends the request.
bool JoinAsked(WorldMap_CM_Protocol request, const AskCallbacks& callbacks);
template <std::derived_from<RequestPacket> Request>
bool AskOrJoin(Request request, AskCallbacks callbacks) {
  return JoinAsked(request.protocol, callbacks) || AskOnce(std::move(request), std::move(callbacks));
}

// Ends the request as lost, because the player has waited long enough.
void GiveUpAsking(WorldMap_CM_Protocol request);

// Returns true while a request with this id is unanswered. `DimButton` checks this itself.
bool IsAsked(WorldMap_CM_Protocol request);

// Returns true if any request has been unanswered for that many seconds.
bool IsAnythingAsked(double seconds = 0);

// Returns the request that the message being handled answers, or null if the server sent the message without
// a request. A class derived from the request's can store data that the server doesn't need.
const RequestPacket* AskedRequest();
template <std::derived_from<RequestPacket> Request>
const Request* Asked() {
  return dynamic_cast<const Request*>(AskedRequest());
}

// Returns when somebody last asked for what the message being handled answers. Also works in the callbacks.
std::optional<double> AskedAt();

// Exists while a message is handled. Only the connection uses it.
class AskAnswer {
 public:
  explicit AskAnswer(const ReceivePacket& message);
  ~AskAnswer();
  AskAnswer(const AskAnswer&) = delete;
  AskAnswer& operator=(const AskAnswer&) = delete;

 private:
  const ReceivePacket& message;
};
