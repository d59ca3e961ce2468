#pragma once
#include <optional>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "world/town/npc_status.h"

template <class T>
class Kind;
class Sprite;

// Floats over an NPC's head: a sign for his quest and, while the hero stands near, a button for quest or
// service.
class UI_QuestMark : public Component {
 public:
  static void Describe(Kind<UI_QuestMark>& kind);
  void OnLateFrame() override;

  // Once the NPC has shown a service, his quest's status no longer changes.
  void SetMark(const Vec3& _npcPos, NPC_STATUS _eNpcMark);
  void Visible_NPCAlarm(bool _visible);
  void Visible_NPCReaction(bool _visible, NPC_REACTION _eReaction, const Vec3& _questMark_Pos);
  void OnClicked_NPCAlarm();

  NPC_STATUS questMark = NPC_STATUS::NONE;
  NPC_REACTION reactionMark = NPC_REACTION::NONE;

 private:
  void ShowButton(bool visible, const Vec3& place);

  Ref<SceneObject> tran_frame, spt_suggest, spt_reward, btn_alarm;
  Ref<Sprite> spt_icon;
  Vec3 placeAboveSign{0}; // of the quest's button
  std::optional<Vec3> _markPosition;
};
