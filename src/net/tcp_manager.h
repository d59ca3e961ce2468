#pragma once
#include <cstdint>
#include <string>

#include "features/guild/guild_data.h"

enum class GuildNotifyTarget : std::int32_t { All, Leader };

// What happens in the war of a guild.
struct GuildBroadcast {
  GuildNotifyTarget target = GuildNotifyTarget::All;
  std::string guildName;
  GuildWarState guildState = GuildWarState::NONE;
};

class TcpManager {
 public:
  static inline bool guildChatLock = false; // during stages the guild's war can wait

  static void Notify_GuildWar(const GuildBroadcast& notification);
};
