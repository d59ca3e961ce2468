#pragma once
#include <memory>

#include "engine/scene/component.h"

struct QuestInfo;

// Tells of the quest of a scroll, hands it in or gives it up.
// Not built yet.
class UI_QuestInfo_Scroll : public Component {
 public:
  static inline Ref<UI_QuestInfo_Scroll> instance;

  // Opens it, or draws it anew.
  void SetScrollData(const std::shared_ptr<QuestInfo>& /*quest*/) {}
  void OnClicked_Close() {} // while it is open

  std::shared_ptr<QuestInfo> questInfo;
  bool IsQuestInfo = false; // it shows
};
