/*
 * Sends the chosen world to the server behind a loading display and records the choice in
 * NetworkManager, whether or not an SDK handler exists to take the role's server.
 */
#include "core/events/loading.h"
#include "core/helpers/log_mgr.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "net/server_requests.h"
#include "protocol/account/sign_in.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;

void CommonMethod::SendServerSelect(int worldIndex, const std::string& worldName) {
  LogMgr::Log(LogEnum::Default, "USE_GUEST CN SendServerSelect : {} {}", worldIndex, worldName);
  CreateEventOpenLoading();
  Request_World_select request(CM_WORLD_SELECT);
  // The cast keeps the low 16 bits, so ids must lie between 0 and 65535.
  request.nWorldID = static_cast<std::uint16_t>(worldIndex);
  SendRequest(request);
  NetworkManager& network = NetworkManager::instance();
  network.serverID = std::to_string(worldIndex);
  if (QuickSDKEventHandler::instance) {
    QuickSDKEventHandler::instance->SetGameRoleInfo(network.serverID, worldName);
  }
  network.selectServerName = worldName;
}
