#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/ref.h"

class QuestGuideManager;
class SceneObject;

// The hint at a skill's button, which shows how a quest is done. The hero's quests decide whether there is
// one.
class QuestHint {
 public:
  // Removes a hint that the player no longer needs, and shows the one that he needs now. Call this when his
  // quests have changed, or when a lesson begins or ends.
  void Update(QuestGuideManager& guide);
  // Removes the quest's hint for the rest of the scene, because the player has used the button. Does nothing
  // if the hint isn't shown.
  void ButtonUsed(std::int32_t questID);
  void Reset(); // call this when a scene begins

 private:
  void Remove();

  Ref<SceneObject> shown;
  std::int32_t quest = 0; // to which the shown hint belongs
  std::vector<std::int32_t> usedQuests; // quests whose button the player has used in this scene
};
