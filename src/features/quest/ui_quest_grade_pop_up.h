#pragma once
#include "engine/scene/object.h"

// The popup of a quest's grade.
// Not built yet.
class UI_QuestGrade_PopUp : public Component {
 public:
  static inline Ref<UI_QuestGrade_PopUp> instance;

  bool IsQuestGrade = false; // it shows
};
