#include "world/field/world_map_object_state.h"

#include "combat/heroes/pc_state.h"
#include "engine/scene/object.h"

std::string WorldMap_PlayerState::Log() const {
  return fmt::format(
      "ObjectId : {}, targetObject : {}, currentPosition : ({:.1f}, {:.1f}, {:.1f}), nextState : {}, "
      "direction : ({:.1f}, {:.1f})",
      objectID, targetObject ? targetObject->name : "", curPos.x, curPos.y, curPos.z, NameOf(nextState),
      dir.x, dir.y);
}
