// Checks requests for warps. If the hero fights or is dead, the request isn't sent, and a tooltip tells the
// player why. Otherwise the hero is marked as warping.
#include "net/request_rules.h"
#include "protocol/wire/protocol_ids.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

namespace {

using enum WorldMap_CM_Protocol;

bool MayWarp(WorldMap_CM_Protocol warp) {
  if (BlockedByFight()) return false;
  if (auto* hero = WorldHero()) hero->SetIsWarp(true, static_cast<int>(warp));
  if (const auto fighter = FieldHero()) fighter->ChangeStateForceIdle();
  return true;
}

const RequestRule warps({LOBBY_CM_MAP_PORTALWARP, FIELD_CM_POTAL_WARP, FIELD_CM_ACTION_DIRECTMOVE,
                         CM_MAP_DUNGEON_PORTALWARP, CM_MAP_DUNGEON_LEAVE_PORTALWARP},
                        MayWarp);

} // namespace
