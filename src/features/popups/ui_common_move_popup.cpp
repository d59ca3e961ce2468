/*
 * Opens a popup for one map point and carries out the player's choice to walk or to warp.
 * OfferWayTo reaches Open through a hook; Open creates the window, and Init looks up the point and
 * the price that both buttons use later. A choice that can't be carried out mostly leaves the
 * popup open, so that the player can take the other one. The static instance allows one popup at a
 * time and is cleared by CloseEvent.
 */
#include "features/popups/ui_common_move_popup.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/widgets/label.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/account/path_go_to.h"
#include "player/items/game_item.h"
#include "tables/known_ids.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "ui/popups/ui_common.h"
#include "world/maps/world_map_window.h"
#include "world/travel/ask_for_ticket.h"
#include "world/travel/quest_guide.h"

COMPONENT(UI_CommonMovePopup);

using enum E_SceneType;

namespace {

// Warps into the dungeon behind the portal, because nobody can walk there.
void EnterDungeonOf(const TableDataPortal& portal) {
  const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(portal.sceneNum);
  // Scenes without a sub-type are left to the path that BaseMove has already started.
  if (scene && scene->subSceneType > 0) WarpToRegion(scene->regionCode);
}

// The hook passes tickets before seconds, while Open takes them the other way round.
const DefineHook offer(OfferWayTo,
                       [](std::string_view question, std::int32_t point, std::optional<int> tickets,
                          int seconds) { UI_CommonMovePopup::Open(question, point, seconds, tickets); });

} // namespace

void UI_CommonMovePopup::Describe(Kind<UI_CommonMovePopup>& kind) {
  kind.Widget("Frame/InfoLabel", &UI_CommonMovePopup::infoLabel);
  kind.Widget("Frame/TimeLeft", &UI_CommonMovePopup::timeLeft);
  kind.Widget("Frame/Warp/LabelCost", &UI_CommonMovePopup::ticketCountLabel);
  kind.Operation("BaseMove", &UI_CommonMovePopup::BaseMove);
  kind.Operation("WarpMove", &UI_CommonMovePopup::WarpMove);
  kind.Operation("CloseButtonClick", &UI_CommonMovePopup::CloseButtonClick);
}

void UI_CommonMovePopup::Open(std::string_view value, int baseMapObjID, int elapsedTimeToClose,
                              std::optional<int> tickets) {
  if (instance) return;
  const auto window = CreateWindow("Prefabs/OutGame/OutGame_Common/UI_CommonMovePopup");
  if (!window) return;
  // Must be set before Init, which calls CloseEvent for an unknown point. Set afterwards, it would
  // refer to a destroyed popup and block the next Open.
  instance = window->Get<UI_CommonMovePopup>();
  instance->Init(value, baseMapObjID, elapsedTimeToClose, tickets);
}

void UI_CommonMovePopup::Init(std::string_view value, int baseMapObjID, int elapsedTimeToClose,
                              std::optional<int> tickets) {
  currMovePoint = TableManager::instance->tableDataBaseMapObject.GetDataTwoKey(baseMapObjID);
  if (!currMovePoint) {
    LogMgr::LogWarning(LogEnum::Default, "baseMapObjectTable Id error = {}", baseMapObjID);
    return CloseEvent();
  }
  infoLabel->SetText(value);
  // Zero tickets is a real price and makes the warp free. Only a missing value falls back to the
  // table: with a material_type_count of 3, no value gives 3, but 0 stays 0.
  price = tickets.value_or(currMovePoint->material_type_count);
  ticketCountLabel->SetText(std::to_string(price));
  CloseAfter(elapsedTimeToClose);
  Stack(UI_POPUP_STATE::WARP_MOVE_POPUP, {this, &UI_CommonMovePopup::CloseEvent});
}

void UI_CommonMovePopup::CloseEvent() {
  instance = {};
  Object().Destroy();
}

void UI_CommonMovePopup::BaseMove() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  const bool isGuildScene = scene == GUILD_RAID || scene == GUILDLOBBY;
  // From a guild scene or a special map this button just leaves the map. It doesn't set a path to
  // the chosen point.
  if (isGuildScene || GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::NONE) {
    return LeaveSpecialMap(isGuildScene);
  }
  const auto* map = TableManager::instance->tableDataBaseMap.GetData(currMovePoint->reference_id);
  const auto* portal = TableManager::instance->tableDataPortal.GetData(currMovePoint->world_potal_id);
  if (!map || !portal || !QuestGuide::instance) return;
  PathGoTo goal;
  goal.position = portal->endPos;
  goal.destSceneName = map->scene_name;
  // Without a path nothing else may happen: no warp into a dungeon, no move on the map, and the
  // popup stays open.
  if (!QuestGuide::instance->Call_PathFind(goal)) return;
  EnterDungeonOf(*portal);
  WorldMapWindow::instance->MoveButtonClick(currMovePoint->two_key);
  CloseUIAll();
}

void UI_CommonMovePopup::LeaveSpecialMap(bool isGuildScene) {
  CloseOwn(byCloseEvent);
  // The lobby type is set before leaving, while the guild scene is still the current one.
  if (isGuildScene && UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::MMO;
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnClickSpecialMapLeave();
}

void UI_CommonMovePopup::WarpMove() {
  // Owning exactly the price is enough: at a price of 3, two tickets are refused and three pass.
  // This compares the amounts and takes no tickets away.
  if (GameItem::instance->GetItemAmount_UniqueID(teleportTicket) < price) {
    return ShowTooltipText("IDS_System_TeleportFail");
  }
  // Checked after the tickets, so a player who lacks both reads about the tickets first.
  if (!AllowsWarps(GlobalUtil::GetApplicationLoaded_SceneType())) return ShowTooltipText("IDS_Item_NotHere");
  WarpToMapPoint(currMovePoint->two_key);
  CloseUIAll();
}
