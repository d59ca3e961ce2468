#pragma once
#include <cstdint>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "world/town/npc_status.h"

template <class T>
class Kind;
class UI_QuestMark;

// The place of the quest mark above an NPC's head. Owns the widget that shows the mark.
class NPC_LobbyQuestMark : public Component {
 public:
  static void Describe(Kind<NPC_LobbyQuestMark>&) {}
  // Destroys the widget, because it is part of the HUD, which outlives the scene.
  void OnDestroy() override { Destroy(); }

  void SetData_ID(std::int32_t id) { npcID = id; }
  // Creates the widget, unless it exists.
  void SetData_Mark(NPC_STATUS status, float radius);
  void Destroy();

  void Visible_Mark(NPC_STATUS status);
  void Visible_NPCAlarm(bool visible);
  void Visible_NPCReaction(bool visible, NPC_REACTION reaction, const Vec3& position);

  std::int32_t npcID = 0;
  Ref<UI_QuestMark> uiMark;
};
