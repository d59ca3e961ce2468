#pragma once
#include <concepts>
#include <cstdint>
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
//   AskOnce(request, {.owner = *this,
//                     .answered = [this](const Receive_Rivals& answer) { Show(answer.rivals); },
//                     .otherwise = [this] { ReadAnew(); }});
//   AskOnce(request, NoCallbacks());              // in a window that only waits for the data to change
//   const auto* asked = Asked<Request_Buy>();   // in the answer's handler: what was bought
//
// Who asks has to say what follows an answer, and what follows a refusal or a loss: nothing else compiles.

struct AskFailure {
  bool isLost = false; // on the way there or back: the server may have done it all the same
  std::int32_t error = 0; // with which the server has refused it
};

// A function that takes what it is told, or nothing.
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
  // A class of message: any other isn't for it.
  template <class Message>
  static auto Take(std::function<void(const Message&)> function) {
    return [function = std::move(function)](Outcome outcome) {
      if (const auto* message = dynamic_cast<const Message*>(&outcome)) function(*message);
    };
  }

  std::function<void(Outcome)> call;
};

// Who has more to do at the end than to let the button go, mostly `*this`: it hears of it after the answer's
// handler has run, and never once it is gone. `std::nullopt` is for functions that hold on to nothing.
struct AskCallbacks {
  std::optional<Ref<Component>> owner{};
  AskFollowUp<const ReceivePacket&> answered;
  AskFollowUp<AskFailure> otherwise; // mostly reads the list anew
};

// An end after which there is nothing to do.
constexpr auto Nothing = [] {};

// For what is told by itself: the bag, the hero, his goods, quests and skills. The answer's handler changes
// the data, and whoever shows it hears of that; after a loss the server tells all of it anew.
inline AskCallbacks NoCallbacks() {
  return {std::nullopt, Nothing, Nothing};
}

// False when nothing was sent: one is out, or there is no connection. Answers have to be named where the
// table of messages knows none.
bool AskOnce(std::shared_ptr<RequestPacket> request, AskCallbacks callbacks,
             std::vector<WorldMap_SM_Protocol> answers = {});
template <std::derived_from<RequestPacket> Request>
bool AskOnce(Request request, AskCallbacks callbacks, std::vector<WorldMap_SM_Protocol> answers = {}) {
  return AskOnce(std::make_shared<Request>(std::move(request)), std::move(callbacks), std::move(answers));
}
// For what only tells: who asks while a request of that id is out hears its answer too.
bool JoinAsked(WorldMap_CM_Protocol request, const AskCallbacks& callbacks);
template <std::derived_from<RequestPacket> Request>
bool AskOrJoin(Request request, AskCallbacks callbacks) {
  return JoinAsked(request.protocol, callbacks) || AskOnce(std::move(request), std::move(callbacks));
}

// Its answer is lost for whoever waits: he has waited long enough.
void GiveUpAsking(WorldMap_CM_Protocol request);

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

 private:
  const ReceivePacket& message;
};
