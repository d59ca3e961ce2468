#include "features/party/party_requests.h"

#include "core/global_util.h"
#include "net/send_request.h"
#include "world/town/world_map_lobby.h"
#include "world/travel/scene_kinds.h"

void SendByScene(RequestPacket&& request, WorldMap_CM_Protocol inField) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene == E_SceneType::FIELD) {
    request.protocol = inField;
  } else if (!IsTown(scene)) {
    return;
  }
  SendRequest(request);
}

void SendByOwner(RequestPacket&& request, WorldMap_CM_Protocol inField) {
  if (!WorldMapLobby::instance) request.protocol = inField;
  SendRequest(request);
}
