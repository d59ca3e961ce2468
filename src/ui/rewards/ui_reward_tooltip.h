#pragma once
#include <string_view>

#include "engine/scene/kind.h"

class UI_SelectReward;

// Tells of a reward that the player touches. All slots share it.
class UI_Reward_Tooltip : public Component {
 public:
  static inline Ref<UI_Reward_Tooltip> instance;

  static void Describe(Kind<UI_Reward_Tooltip>& kind);
  void OnCreate() override;

  void Visible(bool visible) { Object().SetActive(visible); }
  // Leaves who only tapped the time to read it.
  void HideSoon();
  // Above the anchor by so much, but within the screen. Whoever places it shows it then.
  void Set_ItemTooltip(Ref<SceneObject> anchor, std::string_view icon, std::string_view background,
                       std::string_view name, std::string_view explanation, float heightOffset);

 private:
  Routine HideAfterReading();
  void Place(const SceneObject& anchor, float heightOffset);

  Ref<UI_SelectReward> slot_tooltip;
  RoutineHandle hiding;
};
