// Handlers of the server's messages about the guild war.
#include "stage/guild_war/guild_war_messages.h"

#include "core/helpers/log_mgr.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/changes.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_war.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/guild_war_attack.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "ui/popups/social_popups.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

// Both replies carry the same field, so one template serves them. Any number other than 0 counts
// as an entry.
template <class Reply>
void KeepEntry(const Reply& reply) {
  GuildData::SetEntryWar(reply.m_nEntryWar != 0);
  NotifyChanged(Change::Guild);
}

// This only stores the state and notifies nobody; Cancel adds the announcement itself.
template <class Reply>
void KeepState(const Reply& reply) {
  GuildData::SetGuildWarState(static_cast<GuildWarState>(reply.m_nGuildWarState));
}

// Stores the state of the war. It comes with the answer to a status request, and after the developers'
// command that starts the war's next phase.
template <class Reply>
void KeepStatus(const Reply& reply) {
  const RES_GuildWarStatusEntity status(reply.m_GuildWarStatus);
  LogMgr::Log(LogEnum::GuildLobby, "{} GuildWarState : {}", NameOf(reply.protocol),
              static_cast<int>(status.guildWarState));
  GuildData::SetGuildWarState(status.guildWarState);
  // The data must be stored before the notification, so that listeners read the new status and not
  // the old one.
  UI_GuildWarData::SetInfo(status);
  NotifyChanged(Change::GuildWar);
}

// Announces a new state of the war. Requests the time at which that state ends, because the message doesn't
// contain it.
void Announce(GuildWarState state) {
  // The answer to this request reaches KeepStatus, which stores the state and notifies the
  // screens. The notice below doesn't wait for it.
  SendRequest(Request_Guild_War_Status(CM_GUILD_WAR_STATUS));
  CommonMethod::CreateEventOpenGuildWarNotice(static_cast<std::int32_t>(state), {}, {});
}

void Cancel(const Receive_Guild_War_Cancel& reply) {
  // The state is stored at once, so it is already right while the requested status is still on its
  // way.
  KeepState(reply);
  Announce(static_cast<GuildWarState>(reply.m_nGuildWarState));
}

void ChangeState(const Receive_GuildWarInfo& change) {
  LogMgr::Log(LogEnum::GuildLobby, "SM_GUILD_WAR_INFO : {}", change.guild_war_state);
  // The new state isn't stored here. It arrives with the status that Announce requests.
  Announce(static_cast<GuildWarState>(change.guild_war_state));
}

void KeepDefence(const Receive_Guild_War_Tower_Setting& reply) {
  UI_GuildWarData::KeepAllocation(reply.m_listGuildWarSetting);
}

void BeginAttack(const Receive_Guild_War_Battle_Start& reply) {
  // Only an answer to the player's own request may start the battle. Without this check, any such
  // message would take him out of his current scene.
  if (Asked<Request_Guild_War_Battle_Start>()) EnterGuildWarBattle(reply);
}

void BeginDuel(const Receive_GuildWarUserBattleStart& duel) {
  UI_GuildWarData::UpdateDuringBattle(true, duel.defender);
  NotifyChanged(Change::GuildWar);
}

void EndDuel(const Receive_GuildWarUserWinLose& duel) {
  UI_GuildWarData::UpdateDuringBattle(false, duel.defender_nick);
  // The score follows the end of the duel, and a single notification comes after both, so
  // listeners don't see a finished duel with its old score.
  UI_GuildWarData::UpdateUserScore(duel.attacker_nick, duel.defender_nick, duel.stars, duel.destroyed_rate);
  NotifyChanged(Change::GuildWar);
}

// The table is handed over when this static object is constructed, so nothing else here refers to
// it by name. A new message needs a line in this table to reach its handler.
const PacketFamily guildWar(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Guild_War_Absence>({SM_GUILD_WAR_ABSENCE}, KeepEntry<Receive_Guild_War_Absence>);
  handlers.On<Receive_Guild_War_Entry>({SM_GUILD_WAR_ENTRY}, KeepEntry<Receive_Guild_War_Entry>);
  handlers.On<Receive_Guild_War_Cancel>({SM_GUILD_WAR_CANCEL}, Cancel);
  // Two message kinds share one reply type, so both lead to the same handler.
  handlers.On<Receive_Guild_War_Participation>({SM_GUILD_WAR_PARTICIPATION, SM_GUILD_WAR_PARTICIPATION_INFO},
                                               KeepState<Receive_Guild_War_Participation>);
  handlers.On<Receive_Guild_War_Status>({SM_GUILD_WAR_STATUS}, KeepStatus<Receive_Guild_War_Status>);
  handlers.On<Receive_Guild_War_Cheatkey>({SM_GUILD_WAR_CHEATKEY}, KeepStatus<Receive_Guild_War_Cheatkey>);
  handlers.On<Receive_Guild_War_Tower_Setting>({SM_GUILD_WAR_TOWER_SETTING}, KeepDefence);
  handlers.On<Receive_Guild_War_Battle_Start>({SM_GUILD_WAR_BATTLE_START}, BeginAttack);
  // The results are handled where they were requested.
  handlers.Ignore({SM_GUILD_WAR_BATTLE_RESULT, SM_GUILD_WAR_RESULT});
  handlers.On<Receive_GuildWarInfo>({SM_GUILD_WAR_INFO}, ChangeState);
  handlers.On<Receive_GuildWarUserBattleStart>({SM_GUILD_WAR_USER_BATTLE_START}, BeginDuel);
  handlers.On<Receive_GuildWarUserWinLose>({SM_GUILD_WAR_USER_WIN_LOSE}, EndDuel);
});

} // namespace

void HandleMessagesInGuildWar(std::function<void()> onReconnect) {
  const auto connection = WorldMap_PacketManager::instance;
  if (!connection) return;
  // The lambda outlives this call, so it keeps its own copies of the connection and the callback.
  connection->SetPacketProcess_Force([=](const std::shared_ptr<ReceivePacket>& message) {
    // The handlers that work in any scene come first. What they have dealt with doesn't reach the
    // default processing.
    if (PacketHandlers::OfAnyScene().Handle(message)) return;
    connection->DefaultPacketProcess(message);
    // The callback runs after the default processing, so it can build on the restored connection.
    // It may be empty, and calling an empty std::function would throw.
    if (message->protocol == LOBBY_SM_ACCOUNT_RECONNECT && onReconnect) onReconnect();
  });
}
