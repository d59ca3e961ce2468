/*
 * Formats a player's waiting action as one line of text; without a target, the target's name is
 * left blank.
 */
#include "world/field/world_map_object_state.h"

#include "combat/heroes/pc_state.h"
#include "core/helpers/place_text.h"
#include "engine/scene/object.h"

std::string WorldMap_PlayerState::Log() const {
  return fmt::format(
      "ObjectId : {}, targetObject : {}, currentPosition : {}, nextState : {}, "
      "direction : ({:.1f}, {:.1f})",
      objectID, targetObject ? targetObject->name : "", PlaceText(curPos), NameOf(nextState), dir.x, dir.y);
}
