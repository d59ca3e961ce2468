#pragma once
#include <deque>

#include "core/events/event_params.h"
#include "ui/banners/banner.h"

class Label;
class Tween;
class UI_ItemObjectSlot;
class UI_Quest_RewardDisplay;

// Shows the items from a mission or an achievement until the player confirms them. Further rewards wait in a
// queue.
class UI_PopupQuestReward : public CommonPopup {
 public:
  static void Describe(Kind<UI_PopupQuestReward>& kind);
  void onConfirmMethod();

 private:
  void RegisterEventObject() override;
  void EventOpenQuestReward(const EventParamQuestReward& param);
  void EventCloseQuestReward();
  void ShowFirst();
  void ClearInfo();

  Ref<SceneObject> grid;
  Ref<Label> descriptionLabel, subDescriptionLabel;
  std::vector<Ref<UI_ItemObjectSlot>> listItemSlots;
  std::deque<EventParamQuestReward> rewards; // the first one is on show
};

// Banner for a quest that is done. After a scroll's quest, the next scroll may be used automatically.
class UI_PopupQuestReward_Simple : public Banner {
 public:
  static void Describe(Kind<UI_PopupQuestReward_Simple>& kind);
  void OnFrame() override { YieldsToWindows(); }

 private:
  void RegisterEventObject() override;
  void EventOpenQuestRewardSimple(const EventParamQuestReward_Simple& param);
  void EventCloseQuestRewardSimple();

  Ref<Label> descriptionLabel;
  Ref<Tween> fade;
  Ref<UI_Quest_RewardDisplay> rewardDisplay;
  std::int32_t questID = 0; // id of the quest on show
};
