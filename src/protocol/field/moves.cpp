/*
 * Ties each movement message number to the packet type that sends or reads it, and supplies the
 * clock that stamps outgoing moves.
 */
#include "protocol/field/moves.h"

#include <chrono>

#include "engine/base/date.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

std::uint64_t WallClockTicks() {
  // The ticks from the year 1 to 1970: 719,162 days of 864,000,000,000 ticks each. One second into
  // 1970 therefore gives 621,355,968,010,000,000.
  constexpr std::uint64_t in1970 = 621'355'968'000'000'000;
  using Ticks = std::chrono::duration<std::uint64_t, std::ratio<1, 10'000'000>>;
  const auto since1970 = UniversalNow().time_since_epoch();
  return in1970 + std::chrono::duration_cast<Ticks>(since1970).count();
}

void AddMoveMessages(MessageTable& table) {
  table.Add<Request_LobbyInfo, Receive_LobbyInfo>({{LOBBY_CM_LOBBYINFO, LOBBY_SM_INFO}});
  table.Add<Receive_Lobby_PlayerInfo>({LOBBY_SM_HERO_INFO});
  table.Add<Receive_Leave>({LOBBY_SM_HERO_MAPLEAVE});
  // Request_Move looks at which of these four numbers it was built for and leaves the tick out for
  // the first. A number added here is sent with the tick unless Layout is changed too.
  table.Add<Request_Move>(
      {LOBBY_CM_HERO_MAPMOVE, FIELD_CM_MOVE_START, FIELD_CM_UPDATE_POSITION, FIELD_CM_MOVE_END});
  table.Add<Request_PositionUpdate, Receive_PositionUpdate>(
      {{FIELD_CM_ADJUST_POSITION, FIELD_SM_ADJUST_POSITION}});
  table.Add<Receive_Move>({LOBBY_SM_HERO_MAPMOVE, SM_HERO_WARP});
  table.Add<Receive_MoveStart>({FIELD_SM_MOVE_START});
  table.Add<Receive_UpdateMove>({FIELD_SM_UPDATE_POSITION});
  table.Add<Receive_MoveEnd>({FIELD_SM_MOVE_END});
  table.Add<Receive_MonsterMove>({FIELD_SM_MONMOVE});
}
