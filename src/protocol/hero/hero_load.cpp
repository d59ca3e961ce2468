/*
 * Registers the load messages of lobby and field, and a recovery notice that uses the plain base
 * type.
 */
#include "protocol/hero/hero_load.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_SM_Protocol;

void AddHeroLoadMessages(MessageTable& table) {
  table.Add<Receive_Lobby_HeroDetailInfo>({LOBBY_SM_HERO_LOADINFO});
  table.Add<Receive_HeroDetailInfo>({FIELD_SM_HERO_LOADINFO});
  table.Add<ReceivePacket>({FIELD_SM_HERO_RECOVERYHP});
}
