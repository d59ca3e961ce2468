// Nobody has a quest yet.
#include "protocol/content/quests.h"

#include "practice/world_service.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

void ListQuests(WorldService& world, WorldGuest& guest, const Request_Quest_Info&) {
  world.Send(guest, Receive_Quest_Info(SM_QUEST_INFO));
}

const WorldFeature quests([](WorldService& world) { world.On(CM_QUEST_INFO, ListQuests); });

} // namespace

} // namespace practice
