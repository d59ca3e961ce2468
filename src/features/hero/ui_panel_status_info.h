#pragma once
#include <array>

#include "engine/scene/kind.h"

enum class MainStatusType : std::int32_t { STRENGTH, DEXTERITY, INTELLIGENCE, VITAL };

// The hero's stats in the character window.
// Not built yet.
class UI_PanelStatusInfo : public Component {
 public:
  static void Describe(Kind<UI_PanelStatusInfo>&) {}

  void InitStatusInfo(std::int32_t /*heroClass*/, bool /*ofServer*/) {}
  void UpdateStatusInfo() {}
  void UpdateStatusUp(std::int32_t /*heroClass*/, bool /*ofServer*/) {} // stats were given out
  void SetPlusValue(int /*stat*/, std::uint32_t /*bought*/) {}
  void UpdateTotalPower_Server(float /*power*/) {}
  void SetMineInfo() {} // in its popup of details
  void UpdateBuff() {}
  void EnableDemonform(bool /*on*/) {}
  // By a button that is held; within the points that are left.
  void SetAddStatusNum(MainStatusType stat, int change) { added[static_cast<std::size_t>(stat)] += change; }

  std::array<int, 4> added{}; // by stat, not yet sent
};
