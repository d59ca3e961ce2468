/*
 * Fills two hooks for answers of the web server. The first decides how much the player sees of a
 * failed command: nothing, a tooltip, or a tooltip followed by the question about reconnecting.
 * The second turns the alarm numbers of an answer into the marks for mail and friends. Both take
 * effect through the static hook objects at the end, so nothing calls these functions by name.
 */
#include "net/web/net_function.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/base/unicode.h"
#include "engine/scene/scene.h"
#include "features/mail/ui_mail.h"
#include "features/tutorial/tutorial_manager.h"
#include "net/network_manager.h"
#include "net/server_requests.h"
#include "net/world_map_packet_manager.h"
#include "player/account/friend_data.h"
#include "player/records_of.h"

namespace {

void TellCommandFailure(const CommandResult& result) {
  const std::string& scene = ActiveScene();
  const bool isQuestInLobby =
      EqualIgnoringCase(scene, SceneName::LOBBY) && result.cmd == WebCmd::REQUEST_QUEST_INFO;
  // This comes before the tooltip, so that such a timeout leaves no trace. Other failures of the
  // same command still get the tooltip and the warning, and stop further down.
  if (isQuestInLobby && result.cmdResult == Ref_CmdResult::SERVER_TIMEOUT) return;
  CommonMethod::CreateEventOpenTooltipPacketFail(result.cmdResult);
  LogMgr::LogWarning(LogEnum::Default, "The web server: {} {}", NameOf(result.cmdResult), result.cmdString);
  if (WorldMap_PacketManager::instance || scene == SceneName::LOGIN || scene == SceneName::GAME_OPTION)
    return;
  if (isQuestInLobby) {
    LogMgr::Log(LogEnum::Default, "No message about REQUEST_QUEST_INFO in the lobby");
    return;
  }
  if (result.cmdResult != Ref_CmdResult::SERVER_TIMEOUT && result.cmdResult != Ref_CmdResult::CONNECT_ERROR)
    return;
  // During a lesson, only show the message, because the popup then doesn't lead to the sign-in.
  NetworkManager::instance().isReconnecting = !TutorialManager::IsRunning();
  CommonMethod::WebRevonnect(result.cmdResult);
}

// Without a list, the marks stay as they are. A list without NEW_MESSAGE passes false for mail,
// while the friend marks are only ever set here, not taken back.
void TakeAlarms(const RES_BASE& record) {
  if (!record.Alarm) return;
  const auto has = [&record](AlarmType alarm) {
    return std::ranges::count(*record.Alarm, static_cast<std::int32_t>(alarm)) > 0;
  };
  UI_Mail::NewMailSetting(has(AlarmType::NEW_MESSAGE));
  if (has(AlarmType::FRIEND_APPLY)) ThisAccount().Of<FriendData>().SetFriendRequestsExistFromServer(true);
  if (has(AlarmType::FRIEND_ADDED)) ThisAccount().Of<FriendData>().SetNewFriend(true);
}

const DefineHook failure(ShowCommandFailure, TellCommandFailure);
const DefineHook alarms(ShowAlarms, TakeAlarms);

} // namespace
