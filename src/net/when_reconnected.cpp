#include "net/when_reconnected.h"

#include <algorithm>
#include <array>

#include "core/global_util.h"
#include "core/helpers/lasting_routine.h"
#include "core/helpers/scene_name.h"
#include "net/answer_watch.h"
#include "net/game_server.h"
#include "net/world_map_packet_manager.h"

namespace {

bool IsAtTitle() {
  return ActiveScene() == SceneName::LOGIN;
}

// Returns true between two scenes or servers. A change of scene would close a message to the player, and a
// new server answers nothing before the check-in.
bool IsOnTheWay() {
  constexpr std::array between{SceneName::LOADING, SceneName::LOADING_2, SceneName::CHARACTER_SELECT};
  const auto connection = WorldMap_PacketManager::instance;
  return !connection || connection->sendCheckout || AnswerWatch::Instance().IsOnTheWay() ||
         std::ranges::count(between, ActiveScene()) > 0;
}

bool IsBack() {
  return GameServer().IsConnect() && !GameServer().isDisconnected && !IsOnTheWay() &&
         GlobalUtil::IsCreateLocalPlayer();
}

Routine WaitAndDo(std::function<void()> then) {
  co_await Until([] { return IsAtTitle() || IsBack(); });
  if (!IsAtTitle()) then();
}

} // namespace

void WhenReconnected(std::function<void()> then) {
  if (!IsAtTitle() && IsBack()) return then();
  StartLastingRoutine(WaitAndDo(std::move(then)));
}
