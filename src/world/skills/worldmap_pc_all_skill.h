#pragma once
#include <array>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "combat/heroes/pc_state.h"
#include "combat/heroes/skill_clip_events.h"
#include "engine/scene/component.h"
#include "ui/popups/touch_cover.h"

template <class T>
class Kind;
class Animator;
class CommonSkill;
class FieldSkill;
class SpacialDirectCamera;
class WorldMap_PC_Controller;
class WorldMap_UnitData;
struct CSPACKET_ARCHER_SKILL_NONTARGET;
struct ReceivePacket;
struct Receive_SkillStrike;
struct WorldMap_PlayerState;

// The skills of a hero in a field, the player's own or another's. Each family of skills is a FieldSkill,
// which decides each step. This class has what they share.
// `E_PC_State` names two things here: a family, such as SKILL_SPIRITTORNADO, and the state in which the hero
// casts the skill of a slot, SKILL_A to SKILL_E.
class Worldmap_PC_AllSkill : public Component, public SkillClipEvents {
 public:
  using Packet = std::shared_ptr<ReceivePacket>;
  using Record = const WorldMap_PlayerState*;
  using Sections = std::array<std::int32_t, 5>;

  Worldmap_PC_AllSkill();
  ~Worldmap_PC_AllSkill() override;
  static void Describe(Kind<Worldmap_PC_AllSkill>& kind);
  void Initialize(std::int32_t jobID);
  void ResetRegist(); // called by Initialize

  // The hero and his states call these. The skill's family decides what happens.

  void SendSkillPacket(int skillID); // the player's request
  void SkillAttack(const Packet& packet, int skillID); // the server's answer
  void SkillStrike(const Packet& packet, int skillID); // the server's hits
  // The slot's state calls these three when it begins, in each frame and when it ends.
  void SkillStart(int skillID, bool isSpecial);
  void SkillUpdate();
  void SkillDeactive(Record state);
  // Counter attack: a hit on the hero, and the walk of another player's hero.
  void CounterAttackHit(Ref<SceneObject> attacker);
  void CounterAttackMoveUpdate(const ReceivePacket& packet);

  // Families and slots.

  // Returns the hero's object for the family, which is named by its state.
  FieldSkill& Family(E_PC_State family);
  static E_PC_State GetSkillState(int skillID); // the skill's family, or NONE
  static int GetMainSkillID(int skillID); // first skill of the family
  static int GetCatapultSkillID(int skillID); // 0 for other skills; nothing calls this
  static E_PC_State GetSkillSlotState(int slot); // SKILL_A to SKILL_E, or NONE
  int GetSkillSlotIndex(int skillID) const; // -1 if the hero hasn't chosen the skill

  // Functions for the families.

  bool IsLocalPlayer() const;
  // Turns the hero to the target, or to his own target if none is given. Ignores targets that are out of
  // reach.
  void LookTarget(Ref<SceneObject> target = {});
  // Returns the state that the answer starts.
  WorldMap_PlayerState StepOf(const CSPACKET_ARCHER_SKILL_NONTARGET& answer) const;
  // Returns the state that the answer starts, but always SKILL_A: the caller sets the slot's state. Changes
  // nothing. Returns `nullopt` if the message isn't a Receive_SkillAttack.
  virtual std::optional<WorldMap_PlayerState> ChangePlayerState(const ReceivePacket& packet) const;
  bool PlaySkillClip(); // returns false if the skill has no row
  bool HasPlayedSkillClip() const;
  void DeactiveDefault(Record state); // ends the skill as most families do

  // Hits (skill_sections.cpp). A strike is the server's message with the hits of one section of the skill.
  // The family passes it to `Strike` if the clip shows the hits, and to `SetSkillStrike` if a projectile
  // does.

  // Returns null and logs a warning if the skill has no level row.
  static const Sections* GetSkillHitCount(int skillID);
  static int GetSkillHitCountAllSum(int skillID);
  int SectionHits(int skillID) const; // number of hits in the current section
  void BeginSections(int skillID);
  // Stores the strike's hits until the clip reaches them.
  void Strike(const Receive_SkillStrike& strike);
  // Shows one hit. If it was the last of its section, requests the next section.
  void SkillStrike();
  // Same, but requests the next section at the target's position.
  void SkillArrowRainSecondPacket();
  void Skill_OneAttack(float /*angle*/) override { SkillStrike(); }
  void HitEventForce(); // shows all hits that are left

  // Strikes that wait for a projectile, or for the skill's end.
  virtual void SetSkillStrike(const Packet& packet); // adds one, unless the hero is hidden
  int GetSkillPacketCount() const { return static_cast<int>(packetQueue.size()); }
  // Removes the oldest one and returns it to the projectile that shows it. Requests the next section at once.
  // Returns null if no strike waits.
  std::shared_ptr<Receive_SkillStrike> GetSkillStrikePacket();
  std::deque<Packet> TakeSkillStrikes();

  // Effects and skill objects, which the clip creates (skill_effects.cpp).

  void Skill_Effect_Setting(int skillIndex) override;
  void EffectTransform(SceneObject& obj, int count) const;
  void MoveEffect(); // makes the effect follow the hero, if it should
  void Skill_FollowChar_Start() override { followsPosition = true; }
  void Skill_FollowChar_End() override { followsPosition = false; }
  void Skill_RotateFollowChar_Start() { followsRotation = true; }
  void Skill_RotateFollowChar_End() { followsRotation = false; }
  void Skill_ContinuousAttack(int hitCount) override;
  void Skill_FxRelease(int childIndex) override;
  void FetchSkillObject(int effectIndex) override;
  // Creates the turret with the id that the server has sent.
  void FetchSkillObject(std::uint32_t objectID, int skillID);
  void CreateZoneBuffObject(int skillID, float duration);
  void AttachProjectileAttack(EffectType type) override;
  void AniEventAttackStart() { attack = true; }
  void AniEvetnAttackEnd() { attack = false; }

  // Cameras of special skills. Only the player's own hero has them.

  void UpdateSpecialSkillCamera();
  void SetSpecialSkillCamera(int specialSkillId);
  void ReleaseSpecialSkillCamera(int specialSkillId);
  void AcitveSpecialCamera();
  void DeactiveSpecialCamera();

  int skillID = 0; // the running skill, or the last one
  int skillGrade = 0;
  bool attack = false; // true between the clip's events AniEventAttackStart and AniEvetnAttackEnd

 private:
  Animator& GetAnimator() const;
  bool CountHit();
  Ref<CommonSkill> HitArea() const;
  template <class Prepare>
  Ref<SceneObject> PlaceSkillObject(int skillID, int index, Prepare prepare);
  bool AddSpecialCamera(int id);

  Ref<WorldMap_PC_Controller> controller;
  Ref<WorldMap_UnitData> unitData;
  std::map<E_PC_State, std::unique_ptr<FieldSkill>> families; // those that have been used

  E_PC_State skillState = E_PC_State::NONE; // the running skill's family
  std::string stateName; // name of its clip
  bool isSpecial = false;
  float range = 0;
  std::deque<Packet> packetQueue;

  Ref<SceneObject> skillEffectParent, skillEffectTransform;
  int lastIndex = 0;
  bool followsPosition = false, followsRotation = false; // the effect follows the hero

  std::map<int, Ref<SpacialDirectCamera>> specialCameras;
  Ref<SpacialDirectCamera> shownCamera;
  std::optional<TouchCover> cover; // while that camera shows the hero
  std::optional<bool> beforeDof; // setting before a special skill switched it off
};
