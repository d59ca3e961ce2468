#pragma once
#include <cstdint>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "world/town/npc_status.h"

template <class T>
class Kind;
class UI_QuestMark;

// Stands above an NPC's head, and owns the widget that is shown there.
class NPC_LobbyQuestMark : public Component {
 public:
  static void Describe(Kind<NPC_LobbyQuestMark>&) {}
  // The widget stands in the HUD, which outlives the scene.
  void OnDestroy() override { Destroy(); }

  void SetData_ID(std::int32_t id) { npcID = id; }
  // Makes the widget, once.
  void SetData_Mark(NPC_STATUS status, float radius);
  void Destroy();

  void Visible_Mark(NPC_STATUS status);
  void Visible_NPCAlarm(bool visible);
  void Visible_NPCReaction(bool visible, NPC_REACTION reaction, const Vec3& position);

  std::int32_t npcID = 0;
  Ref<UI_QuestMark> uiMark;
};
