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

// An NPC in a town or field. He offers a quest or a service to the hero who comes near.
class NPC_LobbyController : public Component {
 public:
  // NPCs with these services, if the hero is near them
  static inline Ref<NPC_LobbyController> smith, bossGuide;

  static void Describe(Kind<NPC_LobbyController>&) {}
  void OnCreate() override;
  void OnStart() override;
  void OnPhysicsStep() override;

  // The owner of the scene calls these three in this order.
  void SetData_ID(std::int32_t id);
  void SetData_Label(float dialogRadius, const std::string& name, const std::string& title);
  void SetData_Mark(NPC_STATUS status, float markRadius);

  // Called when the player's quests have changed.
  void UpdateNew_Alarm();
  void Visible_Mark_New(NPC_STATUS status, const QuestInfo* quest);
  void Visible_NPCAlarm(bool visible);
  void Visible_NPCReaction(bool visible, NPC_REACTION reaction, const Vec3& position);

  // These return false if the collider isn't the player's hero.
  bool TriggerEnter(const Collider& other);
  bool TriggerExit(const Collider& other);
  void SetNPCQuestOn(std::int32_t characterID);
  void SetNPCQuestOff();
  void SetNPCReactionOn() { SetNPCReaction(true); }
  void SetNPCReactionOff() { SetNPCReaction(false); }
  // Returns true if the position is in the box around the sphere of the dialogue.
  bool IsInColliderBound(const Vec3& position) const;
  static Ref<Mover> GetLocalPlayerCollider();

  std::int32_t npcID = 0;
  std::string nickName;
  bool isConversation = false; // the hero can't walk during the conversation
  bool isLocalPlayerInColliderBound = false;
  Ref<NPC_LobbyQuestMark> questMark;
  Ref<SceneObject> nickNameLabel; // a name tag that belongs to the NPC, not to the plate manager

 private:
  void SetNPCReaction(bool near);
  void OfferQuest(const std::shared_ptr<QuestInfo>& quest, bool near, std::int32_t characterID);

  Ref<SphereCollider> reactionCollider; // sphere in which the hero can talk to the NPC
  Ref<SceneObject> questMarkT;
};
