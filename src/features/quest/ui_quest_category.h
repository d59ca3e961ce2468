#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// The quests by their kinds.
// Not built yet.
class UI_QuestCategory : public Component {
 public:
  static inline Ref<UI_QuestCategory> instance;

  static void Describe(Kind<UI_QuestCategory>&) {}

  void FocusQuestSlotSetting(std::int32_t /*condition*/) {}
  void SetVisible(bool /*visible*/) {}
  bool IsQuestCategory_PopUp = false; // it shows
};
