#pragma once
#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/base/value.h"

struct RES_GuildAttendDataContainer;
struct RES_GuildInfoDataContainer;

// Functions that open popups about guilds and mail. The last two report the referrer or email address that
// the player has entered in the settings.
namespace CommonMethod {

void CreateEventOpenGuildAttendance(std::shared_ptr<RES_GuildAttendDataContainer> attend);
void CreateEventOpenGuildInfo(std::shared_ptr<RES_GuildInfoDataContainer> guildInfo);
void CreateEventOpenGuildWarNotice(std::int32_t guildState, std::string_view killer,
                                   std::string_view killedMember);
void CreateEventOpenMail();
void CreateEventOpenSendMail(Value param = {});
void CreateEventAddReferrerSuccess(std::string_view userName);
void CreateEventAddEMailSuccess(std::string_view userEmail);

} // namespace CommonMethod

// Tells the player that his referrer or email address is registered.
void NotifyRegistered();
