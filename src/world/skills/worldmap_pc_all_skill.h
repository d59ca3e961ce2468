#pragma once
#include <array>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "combat/heroes/pc_state.h"
#include "combat/heroes/skill_clip_events.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "ui/popups/touch_cover.h"

template <class T>
class Kind;
class Animator;
class CommonSkill;
class SpacialDirectCamera;
class WorldMap_PC_Controller;
class WorldMap_UnitData;
struct CSPACKET_ARCHER_SKILL_NONTARGET;
struct CSPACKET_ARCHER_SKILL_TARGET;
struct CSPACKET_NORMALSTRUCK;
struct ReceivePacket;
struct Receive_SkillArcher_Target;
struct Receive_SkillStrike;
struct WorldMap_PlayerState;

// Runs the skills of a hero in a field, the player's own or another's. Sends the request, plays the clip when
// the server answers, and shows the server's hits when the clip reaches them. A family of skills that works
// differently has handlers under its main id.
class Worldmap_PC_AllSkill : public Component, public SkillClipEvents {
 public:
  using Packet = std::shared_ptr<ReceivePacket>;
  using Record = const WorldMap_PlayerState*;
  using Sections = std::array<std::int32_t, 5>;

  // Requests, answers, and the course of a skill (worldmap_pc_all_skill.cpp).

  static void Describe(Kind<Worldmap_PC_AllSkill>& kind);
  void Initialize(std::int32_t jobID);
  void ResetRegist();

  void SendSkillPacket(int skillID);
  void SkillAttack(const Packet& packet, int skillID);
  void SkillStrike(const Packet& packet, int skillID);
  // Turns the hero to the target, or to his own target if none is given. Ignores targets that are out of
  // reach.
  void LookTarget(Ref<SceneObject> target = {});

  void SkillStart(int skillID, bool isSpecial);
  void SkillUpdate();
  void SkillDeactive(Record state);
  void DeactiveDefault(Record state);

  // Returns the state that the answer starts, as if its skill were in the first slot. Returns `nullopt` for
  // other messages.
  virtual std::optional<WorldMap_PlayerState> ChangePlayerState(const ReceivePacket& packet) const;

  static int GetMainSkillID(int skillID);
  static E_PC_State GetSkillState(int skillID);
  static E_PC_State GetSkillSlotState(int slot);
  int GetSkillSlotIndex(int skillID) const; // -1 if the hero hasn't chosen the skill
  bool IsLocalPlayer() const;

  // Hits. They come in sections of some hits each (skill_sections.cpp).

  void Strike(const Receive_SkillStrike& strike);
  virtual void SetSkillStrike(const Packet& packet);
  // Shows one hit. If it was the last of its section, requests the next section.
  void SkillStrike();
  void SkillArrowRainSecondPacket();
  void Skill_OneAttack(float /*angle*/) override { SkillStrike(); }
  void HitEventForce();

  int GetSkillPacketCount() const { return static_cast<int>(packetQueue.size()); }
  // Returns the oldest waiting strike for a projectile, which shows it. Requests the next section at once.
  std::shared_ptr<Receive_SkillStrike> GetSkillStrikePacket();

  // Returns null and logs a warning if the skill has no level row.
  static const Sections* GetSkillHitCount(int skillID);
  static int GetSkillHitCountAllSum(int skillID);

  // Effects, skill objects and cameras (skill_effects.cpp).

  void Skill_Effect_Setting(int skillIndex) override;
  void FetchSkillObject(int effectIndex) override;
  // Creates the turret with the id that the server has sent.
  void FetchSkillObject(std::uint32_t objectID, int skillID);
  void CreateZoneBuffObject(int skillID, float duration);
  void AttachProjectileAttack(EffectType type) override;
  void Skill_ContinuousAttack(int hitCount) override;
  void Skill_FxRelease(int childIndex) override;
  void Skill_FollowChar_Start() override { followsPosition = true; }
  void Skill_FollowChar_End() override { followsPosition = false; }
  void Skill_RotateFollowChar_Start() { followsRotation = true; }
  void Skill_RotateFollowChar_End() { followsRotation = false; }
  void EffectTransform(SceneObject& obj, int count) const;

  // Only the player's own hero has special cameras.
  void UpdateSpecialSkillCamera();
  void SetSpecialSkillCamera(int specialSkillId);
  void ReleaseSpecialSkillCamera(int specialSkillId);
  void AcitveSpecialCamera();
  void DeactiveSpecialCamera();

  // Skills of the warrior and the shield class (melee_skills.cpp).

  void AniEventAttackStart() { attack = true; }
  void AniEvetnAttackEnd() { attack = false; }
  void CounterAttackHit(Ref<SceneObject> attacker);
  void CounterAttackMoveUpdate(const ReceivePacket& packet);

  // Skills of the archer and the sorcerer (ranged_skills.cpp).

  Packet GetSkillPacketArcherTarget(); // the oldest waiting answer, or null
  static int GetCatapultSkillID(int skillID);

  int skillID = 0; // the running skill, or the last one
  int skillGrade = 0;
  std::shared_ptr<Receive_SkillArcher_Target> explosionTargetPacket;
  std::uint32_t chainArrowTargetObjectID = 0;

 private:
  using Step = void (Worldmap_PC_AllSkill::*)();
  using SkillState = void (Worldmap_PC_AllSkill::*)(Record);
  using SkillStrikeFun = void (Worldmap_PC_AllSkill::*)(const Packet&);
  using SendSkill = void (Worldmap_PC_AllSkill::*)(int);

  enum MainSkill {
    spiritTornado = 3115,
    shieldCharge = 3301,
    battleShout = 3304,
    counterAttack = 3310,
    arrowRain = 3401,
    explosionArrow = 3404,
    supportingArrow = 3407,
    chainArrow = 3410,
    catapult = 3413,
    judgment = 3513,
  };

  Animator& GetAnimator() const;
  void DefaultSkillAttack(const Packet& packet, int skillID);
  void DefaultUpdate();
  WorldMap_PlayerState StepOf(const CSPACKET_ARCHER_SKILL_NONTARGET& cast) const;
  // Returns false if the skill has no row.
  bool PlaySkillClip();
  bool HasPlayedSkillClip() const;

  void DefaultSkillStrike(const Packet& packet);
  int SectionHits(int skillID) const;
  bool CountHit();
  bool EnterNextSection(const Sections& hits, int skillID, bool ask);

  Ref<CommonSkill> HitArea() const;
  template <class Prepare>
  Ref<SceneObject> PlaceSkillObject(int skillID, int index, Prepare prepare);
  bool AddSpecialCamera(int id);

  void RegisterSkillWarrior();
  void RegisterSkillMacho();
  void SendSkillSpiritTornado(int skillID);
  void StrikeSpiritTornado(const Packet& packet);
  void DeactivateSpiritTornado(Record);
  void ActivateCounterAttack(Record);
  void UpdateCounterAttack();
  void CounterAttackUpdateReady();
  void CounterAttackNormalUpdate();
  void CounterAttackUpdate();
  void DeactivateCounterAttack(Record);
  void ResetStanceTime();
  void ActivateShieldCharge(Record);
  void UpdateShieldCharge();
  void DeactivateShieldCharge(Record state) { DeactiveDefault(state); }
  void ActivateBattleShout(Record);
  void DeactivateBattleShout(Record) { animationEventSkip = false; }

  void RegisterSkillArcher();
  void RegisterSkillSorcerer();
  std::uint32_t TargetID() const;
  void BeginSections(int skillID);
  WorldMap_PlayerState AimedStepOf(const CSPACKET_ARCHER_SKILL_TARGET& cast);
  void StartAimedSkill(const WorldMap_PlayerState& step);
  void SendSkillArrowRain(int skillID);
  void SkillAttackArrowRain(const Packet& packet);
  void SendSkillCatapult(int skillID);
  void SkillAttackCatapult(const Packet& packet);
  void SkillStrikeCatapult(const Packet& packet) { packetQueue.push_back(packet); }
  void ActivateCatapult(Record);
  void DeactivateCatapult(Record) { animationEventSkip = false; }
  void SendSkillSupportingArrow(int skillID);
  void SkillAttackSupportingArrow(const Packet& packet);
  void SkillStrikeSupportingArrow(const Packet& packet);
  void SendSkillExplosionArrow(int skillID);
  void SkillAttackExplosionArrow(const Packet& packet);
  void SkillStrikeExplosionArrow(const Packet& packet);
  void Explosion(const Receive_SkillStrike& strike, std::uint32_t mainTargetID, int stepCount);
  bool AttackHit(const CSPACKET_NORMALSTRUCK& record);
  void PutSecondMarker(std::uint32_t objectID);
  void SendSkillChainArrow(int skillID);
  void SkillAttackChainArrow(const Packet& packet);
  void DeactivateChainArrow(Record);
  void SkillStrikeJudgement(const Packet& packet);

  std::map<int, SkillState> activations, deactivations;
  std::map<int, Step> updates;
  std::map<int, SendSkill> sendPackets;
  std::map<int, SkillStrikeFun> skillAttacks, skillStrikes;

  Ref<WorldMap_PC_Controller> controller;
  Ref<WorldMap_UnitData> unitData;
  E_PC_State skillState = E_PC_State::NONE; // state of the skill's family
  std::string stateName; // name of the skill's clip
  bool isSpecial = false;
  float range = 0;
  std::deque<Packet> packetQueue; // strikes that wait for a projectile, or for the skill's end

  Ref<SceneObject> skillEffectParent, skillEffectTransform;
  int lastIndex = 0, effectCount = 0;
  bool followsPosition = false, followsRotation = false; // the effect follows the hero
  bool animationEventSkip = false; // if true, the clip creates no skill objects
  std::map<int, Ref<SpacialDirectCamera>> specialCameras;
  Ref<SpacialDirectCamera> shownCamera;
  std::optional<TouchCover> cover; // while that camera shows the hero
  std::optional<bool> beforeDof; // setting before a special skill switched it off

  Step counterAttackUpdate = nullptr;
  bool isCounterAttackStart = false, isCounterAttackMove = false;
  float counterAttackMoveValue = 0; // 1 if the hero moved in the last frame
  float counterAttackSendMoveUpdate = 0; // seconds since the last report
  Vec2 counterAttackMoveDirection{0}; // only for other players' heroes
  float remainTime = 0;
  bool attack = false; // true between the clip's events AniEventAttackStart and AniEvetnAttackEnd
  bool canSteerCharge = false; // the player can steer the charge

  std::map<int, double> catapultActiveTimes;
  double catapultCoolTime = 0; // time of the last request for a catapult
  int explosionArrowStepCount = 0;
  std::deque<Packet> archerTargetPacketQueue; // answers that wait for their chain arrow
};
