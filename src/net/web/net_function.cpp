/*
 * Reacts to a web server's answers on the screen. A failed command shows a message; if the server
 * couldn't be reached and the scene depends on it, the player is also offered the way back to the
 * sign-in. Alarms that come with a record go to the support manager.
 */
#include "net/web/net_function.h"

#include <strings.h>

#include "core/common_method.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/scene.h"
#include "entry/scene_name.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "ui/hub/support_manager.h"

void ShowCommandFailure(const CommandResult& result) {
  // The message and the log entry come before the checks, so they appear even where no way back is
  // offered.
  CommonMethod::CreateEventOpenTooltip(CommonMethod::GetLocalTextPacketError(NameOf(result.cmdResult)));
  LogMgr::LogWarning(LogEnum::Default, "{}", result.cmdString);
  const std::string& scene = ActiveScene();
  // No way back is offered while a packet manager for the game server exists, or in the sign-in
  // and option scenes.
  if (WorldMap_PacketManager::instance || scene == SceneName::LOGIN || scene == SceneName::GAME_OPTION)
    return;
  // Compares without regard to case, so "lobby" matches too. A failed request for quests in this
  // scene doesn't interrupt the player.
  if (strcasecmp(scene.c_str(), "Lobby") == 0 && result.cmd == WebCmd::REQUEST_QUEST_INFO) {
    LogMgr::Log(LogEnum::Default, "개인로비에서 WebCmd.REQUEST_QUEST_INFO 패킷 응답 없을때 메세지 Skip");
    return;
  }
  // HttpPost reports these two codes when it got no answer. After other codes the player stays in
  // the scene.
  if (result.cmdResult != Ref_CmdResult::SERVER_TIMEOUT && result.cmdResult != Ref_CmdResult::CONNECT_ERROR)
    return;
  NetworkManager::instance().isreconnet = true;
  CommonMethod::WebRevonnect(result.cmdResult);
}

void ShowAlarms(const RES_BASE& record) {
  // Alarms are optional in a record. Without them or without a manager, nothing happens.
  if (record.Alarm && SupportManager::instance) SupportManager::instance->AlarmDataStting(*record.Alarm);
}
