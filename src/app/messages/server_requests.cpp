/*
 * Asks for the item list again, leaves the world server, and tells the player about failed web
 * requests. Whether the hero is in a town or in a field is decided by which manager exists, and
 * that selects the protocol ID of the request. Leaving runs in a fixed order: check out, clear the
 * shared connection, remove it, then close the network link. A web failure instead ends in a popup
 * that leads to the login.
 */
#include "net/server_requests.h"

#include "core/events/loading.h"
#include "core/helpers/log_mgr.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "net/web/cmd_result.h"
#include "net/world_map_packet_manager.h"
#include "protocol/account/session.h"
#include "protocol/account/sign_in.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_common.h"
#include "world/field/world_map_field_manager.h"
#include "world/town/world_map_lobby.h"

using enum WorldMap_CM_Protocol;

namespace {

const DefineHook itemList(CommonMethod::ItemListReLoadToServer, [] {
  if (WorldMapLobby::instance) return SendRequest(Request_HERO_INVENINFO(LOBBY_CM_HERO_INVENINFO));
  if (WorldMap_FieldManager::instance) SendRequest(Request_HERO_INVENINFO(FIELD_CM_HERO_INVENINFO));
});

} // namespace

void CommonMethod::Disconnect_WorldMap() {
  if (!UI_Common::instance || UI_Common::instance->curLobbyType != UI_LOBBY_TYPE::MMO) return;
  const auto connection = WorldMap_PacketManager::instance;
  if (!connection) return;
  const bool town = static_cast<bool>(WorldMapLobby::instance);
  SendRequest(Request_AccountCheckOut(town ? LOBBY_CM_ACCOUNT_CHECKOUT : FIELD_CM_ACCOUNT_CHECKOUT));
  // The check-out above must go out while the connection is still in place. The local pointer is
  // needed for Remove, since the shared one is empty from here on.
  WorldMap_PacketManager::instance = {};
  connection->Remove();
  ClientNetwork::Instance().WorldMap_Disconnect();
}

// Only a timeout and a failed connection have a text. Any other result leaves it empty and opens
// no popup.
void CommonMethod::WebRevonnect(Ref_CmdResult result) {
  std::string text;
  if (result == Ref_CmdResult::SERVER_TIMEOUT) text = Text("IDS_System_NotConnect02");
  if (result == Ref_CmdResult::CONNECT_ERROR) text = Text("IDS_System_NotConnect01");
  if (!text.empty())
    CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                      .text = text,
                                      .outcome = GoToLogin,
                                      .hasCloseButton = false,
                                      .name = "web server"}); // several requests may fail at once
}
