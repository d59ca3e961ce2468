#include "stage/run/start_request.h"

#include "engine/scene/object.h"
#include "net/ask_once.h"
#include "protocol/wire/protocol_ids.h"

namespace {

Ref<SceneObject> awaited; // exists while a start is pending; destroyed with its scene

void Forget() {
  if (const auto start = std::exchange(awaited, {})) start->Destroy();
}

} // namespace

bool StartIsAwaited() {
  if (IsAsked(WorldMap_CM_Protocol::CM_DUNGEON_LEAVE)) return true; // the player is on his way out
  return static_cast<bool>(awaited);
}

void RequestStart(std::shared_ptr<RequestPacket> request) {
  awaited = NewObject("AwaitedStart");
  if (!AskOnce(std::move(request), {.answered = Nothing, .otherwise = Forget})) Forget();
}
