#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "combat/heroes/enchant_glow.h"
#include "world/hero/common_hero.h"
#include "world/private_lobby/pc_lobby_controller.h"

class Camera;
class Camera_Test;
class InterfaceCamera;
class UI_WorldMapNickName;
class WorldMap_UnitData;
enum class E_BUTTONS : std::int32_t;
enum class EffectType : std::int32_t;
struct ChatMessage;
struct CSPACKET_BUFFINFO;
struct CSPACKET_LOBBY_HEROINFO;
struct GuildBadge;
struct ReceivePacket;
struct Receive_Move;

// A hero in a town: the player's own, who reports his moves to the server, or another player's, who replays
// the reports. Each topic has a source file of its own.
class WorldMap_PC_LobbyController : public PC_LobbyController, public CommonHero {
 public:
  static void Describe(Kind<WorldMap_PC_LobbyController>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  // Start and end, rest and buffs (town_hero.cpp).

  void Initialize(const CSPACKET_LOBBY_HEROINFO& hero, bool local);
  // Removes the name tag and the speech bubble. The town destroys the figure.
  void Destroy();
  SceneObject& Figure() const override { return Object(); }

  void SetHP(int hp, int max);
  void SetMaxHP();
  void SetJobStep(int step) override;
  int GetJobStep() const; // nothing calls this
  void SetRestState(bool resting);

  void AddBuff(const std::vector<CSPACKET_BUFFINFO>& buffs); // doesn't show the buffs' messages
  void AddBuff(const CSPACKET_BUFFINFO& buff);
  void EndBuff(std::uint16_t buffID);
  void AllClearBuff();

  // Moves and warps (town_hero_moves.cpp).

  void MoveInput() override;
  // Queues a move of another player's hero. One is replayed in each frame. Ignores all other messages.
  void PacketProcess(const std::shared_ptr<ReceivePacket>& message);
  void Network_Move();
  void UpdateMoveSpeed(float speed);

  // Puts a hero who has fallen off the map back on it. Called when the server has allowed this.
  void AdjustPosition();

  void SetIsWarp(bool warping, int request) override;
  bool IsNavigation() const override { return PC_LobbyController::IsNavigation(); }
  bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT reason) override {
    return PC_LobbyController::Navigation_Stop(reason);
  }
  void SetWarpEffectState(bool warping);
  void Received_HeroWarpPacket(const Receive_Move& warp);
  void ResetWarpFromPacketError(int failedRequest);
  void NavReset_EnterPortal();

  // Appearance, name tag and sounds (town_hero_looks.cpp).

  void SetNickName(const std::string& name);
  void SetGuild(const GuildBadge& guild);
  void SetNickTitle(std::int32_t titleID);
  void SetTitleCastleInfo(int grade, int castleID);
  void SetPkState(int state);
  Ref<InterfaceCamera> GetCamera() const;

  void SetSpeechBubble(const ChatMessage& message);
  void SetEnchantEff(int weaponLevel, int armorLevel); // -1 doesn't change the armour
  void UpdateWing();
  void Display_ChangeEquipFX(bool show) override { PC_LobbyController::Display_ChangeEquipFX(show); }
  void AniEvent_PlayFootStepSound() override;

  // Mounts (town_hero_vehicle.cpp).

  void SetVehicle() { SetVehicle(vehicleID); }
  void SetVehicle(std::int32_t id);
  void ReleaseVehicle() override;
  bool IsRiding() const override { return isRide; }
  // Asks the server to let the hero mount, if he was riding in the last scene.
  void UpdateVehicleState();

  // Action buttons (town_hero_buttons.cpp).

  void BtnEventActionButton();
  void BtnEventSkill(int index);
  void BtnEventPressSkill(int index, bool pressed);
  void BtnEventPressDodge(bool pressed);
  void BtnEventPressCharge(bool pressed);
  void BtnEventUsePotion();
  void BtnEventUseTalisman(std::uint32_t slot);
  void BtnEventVehicle() override;
  void BtnEventTarget();
  void BtnEventRest();
  void ClearSpecialSkillGauge(std::span<const std::uint32_t> newSkills);

  std::int32_t characterID = 0;
  std::int32_t guildGrade = 0;
  std::int32_t guildOccupyCastleID = 0;
  bool isRest = false;
  bool isRide = false;
  Ref<SceneObject> nickNameLabel; // name tag

 private:
  using UpdateMoveInput = void (WorldMap_PC_LobbyController::*)();
  struct NetworkMove {
    Vec2 pos, dir;
  };

  void RestWhenIdle();
  static void AskForRest(bool rest);
  void ShowDeadGuid();

  void AdjustAboveGround();
  void SendMovePacket(const Vec3& position, Vec2 direction);
  bool UpdateNetworkMoveInfo();
  bool CanStartWalking() const;
  bool CheckMoveEnd() const;
  bool IsRunning() const;
  void SetMoveState(bool moving);

  Ref<UI_WorldMapNickName> NameTag() const;
  void CreateNameTag(const CSPACKET_LOBBY_HEROINFO& hero);
  void PlaceNameTag(const Camera& world, const InterfaceCamera& interface);
  Vec3 FixedNameTagPlace();
  void FindCamera();

  float HeightOfVehicleName() const;
  void UpdateVehicleAnimation(int state);
  static Routine MountEffect(Ref<SceneObject> vehicle);

  void RegisterButtonEvent();
  void PressSkills(bool pressed, std::int32_t skillID, E_BUTTONS button);
  Routine LongPress(std::int32_t skillID, E_BUTTONS button);

  UpdateMoveInput updateInput = nullptr;
  Ref<WorldMap_UnitData> unitData;

  // The last report of the player's own hero.
  Vec2 preNetDir{0};
  float sendMoveTime = 0; // seconds since the last report

  // Reported moves of another player's hero.
  std::deque<NetworkMove> moveQueue;
  Vec2 netPos{0};
  Vec2 netDir{0};
  bool passedNetPos = false; // the hero has passed `netPos`, and runs on until the next report

  Ref<SceneObject> nickNameT;
  Ref<Camera_Test> myCamera;
  bool isInGuildLobby = false; // the hero is in the guild's lobby
  EnchantGlow glow;

  std::map<std::int32_t, RoutineHandle> listPressSkillCoroutine; // by skill id
  bool hasHeldSkill = false; // the player has held a skill button long enough
};
