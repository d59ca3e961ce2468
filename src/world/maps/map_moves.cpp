// Walks and warps to the objects on maps, and warps into castles.
#include "engine/widgets/label.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/field/travel.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/world_map_window.h"
#include "world/travel/ask_for_ticket.h"
#include "world/travel/quest_guide.h"

namespace CM = CommonMethod;
using enum WorldMap_CM_Protocol;

namespace {

// Carries out the journeys that the player picks on the world map. WorldMapItemMoveButtonClick
// stores the chosen object's key in MoveId and opens the popup; BaseMove then walks there, and
// WarpMove warps for tickets, both reading MoveId again. DirectWarp asks about the ticket first
// and ends in WarpMove. Castles take another path: CastleMoveButtonClick requests the castle's
// data, and SendPacket_GoCastle asks for the warp itself.
const TableDataBaseMapObject* MapObject(std::int32_t index) {
  return TableManager::instance->tableDataBaseMapObject.GetDataTwoKey(index);
}

// Closes all windows. Don't use the back key's action for this: if no window is open, it asks whether to
// leave the game.
void CloseForTravel(WorldMapWindow& window) {
  window.OnClickPanelInfoClose();
  CloseUIAll();
}

} // namespace

void WorldMapWindow::WorldMapItemMoveButtonClick(std::int32_t id) {
  const baseMapNpcData object = ListedObject(id);
  if (!object) return ShowTooltipText("IDS_Map_ChooseFromList");
  // The list works with node indices, but the moves look objects up by two_key, so the key is
  // stored here.
  MoveId = object->two_key;
  worldMapPopupObject.WarpCost->SetText(std::to_string(object->material_type_count));
  worldMapPopupObject.Popup->SetActive(true);
  moveEntry.Open(UI_POPUP_STATE::WORLDMAP_MOVE, {this, &WorldMapWindow::SubPopupCloseEvent});
}

void WorldMapWindow::SubPopupCloseEvent() {
  SetShown(worldMapPopupObject.Popup, false);
}

void WorldMapWindow::BaseMove() {
  const auto* object = MapObject(MoveId);
  const auto* portal =
      object ? TableManager::instance->tableDataPortal.GetData(object->world_potal_id) : nullptr;
  const auto guide = QuestGuide::instance;
  // The windows close only if the guide accepts the path. Otherwise the map stays open for another
  // choice.
  if (portal && guide && guide->Call_PathFind({portal->endPos, worldmapTableInfo.baseMap->scene_name}))
    CloseForTravel(*this);
}

void WorldMapWindow::WarpMove() {
  const auto* object = MapObject(MoveId);
  if (!object) return;
  // Having exactly the required number is enough: with a price of 2, 2 tickets pass and 1 is
  // refused.
  if (GameItem::instance->GetItemAmount_UniqueID(teleportTicket) < object->material_type_count)
    return ShowTooltipText("IDS_System_TeleportFail");
  // The window may be gone by the time the warp is answered, so the reference is checked.
  WarpToMapPoint(MoveId, [window = Ref(*this)] {
    if (window) CloseForTravel(*window);
  });
}

void WorldMapWindow::DirectWarp() {
  const auto* object = MapObject(MoveId);
  if (!object) return;
  // Keeps the key by value, because MoveId can change while the question is open.
  const auto warp = [window = Ref(*this), to = MoveId] {
    window->MoveId = to; // the player may have touched another place meanwhile
    window->WarpMove();
  };
  AskForTicket(object->material_type, object->material_type_count, warp, 0, walkQuestion);
}

void WorldMapWindow::CastleMoveButtonClick(int id) {
  // Here MoveId is a position in worldmapInfo, not an object's key: id 3 leads to entry 2.
  MoveId = id - 1;
  Request_CastleInfo request;
  request.regionCode = worldmapInfo.at(MoveId).regionCode;
  SendRequest(request);
}

void WorldMapWindow::SendPacket_GoCastle(std::int32_t castle) {
  using enum WorldMap_SM_Protocol;
  Request_DungeonPortalWarp request(CM_MAP_DUNGEON_PORTALWARP);
  request.nRegionCode = static_cast<std::uint32_t>(castle);
  const auto showRefusal = [castle](AskFailure failure) {
    if (!failure.isLost) FailCastleMove(castle);
  };
  // A quest walk goes on after the warp only if its goal is in this castle.
  const auto leave = [castle] {
    if (!IsGoalIn(castle)) DropQuestWalk();
  };
  AskOnce(request, {.answered = leave, .otherwise = showRefusal},
          {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP, FIELD_SM_ZONE_WARP});
}

// Without a scene row for the castle, the text is shown with an empty name.
void WorldMapWindow::FailCastleMove(std::int32_t castle) {
  const auto* scene = TableManager::instance->GetRegionScene(castle);
  CM::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_Map_CastleTitle"),
       .text = Text("IDS_Map_CastleDesc", scene ? Text(scene->localizeName) : "")});
}
