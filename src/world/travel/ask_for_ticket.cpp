/*
 * Warps the hero and keeps his automatic walk and his quest in step with that. A warp to a map
 * point passes the scene check, then sends its request, and once the server agrees
 * PrepareGuideForWarp either marks the quest to go on after arrival or drops it through
 * DropQuestWalk. The ticket questions send nothing themselves: the caller's callback does the
 * warp. MapPointOfWalk and IsGoalIn tell where the hero is heading, from the walk stored in
 * UserInfo or the followed quest.
 */
#include "world/travel/ask_for_ticket.h"

#include <algorithm>

#include "core/global_util.h"
#include "player/account/path_go_to.h"
#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "protocol/field/travel.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/top_bar.h"
#include "world/hunting/auto_under_way.h"
#include "world/travel/quest_guide.h"

void OfferTickets() {
  constexpr int tickets = 14; // a category of the shop
  OfferPlayer(Text("IDS_Teleportticket_01"), [] { OpenShopAt(tickets, teleportTicket); });
}

// Overwrites the title and the kind of cost that the caller has set. Everything else in the
// question stays the caller's.
void AskForTicket(CommonMethod::PriceQuestion question) {
  question.title = Text("IDS_System_Chat_Notice_001");
  question.costType = CostType::MATERIALITEM;
  CommonMethod::CreateEventOpenPopupTwoButtonCost(std::move(question));
}

void AskForTicket(std::int32_t ticketID, std::int32_t fee, VoidVoidDelegate warp, int secondsShown,
                  std::string_view name) {
  AskForTicket({.text = Text("IDS_Quest_DirectMove"),
                .yes = Text("IDS_QuestInfo_Title_DirectMove"),
                .onYes = std::move(warp),
                .cost = fee,
                .costId = ticketID,
                .seconds = secondsShown,
                .name = std::string(name)});
}

void WarpToMapPoint(std::int32_t point, VoidVoidDelegate leave) {
  if (RefusedOffline("IDS_PrivateLobby_NoRequest")) return;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (!AllowsWarps(scene)) return ShowTooltipText("IDS_Item_NotHere");
  using enum WorldMap_CM_Protocol;
  Request_DirectMove request(scene == E_SceneType::FIELD ? FIELD_CM_ACTION_DIRECTMOVE
                                                         : LOBBY_CM_MAP_DIRECTMOVE);
  request.baseMapObjIndex = static_cast<std::uint32_t>(point);
  // The answer comes after this function has returned, so the callback holds copies. The guide is
  // settled before `leave` runs.
  AskForWarp(request, [point, leave = std::move(leave)] {
    PrepareGuideForWarp(point);
    if (leave) leave();
  });
}

std::int32_t MapPointOfWalk() {
  if (!UserInfo::instance().IsAutoPilot_GoTo()) return 0;
  const PathGoTo& goal = UserInfo::instance().GetPathGoTo();
  const TableManager& tables = *TableManager::instance;
  // A walk stores a scene name and a position but no point, so this searches for the point whose
  // map and portal match both. Points with a missing row are passed over, and the first match
  // wins.
  for (const TableDataBaseMapObject* point : tables.tableDataBaseMapObject.GetAllList()) {
    const auto* map = tables.tableDataBaseMap.GetData(point->reference_id);
    const auto* portal = tables.tableDataPortal.GetData(point->world_potal_id);
    if (map && portal && map->scene_name == goal.destSceneName && portal->endPos == goal.position)
      return point->two_key;
  }
  return 0;
}

void WarpToRegion(std::int32_t region, VoidVoidDelegate leave) {
  if (RefusedOffline("IDS_PrivateLobby_NoRequest")) return;
  // Unlike WarpToMapPoint, this checks no scene and leaves the guide alone. A caller who wants the
  // walk dropped must do so in `leave`.
  Request_DungeonPortalWarp request(WorldMap_CM_Protocol::CM_MAP_DUNGEON_PORTALWARP);
  request.nRegionCode = static_cast<std::uint32_t>(region);
  AskForWarp(request, std::move(leave));
}

void PrepareGuideForWarp(std::int32_t point) {
  const auto guide = QuestGuide::instance;
  if (!guide) return;
  const UserInfo& player = UserInfo::instance();
  const std::int32_t current = player.GetCurrentQuestID();
  const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(current);
  const auto followed = QuestGuide::Followed();
  // A completed quest sends the hero to its NPC, so its hunting ground no longer counts as his
  // goal, unless he hunts on.
  const bool goesToNpc = followed && followed->Complete && !player.HuntsOn();
  const bool isHunt =
      quest && quest->WorldMapTargetID == point && !goesToNpc && AutoUnderWay().whom != AutoFor::Player;
  // Example: the quest hunts at point 40 and ends at point 12. A warp to 12 keeps the quest, and
  // so does one to 40 while the hunt is open and AUTO isn't the player's. A warp to 7 drops it.
  if (isHunt || (quest && quest->WorldMapCompleteID == point))
    return guide->SetQuestWarpAfter_AutoStart(true, current, player.HuntsOn() && isHunt);
  DropQuestWalk();
}

void DropQuestWalk() {
  const auto guide = QuestGuide::instance;
  if (!guide) return;
  const HeroAuto before = AutoUnderWay(); // ask first, because the next lines forget it
  CommonMethod::ResetNavController();
  guide->NoteSentElsewhere();
  guide->UnmarkFollowed();
  if (before.whom == AutoFor::Nobody) return;
  // This goal names no scene and no position. It just carries the AUTO that was under way through
  // the warp.
  const PathGoTo whereTheWarpEnds{.onArrival = before};
  UserInfo::instance().SetAutoPilot_GoTo(&whereTheWarpEnds, -1);
}

bool IsGoalIn(std::int32_t region) {
  const UserInfo& player = UserInfo::instance();
  // A walk to a place takes precedence over the quest. If he walks to region 3 while his quest
  // leads to region 5, the answer for 5 is false.
  if (player.IsAutoPilot_GoTo())
    return GlobalUtil::GetApplicationLoaded_Region(player.GetPathGoTo().destSceneName) == region;
  const auto quest = QuestGuide::Followed();
  if (!quest || !quest->QuestMMO) return false;
  const TableDataQuestMMO& row = *quest->QuestMMO;
  const auto* place = TableManager::instance->tableDataPortal.GetData(
      quest->Complete ? row.complete_npc_portalID : row.progress_npc_portalID);
  // Compares the region from which the portal departs, not the one to which it leads. A missing
  // row gives false.
  return place && place->departure_region == region;
}
