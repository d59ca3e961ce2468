#include "net/once_back.h"

#include "core/global_util.h"
#include "core/helpers/lasting_routine.h"
#include "core/helpers/scene_name.h"
#include "net/client_network.h"

namespace {

Routine WaitAndDo(std::function<void()> then) {
  const auto isAtTitle = [] { return ActiveScene() == SceneName::LOGIN; };
  const WorldMapConnector& server = GameServer();
  co_await Until([&] {
    return isAtTitle() || (server.IsConnect() && !server.isReconnect && GlobalUtil::IsCreateLocalPlayer());
  });
  if (!isAtTitle()) then();
}

} // namespace

void OnceBack(std::function<void()> then) {
  StartLastingRoutine(WaitAndDo(std::move(then)));
}
