/*
 * Publishes the map's effect manager through a static reference and switches on an effect for a
 * given parent. If GetEffect finds none, PlayEffect only logs an error with the effect's name.
 */
#include "stage/map/ui_stage_effect_list.h"

#include "core/helpers/log_mgr.h"

COMPONENT(UI_StageEffectList);

void UI_StageEffectList::Describe(Kind<UI_StageEffectList>& kind) {
  kind.Extends<UI_EffectManager>();
}

void UI_StageEffectList::OnCreate() {
  instance = *this;
  UI_EffectManager::OnCreate();
}

void UI_StageEffectList::PlayEffect(Ref<SceneObject> targetParent, E_UIStageSelectEffect type) const {
  if (const Ref<SceneObject> effect = GetEffect(type, targetParent)) return effect->SetActive(true);
  LogMgr::LogError(LogEnum::Default, "[UI_StageEffectList : PlayEffect] Not Found Target Effect : {}",
                   NameOf(type));
}
