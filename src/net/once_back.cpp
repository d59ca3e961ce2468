/*
 * Runs a function at once if the player is back in the world, or else polls until he is back or at
 * the title.
 */
#include "net/once_back.h"

#include "core/global_util.h"
#include "core/helpers/lasting_routine.h"
#include "core/helpers/scene_name.h"
#include "net/client_network.h"

namespace {

bool IsAtTitle() {
  return ActiveScene() == SceneName::LOGIN;
}

bool IsBack() {
  const WorldMapConnector& server = GameServer();
  return server.IsConnect() && !server.isDisconnected && !server.isReconnect &&
         GlobalUtil::IsCreateLocalPlayer();
}

Routine WaitAndDo(std::function<void()> then) {
  co_await Until([] { return IsAtTitle() || IsBack(); });
  // The wait also ends at the title, where the function is dropped without a call.
  if (!IsAtTitle()) then();
}

} // namespace

void OnceBack(std::function<void()> then) {
  if (!IsAtTitle() && IsBack()) return then();
  StartLastingRoutine(WaitAndDo(std::move(then)));
}
