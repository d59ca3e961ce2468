#pragma once
#include <optional>

#include "core/helpers/hook.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "world/town/npc_status.h"

template <class T>
class Kind;
class Sprite;

// Sign above an NPC's head for his quest. While the hero stands near, it also has a button for the quest or
// for the NPC's service.
class UI_QuestMark : public Component {
 public:
  static void Describe(Kind<UI_QuestMark>& kind);
  void OnLateFrame() override;

  // Shows the status of the NPC's quest above his head. If the sign shows the NPC's service instead, only
  // updates its position.
  void SetMark(const Vec3& npcPos, NPC_STATUS npcMark);
  void Visible_NPCAlarm(bool visible);
  void Visible_NPCReaction(bool visible, NPC_REACTION reaction, const Vec3& questMarkPos);
  void OnClicked_NPCAlarm();

  NPC_STATUS questMark = NPC_STATUS::NONE;
  NPC_REACTION reactionMark = NPC_REACTION::NONE;

 private:
  void ShowButton(bool visible, const Vec3& place);

  Ref<SceneObject> frameObject, suggestSprite, rewardSprite, alarmButton;
  Ref<Sprite> iconSprite;
  Vec3 placeAboveSign{0}; // position of the quest's button
  std::optional<Vec3> markPosition;
};

// Does what the button above the NPC offers: his quest, or his service. `shopCategory` is 0 for NPCs without
// goods.
inline constinit Hook<void(NPC_REACTION reaction, int shopCategory)> UseNpcButton;
