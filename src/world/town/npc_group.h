#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ref.h"

class NPC_LobbyController;
class SceneObject;
struct Ray;
struct IconInfo;

// The people who live in a town or a field.
class NpcGroup {
 public:
  // Those that the table puts into the active scene.
  void Create(const Ref<SceneObject>& pool);
  Ref<NPC_LobbyController> Find(int npcID) const;
  int NearestTo(const Vec3& position, float reach) const; // -1 when none is shown within reach
  Ref<SceneObject> SeenAlong(const Ray& ray) const; // none, or whom the ray passes closest
  bool IsConversation() const;
  void ListIcons(std::vector<IconInfo>& iconList) const;

  OrderedMap<int, Ref<NPC_LobbyController>> dic_npcs;
};
