#pragma once
#include <string>

#include "protocol/guild/guild_war_state.h"

struct RES_GuildWarParticipationInfoDataContainer;

// What the windows of the guild war share.
// Not built yet.
struct UI_GuildWarData {
  struct GuildMember {
    std::string nick_name;
  };

  static constexpr std::size_t TOWER_NUM = 6;
  static constexpr std::int32_t PlayerID = 2147483646; // in a general's place: the member's own hero

  static bool Initialize(const RES_GuildWarParticipationInfoDataContainer&,
                         bool /*selected_friendly_field_*/) {
    return false;
  }
  // The rival whom the player has chosen.
  static const GuildMember& GetClickedMember() { return ClickedMember; }
  static inline GuildMember ClickedMember;
};
