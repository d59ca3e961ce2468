#pragma once
#include <cstdint>

// A player's standing as a killer of players, and whom he is willing to attack. Messages carry both as plain
// numbers.
enum PK_STATE : std::int32_t { PKS_NORMAL, PKS_ATTACKER, PKS_MURDERER, PKS_HOSTILE_GUILD = 100 };
enum PK_MODE : std::int32_t { PKM_NORMAL, PKM_BROWNRED, PKM_GUILDPARTY, PKM_PK, PKM_PARTY, PKM_MAX };

// Returns true if the attacker is too strong to attack the target: it is far below his level, attacks nobody,
// and is innocent.
constexpr bool IsProtected(std::int32_t attackerLevel, std::int32_t targetLevel, std::int32_t targetMode,
                           std::int32_t targetState) {
  constexpr std::int32_t levels = 20;
  return targetLevel + levels <= attackerLevel && targetMode == PKM_NORMAL && targetState == PKS_NORMAL;
}
