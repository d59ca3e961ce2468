#pragma once
#include "engine/scene/object.h"

// The quests by their kinds.
// Not built yet.
class UI_QuestCategory : public Component {
 public:
  static inline Ref<UI_QuestCategory> instance;

  bool IsQuestCategory_PopUp = false; // it shows
};
