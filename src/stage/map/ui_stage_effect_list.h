#pragma once
#include "ui/widgets/ui_effect_manager.h"

NAMED_ENUM(E_UIStageSelectEffect, int, STAGEOPEN, STAGECLEAR, BONUSOPEN, THEMEOPEN, THEMECLEAR,
           STAGEGRADESTAR_001, STAGEGRADESTAR_002, STAGEGRADESTAR_003, STAGEGRADESTARTCOMPLETE, STAGEOPENIDLE)

// The effects of the stage map. There is one of each, which moves to where it is needed.
class UI_StageEffectList : public UI_EffectManager<E_UIStageSelectEffect> {
 public:
  static inline Ref<UI_StageEffectList> instance;

  static void Describe(Kind<UI_StageEffectList>& kind);
  void OnCreate() override;

  using UI_EffectManager::GetEffect;
  using UI_EffectManager::PlayEffect;
  void PlayEffect(Ref<SceneObject> targetParent, E_UIStageSelectEffect type) const;
};
