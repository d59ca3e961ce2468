#pragma once
#include "engine/scene/object.h"

enum class QuestTitleType : std::int32_t;
struct QuestInfo;

// The quests that the player follows.
// Not built yet.
class UI_WorldQuest_Manager : public Component {
 public:
  static inline Ref<UI_WorldQuest_Manager> instance;
  static inline std::vector<std::shared_ptr<QuestInfo>> listQuestInfo;

  void Enable_SceneChange() {}
  QuestTitleType SelectQuestType() const { return {}; } // of the slot that was tapped
  void Reset_SlotFX() {}
};
