/*
 * Builds the lasting objects from code and prefabs, and a connection that is cut on purpose, for
 * benchmarks without a server.
 */
#include "managers.h"

#include <cstdlib>

#include "core/settings/game_option.h"
#include "engine/scene/assets.h"
#include "net/world_map_packet_manager.h"

void MakeManagers() {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  NewObject("GameOption").Add<GameOption>().SetEnabled(false);
  for (const char* name : {"TableManager", "EventSystem", "SupportManager", "UIRootCommon"})
    LoadTemplate(fmt::format("Prefabs/DontDestroy/{}", name))->Copy();
}

void ConnectToNobody() {
  auto& connection = NewObject("Connection").Add<WorldMap_PacketManager>();
  // The connection must outlive the LoadScene that callers run afterwards.
  connection.Object().SurviveSceneChanges();
  connection.Disconnect();
  connection.PacketProcessLock(true);
}
