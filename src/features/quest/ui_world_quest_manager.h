#pragma once
#include "engine/scene/object.h"

enum class QuestTitleType : std::int32_t;
enum class QuestType : std::int32_t;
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
  int OnGetQuest_Count(QuestType /*type*/) const { return 0; }
  // With its tab of the party panel, and as that slides.
  void Visible(bool /*bVisible*/) {}
  void Visible_Tween(bool /*bVisible*/) {}
};
