/*
 * Takes in a broadcast about the guild war: drops what isn't meant for this player, then stores
 * the new state, updates the lobby if it is open, and shows a tooltip.
 */
#include "net/web/tcp_manager.h"

#include "core/common_method.h"
#include "player/account/user_info.h"
#include "player/social/guild_data.h"
#include "tables/local_text.h"
#include "ui/menu/lobby.h"

namespace {

// States without a message give an empty text.
std::string TextOf(GuildWarState state) {
  switch (state) {
    case GuildWarState::RECRUITMENT:
      return Text("IDS_GuildWar_ChatMsg_Declare");
    case GuildWarState::MATCHING:
      return Text("IDS_GuildWar_ChatMsg_Prepare");
    case GuildWarState::BATTLE:
      return Text("IDS_GuildWar_ChatMsg_WarBegin");
    case GuildWarState::ENDED:
      return Text("IDS_GuildWar_ChatMsg_WarOver");
    default:
      return {};
  }
}

// False as long as the account's data is missing.
bool LeadsGuild() {
  const auto& account = UserInfo::instance().data;
  return account && account->NickName == GuildData::GuildLeader();
}

} // namespace

void TcpManager::Notify_GuildWar(const GuildBroadcast& notification) {
  if (guildChatLock || notification.guildName != GuildData::GuildName()) return;
  // A message for the leader changes nothing for other members, not even the stored state.
  if (notification.target == GuildNotifyTarget::Leader && !LeadsGuild()) return;
  // Stored before the lobby is told, because SetEnterWar isn't given the state.
  GuildData::SetGuildWarState(notification.guildState);
  if (Lobby::instance) Lobby::instance->SetEnterWar();
  CommonMethod::CreateEventOpenTooltip(TextOf(notification.guildState));
}
