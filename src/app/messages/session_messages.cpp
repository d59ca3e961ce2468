// Messages about the connection of towns and fields: check-in, reconnect, errors, notices, the clock and the
// account.
#include "app/messages/session_messages.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/dates.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/helpers/ui_server_time.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "entry/steps/entry_manager.h"
#include "features/chat/system_notice.h"
#include "features/party/party_messages.h"
#include "features/quest/quest_guide_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/tutorial/tutorial_manager.h"
#include "net/network_manager.h"
#include "net/packet_error_message.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/account_email.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/new_day.h"
#include "player/records_of.h"
#include "protocol/account/account.h"
#include "protocol/account/session.h"
#include "protocol/account/sign_in.h"
#include "protocol/content/single_play.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/social_popups.h"
#include "ui/popups/ui_common.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/field_receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

constexpr int guildLobbyDungeonType = 99;
constexpr std::uint16_t alreadyLinked = 1922;

// Always exists here, because messages arrive through it.
WorldMap_PacketManager& Connection() {
  return *WorldMap_PacketManager::instance;
}

// The three overloads let one generic handler show whichever error type arrives. The third type
// goes to a method with a different name.
void ShowError(const Receive_Error& error) {
  Packet_ErrorMessage::Receive_Error(error);
}

void ShowError(const Receive_Error2& error) {
  Packet_ErrorMessage::Receive_Error(error);
}

void ShowError(const Receive_Error3& error) {
  Packet_ErrorMessage::ReceiveError3(error);
}

// Adds one handler for each of the three error types. The callable is copied into each lambda, so
// it may be a temporary, but it must accept all three types. The callers also read packetID, so
// each type needs that field.
void OnErrors(PacketHandlers& handlers, const auto& handle) {
  handlers.On<Receive_Error>({SM_ERROR}, [handle](const Receive_Error& error) { handle(error); });
  handlers.On<Receive_Error2>({SM_ERROR2}, [handle](const Receive_Error2& error) { handle(error); });
  handlers.On<Receive_Error3>({SM_ERROR3}, [handle](const Receive_Error3& error) { handle(error); });
}

void ShowSystemMessage(const Receive_SystemMsg& message) {
  HandleSystemMessage(message.msgId, message.msgType);
}

// Does more than test: it also updates the reconnect state of the connection. Call it once per
// answer and before anything else. Only a result of 0 means that the connection is back; with 5,
// for example, it logs a warning, returns false, and the callers stop there.
bool IsBack(const Receive_Account_Reconnect& answer) {
  Connection().UpdateReconnectState(answer.result == 0, false);
  if (answer.result != 0)
    LogMgr::LogWarning(LogEnum::Default, "Reconnect Error. Error Message = {}", answer.result);
  return answer.result == 0;
}

void SetClock(const ReceiveServerGmtOffset& clock) {
  // The clock comes first, because the watch for new days and the conversion to local time below
  // depend on it.
  UI_ServerTime::SetServerTime(clock.nGMTOff, clock.nServerGMTTime);
  WatchForNewDays();
  NotifyChanged(Change::Shop); // the shop's events count down by this clock
  if (!TableManager::instance) return;
  const auto events = TableManager::instance->tableDataChinaRankEvent.GetDatas();
  if (events.empty()) return;
  const DateTime opening = UI_ServerTime::ConvertUtcTimeToServerLocalTime(
      CommonMethod::ConvertTimeStampToDateTime(clock.nWorldServiceOpenTime));
  // All rows get the same opening time, the one at which this world's service opened, converted to
  // the server's local time. The icon is shown only afterwards, when the times are in place.
  // Without tables or rows the method has already returned, and the icon isn't touched.
  for (const TableDataChinaRankEvent* event : events) event->SetTime(opening);
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->ShowCNRankIcon();
}

void KeepAttendance(const Receive_Login_Attend_Info& attendance) {
  RES_INIT& account = UserInfo::instance().Account();
  account.firstLogin = attendance.nFirst == 1;
  account.attendNormal = attendance.nAttendNormal;
  account.attendContinue = attendance.nAttendContinue;
  NotifyChanged(Change::Attendance);
  RefreshRedDot(NoticeType::DUNGEON_SINGLE); // a new day brings new free plays
}

// A result of 0 is success. The known refusal is tested before the general failure, or it would
// show the error text with a number instead of its own message.
void ShowLink(const Receive_Account_Guest_Android_Link& link) {
  LogMgr::Log(LogEnum::Default, "WorldMap_SM_Protocol.SM_ACCOUNT_GUEST_ANDROID_LINK - {}", link.result);
  if (link.result == alreadyLinked) {
    ShowTooltipText("SysMsg_ID_Exist");
  } else if (link.result != 0) {
    // The code is appended to the text, so a result of 7 ends in " : 7".
    CommonMethod::CreateEventOpenTooltip(
        fmt::format("{} : {}", Text("SysMsg_ID_Connect_Error"), link.result));
  } else if (UI_Common::instance) {
    UI_Common::instance->ChangeLabelText("PanelAccount/Account/GoogleButton/Label",
                                         Text("SysMsg_Google_ID_Connect"));
  }
}

void Withdraw(const Receive_Account_Withdrawal& answer) {
  // A refused withdrawal leaves the player signed in.
  if (answer.nResult == 0 && QuickSDKEventHandler::instance) QuickSDKEventHandler::instance->LogOut();
}

void KeepEmail(const Receive_Account_Email_Register& answer) {
  ThisAccount().Of<AccountEmail>().exists = true;
  CommonMethod::CreateEventAddEMailSuccess(answer.strEmail);
}

void AddSession(PacketHandlers& handlers) {
  // These handlers are kept in a function of their own that is visible outside, so they can also
  // be added without the rest of this family.
  AddSessionHandlers(handlers);
  handlers.On<Receive_SystemMsg>({SM_SYSTEM_MSG}, ShowSystemMessage);
  handlers.On<ReceiveServerGmtOffset>({SM_SERVER_GMTOFF}, SetClock);
  handlers.On<Receive_Account_Guest_Android_Link>({SM_ACCOUNT_GUEST_ANDROID_LINK}, ShowLink);
  handlers.On<Receive_Account_Withdrawal>({SM_ACCOUNT_WITHDRAWAL}, Withdraw);
  handlers.On<Receive_Account_Email_Register>({SM_ACCOUNT_EMAIL_REGISTER}, KeepEmail);
  handlers.On<ReceivePacket>({SM_MANAGE_COMPLAINT},
                             [](const ReceivePacket&) { ShowTooltipText("IDS_Register_Inchina_Desc03"); });
}

// The guild lobby has its own check-in, which also needs a dungeon type. Of the other scenes only
// FIELD uses the field's ID; the rest, NONE included, check in as in a town.
void CheckInAt(E_SceneType scene) {
  if (scene == E_SceneType::GUILDLOBBY)
    return Connection().WebLobbyCheckIn(CM_ACCOUNT_CHECKIN_WEBLOBBY, guildLobbyDungeonType);
  Connection().SendAccountCheckIn(scene == E_SceneType::FIELD ? FIELD_CM_ACCOUNT_CHECKIN
                                                              : LOBBY_CM_ACCOUNT_CHECKIN);
}

// The server's ready message starts the check-in. The scene that is loaded now decides its kind,
// since a guild lobby also comes through here.
void CheckInAtTown(const ReceivePacket&) {
  LogMgr::Log(LogEnum::Default, "[WorldMap_SM_Protocol.LOBBY_SM_SERVER_READY] SEND LOBBY_CM_ACCOUNT_CHECKIN");
  CheckInAt(GlobalUtil::GetApplicationLoaded_SceneType());
}

// Drops the requests that were sent over the lost connection: they are never answered.
void ForgetRequests() {
  ForgetParty();
  RenewLostDailyData();
  if (!QuestGuideManager::instance) return;
  QuestGuideManager::instance->ResetQuestWarpAfter_AutoStart();
  QuestGuideManager::instance->Request_QuestInfo(); // a quest may have ended meanwhile
}

// Forgets the quest that the refused warp was for, or the next warp would take the hero there.
void StayAfterRefusedWarp(std::uint32_t request) {
  constexpr std::array warps{LOBBY_CM_MAP_DIRECTMOVE, FIELD_CM_ACTION_DIRECTMOVE,
                             CM_MAP_DUNGEON_LEAVE_PORTALWARP, FIELD_CM_PORTAL_RETURNTOTOWN};
  // The ID in an error names the request that was refused. Only these four warps clear the quest:
  // a refused attack, for example, leaves its automatic start as it is.
  if (std::ranges::count(warps, WorldMap_CM_Protocol{request}) > 0 && QuestGuideManager::instance)
    QuestGuideManager::instance->ResetQuestWarpAfter_AutoStart();
}

// Nothing is reset unless the server accepts the reconnect. After that the lobby is asked for
// anew, and the hero is freed from a warp whose answer was lost with the old connection.
void ReturnToTown(const Receive_Account_Reconnect& answer) {
  if (!IsBack(answer)) return;
  ForgetRequests();
  SendRequest(Request_LobbyInfo(LOBBY_CM_LOBBYINFO));
  if (const auto hero = TownHero()) hero->SetIsWarp(false, -1);
}

void AddSessionInTown(PacketHandlers& handlers) {
  OnErrors(handlers, [](const auto& error) {
    ShowError(error);
    // The error is shown even when there is no hero. If there is one, he gets the ID, so that he
    // can end a warp that was refused.
    if (const auto hero = TownHero()) hero->ResetWarpFromPacketError(error.packetID);
    StayAfterRefusedWarp(error.packetID);
  });
  handlers.On<ReceivePacket>({LOBBY_SM_SERVER_READY}, CheckInAtTown);
  // After a refused check-in no hero appears, and the loading screen would stay. Go back to the title
  // instead.
  handlers.On<Receive_AccountCheckIn>({LOBBY_SM_ACCOUNT_CHECKIN}, [](const Receive_AccountCheckIn& answer) {
    if (answer.result != 0) Connection().GoTitle();
  });
  handlers.On<Receive_Account_Reconnect>({LOBBY_SM_ACCOUNT_RECONNECT}, ReturnToTown);
  handlers.On<Receive_Map_Web_Enter>({SM_MAP_WEB_ENTER},
                                     [](const Receive_Map_Web_Enter&) { LogWarning("WAHT"); });
}

// The field gets the same ready message as the town, but doesn't look at the scene: it uses the
// field's check-in in every case.
void CheckInAtField(const ReceivePacket&) {
  Connection().SendAccountCheckIn(FIELD_CM_ACCOUNT_CHECKIN);
  LogMgr::Log(LogEnum::Default, "Receive LOBBY_SM_SERVER_READY");
}

void CheckedInAtField(const Receive_AccountCheckIn& answer) {
  LogMgr::Log(LogEnum::Default, "Receive FIELD_SM_ACCOUNT_CHECKIN");
  // Success needs no step here. The zone is asked for later, when the answer about the room
  // arrives in EnterRoom.
  if (answer.result == 0) return;
  LogMgr::Log(LogEnum::KeepAliveCheck,
              "KeepAliveCheck : WorldMap_FieldManager.FIELD_SM_ACCOUNT_CHECKIN.RECONECT_FAIL");
  Connection().GoTitle();
}

// The zone's contents are requested only after the room has let the hero in. A refusal leads back
// to the title, as a refused check-in does.
void EnterRoom(const Receive_AccountEnterRoom& answer) {
  LogMgr::Log(LogEnum::Default, "Receive FIELD_SM_ACCOUNT_ENTER_ROOM");
  if (answer.result != 0) return Connection().GoTitle();
  LogMgr::Log(LogEnum::Default, "Room Enter. Send Reload");
  SendRequest(Request_ReloadFieldInfo(FIELD_CM_ZONE_ALLINFO_RELOAD));
}

// Rebuilds the field after a break. The whole zone is requested again, so the old monsters and
// gimmicks are removed; those that vanished meanwhile would otherwise stay.
void ReturnToField(const Receive_Account_Reconnect& answer) {
  if (!IsBack(answer)) return;
  ForgetRequests();
  SendRequest(Request_ReloadFieldInfo(FIELD_CM_ZONE_ALLINFO_RELOAD));
  if (const auto players = FieldPlayers()) players->LocalPlayerWarp();
  Monsters().ReleaseAllMonster();
  TheField().AllClearGimmick();
  const auto hero = FieldHero();
  // The steps above concern the field and don't need the hero, so they come before this test.
  // Those below would fail without him.
  if (!hero) return;
  hero->SetIsWarp(false, -1);
  hero->AttackReset();
  hero->ResetQuickSlotPacket();
  hero->cashRevivalCount = 0; // the server counts the revivals since the check-in
  // Comes last, so that automatic play starts again with the warp, attack and quick slot waits
  // already cleared.
  if (hero->IsAuto()) hero->AutoRestart();
}

// Ends the hero's wait after a refused request. Until then he can't walk, attack or use the quick slot.
void ForgetRequest(std::uint32_t id) {
  const auto hero = FieldHero();
  if (!hero) return;
  // Gets the ID of any refused request, while the two resets below run only for their own. A
  // refused FIELD_CM_GRABATTACK, for example, resets the attack but not the quick slots.
  hero->ResetWarpFromPacketError(id);
  if (WorldMap_CM_Protocol{id} == FIELD_CM_HERO_USE_QUICKSLOT) hero->ResetQuickSlotPacket();
  constexpr std::array attacks{FIELD_CM_NORMALATTACK, FIELD_CM_ARCHER_NORMALATTACK, FIELD_CM_SKILLATTACK,
                               FIELD_CM_SKILL_ARCHER, FIELD_CM_SKILL_ARCHER_TARGET, FIELD_CM_GRABATTACK};
  if (std::ranges::count(attacks, WorldMap_CM_Protocol{id}) > 0) hero->AttackReset();
}

void AddSessionInField(PacketHandlers& handlers) {
  OnErrors(handlers, [](const auto& error) {
    ShowError(error);
    // Done for any error, whichever request it belongs to, so that the quest guide doesn't go on
    // waiting.
    if (QuestGuideManager::instance) QuestGuideManager::instance->SetWaitResponseServer(false);
    ForgetRequest(error.packetID);
    StayAfterRefusedWarp(error.packetID);
  });
  handlers.On<ReceivePacket>({LOBBY_SM_SERVER_READY}, CheckInAtField);
  handlers.On<Receive_AccountCheckIn>({FIELD_SM_ACCOUNT_CHECKIN}, CheckedInAtField);
  handlers.On<Receive_AccountEnterRoom>({FIELD_SM_ACCOUNT_ENTER_ROOM}, EnterRoom);
  handlers.On<Receive_Account_Reconnect>({FIELD_SM_ACCOUNT_RECONNECT}, ReturnToField);
}

// The common handlers run in both places. The other two families both handle the errors and
// LOBBY_SM_SERVER_READY, each in its own way, so they are kept apart by place.
const PacketFamily session(PacketFamily::TownAndField, AddSession);
const PacketFamily sessionInTown(PacketFamily::Town, AddSessionInTown);
const PacketFamily sessionInField(PacketFamily::Field, AddSessionInField);

} // namespace

// Turns the list into a map in which a listed tutorial is true. The list 3, 5, 3 gives two
// entries, as a repeated ID only sets the same one again. An empty list still passes on an empty
// map, which replaces nothing by itself but tells the manager that none were listed.
void KeepTutorials(const Receive_Tutorial_List& list) {
  std::map<int, bool> seen;
  for (const auto tutorial : list.listTutorial) seen[tutorial] = true;
  if (TutorialManager::instance) TutorialManager::instance->InitDungeonTutorialInfo(std::move(seen));
}

// Unlike CheckInAtTown, this goes by the name of the scene that was left. If no name is stored,
// the scene is NONE, which leads to the town's check-in.
void CheckInHere() {
  const std::string& left = Connection().preSceneName;
  CheckInAt(left.empty() ? E_SceneType::NONE : GlobalUtil::GetApplicationLoaded_SceneType(left));
}

void FollowCharacter(const Receive_CharacterChange& change) {
  // The new address must be stored before the join below is started, as the hero may be on another
  // server.
  NetworkManager::instance().SetLobbyServer(change.address);
  Connection().DelayDisconnectAndJoin(GlobalUtil::GetCheckOutProtocol());
  Connection().preSceneName = SceneName::LOGIN; // the old hero has left the game
}

void AddSessionHandlers(PacketHandlers& handlers) {
  // Both push messages have nPushAgreement, so one generic lambda serves the stored setting and
  // the answer to a change.
  const auto setPush = [](const auto& message) {
    EntryManager::SetPushSetting(EntryManager::PushSetting{message.nPushAgreement});
  };
  handlers.On<Receive_Disconnect_info>(
      {SM_DISCONNECT_INFO}, [](const auto& info) { Packet_ErrorMessage::Disconnect_Error(info.nCode); });
  // Each keep-alive of the server is answered at once with one of our own; no timer here sends
  // them.
  handlers.On<Receive_KEEPALIVE>({SM_SYS_KEEPALIVE},
                                 [](const auto&) { SendRequest(Request_KeepAlive(CM_SYS_KEEPALIVE)); });
  handlers.On<Receive_Account_Push_Info>({SM_ACCOUNT_PUSH_INFO}, setPush);
  handlers.On<Receive_Account_Push_Agreement>({SM_ACCOUNT_PUSH_AGREEMENT}, setPush);
  handlers.On<Receive_Login_Attend_Info>({SM_LOGIN_ATTEND_INFO}, KeepAttendance);
}
