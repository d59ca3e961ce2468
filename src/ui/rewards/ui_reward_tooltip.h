#pragma once
#include <string_view>

#include "engine/scene/kind.h"

class UI_SelectReward;

// Shows information on a reward that the player touches. All reward slots share one tooltip.
class UI_Reward_Tooltip : public Component {
 public:
  static inline Ref<UI_Reward_Tooltip> instance;

  static void Describe(Kind<UI_Reward_Tooltip>& kind);
  void OnCreate() override;

  void Visible(bool visible) { Object().SetActive(visible); }
  // Fills the tooltip and places it above the anchor by that offset, but within the screen. The caller shows
  // it afterwards.
  void Set_ItemTooltip(Ref<SceneObject> anchor, std::string_view icon, std::string_view background,
                       std::string_view name, std::string_view explanation, float heightOffset);

 private:
  void Place(const SceneObject& anchor, float heightOffset);

  Ref<UI_SelectReward> slotTooltip;
};
