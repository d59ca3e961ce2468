#pragma once
#include <cstdint>
#include <string>

#include "protocol/guild/guild_war_state.h"

enum class NotifyType : std::int32_t {}; // the server gives the numbers their meaning
enum class GuildNotifyTarget : std::int32_t { All, Leader };

// What happens in the war of a guild.
struct GuildBroadcast {
  NotifyType type{};
  GuildNotifyTarget target = GuildNotifyTarget::All;
  std::string guildName;
  GuildWarState guildState = GuildWarState::NONE;
  std::string jsonMessage;
};

class TcpManager {
 public:
  static inline bool guildChatLock = false; // during stages the guild's war can wait

  static void Notify_GuildWar(const GuildBroadcast& notification);
};
