#pragma once
#include "engine/scene/component.h"

struct Receive_Hero_LostExp_Info;

// The gauge of experience.
// Not built yet.
class UI_PanelEXP : public Component {
 public:
  static inline Ref<UI_PanelEXP> instance;

  // Experience counts from where the level begins.
  void SetEXPGauge(std::int64_t /*exp*/, int /*heroClass*/, int /*level*/) {}
  void SetLostExp(const Receive_Hero_LostExp_Info&) {}
  std::int64_t GetLostExp() const { return 0; }
  void SetRestoreExp(std::int64_t /*exp*/, int /*level*/, std::int64_t /*restored*/) {}
};
