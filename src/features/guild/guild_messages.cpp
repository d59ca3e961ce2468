// Handlers of the server's messages about the player's guild.
#include "features/guild/guild_messages.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/notices.h"
#include "core/global_util.h"
#include "engine/drawing/text_layout.h"
#include "features/guild/ui_guild_manager.h"
#include "features/guild/ui_panel_guild_attendance.h"
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "features/raid/ui_guild_raid_list.h"
#include "features/settings/ui_popup_name_change.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/new_day.h"
#include "player/records/guild_records.h"
#include "player/seen_numbers.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "player/social/guild_raids.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/guild/hostile_guilds.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/popups/social_popups.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// Stores an answer if GuildData has a SetData for its type. For other types it does nothing, and
// Keep still goes on to `show` and the notification. The overloads below win for their own types.
void Store(const auto& answer) {
  if constexpr (requires { GuildData::SetData(answer); }) GuildData::SetData(answer);
}

// Leaving has no data to store, so the whole of GuildData is reset. Keep runs this before
// ChangeMembership, which then works on the reset data.
void Store(const Receive_Guild_Member_Unregist&) {
  GuildData::Reset();
}

void Store(const Receive_Guild_Member_Approval_Myinfo_Delete& answer) {
  // If the answer names a guild, that guild has just admitted the player.
  const auto* asked = Asked<Request_Guild_Member_Approval_Myinfo_Delete>();
  // With index 0 the answer does not say which application was withdrawn, so the guild is taken
  // from the request that was sent. Without such a request the list of waiting guilds stays as it
  // is.
  if (asked && answer.m_nGuildIdx == 0)
    GuildData::DeleteWaitingGuild(static_cast<std::int64_t>(asked->m_nGuildIdx));
}

// Registers a handler for the common case. The order matters: the answer is stored first, so that
// `show` reads the new data, and the windows are notified last, when both are done. `show` may be
// null if storing is enough.
template <class Answer>
void Keep(PacketHandlers& handlers, WorldMap_SM_Protocol id, void (*show)() = nullptr) {
  handlers.On<Answer>({id}, [show](const Answer& answer) {
    Store(answer);
    if (show) show();
    NotifyChanged(Change::Guild);
  });
}

// For messages after which the player belongs to another guild or to none. The purse and the
// attendance both depend on the guild, so neither may be left from the former one.
void ChangeMembership() {
  KeepGuildPurse();
  AskForGuildAttendance();
}

// Requests the guild's data again, and informs the player if he is the new leader.
void ChangeLeader() {
  // Keep has already stored the answer, so this tests who leads now and not who led before.
  if (GuildData::IsGuildLeader()) PostSystemNotice(Text("IDS_Guild_YouLead"));
  SendRequest(Request_Guild_Info(WorldMap_CM_Protocol::CM_GUILD_INFO));
}

// Informs the player if the leader has changed his rank. The leader gets the same message as an answer.
void ShowNewRank() {
  if (GuildData::IsGuildLeader()) return;
  // The leader has returned above, so authority can only mean a guardian here. The rank is read
  // after storing, so it is the new one.
  PostSystemNotice(Text("IDS_Guild_NewRank", Text(GuildData::HasAuthority() ? "IDS_Guild_Term_Guardian"
                                                                            : "IDS_Guild_Term_Member")));
}

// Handles the founding of a guild. It does not use Keep, because the answer also carries the
// player's wealth after the founding. That amount is set as it comes, with no cost subtracted
// here. The guild is stored before ChangeMembership, which reads its purse.
void Found(const Receive_Guild_Regist& answer) {
  const CSPACKET_Guild_Wealth_Info& purse = answer.m_WealthInfo;
  UserInfo::instance().SetGoods(static_cast<WealthType>(purse.wealthType), purse.amount);
  GuildData::SetData(answer);
  ChangeMembership();
  NotifyChanged(Change::Guild);
}

void HandleApplicants(const Receive_Guild_Member_Approval_Exist_Info& update) {
  GuildData::SetIsApproval(update.bExistApprovalInfo);
  // The server reports waiting applicants again in each place.
  const SeenNumbers seen("guildApplicants", KeyOwner::Account);
  // The notice appears only when the stored number is not yet 1. A first report of applicants
  // shows it and stores 1, and a second report finds 1 and stays silent.
  if (update.bExistApprovalInfo && seen.Get() != std::vector{1})
    PostSystemNoticeBelowWindows(Text("IDS_Guild_Asks"));
  // Must follow the comparison above, or the notice would never appear. A report without
  // applicants stores 0, so the next applicant is announced again.
  seen.Set({update.bExistApprovalInfo ? 1 : 0});
  // The window requests the list itself if its Join tab is open.
  if (UI_GuildManager::instance) UI_GuildManager::instance->HandleApplicants();
}

// The answer has the final amounts of gold and seals, so they replace the old ones and nothing is
// added up here.
void TakeDonation(const Receive_Guild_Donation& answer) {
  GuildData::SetData(answer);
  UserInfo::instance().SetGoods(WealthType::guild_gold, answer.nFinalGuildGold);
  UserInfo::instance().SetGoods(WealthType::guild_seal, answer.nFinalGuildSeal);
  ShowTooltipText("IDS_Donate_Success");
  NotifyChanged(Change::Guild);
}

// Serves two messages: the plain information and the answer to attending. `protocol` tells them
// apart. The server says whether attending is still possible, which is the opposite of what
// GuildData keeps.
void ShowAttendance(const Receive_Guild_Member_Attendance& attendance) {
  GuildData::SetAttended(!attendance.bAttendanceAble);
  const bool hasCome = attendance.protocol == SM_GUILD_MEMBER_ATTENDANCE;
  // The guild has gained experience from the player's attendance.
  if (hasCome) SendRequest(Request_Guild_Info(WorldMap_CM_Protocol::CM_GUILD_INFO));
  // If the player has attended and then closed the panel, don't open it again.
  const auto panel = UI_PanelGuildAttendance::instance;
  // Plain information always opens the panel. The answer to attending only renews a panel that is
  // still shown.
  if (!hasCome || (panel && panel->Object().Shown()))
    CommonMethod::CreateEventOpenGuildAttendance(std::make_shared<RES_GuildAttendDataContainer>(attendance));
}

void Rename(const Receive_Guild_Name_Change& change) {
  PostCommonEvent(CommonEvent::NameChangeSuccess, NameChangeType::GUILD);
  GuildData::SetGuildName(change.wstrNewGuildName);
  NotifyChanged(Change::Guild);
}

// Stores the guild and notifies the windows before the popup, so that they are up to date behind
// it.
void MakeHostile(const ReceiveGuildHostileSet& answer) {
  GuildData::AddHostileGuild(answer.nGuildID);
  NotifyChanged(Change::Guild);
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("EgWar_IDS_Title_Name"), .text = Text("EgWar_IDS_Middle_Msg")});
}

void ListHostile(const ReceiveGuildHostileList& list) {
  GuildData::SetHostileGuilds(list.hostileGuilds);
  NotifyChanged(Change::Guild);
}

// A member has left the guild or has been removed from it.
void HandleLeaving(const Receive_Guild_Member_Exile& update) {
  const auto& members = GuildData::GetMembers();
  // The member is looked up before SetData, because that call may change the list to which
  // `members` and `found` refer. The index is cast because the message and the member differ in
  // type.
  const auto found = std::ranges::find(members, static_cast<std::int64_t>(update.m_nUserIdx),
                                       [](const auto& member) { return member->userIdx; });
  // Whoever sent the removal himself needs no notice, since this message is his answer. A user who
  // is not in the list gives no notice either, but the update is still stored. The nickname is
  // escaped so that its characters are not read as markup.
  if (found != members.end() && !Asked<Request_Guild_Member_Exile>())
    PostSystemNotice(Text("IDS_Guild_HasLeft", EscapeMarkup((*found)->nickName)));
  GuildData::SetData(update);
  NotifyChanged(Change::Guild);
}

// Messages that only have to be stored, perhaps with one step after it, go through Keep. The
// others have handlers of their own, because they read old data first or set more than GuildData.
void AddMembership(PacketHandlers& handlers) {
  Keep<Receive_Guild_Authority>(handlers, SM_GUILD_AUTHORITY, ChangeLeader);
  Keep<Receive_Guild_Dismiss>(handlers, SM_GUILD_DISMISS, ShowNewRank);
  Keep<Receive_Guild_Entitle>(handlers, SM_GUILD_ENTITLE, ShowNewRank);
  Keep<Receive_Guild_Member_Approval>(handlers, SM_GUILD_MEMBER_APPROVAL);
  Keep<Receive_Guild_Member_Approval_Info>(handlers, SM_GUILD_MEMBER_APPROVAL_INFO);
  Keep<Receive_Guild_Member_Approval_Myinfo>(handlers, SM_GUILD_MEMBER_APPROVAL_MYINFO);
  Keep<Receive_Guild_Member_Approval_Myinfo_Delete>(handlers, SM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE);
  handlers.On<Receive_Guild_Member_Exile>({SM_GUILD_MEMBER_EXILE}, HandleLeaving);
  Keep<Receive_Guild_Member_Not_Approval>(handlers, SM_GUILD_MEMBER_NOT_APPROVAL);
  Keep<Receive_Guild_Member_Regist_A>(handlers, SM_GUILD_MEMBER_REGIST_A, ChangeMembership);
  Keep<Receive_Guild_Member_Regist_M>(handlers, SM_GUILD_MEMBER_REGIST_M);
  // Store has reset GuildData by the time ChangeMembership copies the purse, so the former guild's
  // gold and seals do not remain in UserInfo.
  Keep<Receive_Guild_Member_Unregist>(handlers, SM_GUILD_MEMBER_UNREGIST, ChangeMembership);
  handlers.On<Receive_Guild_Regist>({SM_GUILD_REGIST}, Found);
  handlers.On<Receive_Guild_Member_Approval_Exist_Info>({SM_GUILD_MEMBER_APPROVAL_EXISTINFO},
                                                        HandleApplicants);
  handlers.On<Receive_Guild_Member_Attendance>({SM_GUILD_MEMBER_ATTENDANCE, SM_GUILD_ATTENDANCE_INFO},
                                               ShowAttendance);
  handlers.On<Receive_Guild_Donation>({SM_GUILD_DONATION}, TakeDonation);
}

void AddGuild(PacketHandlers& handlers) {
  // The purse is copied after each new guild info, since UserInfo holds a second copy that would
  // otherwise fall behind.
  Keep<Receive_Guild_Info>(handlers, SM_GUILD_INFO, KeepGuildPurse);
  Keep<Receive_Guild_Info_Modify>(handlers, SM_GUILD_INFO_MODIFY);
  Keep<Receive_Guild_Tower_Info>(handlers, SM_GUILD_TOWER_INFO);
  handlers.On<Receive_Guild_Name_Change>({SM_GUILD_NAME_CHANGE}, Rename);
  handlers.Ignore({SM_GUILD_CHANGE_UNIT});
}

// Answers about guilds other than the player's own: opponents, search results, bookmarks and
// hostile guilds.
void AddOtherGuilds(PacketHandlers& handlers) {
  Keep<Receive_Guild_Opponent_Info>(handlers, SM_GUILD_OPPONENT_INFO);
  Keep<Receive_Guild_Search>(handlers, SM_GUILD_SEARCH);
  Keep<Receive_Guild_Bookmark_Delete>(handlers, SM_GUILD_BOOKMARK_DELETE);
  Keep<Receive_Guild_Bookmark_List>(handlers, SM_GUILD_BOOKMARK_LIST);
  Keep<Receive_Guild_Bookmark_Regist>(handlers, SM_GUILD_BOOKMARK_REGIST);
  handlers.On<ReceiveGuildHostileSet>({SM_GUILD_HOSTILE_SET}, MakeHostile);
  handlers.On<ReceiveGuildHostileList>({SM_GUILD_HOSTILE_LIST}, ListHostile);
}

// Calls the player to a raid that somebody else has opened. The server sends this message again to members
// who enter the raid.
void CallToRaid(const Receive_GuildRaid_Open& open) {
  const auto* raid =
      TableManager::instance->tableDataGuildRaid.GetData(static_cast<std::int32_t>(open.guildRaidID));
  const bool isThere = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILD_RAID;
  // No call goes out if the table has no such raid, as the notice needs its name, if the player is
  // already in the raid scene, or if he has opened the raid himself.
  if (!raid || isThere || Asked<Request_GuildRaid_Open>()) return;
  // Whole minutes: 1800 seconds give 30, and 90 seconds give 1.
  PostSystemNotice(Text("IDS_Guild_RaidIsOpen", Text(raid->raidName), GuildRaids::SecondsOpen() / 60));
}

void AddRaids(PacketHandlers& handlers) {
  Forward(handlers, SM_GUILD_RAID_INFO, &UI_WorldMap::OpenGuildRaidList);
  // The map is updated only if it exists, but the guild's wealth is loaded in either case.
  handlers.On<Receive_GuildRaid_Unlock>({SM_GUILD_RAID_UNLOCK}, [](const auto& raid) {
    if (UI_WorldMap::instance) UI_WorldMap::instance->UnlockGuildRaid(raid);
    LoadGuildWealth();
  });
  handlers.On<Receive_GuildRaid_Open>({SM_GUILD_RAID_OPEN}, [](const auto& raid) {
    if (UI_WorldMap::instance) UI_WorldMap::instance->OpenGuildRaid(raid);
    CallToRaid(raid);
    LoadGuildWealth();
  });
  // The raid list is closed before the lobby starts the move, so that it does not stay open over
  // it. Either of them may be absent.
  handlers.On<Receive_GuildRaid_Reserve>({SM_GUILD_RAID_RESERVE}, [](const auto& reserve) {
    if (UI_GuildRaidList::instance) UI_GuildRaidList::instance->EventCloseRaidList();
    if (WorldMapLobby::instance) WorldMapLobby::instance->GuildRaidMove(reserve);
  });
}

// These objects hand the functions above to the network code by being constructed, so a new Add
// function needs an object here too.
const PacketFamily membership(PacketFamily::Everywhere, AddMembership);
// Whether the player has attended holds for one day only, so the question is registered as daily
// data.
const DailyData attendance(AskForGuildAttendance);
const PacketFamily guild(PacketFamily::Everywhere, AddGuild);
const PacketFamily otherGuilds(PacketFamily::Everywhere, AddOtherGuilds);
const PacketFamily raids(PacketFamily::TownAndField, AddRaids); // a raid is a field

} // namespace

// The question goes out as a hero's red dot request with the type GuildAttended, not as a guild
// message.
void AskForGuildAttendance() {
  RequestHeroRedDotInfo request(WorldMap_CM_Protocol::CM_HERO_REDDOT_INFO);
  request.redDotType = RedDotType::GuildAttended;
  SendRequest(request);
}

// Copies what GuildData holds at this moment, so it must run after the new data has been stored.
void KeepGuildPurse() {
  UserInfo::instance().SetGoods(WealthType::guild_gold, GuildData::GetGuildEntity().guild_gold);
  UserInfo::instance().SetGoods(WealthType::guild_seal, GuildData::GetGuildEntity().guild_seal);
}
