#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "world/town/npc_status.h"

template <class T>
class Kind;
class Collider;
class Mover;
class NPC_LobbyQuestMark;
class SphereCollider;
struct QuestInfo;

// Somebody who stands in a town or field, and offers a quest or a service to the hero who comes near.
class NPC_LobbyController : public Component {
 public:
  static inline Ref<NPC_LobbyController> smith, bossGuide; // at whom the hero stands

  static void Describe(Kind<NPC_LobbyController>&) {}
  void OnCreate() override;
  void OnStart() override;
  void OnPhysicsStep() override;

  // The scene's owner calls these three in turn.
  void SetData_ID(std::int32_t id);
  void SetData_Label(float dialogRadius, const std::string& name, const std::string& title);
  void SetData_Mark(NPC_STATUS status, float markRadius);

  // The player's quests have changed.
  void UpdateNew_Alarm();
  void Visible_Mark_New(NPC_STATUS status, const QuestInfo* quest);
  void Visible_NPCAlarm(bool visible);
  void Visible_NPCReaction(bool visible, NPC_REACTION reaction, const Vec3& position);

  // False for all but the player's hero.
  bool TriggerEnter(const Collider& other);
  bool TriggerExit(const Collider& other);
  void SetNPCQuestOn(std::int32_t characterID);
  void SetNPCQuestOff();
  void SetNPCReactionOn() { SetNPCReaction(true); }
  void SetNPCReactionOff() { SetNPCReaction(false); }
  // Within the box around the dialogue's sphere.
  bool IsInColliderBound(const Vec3& position) const;
  static Ref<Mover> GetLocalPlayerCollider();

  std::int32_t npcID = 0;
  std::string nickName;
  bool isConversation = false; // the hero stands still meanwhile
  bool isLocalPlayerInColliderBound = false;
  Ref<NPC_LobbyQuestMark> questMark;
  Ref<SceneObject> nickNameLabel; // a tag that is his own, not the plate manager's

 private:
  void SetNPCReaction(bool near);
  void Greet(bool near);
  void OfferQuest(const std::shared_ptr<QuestInfo>& quest, bool near, std::int32_t characterID);

  Ref<SphereCollider> reactionCollider; // its radius is that of the dialogue
  Ref<SceneObject> questMarkT;
  std::int32_t greeting = -1; // the bubble that he speaks in
};
