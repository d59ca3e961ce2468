#pragma once
#include <cstdint>
#include <string>

#include "core/effects/effect_type.h"
#include "engine/scene/component.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/hero/autopilot_status.h"
#include "world/travel/vehicle_manager.h"

template <class T>
class Kind;
enum class E_BUTTONS : std::int32_t;

// A hero in a town.
// Not built yet.
class WorldMap_PC_LobbyController : public Component {
 public:
  static void Describe(Kind<WorldMap_PC_LobbyController>&) {}

  void RegisterSkillBtnClickEvent(E_BUTTONS /*button*/) {}
  int GetJobStep() const { return 1; }
  // Whether the slot holds an item.
  bool GetQuickSlotCheck(int /*slot*/) const { return false; }
  EffectType GetWingEffectType() const { return EffectType::NONE; }
  void Navigation_Stop(eSTATUSPLAYER_AUTOPILOT /*reason*/) {}
  void SetIsWarp(bool on, int request) {
    isWarp = on;
    warpPacketCode = request;
  }

  std::int32_t level = 0;
  std::string nickName;
  std::int32_t characterID = 0;
  std::string guildName;
  bool isWarp = false;
  int warpPacketCode = -1;
  bool isRide = false;
  std::int32_t vehicleID = 0;
};

// The owner of a town.
// Not built yet.
class WorldMapLobby : public Component {
 public:
  static inline Ref<WorldMapLobby> instance;

  static void Describe(Kind<WorldMapLobby>&) {}
  void OnCreate() override { instance = *this; }

  Ref<WorldMap_PC_LobbyController> GetLocalPlayerController() const { return localPlayer; }

  void UpdatePlayersWing() {}

  Ref<WorldMap_PC_LobbyController> localPlayer;
  Ref<VehicleManager> vehicleManager;
  std::shared_ptr<WorldMap_NickNameManager> nickNameManager;
  Ref<SceneObject> nickNamePrefab;
};
