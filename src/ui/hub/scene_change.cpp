/*
 * Names the active scene, and groups the field sub types CASTLE, BOSS_EVENT and SEVER_BATTLE as
 * castle scenes.
 */
#include "ui/hub/scene_change.h"

#include "engine/scene/scene.h"
#include "tables/rows/kinds/scene_type.h"

const std::string& CommonMethod::GetCurrentSceneName() {
  return ActiveScene();
}

bool CommonMethod::IsCastleSubSceneType(E_FIELDSCENE_SUBTYPE type) {
  return type == E_FIELDSCENE_SUBTYPE::CASTLE || type == E_FIELDSCENE_SUBTYPE::BOSS_EVENT ||
         type == E_FIELDSCENE_SUBTYPE::SEVER_BATTLE;
}
