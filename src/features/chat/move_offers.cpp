/*
 * Turns announcements in the chat into offers to take the player to the event. Both entry points
 * ask `MayOffer` first and then make at most one offer. `ShowMovePopup` chooses it by the number
 * of a text, while `OpenPopupRandomBossWarp` starts from a chat line and tries the way on foot
 * before a teleport that costs a ticket. Questions carry the journey as a callback, and for a boss
 * that callback is `GoToBoss`, which sends the request to the server.
 */
#include "features/chat/move_offers.h"

#include "core/global_util.h"
#include "core/helpers/scene_name.h"
#include "engine/scene/scene.h"
#include "features/chat/ui_panel_random_boss_show.h"
#include "net/ask_once.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/social/chat_records.h"
#include "player/social/guild_data.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/raid_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "ui/popups/stage_popups.h"
#include "world/hero/world_hero.h"
#include "world/travel/ask_for_ticket.h"
#include "world/windows/ui_world_map.h"

namespace {

constexpr std::int32_t warMessage = 6;
constexpr int secondsToDecide = 5;

// Returns false in a stage, in a tutorial, in the private lobby, from where no way leads, and while a window
// is open whose question the offer could replace. Panels that only cover a part of the scene, such as the
// quick messages, don't count.
bool MayOffer() {
  return ActiveScene() != SceneName::LOBBY && PlayedStage::type == E_StageEventType::NONE &&
         (!IsPopupOpen() || !IsPageOpen()) && !IsLessonRunning();
}

void Offer(std::string_view question, VoidVoidDelegate go) {
  OfferPlayer(Text(question), std::move(go));
}

void GoToGuildLobby() {
  if (UI_MainCategory::instance) UI_MainCategory::instance->OnGuildLobby();
}

void GoToBoss(std::int32_t region) {
  using enum WorldMap_CM_Protocol;
  const bool isInField = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD;
  // The field has its own message number for this request. Every other scene uses the lobby's.
  Request_RandomBoss_Move request(isInField ? FIELD_CM_RANDOMBOSS_MOVE : LOBBY_CM_MAP_RANDOMBOSS_MOVE);
  request.nRandomBossIndex = static_cast<std::uint32_t>(region);
  // This runs when the player has answered, not when the question opens, so it also catches a
  // fight that began in between.
  if (BlockedByFight()) return;
  AskOnce(request, {.answered = DropQuestWalk, .otherwise = Nothing},
          {WorldMap_SM_Protocol::LOBBY_SM_REGION_WARP, WorldMap_SM_Protocol::FIELD_SM_REGION_WARP});
}

} // namespace

void ShowMovePopup(std::int32_t message) {
  if (!MayOffer() || !TableManager::instance) return;
  // A player who doesn't lead a guild gets no offer here, but the number still goes through the
  // tests below.
  if (message == FindSystemVariable(VariableId::siegeNotice) && GuildData::IsGuildLeader())
    return Offer("IDS_gotoMsg_GuildWar", UI_WorldMap::SendCastleAuction);
  // A number with a row in this table is settled here. If the level doesn't fit, the function ends
  // without an offer and never reaches the test for the guild lobby.
  if (const auto* move = TableManager::instance->tableDataMMOBossRaidClientMove.GetData(message)) {
    const int level = UserInfo::instance().GetLevel();
    // Both limits belong to the range: with 30 and 40, levels 30 and 40 get the offer, 29 and 41
    // don't.
    if (level >= move->needNotiLevelStart && level <= move->needNotiLevelEnd)
      OfferWayTo(Text("IDS_Random_Boss_6"), move->baseMapObjectId, {}, secondsToDecide);
    return;
  }
  if (message == warMessage && GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::GUILDLOBBY)
    Offer("IDS_MMO_Msg_ToGuildLobby", GoToGuildLobby);
}

void OpenPopupRandomBossWarp(const ChatMessage& line) {
  if (!MayOffer() || !line.isShowBoss) return;
  const auto* region = TableManager::instance->tableDataRandomBossRegion.GetData(line.m_randomBossRegionId);
  // A region without a row has no minimum level, so the offer goes on.
  if (region && UserInfo::instance().GetLevel() < region->noti_needlevel) return;
  if (UI_Panel_RandomBossShow::WalkTo(line.m_randomBossRegionId))
    return CommonMethod::CreateEventCloseRandomBossShow(); // the banner leads to the same boss
  // Reached only if `WalkTo` has returned false. The callback holds a copy of the region's id,
  // because `line` is a reference and may be gone when the player answers.
  AskForTicket({.text = UI_Panel_RandomBossShow::WarpQuestion(line.m_randomBossRegionId),
                .yes = Text("IDS_Random_Boss_7"),
                .onYes = [region = line.m_randomBossRegionId] { GoToBoss(region); },
                .cost = 1,
                .costId = teleportTicket,
                .seconds = secondsToDecide});
}
