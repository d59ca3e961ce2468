// The shortcut menu's buttons that lead to other game modes, and back to town.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/present_region.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "net/world_map_packet_manager.h"
#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/menu/enter_content.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_common.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_hero.h"
#include "world/private_lobby/lobby.h"
#include "world/travel/ask_for_ticket.h"
#include "world/travel/quest_guide.h"
#include "world/travel/region_level.h"

using enum WorldMap_CM_Protocol;

namespace {

// Asks a question with the buttons to accept and to cancel. The action is moved into the popup and
// runs later, so it must not refer to local variables of the caller.
void Confirm(std::string_view title, std::string_view question, std::function<void()> accept) {
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = std::string(title),
                                                  .text = std::string(question),
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .no = Text("IDS_System_Button_Cancel"),
                                                  .onYes = std::move(accept)});
}

void OfferWarp(std::string_view question, std::int32_t region) {
  // The region is captured by value, because the player answers after this function has returned.
  Confirm(Text("IDS_Chat_Location_Move"), question, [region] { WarpToRegion(region, DropQuestWalk); });
}

// The question names the place, the level of its monsters and the visits that are left today.
void OfferVisit(std::int32_t region, const Receive_FieldPlayInfo& info) {
  const TableManager& tables = *TableManager::instance;
  const auto* content = tables.GetRegionContent(region);
  const auto* limits = tables.tableDataWorldRegion.GetData(region);
  if (!limits) return;
  // The two codes may differ in signedness, and cmp_equal compares their values without a
  // conversion that could change them.
  const auto isHere = [region](const auto& played) { return std::cmp_equal(played.nRegionCode, region); };
  const auto played = std::ranges::find_if(info.listInfo, isHere);
  // A region that isn't in the server's list hasn't been visited, so used is 0. With a limit of 3
  // and a count of 1, the question says 2 of 3. At a count of 3 there is only a tooltip.
  const int most = limits->max_daily_entercnt, used = played == info.listInfo.end() ? 0 : played->nPlayCount;
  const bool isHall = !content; // only the boss guide leads to the Sealed King's Hall
  if (used >= most) return ShowTooltipText(isHall ? "IDS_Event_Hall_UseUp" : "IDS_ChRank_Boss_UseUp");
  const auto [lowest, highest] = MonsterLevelsIn(region);
  if (isHall) { // the gate on the hill has no limit, so the text only counts the guide's trips
    const std::string hall = WorldMap_Area::GetFieldAreaName(region, {100, 0, 100});
    return OfferWarp(Text("IDS_Event_Hall_Dungeon", hall, highest, most - used, most), region);
  }
  const std::string name = Text(content->localize_name);
  const bool isBattle = SingleDungeonType{content->type} == SingleDungeonType::SEVER_BATTLE;
  // In the Battle of Worlds, the weakest and the strongest monster are its two kings.
  OfferWarp(isBattle ? Text("IDS_Event_ServerBossRAID_Dungeon", name, lowest, highest, most - used, most)
                     : Text("IDS_Event_BossRAID_Dungeon", name, highest, most - used, most),
            region);
}

bool IsGuildRaid() {
  return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILD_RAID;
}

std::string AreaName() {
  const int region = PresentRegion();
  // In a guild raid the region's code is looked up in the table of raids. If it has no row there,
  // the name is empty.
  if (IsGuildRaid()) {
    const auto* raid = TableManager::instance->tableDataGuildRaid.GetData(region);
    return raid ? Text(raid->raidName) : "";
  }
  const auto field = WorldMap_FieldManager::instance;
  // Without a field manager the hero's position is unknown, and the origin of the region stands in
  // for it.
  return WorldMap_Area::GetFieldAreaName(region, field ? field->GetLocalPlayerPosition() : Vec3(0));
}

// The guides and the window of missions lead here too, also from places that the main menu can't leave.
void EnterUnlessBlocked(SingleDungeonType content) {
  // The buttons for story, colosseum and the other modes below share this guard and differ only in
  // the mode that they pass on.
  if (!BlockedByGameMode()) EnterContent(content);
}

// Returns true if the hero would come back for a scroll's job, because he has no other goal.
bool WouldReturnForJob() {
  const auto followed = QuestGuide::Followed();
  // Walking on autopilot or following a quest with QuestMMO counts as another goal. The scrolls
  // are then not looked at.
  const bool hasOtherGoal = UserInfo::instance().IsAutoPilot_GoTo() || (followed && followed->QuestMMO);
  if (hasOtherGoal || !QuestGuide::instance) return false;
  return std::ranges::any_of(QuestGuide::instance->TrackedQuests(), [](const QuestGuide::Quest& quest) {
    const auto* job = quest->QuestScroll;
    // Tracked quests without a scroll have no job, and a job's portal may be missing from the
    // table. Either way the quest doesn't count.
    const auto* place =
        job ? TableManager::instance->tableDataPortal.GetData(job->progress_npc_portalID) : nullptr;
    // The job calls the hero back if its portal departs from the region that he is about to leave.
    return place && place->departure_region == PresentRegion();
  });
}

void BelongToTownLobby() {
  if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::MMO;
}

} // namespace

void UI_Shortcut_MMO::OnClickTutorialMap() {
  if (!BlockedByPartyMove())
    Confirm(Text("IDS_Option_tutorial_1"), Text("IDS_Option_tutorial_start"), StartTutorial);
}

void UI_Shortcut_MMO::StartTutorial() {
  // The connection is looked up when the player has agreed, not when the question opens. If there
  // is none by then, nothing starts.
  if (const auto connection = Lobby::Connection())
    connection->ChangeSingleMode(SingleDungeonType::TUTORIAL, true);
}

void UI_Shortcut_MMO::OnClickStory() {
  EnterUnlessBlocked(SingleDungeonType::STORY);
}

void UI_Shortcut_MMO::OnClickColosseum() {
  EnterUnlessBlocked(SingleDungeonType::HEROCOMBAT);
}

void UI_Shortcut_MMO::OnClickProminenceHell() {
  EnterUnlessBlocked(SingleDungeonType::TRIALTOWER);
}

void UI_Shortcut_MMO::OnClickWayOfTraning() {
  EnterUnlessBlocked(SingleDungeonType::DAYDUNGEON);
}

void UI_Shortcut_MMO::OnClickSealedMemory() {
  EnterUnlessBlocked(SingleDungeonType::SEALSTONE);
}

void UI_Shortcut_MMO::OnClickPvp() {
  LogMgr::Log(LogEnum::Default, "Pvp!!!!");
  Open(Page::FreeBattle);
}

void UI_Shortcut_MMO::OnClickPvpNotice() {
  Open(Page::FreeBattle);
}

void UI_Shortcut_MMO::OnClickMine() {
  if (!WorldMap_PacketManager::instance) return;
  LogMgr::Log(LogEnum::Default, "Mine!!!!");
  // A quest whose goal lies in the mine keeps its walk, since the warp brings the hero closer to
  // it. The warps of OfferWarp pass DropQuestWalk without this test.
  WarpToRegion(mineRegion, [] {
    if (!IsGoalIn(mineRegion)) DropQuestWalk();
  });
}

// Asks the server how many visits the player has left, and then the player whether he goes.
void UI_Shortcut_MMO::OnClickBossEvent(int dungeonID) {
  // The ID serves as the region's code in OfferVisit. If the request isn't answered, no question
  // appears.
  AskOnce(Again<Request_FieldPlayInfo>(CM_PORTAL_FIELDPLAY_INFO),
          {.answered = [dungeonID](const Receive_FieldPlayInfo& info) { OfferVisit(dungeonID, info); },
           .otherwise = Nothing});
}

void UI_Shortcut_MMO::OnClickServerBattle(int dungeonID) {
  // Needs no code of its own, because OfferVisit recognises the battle by the type in the table
  // and chooses the text for it.
  OnClickBossEvent(dungeonID);
}

void UI_Shortcut_MMO::OnClickWorldMap() {
  Lobby::GoToTown();
}

void UI_Shortcut_MMO::OnClickSpecialMapLeave() {
  if (!WorldMap_PacketManager::instance) return;
  // The tests run when the player agrees and not at the click, because a fight or a new goal may
  // have begun while the question was open.
  AskToLeave([] {
    if (WouldReturnForJob()) {
      // Has to come before DropQuestWalk. Otherwise a hero who is kept here by a fight would lose
      // his walk without leaving.
      if (BlockedByFight()) return;
      DropQuestWalk();
    }
    SpecialMapLeave();
  });
}

// Names the present area in the question and runs the given action only if the player says yes.
void UI_Shortcut_MMO::AskToLeave(VoidVoidDelegate leave) {
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_System_Msg_ObserveExit"),
                                                  .text = Text("IDS_Dungeon_Exit", AreaName()),
                                                  .yes = Text("IDS_Party_Button_Label_Yes"),
                                                  .no = Text("IDS_Party_Button_Label_No"),
                                                  .onYes = std::move(leave)});
}

void UI_Shortcut_MMO::SpecialMapLeave() {
  // A raid has its own request for leaving. This branch returns before the test for a fight and
  // doesn't touch the quest's walk.
  if (IsGuildRaid()) {
    SendRequest(Request_Indun_Leave(FIELD_CM_INDUN_LEAVE));
    return BelongToTownLobby();
  }
  // Asked here too, because the callback above only asks when a job would call the hero back.
  if (BlockedByFight()) return;
  if (IsGoalIn(PresentRegion())) DropQuestWalk(); // otherwise he turns back for it
  SendRequest(Request_DungeonLeavePortalWarp(CM_MAP_DUNGEON_LEAVE_PORTALWARP));
  // The lobby's type changes as soon as the request is sent, without waiting for an answer.
  BelongToTownLobby();
}

void UI_Shortcut_MMO::ReturnTown() {
  // Sends the request at once, without a question or any of the tests that SpecialMapLeave makes.
  SendRequest(Request_Portal_ReturnToTown(FIELD_CM_PORTAL_RETURNTOTOWN));
}
