#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ref.h"

class NPC_LobbyController;
class SceneObject;
struct IconInfo;

// The NPCs of a town or a field.
class NpcGroup {
 public:
  // Creates the NPCs that the table lists for the active scene.
  void Create(const Ref<SceneObject>& pool);
  Ref<NPC_LobbyController> Find(int npcID) const;
  int NearestTo(const Vec3& position, float reach) const; // -1 if no visible NPC is within reach
  bool IsConversation() const;
  void ListIcons(std::vector<IconInfo>& iconList) const;

  OrderedMap<int, Ref<NPC_LobbyController>> dic_npcs;
};
