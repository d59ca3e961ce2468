#pragma once
#include <cstdint>

#include "engine/component.h"

template <class T>
class Kind;

// A hero in a field.
class WorldMap_PC_Controller : public Component {
 public:
  static void Describe(Kind<WorldMap_PC_Controller>&) {}

  bool IsDead() const { return false; }
  void ForceIdle() {}
  void SetIsWarp(bool on, int request) {
    isWarp = on;
    warpPacketCode = request;
  }
  // The server has refused a quick slot.
  void ResetQuickSlotPacket() {}
  void AddCashRevivalCount(int /*count*/) {}

  std::uint32_t objectID = 0;
  bool IsBattleState = false;
  bool isWarp = false;
  int warpPacketCode = -1;
};
