/*
 * Keeps a list of the requests that the game server hasn't answered yet, and tells whoever asked
 * how each one ended. The free functions forward to one OpenRequests instance, which lists a
 * packet once the connection has accepted it. When a message arrives, AskAnswer first picks out
 * the request that it settles, then the message's own handler runs, and the callbacks follow when
 * AskAnswer is destroyed. OnFrame ends requests as lost if they wait too long or their connection
 * is gone. A request leaves the list before its callbacks run, so a callback may ask again.
 */
#include "net/ask_once.h"

#include <algorithm>
#include <optional>

#include "core/events/notices.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/scene_name.h"
#include "engine/base/cause.h"
#include "engine/base/game_time.h"
#include "engine/base/handlers.h"
#include "engine/scene/object.h"
#include "engine/scene/scene.h"
#include "net/ask_to_show.h"
#include "net/game_server.h"
#include "net/just_answered.h"
#include "net/refused_request.h"
#include "net/server_requests.h"
#include "net/when_reconnected.h"
#include "net/world_map_packet_manager.h"
#include "protocol/wire/protocol_ids.h"
#include "protocol/wire/world_messages.h"
#include "tables/local_text.h"

namespace {

using enum WorldMap_CM_Protocol;
using Answers = std::vector<WorldMap_SM_Protocol>;

struct Waiting {
  AskCallbacks callbacks;
  // Recorded when the entry is built, that is, on sending or joining. End makes it the present
  // cause again around the callback.
  Cause cause = PresentCause();
};

struct Request {
  std::shared_ptr<const RequestPacket> packet;
  Answers answers;
  std::vector<Waiting> waiting;
  // Number of the connection that carried the request. OnFrame compares it with the present one.
  int connection = 0;
  double sentAt = 0;
  double lastAskedAt = 0; // later than `sentAt` if somebody joined, earlier if the request was repeated
};

bool IsCostly(const Request& lost) {
  return WorldMessages().costly.contains(lost.packet->protocol);
}

// Calls the callbacks whose owners still exist.
void End(const Request& request, const auto& tell) {
  for (const auto& [callbacks, cause] : request.waiting) {
    const CausedBy asker(cause);
    // Without an owner the callbacks run in any case; with one, only while it exists. Each call is
    // guarded separately, so that a failing callback doesn't keep the others from running.
    if (!callbacks.owner || *callbacks.owner) RunGuarded("the end of a request", [&] { tell(callbacks); });
  }
}

void Fail(const Request& request, AskFailure failure) {
  End(request, [failure](const AskCallbacks& callbacks) { callbacks.otherwise(failure); });
}

// A request without a listed answer is still sent. As no message matches it, it stays open until
// it is refused, given up or lost, and blocks AskOnce for its id until then.
Answers UsualAnswers(WorldMap_CM_Protocol request) {
  const auto& answers = WorldMessages().answers;
  if (const auto answer = answers.find(request); answer != answers.end()) return {answer->second};
  LogError("No answer to {} is listed: pass its id to AskOnce", NameOf(request));
  return {};
}

} // namespace

// Survives all changes of scene, so that a button can't stay locked.
class OpenRequests : public Component {
 public:
  static OpenRequests& Instance() { return LastingInstance<OpenRequests>("OpenRequests"); }
  static void Describe(Kind<OpenRequests>&) {}

  // Finds the oldest open request with this id, because new ones are appended. AskToShow can leave
  // several with the same id open.
  std::vector<Request>::iterator FindOut(WorldMap_CM_Protocol id) {
    return std::ranges::find(requests, id, [](const Request& out) { return out.packet->protocol; });
  }
  bool IsOut(WorldMap_CM_Protocol id) { return FindOut(id) != requests.end(); }

  bool SendOnce(const std::shared_ptr<RequestPacket>& packet, AskCallbacks callbacks, Answers answers) {
    return !IsOut(packet->protocol) && Send(packet, std::move(callbacks), std::move(answers));
  }

  // Lists the request only after SendPacket has accepted it. If this returns false, nothing is
  // open and no callback will run.
  bool Send(const std::shared_ptr<RequestPacket>& packet, AskCallbacks callbacks, Answers answers,
            double askedAt = Time().unscaledTime) {
    const auto connection = WorldMap_PacketManager::instance;
    // The private lobby has no connection. Tell the player, or the buttons of bag and missions would seem
    // dead.
    if (!connection && ActiveScene() == SceneName::LOBBY)
      CommonMethod::CreateEventOpenTooltip(Text("IDS_PrivateLobby_NoRequest"));
    if (!connection || !connection->SendPacket(*packet)) return false;
    if (answers.empty()) answers = UsualAnswers(packet->protocol);
    requests.push_back({packet,
                        std::move(answers),
                        {{std::move(callbacks)}},
                        GameServer().Connection(),
                        Time().unscaledTime,
                        askedAt});
    return true;
  }

  // Sends the request once more if it is lost. `firstAskedAt` is set for the repeated request, so that
  // `OpensTooLate` still knows when the player asked.
  void Load(Component& window, const std::shared_ptr<RequestPacket>& packet, const ShowAnswer& show,
            std::optional<double> firstAskedAt = {}) {
    // A request asked for at 100 s and repeated at 130 s gets `sentAt` 130 but `lastAskedAt` 100.
    const double askedAt = firstAskedAt.value_or(Time().unscaledTime);
    const auto repeat = [this, window = Ref<Component>(window), packet, show, askedAt] {
      if (window && window->Object().Shown()) Load(*window, packet, show, askedAt);
    };
    // Repeats a lost request, but not a refused one. The repeat passes on `askedAt`, which makes
    // `isRepeated` true, so a second loss isn't followed by a third attempt.
    const auto fail = [repeat, isRepeated = firstAskedAt.has_value()](AskFailure failure) {
      if (failure.isLost && !isRepeated) WhenReconnected(repeat);
    };
    Send(packet, {.owner = window, .answered = show.answered, .otherwise = fail}, show.answers, askedAt);
  }

  bool Join(WorldMap_CM_Protocol id, const AskCallbacks& callbacks) {
    const auto out = FindOut(id);
    if (out == requests.end()) return false;
    out->waiting.push_back({callbacks});
    // `sentAt` stays as it is, so joining doesn't extend the time after which the request counts
    // as lost.
    out->lastAskedAt = Time().unscaledTime;
    return true;
  }

  void GiveUp(WorldMap_CM_Protocol id) {
    const auto out = FindOut(id);
    if (out == requests.end()) return;
    // Take the request out before telling anyone: a callback may send the same id again, which
    // SendOnce rejects while this entry is listed.
    const Request lost = std::move(*out);
    requests.erase(out);
    Fail(lost, {.isLost = true});
  }

  void Handle(const ReceivePacket& message) {
    // Forget the previous message's request, or a message that nobody asked for would seem to
    // answer it.
    answered.reset();
    askedAt.reset();
    if (requests.empty()) return;
    const auto refused = RefusedRequest(message);
    // A refusal is matched by the id that it names, any other message by the expected answers. If
    // two open requests fit, the first message settles the older one and the next message the
    // other.
    const auto found = std::ranges::find_if(requests, [&](const Request& out) {
      return refused ? out.packet->protocol == refused->request
                     : std::ranges::count(out.answers, message.protocol) > 0;
    });
    if (found == requests.end()) return;
    askedAt = found->lastAskedAt;
    // This needs the packet, so it must come before the move below. Refusals aren't recorded, so
    // WasJustAnswered doesn't count them.
    if (!refused) answeredAt[found->packet->protocol] = Time().unscaledTime;
    answered = std::move(*found);
    refusal = refused;
    // From here on the id is free again, so the message's handler can already send the next
    // request.
    requests.erase(found);
  }

  void FinishHearing(const ReceivePacket& message) {
    // Emptied before the callbacks run, so AskedRequest returns null in them unless another
    // message is being handled. `askedAt` is kept until they have finished.
    const auto ended = std::exchange(answered, std::nullopt);
    if (!ended) return;
    if (refusal)
      Fail(*ended, {.error = refusal->error});
    else
      End(*ended, [&message](const AskCallbacks& callbacks) { callbacks.answered(message); });
    askedAt.reset();
  }

  void OnFrame() override {
    // If the server doesn't answer for this long, the request counts as lost.
    const double patience = WorldMap_PacketManager::maxKeepAliveTime;
    const auto mayBeAnswered = [patience](const Request& out) {
      return out.connection == GameServer().Connection() && !GameServer().isDisconnected &&
             Time().unscaledTime - out.sentAt <= patience;
    };
    // The stable order matters: `lost.back()` below has to be the lost request that was sent last.
    const auto gone = std::ranges::stable_partition(requests, mayBeAnswered);
    // Copy and erase before calling Fail, because callbacks may add to `requests` and so
    // invalidate these iterators.
    const std::vector<Request> lost(gone.begin(), gone.end());
    requests.erase(gone.begin(), gone.end());
    for (const Request& request : lost) Fail(request, {.isLost = true});
    if (std::ranges::any_of(lost, IsCostly))
      WhenReconnected([] { CommonMethod::CreateEventOpenTooltip(Text("IDS_Request_Unanswered")); });
    // The server may have carried out the request, so read the bag again. After a reconnect, the server sends
    // the bag anyway.
    const bool isConnected = GameServer().IsConnect() && !GameServer().isDisconnected;
    if (!lost.empty() && isConnected && lost.back().connection == GameServer().Connection())
      CommonMethod::ItemListReLoadToServer();
  }

  std::vector<Request> requests; // unanswered requests
  std::optional<Request> answered; // the request that the present message answers
  std::optional<double> askedAt; // when the answered request was last asked for; also set in its callbacks
  std::map<WorldMap_CM_Protocol, double> answeredAt; // when the server last carried out such a request
  std::optional<Refusal> refusal; // set if the present message refuses a request
};

COMPONENT(OpenRequests);

bool AskOnce(std::shared_ptr<RequestPacket> request, AskCallbacks callbacks,
             std::vector<WorldMap_SM_Protocol> answers) {
  return OpenRequests::Instance().SendOnce(request, std::move(callbacks), std::move(answers));
}

void AskToShow(Component& window, const std::shared_ptr<RequestPacket>& request, ShowAnswer show) {
  OpenRequests::Instance().Load(window, request, show);
}

bool JoinAsked(WorldMap_CM_Protocol request, const AskCallbacks& callbacks) {
  return OpenRequests::Instance().Join(request, callbacks);
}

void GiveUpAsking(WorldMap_CM_Protocol request) {
  OpenRequests::Instance().GiveUp(request);
}

bool IsAsked(WorldMap_CM_Protocol request) {
  return OpenRequests::Instance().IsOut(request);
}

// Returns false if no such request has been carried out. With `seconds` = 3 and an answer at 100
// s, the result is true at 102 s and false from 103 s on.
bool WasJustAnswered(WorldMap_CM_Protocol request, double seconds) {
  const auto& times = OpenRequests::Instance().answeredAt;
  const auto answer = times.find(request);
  return answer != times.end() && Time().unscaledTime - answer->second < seconds;
}

// Counts from the sending, not from the last time somebody joined. With 0 seconds, every open
// request counts.
bool IsAnythingAsked(double seconds) {
  return std::ranges::any_of(OpenRequests::Instance().requests, [seconds](const Request& out) {
    return Time().unscaledTime - out.sentAt >= seconds;
  });
}

// The pointer belongs to the request being answered, so don't keep it after the message has been
// handled.
const RequestPacket* AskedRequest() {
  const auto& answered = OpenRequests::Instance().answered;
  return answered ? answered->packet.get() : nullptr;
}

std::optional<double> AskedAt() {
  return OpenRequests::Instance().askedAt;
}

AskAnswer::AskAnswer(const ReceivePacket& message) : message(message) {
  OpenRequests::Instance().Handle(message);
}

// Runs the callbacks, so this object must live until the message's handler has returned, and the
// message must outlive this object.
AskAnswer::~AskAnswer() {
  OpenRequests::Instance().FinishHearing(message);
}
