#pragma once
#include <string>

#include "combat/heroes/online_hero.h"
#include "engine/base/ref.h"
#include "player/account/autopilot_status.h"
#include "world/hero/quick_slot_owner.h"

class WorldMap_BuffState;

// Base class of the heroes in towns and in fields. `WorldHero()` returns the player's own hero.
class CommonHero : public QuickSlotOwner, public OnlineHero {
 public:
  bool SitsHigh() const override;

  bool IsLocalPlayer() const { return isLocalPlayer; }
  void SetHeroJobUpgradeUI(int jobStep);
  virtual void SetJobStep(int jobStep) = 0;
  bool CheckGroupBuffID(std::int32_t buffID, std::int32_t groupID) const override;
  void RemoveSpeechBubble();

  // Walks and warps.
  virtual bool IsNavigation() const = 0;
  virtual bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT reason) = 0;
  bool GetIsWarp() const { return isWarp; }
  virtual void SetIsWarp(bool on, int request) = 0;
  bool IsUnderground() const { return underGroundElapsedTime != 0; }
  void ResetUndergroundElapsedTime() { underGroundElapsedTime = 0; }

  // Mounts.
  virtual bool IsRiding() const = 0;
  virtual void ReleaseVehicle() = 0;
  virtual void BtnEventVehicle() = 0;
  void SetVehicleID(std::int32_t id) { vehicleID = id; }

  std::int32_t level = 0;
  std::uint64_t guildID = 0;
  std::string guildName;
  std::int32_t vehicleID = 0;
  bool isWarp = false; // true while the hero warps or is being revived
  int warpPacketCode = -1; // request whose answer the warp waits for
  Ref<WorldMap_BuffState> buffState;
  int speech_bubbleKey = -1;

 protected:
  // Seconds for which the hero has been below the ground. After a while, he asks the server for a new
  // position.
  float underGroundElapsedTime = 0;
};
