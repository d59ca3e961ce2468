/*
 * Gives an NPC a mark widget on the HUD and passes the quest status, the alarm and the service on
 * to it. SetData_Mark creates the widget; before that, or if it couldn't be made, the other
 * methods do nothing.
 */
#include "world/town/npc_lobby_quest_mark.h"

#include "core/helpers/copy_of.h"
#include "core/helpers/log_mgr.h"
#include "core/pools/pool_manager.h"
#include "engine/physics/collider.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "world/town/ui_quest_mark.h"

COMPONENT(NPC_LobbyQuestMark);

namespace {

Ref<SceneObject> MakeWidget() {
  // Takes a widget from the pool if it can, and copies the prefab if there is no pool or the pool
  // hands out none.
  if (const auto pooled =
          PoolManager::instance ? PoolManager::instance->Fetch(E_PoolObjectType::UI_NPC_MARK) : nullptr)
    return pooled;
  return CopyOf("Prefabs/OutGame/Quest/Quest_NPC_Mark");
}

} // namespace

void NPC_LobbyQuestMark::SetData_Mark(NPC_STATUS status, float radius) {
  // A second call changes neither status nor radius. Use Visible_Mark to change the status later.
  if (uiMark) return;
  const auto marks = FindObject("QuestMarkes");
  const auto widget = marks ? MakeWidget() : nullptr;
  if (!widget) return;
  widget->SetParent(marks, KeepPose::Local);
  // Sets the scale explicitly, so one left from the prefab or an earlier use doesn't carry over.
  widget->SetLocalScale(Vec3(1));
  uiMark = widget->Get<UI_QuestMark>();
  if (!uiMark) {
    return LogMgr::LogWarning(
        LogEnum::Default,
        "[NPC_LobbyQuestMark : SetData_Mark] Not Found Name E_PoolObjectType.UI_NPC_MARK...");
  }
  if (const auto sphere = Object().Get<SphereCollider>()) sphere->radius = radius;
  if (const auto anchor = Object().Find("QuestMark")) uiMark->SetMark(anchor->Position(), status);
}

void NPC_LobbyQuestMark::Destroy() {
  if (uiMark) uiMark->Object().Destroy();
}

void NPC_LobbyQuestMark::Visible_Mark(NPC_STATUS status) {
  if (uiMark) uiMark->SetMark(Object().Position(), status);
}

void NPC_LobbyQuestMark::Visible_NPCAlarm(bool visible) {
  if (uiMark) uiMark->Visible_NPCAlarm(visible);
}

void NPC_LobbyQuestMark::Visible_NPCReaction(bool visible, NPC_REACTION reaction, const Vec3& position) {
  if (uiMark) uiMark->Visible_NPCReaction(visible, reaction, position);
}
