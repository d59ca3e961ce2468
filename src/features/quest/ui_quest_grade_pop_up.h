#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
struct QuestInfo;

// The popup of a quest's grade.
// Not built yet.
class UI_QuestGrade_PopUp : public Component {
 public:
  static inline Ref<UI_QuestGrade_PopUp> instance;

  static void Describe(Kind<UI_QuestGrade_PopUp>&) {}

  void SetQuestData(const std::vector<std::shared_ptr<QuestInfo>>& /*quests*/) {}
  bool IsQuestGrade = false; // it shows
};
