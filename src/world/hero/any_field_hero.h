#pragma once
#include <deque>
#include <memory>

#include "combat/heroes/enchant_glow.h"
#include "combat/heroes/player_unit_controller2.h"
#include "protocol/field/player_kill.h"
#include "tables/rows/kinds/hero_class.h"
#include "world/hero/common_hero.h"
#include "world/hero/fighting/attack_under_way.h"
#include "world/hero/worldmap_pc_state.h"
#include "world/monsters/world_map_hit_info.h"

class NavController;
class UI_WorldMapNickName;
class WorldMap_Gaget_Controller;
struct CSPACKET_ATTACK;
struct CSPACKET_HEROINFO;
struct CSPACKET_HEROMOVE;
struct CSPACKET_OBJ_ABILITY;
struct ChatMessage;
struct GuildBadge;
struct Receive_Archer_NormalAttack;
struct Receive_BeadInfo;
struct Receive_GrabStruck;
struct Receive_MoveStart;
struct Receive_NormalStruck;
struct Receive_SkillStrike;
struct Receive_Use_Object;
struct vector2;

// Relation of another player to this one. The settings decide for each group whether effects are shown.
enum class E_Player_Group : std::int32_t { NONE, PRIVATE, PARTY, GUILD };

// Base of all heroes in a field: their looks, mounts and attacks, and hits on them. Everything here shows
// what the server sends, for the player's own hero (`isLocalPlayer`) and for other players' heroes. Buttons,
// targets, walks and requests belong to WorldMap_PC_Controller, the own hero's class. A function of this
// class reaches them only through a virtual function.
class AnyFieldHero : public PlayerUnitController2, public CommonHero {
 public:
  void OnStart() override;
  void OnEnable() override {}
  void OnLateFrame() override;
  // Takes the server's record over. The figure may have shown another player before.
  virtual void Initialize(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate);
  // Called for all heroes when the field ends.
  void Deactivate();
  // Called when the hero's figure returns to the pool.
  void ResetUnit();

  E_CHARACTER HeroClass() const { return E_CHARACTER{unitData->unitId}; }
  SceneObject& Figure() const override { return Object(); }
  E_PC_State GetState() const { return pcState ? pcState->curState : E_PC_State::NONE; }
  bool IsIdleOrMoveState() const { return GetState() == E_PC_State::IDLE || GetState() == E_PC_State::MOVE; }
  bool IsDead() const override { return GetState() == E_PC_State::DIE; }
  bool IsDieState() const { return IsDead(); }
  // Returns true if the hero has fallen, or has no health left and is about to fall.
  bool IsObjectDie() const override { return IsDead() || unitData->hp < 1; }
  bool IsRiding() const override { return pcState && pcState->IsRide; }
  WorldMap_UnitData& WorldData() const;
  void ChangeAbility(const CSPACKET_OBJ_ABILITY& ability);
  void ChangeStateForceIdle();
  void Die() override;
  virtual void PlayerRevival();

  // Actions that the server sends (field_hero_moves.cpp). `SetPacket` adds the action to `que_State`.
  WorldMap_PlayerState PacketToPlayerInfo(const ReceivePacket& message) const;
  virtual void SetPacket(const ReceivePacket& message);
  virtual void MoveStart(const Receive_MoveStart& /*move*/) {}
  virtual void SetMoveEndPacket(const CSPACKET_HEROMOVE& move);
  virtual void GrabAttack(const std::shared_ptr<Receive_GrabStruck>& grab);
  void GuardMove(const ReceivePacket& message);
  void ClearPacketQueue() { que_State.clear(); }
  // Returns that point of the map at the hero's present height.
  Vec3 AtOwnHeight(const vector2& pos) const;

  // Appearance, name plate and sounds (field_hero_looks.cpp).
  void SetJobStep(int jobStep) override;
  void SetEnchantEff(int weaponLevel, int armorLevel);
  void Display_ChangeEquipFX(bool show) override;
  void SetNickNameActive(bool show);
  void SetNickTitle(std::int32_t titleID);
  bool IsNicknameVisible() const;
  void SetSpeechBubble(const ChatMessage& message);
  void LevelUp();
  // While the effect is on, the hero is invisible and dismounted.
  void SetWarpEffectState(bool isWarpEffect);
  float Loudness() const override;
  std::string GetStepSound() override;
  void PlayFootStepSound() override;
  void AniEventLocalPlayerSound(std::string_view soundName) override;
  // The next three events do nothing in a field: time never slows down there, and the clips call the state
  // machine directly to change the hero's parts.
  void AniEventSlowTime(float /*rate*/) override {}
  void AniEventDemonForm_StartChangeParts() override {}
  void AniEventDemonForm_EndChangeParts() override {}

  // The hero's mount (field_hero_vehicle.cpp).
  void SetVehicle(bool riding);
  void ReleaseVehicle() override;
  bool UpdateVehicle();
  // Returns the hero's mount. Loads it if necessary.
  Ref<SceneObject> GetVehicle();
  Ref<Animator> GetVehicleAnimator(Ref<SceneObject> vehicle = {});
  void UpdateVehicleAnimation(bool isMove);

  // Gadgets, boxes and beads (field_hero_gadgets.cpp).
  void StateChange_Gadget(WorldMap_Gaget_Controller& gadget, E_PC_State state);
  void GadgetComplete();
  void UpdateBeadInfo(const Receive_BeadInfo& beads);
  void LastGetBead(int grade, const vector2& pos, std::uint32_t targetObjectID);
  int GetNewBeadType(const Receive_BeadInfo& beads) const;

  // The hero's hits (fighting/field_hero_strikes.cpp). A strike point is the moment at which a clip hits.

  // Returns true while the hero attacks, from the request until he can act again.
  bool CheckSendPacket() const { return static_cast<bool>(underWay); }
  void ResetCharge();
  // Calls ResetCharge, and also removes the charge's effects.
  void CancelCharge();
  // The server sends an attack in two messages. `SetAttackPacket` only stores the first one.
  // `SetAttackStrike` starts the attack with its hits.
  void SetAttackPacket(const CSPACKET_ATTACK& attack);
  void SetAttackStrike(const std::shared_ptr<Receive_NormalStruck>& attack);
  void SetAttack_Long(const std::shared_ptr<Receive_Archer_NormalAttack>& longAttack);
  void SetSkill(const std::shared_ptr<ReceivePacket>& skillAttack, int skillID);
  void SkillStrike(const std::shared_ptr<ReceivePacket>& skillStrike, int skillID);
  // Gives the targets the hits of the attack's current section. They are shown at the clip's strike points.
  void TargetStrike(const WorldMap_HitInfo& info);
  void SaveHitTarget(const WorldMap_HitInfo& info); // called by TargetStrike
  // ObjectHit shows the hits of the next strike point, and ObjectHitForce all that are left.
  void ObjectHit(bool /*isSkill*/);
  void NormalAttackStrike() override { ObjectHit(false); }
  void ShowStrike(const Receive_SkillStrike& strike) override;
  void ObjectHitForce();
  int GetObjectHitCount() const { return static_cast<int>(hitTargetListQueue.size()); }
  // The next two functions show the hits of an attack, or of all arrows that aren't fired yet, without
  // waiting for the clip.
  void NormalAttackStrike_Force(const Receive_NormalStruck& attack);
  void SetAttack_Long_Strike_Force();
  void AniEventNormalAttack() override { ArcherNormalAttack(); }
  void ArcherNormalAttack();
  void FireArrows(std::size_t kept); // fires all arrows but the newest `kept`
  Vec3 ArrowStart();
  // Stores the next arrow's target in `target`, and returns it. Returns null if no arrow waits.
  Ref<SceneObject> GetLongAttackTarget();
  // Returns the id of the next arrow's target. Returns 0 if no arrow waits, and always if `isLong` is false.
  std::uint32_t GetTargetObjectID(bool isLong) const;
  // Returns the target of the player's own hero, or 0 for others: only the player's target frame needs it.
  virtual std::uint32_t CurrentTargetID() { return 0; }
  Ref<SceneObject> SkillTarget() const override { return target; }
  static int GetSkillHitCountAllSum(std::int32_t skillID);
  void ShowVictoryAction() override { pcState->ChangeState(E_PC_State::VICTORY); }

  // Hits on the hero, and his guard (fighting/field_hero_hits.cpp). `hp` is the hero's health after the hit.
  using Elements = std::span<const int>;
  void AddHit(const WorldMap_HitInfo_Detail& hit) { que_Hit.push_back(hit); }
  void HitEvent(); // shows the oldest hit in `que_Hit`
  // The hero doesn't react to the hit if `actionPass` is set.
  void BaseHit(Ref<SceneObject> attacker, int damageType, int damage, int hp, int knockType,
               const Vec3& destPos, Elements elementDamage, bool actionPass = false);
  // Returns true if the hero's guard has blocked the hit.
  bool SpecialActionHit(Ref<SceneObject> attacker, int damageType, int damage, int hp,
                        Elements elementDamage);
  void KnockOut(const Vec3& startPos, const Vec3& /*endPos*/, float aniTime);
  bool DotDamage(int hpType, int damage, E_PoolObjectType type, E_DAMAGE_TPYE) override;
  void Heal(int healValue);
  void UpdateUIDamage_Temp(int damage, int damageType, bool isBlock) const;
  using UnitController::UIRaceDamageMMO;
  void SetSpecialActionRoll(const vector2& pos, const vector2& /*newPos*/, const vector2& dir);
  // Starts or ends another player's guard.
  void SetSpecialActionGuard(const Vec3& pos, Vec2 dir);
  Routine StartGuard();
  void SetSpecialActionGuardEnd();
  void SetBattleState(bool on);
  void BattleStateMessage(int index) const;
  bool IsEffectVisible() const override;

  // Relations to other players (fighting/field_hero_player_kills.cpp).
  void SetGroup(E_Player_Group group) { playerGroup = group; }
  bool CheckMyGuild(std::string_view name) const { return !name.empty() && name == guildName; }
  void SetGuild(const GuildBadge& guild);
  void SetPKState(std::int32_t state);
  void RefreshPKState();
  Color GetPKStateColor() const;
  virtual void SetPKMode(std::int32_t mode);
  void SetPkPoint(std::int32_t point);
  void SetPKTime(std::int32_t time);
  void RefreshPKTime();

  // The demon form (fighting/field_hero_demon_form.cpp).
  bool CheckPossibleDemonform() const override { return pcState && pcState->CheckPossibleDemonform(); }
  void ApplyDemonForm();
  void ReleaseDemonForm();
  void ApplyDemonForm_Roar();
  void AniEventDemonForm_Roar() override { ApplyDemonForm_Roar(); }

  // Calls for the object that runs the hero's skills (skills/skill_effects.cpp).
  SkillClipEvents* GetSkillClipEvents() override;
  void AniEventSkill_ActiveSpecialCamera() override;
  void AniEventSkillStrike() override;
  void SetSpecialSkillCamera(std::int32_t skillID);
  void ReleaseSpecialSkillCamera(std::int32_t skillID);

  // The hero's state, mode, points and penalty time in fights between players.
  std::int32_t pkState = PKS_NORMAL, pkMode = PKM_NORMAL, pkPoint = 0, pkTime = 0;
  E_Player_Group playerGroup = E_Player_Group::NONE;

  // Components of the hero.
  Ref<Worldmap_PC_State> pcState;
  Ref<NavController> navController;
  Ref<SceneObject> damageUITransform, nickNameUITransform, arrowStartPos, beadPos;
  Ref<SceneObject> ui_nickName;
  Ref<UI_WorldMapNickName> nickCom;

  // The hero's current actions.
  // Actions from the server. The next one starts when the hero stands or walks.
  std::deque<WorldMap_PlayerState> que_State;
  AttackUnderWay underWay;
  std::shared_ptr<Receive_GrabStruck> grabInfo;
  Ref<SceneObject> target; // the unit that the hero fights
  Ref<WorldMap_Gaget_Controller> gadgetController; // gadget at which the hero works
  bool IsBattleState = false;
  bool isGuard = false, isCounterGuard = false;
  float guardTime = 0; // seconds left
  std::deque<WorldMap_HitInfo_Detail> que_Hit; // hits that are shown at their attackers' strike points
  Ref<SceneObject> lastAttacker; // the last unit that has hit the hero

 protected:
  // Finds the components that all heroes in fields have.
  void TakeParts();
  void ApplyQueuedState();
  WorldMap_PlayerState MoveRecord(const CSPACKET_HEROMOVE& move) const;
  WorldMap_PlayerState TakeGrab(const std::shared_ptr<Receive_GrabStruck>& grab);
  bool IsKnocked() const;

  // The player's own hero overrides the next three functions. They do nothing for other heroes.
  virtual void TakeControl() {} // called by Initialize when the hero has his record, looks and name plate
  virtual void OfferRevenge(Ref<SceneObject> /*attacker*/) {} // called at each hit
  virtual void FightBack(Ref<SceneObject> /*attacker*/) {} // called at each hit, after the hero has felt it

  double battleStateTime = 0;

 private:
  void TakeRecord(const CSPACKET_HEROINFO& heroInfo);
  void ForgetPlayer();
  void ShowDungeonHP(bool inPartyPanel) const;

  void Dress(const CSPACKET_HEROINFO& heroInfo);
  void TakePlate(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate);
  void PlaceNickName() const;
  float VehiclePlateOffset() const;
  WorldMap_PlayerState BoxRecord(const Receive_Use_Object& use) const;
  void ShowBead(int grade, const vector2& pos, std::uint32_t monsterID);

  void ShowRideButton() const;
  void DropVehicle();
  void ShowVehicleEffect();
  Routine ShowVehicleEffectRoutine();

  int SectionHitCount(std::int32_t skillID) const;
  WorldMap_PlayerState ActionRecord(E_PC_State state, const Vec3& pos, Vec2 dir,
                                    std::int32_t skillID = 0) const;
  void PlayAttack(const WorldMap_PlayerState& record);
  void React(Ref<SceneObject> attacker, int knockType, const Vec3& destPos);
  void PlayHitSound() const;
  void ShowHealth(bool isAttack) const;
  void ShowHitNumbers(int damageType, int damage, Elements elementDamage, bool isBlock);
  void ShowOverhead(int value, E_PoolObjectType pool) const;
  void ShowPvpUserInfo(Ref<SceneObject> attacker, int damage, int damageType, int hp,
                       const std::string& name) const;

  WorldMap_PlayerState normalAttack; // announced attack, whose hits come with the next message
  // arrows that aren't fired yet
  std::deque<std::shared_ptr<Receive_Archer_NormalAttack>> longAttackNormalQueue;
  // object ids of the targets, for each strike point to come
  std::deque<std::vector<std::uint32_t>> hitTargetListQueue;
  std::shared_ptr<Receive_SkillStrike> demonformRoar;
  Vec3 knockOutPos{0};
  int guardsBegun = 0;
  std::array<std::uint8_t, 5> beadInfo{};
  Ref<SceneObject> changeEquipFX;
  EnchantGlow glow;
  std::int32_t loadedVehicleID = 0;
};
