/*
 * Sends the party's requests under the id that fits the present scene, and keeps the local search
 * flags in step with what the server is told. The search functions change the hero's `Party` first
 * and then go through `SendByScene`, which swaps the id or drops the request. `SettleSearch` reads
 * the same record to decide whether a search still makes sense.
 */
#include "features/party/party_requests.h"

#include "core/global_util.h"
#include "net/send_request.h"
#include "player/account/auto_party.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "world/town/world_map_lobby.h"

using enum WorldMap_CM_Protocol;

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

void BeginSearching(const std::array<std::uint32_t, 3>& classes) {
  if (!IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType())) return;
  ThisHero().Of<Party>().SetSearching(true);
  Request_Party_Match request(LOBBY_CM_REQUEST_PARTY_MATCH);
  request.classType1 = classes[0];
  request.classType2 = classes[1];
  request.classType3 = classes[2];
  SendByScene(std::move(request), FIELD_CM_REQUEST_PARTY_MATCH);
}

void StopSearching() {
  Party& party = ThisHero().Of<Party>();
  // A repeated call, for example from `SettleSearch`, stops here and sends no second halt.
  if (!party.IsSearching()) return;
  party.SetSearching(false);
  ThisAccount().Of<AutoParty>().isSearching = false;
  SendByScene(Request_Party_Halt(LOBBY_CM_PARTY_HALT), FIELD_CM_PARTY_HALT);
}

void SettleSearch() {
  const Party& party = ThisHero().Of<Party>();
  // A player without partners has a count of 0 and goes on searching, though he leads nobody.
  if (party.IsFull() || (party.Count() > 0 && !party.IsHost())) StopSearching();
}
